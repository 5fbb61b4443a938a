#include "presentation/animation/motion/IkFollower.h"

#include "engine/base/Log.h"
#include "presentation/MathUtilities.h"

namespace vaylorn {

void IkFollower::Update() {
    if (!Target) return Log::WarnOnce(Describe() + " has nothing to follow");
    Transform& own = GetTransform();
    own.SetWorldPosition(Target->WorldPosition());
    own.SetWorldAngle(
        MathUtilities::LerpAngle(own.WorldAngle(), Target->WorldAngle(), Time::Delta() * RotationSpeed));
}

}  // namespace vaylorn
