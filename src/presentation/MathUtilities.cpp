#include "presentation/MathUtilities.h"

namespace vaylorn {

float MathUtilities::AngleDegrees(float x, float y) {
    const float angle = Vec2F{x, y}.Angle();
    return angle > 0 ? angle : angle + 360;
}

Vec3F MathUtilities::MirrorSum(Vec3F a, Vec3F b) {
    const Vec3F direction = a.Normalized();
    const Vec3F sum(direction.X + b.X, direction.Y + b.Y);
    return sum.SquaredLength() != 0 ? sum : -direction;
}

bool MathUtilities::BoundsOverlap(const RectF& a, const RectF& b) {
    return a.Y <= b.YMax() && b.Y <= a.YMax() && a.X <= b.XMax() && b.X <= a.XMax();
}

}  // namespace vaylorn
