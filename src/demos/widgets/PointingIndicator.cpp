#include "demos/widgets/PointingIndicator.h"

#include "engine/objects/World.h"

namespace vaylorn {

namespace {

/// The part of the way to the requested level that a second covers.
constexpr float levelPace = 2;
/// The picture points downwards.
constexpr float ownDirection = 90;

}  // namespace

void PointingIndicator::Update() {
    if (!Source || !Target) return World::Get().Destroy(Object());
    const float level = _motion->GetFloat("Level");
    _motion->SetFloat("Level", Lerp(level, RequestedLevel, Clamp01(Time::Delta() * levelPace)));
    const Vec2F way = (Target->WorldPosition() - Source->WorldPosition()).XY();
    GetTransform().SetWorldAngle(way.Angle() + ownDirection);
}

}  // namespace vaylorn
