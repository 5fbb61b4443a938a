#include "presentation/scenery/Turners.h"

#include "engine/objects/Orientation.h"
#include "engine/time/Time.h"

namespace vaylorn {

void TargetFacer::Update() {
    if (!IsFrozen) Face(Time::Delta() * TurnSpeed);
}

void TargetFacer::Face(float part) const {
    if (!Target) return;
    const Vec3F way = Target->GetTransform().WorldPosition() - GetTransform().WorldPosition();
    Orientation& own = Orientation::Of(Object());
    own.SetTurn(Lerp(own.Turn(), Turn3F::LookingAlong(way), part));
}

}  // namespace vaylorn
