#include "presentation/animation/motion/ParallaxFollower.h"

#include "engine/base/Log.h"
#include "engine/input/Actions.h"
#include "presentation/input/IInputDeviceService.h"

namespace vaylorn {

namespace {

constexpr float deadBand = 0.05f;

}  // namespace

void ParallaxFollower::Start() {
    _startPosition = _targetPosition = GetTransform().Position;
    if (!FollowTarget) Log::Write({LogKind::Warning, "there is nothing to follow", Describe()});
}

void ParallaxFollower::Update() {
    Transform& own = GetTransform();
    const float side = Actions::Value(ActionId::Turn);
    if (std::abs(side) > deadBand) {
        _targetPosition = {side > 0 ? OffsetDistance : -OffsetDistance, _startPosition.Y, _startPosition.Z};
    }
    own.Position = Lerp(own.Position, _targetPosition, Smoothing);
    const Ref<Transform> parent = own.Parent();
    if (!parent || !FollowTarget) return;
    parent->SetWorldPosition(Lerp(parent->WorldPosition(), FollowTarget->WorldPosition(), Smoothing));
}

}  // namespace vaylorn
