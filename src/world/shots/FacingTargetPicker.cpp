#include "world/shots/FacingTargetPicker.h"

#include "engine/physics/Physics.h"

namespace vaylorn {

Ref<Transform> FacingTargetPicker::PickFacingTarget(const std::string& layerName, float radius,
                                                    float coneAngle, const Transform& origin) const {
    if (coneAngle <= 0) return nullptr;
    const Vec2F place = origin.WorldPosition().XY();
    const Vec2F facing = origin.Up();
    // 1 lies straight ahead, 0 beside, -1 behind; what a cone lets in grows evenly with its angle.
    float best = 1 - coneAngle / 90;
    Ref<Collider> target;
    for (const Ref<Collider>& collider :
         Physics::OverlapCircle(place, radius, Physics::LayersNamed({layerName}))) {
        const Vec2F way = collider->GetTransform().WorldPosition().XY() - place;
        const float alignment = Dot(way.Normalized(), facing);
        if (alignment <= best) continue;
        best = alignment;
        target = collider;
    }
    if (!target) return nullptr;
    const Ref<AimPoint> point = target->GetInChildren<AimPoint>();
    return point ? point->GetTransform() : target->GetTransform();
}

float FacingTargetPicker::GetTurnHeading(float percent, const Transform& from, const Transform& to) const {
    const float distance = Distance(from.WorldPosition(), to.WorldPosition());
    return HeadingTo(BlendedAimPoint(distance, percent, from, to), from);
}

float FacingTargetPicker::HeadingTo(Vec2F point, const Transform& from) {
    return Repeat((point - from.WorldPosition().XY()).Angle() - 90, 360);
}

float FacingTargetPicker::AngleOffFacing(const Transform& target, const Transform& observer) {
    const Vec2F way = target.WorldPosition().XY() - observer.WorldPosition().XY();
    return way == Vec2F::Zero ? 0 : std::abs(DeltaAngle(observer.Up().Angle(), way.Angle()));
}

Vec2F FacingTargetPicker::BlendedAimPoint(float ahead, float percent, const Transform& from,
                                          const Transform& to) {
    const Vec2F straight = from.WorldPosition().XY() + from.Up() * ahead;
    return straight + (to.WorldPosition().XY() - straight) * (percent / 100);
}

}  // namespace vaylorn
