#include "presentation/runtime/DebugGizmos.h"

#include "engine/render/Gizmos.h"

namespace vaylorn {

namespace {

constexpr float circleStep = 0.1f;
constexpr float circleEnd = 2 * std::numbers::pi_v<float>;
constexpr Colour ringColour = {1, 0, 0, 1};

}  // namespace

float DebugGizmos::DirectionAngle(Vec3F a, Vec3F b) {
    const float angle = (a - b).XY().Angle();
    return angle < 0 ? angle + 360 : angle;
}

void DebugGizmos::DrawCircle(const Transform& transform, float radius, Colour colour) {
    const Vec3F centre = transform.WorldPosition();
    const Vec3F first = centre + Vec3F(radius, 0);
    Vec3F last = first;
    for (float t = circleStep; t < circleEnd; t += circleStep) {
        const Vec3F next = centre + Vec3F(radius * std::cos(t), radius * std::sin(t));
        Gizmos::DrawLine(last, next, colour);
        last = next;
    }
    Gizmos::DrawLine(last, first, colour);
}

void DebugGizmos::DrawSquare(Vec3F centre, float size, Colour colour) {
    Gizmos::DrawBox(centre, {size, size, 1}, colour);
}

void DebugGizmos::DrawRingSector(const Transform& transform, float innerRadius, float outerRadius,
                                 float width) {
    DrawCircle(transform, innerRadius, ringColour);
    DrawCircle(transform, outerRadius, ringColour);
    const Vec3F centre = transform.WorldPosition();
    for (const float angle : {90 + width / 2, 90 - width / 2}) {
        Gizmos::DrawLine(centre + Vec2F::FromAngle(angle, innerRadius),
                         centre + Vec2F::FromAngle(angle, outerRadius), ringColour);
    }
}

}  // namespace vaylorn
