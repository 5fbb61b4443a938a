#include "ai/minds/AiGeometry.h"

namespace vaylorn {

namespace {

constexpr float clearanceUnit = 1000;

Vec2F WayBetween(const GameObject& from, const GameObject& to) {
    return to.GetTransform().WorldPosition().XY() - from.GetTransform().WorldPosition().XY();
}

float AngleOffStern(const GameObject& from, const GameObject& to) {
    return std::abs(DeltaAngle((-from.GetTransform().Up()).Angle(), WayBetween(from, to).Angle()));
}

}  // namespace

float AiGeometry::Measure(Kind kind, const Ref<GameObject>& a, const Ref<GameObject>& b,
                          std::span<const Ref<GameObject>> others) {
    if (kind == Kind::Distance) return WayBetween(*a, *b).Length();
    if (kind == Kind::AngleFromFirst) return AngleOffStern(*a, *b);
    if (kind == Kind::AngleFromSecond) return AngleOffStern(*b, *a);
    float nearest = others.empty() ? 0 : std::numeric_limits<float>::max();
    for (const Ref<GameObject>& other : others) {
        if (other) nearest = std::min(nearest, WayBetween(*a, *other).Length() / clearanceUnit);
    }
    return nearest;
}

}  // namespace vaylorn
