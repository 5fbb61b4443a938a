#include "engine/objects/Orientation.h"

namespace vaylorn {

namespace {

/// Below this the upright axis has no direction on the screen.
constexpr float edgeOnHeight = 1e-4f;

Vec3F Cross(Vec3F a, Vec3F b) {
    return {a.Y * b.Z - a.Z * b.Y, a.Z * b.X - a.X * b.Z, a.X * b.Y - a.Y * b.X};
}

/// Rounding would otherwise add up over many small turns.
Turn3F OfLengthOne(const Turn3F& t) {
    const float length = std::sqrt(t.X * t.X + t.Y * t.Y + t.Z * t.Z + t.W * t.W);
    return length > 0 ? Turn3F{t.X / length, t.Y / length, t.Z / length, t.W / length} : Turn3F();
}

}  // namespace

Turn3F Turn3F::About(Vec3F axis, float degrees) {
    const float half = degrees * DegreesToRadians / 2;
    const Vec3F part = axis.Normalized() * std::sin(half);
    return OfLengthOne({part.X, part.Y, part.Z, std::cos(half)});
}

Turn3F Turn3F::FromAngles(Vec3F degrees) {
    return About({0, 1, 0}, degrees.Y) * About({1, 0, 0}, degrees.X) * About({0, 0, 1}, degrees.Z);
}

Turn3F Turn3F::LookingAlong(Vec3F direction) {
    const float pitch = std::atan2(-direction.Y, std::hypot(direction.X, direction.Z));
    return FromAngles(Vec3F(pitch, std::atan2(direction.X, direction.Z)) * RadiansToDegrees);
}

Vec3F Turn3F::Apply(Vec3F point) const {
    const Vec3F axis = {X, Y, Z};
    const Vec3F across = Cross(axis, point) * 2;
    return point + across * W + Cross(axis, across);
}

Turn3F operator*(const Turn3F& outer, const Turn3F& inner) {
    const Vec3F a = {outer.X, outer.Y, outer.Z};
    const Vec3F b = {inner.X, inner.Y, inner.Z};
    const Vec3F axis = b * outer.W + a * inner.W + Cross(a, b);
    return OfLengthOne({axis.X, axis.Y, axis.Z, outer.W * inner.W - a.X * b.X - a.Y * b.Y - a.Z * b.Z});
}

Turn3F Lerp(const Turn3F& from, const Turn3F& to, float factor) {
    const float side = from.X * to.X + from.Y * to.Y + from.Z * to.Z + from.W * to.W < 0 ? -1.0f : 1.0f;
    return OfLengthOne({Lerp(from.X, to.X * side, factor), Lerp(from.Y, to.Y * side, factor),
                        Lerp(from.Z, to.Z * side, factor), Lerp(from.W, to.W * side, factor)});
}

void Orientation::Awake() {
    _turn = Turn3F::About({0, 0, 1}, GetTransform().Angle);
    _size = GetTransform().Scale.XY();
}

void Orientation::SetTurn(const Turn3F& turn) {
    _turn = turn;
    const Vec2F right = turn.Apply({1, 0, 0}).XY();
    const Vec2F up = turn.Apply({0, 1, 0}).XY();
    // A transform can't shear: the upright axis is shown as it is, and the width so that the area is right.
    const float height = up.Length();
    const bool isEdgeOn = height < edgeOnHeight;
    Transform& place = GetTransform();
    place.Angle = isEdgeOn ? right.Angle() : Vec2F{up.Y, -up.X}.Angle();
    place.Scale.X = _size.X * (isEdgeOn ? 1 : (right.X * up.Y - right.Y * up.X) / height);
    place.Scale.Y = _size.Y * height;
}

}  // namespace vaylorn
