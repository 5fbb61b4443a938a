#include "engine/physics/Hull.h"

#include <box2d/b2_distance.h>

#include <algorithm>
#include <cmath>

namespace vaylorn::physics {

namespace {

constexpr float smallestSize = 0.25f / unitsPerMetre;
/// Far from the origin, rounding puts this much between boxes that lie around the same point.
constexpr float roundingGap = 0.05f / unitsPerMetre;

}  // namespace

bool Hull::IsUsable() const {
    for (int32 i = 0; i < Count; ++i) {
        if (!IsInWorld(ToUnits(Points[static_cast<size_t>(i)]))) return false;
    }
    if (Radius * 2 >= smallestSize) return IsInWorld({Radius, 0});
    if (Count == 1) return false;
    const b2Vec2 side = Points[1] - Points[0];
    const float length = side.LengthSquared();
    if (Count == 2) return length >= smallestSize * smallestSize;
    // A box is as thick as its area shared out along its longer side.
    const b2Vec2 next = Points[2] - Points[1];
    const float area = b2Cross(side, next);
    const float longest = std::max(length, next.LengthSquared());
    return longest > 0 && area * area >= smallestSize * smallestSize * longest;
}

b2AABB Hull::BoundsAt(const b2Transform& place) const {
    b2AABB bounds;
    bounds.lowerBound = bounds.upperBound = b2Mul(place, Points[0]);
    for (int32 i = 1; i < Count; ++i) {
        const b2Vec2 point = b2Mul(place, Points[static_cast<size_t>(i)]);
        bounds.lowerBound = b2Min(bounds.lowerBound, point);
        bounds.upperBound = b2Max(bounds.upperBound, point);
    }
    bounds.lowerBound -= b2Vec2(Radius, Radius);
    bounds.upperBound += b2Vec2(Radius, Radius);
    return bounds;
}

Hull CircleHull(const Affine2F& space, Vec2F centre, float radius) {
    const float scale = std::max(std::hypot(space.A, space.B), std::hypot(space.C, space.D));
    Hull hull;
    hull.Points[0] = ToMetres(space.Apply(centre));
    hull.Count = 1;
    hull.Radius = std::abs(radius) * scale / unitsPerMetre;
    return hull;
}

Hull BoxHull(const Affine2F& space, Vec2F centre, Vec2F size) {
    const Vec2F half = size / 2;
    Hull hull;
    for (const Vec2F corner : {-half, Vec2F{half.X, -half.Y}, half, Vec2F{-half.X, half.Y}}) {
        hull.Points[static_cast<size_t>(hull.Count++)] = ToMetres(space.Apply(centre + corner));
    }
    return hull;
}

float DistanceBetween(const Hull& a, const b2Transform& placeA, const Hull& b, const b2Transform& placeB,
                      b2Vec2* nearest) {
    b2DistanceInput input;
    input.proxyA.Set(a.Points.data(), a.Count, 0);
    input.proxyB.Set(b.Points.data(), b.Count, 0);
    input.transformA = placeA;
    input.transformB = placeB;
    input.useRadii = false;
    b2SimplexCache cache;
    cache.count = 0;
    b2DistanceOutput output;
    b2Distance(&output, &cache, &input);
    if (nearest) {
        const float inwards = output.distance > a.Radius ? a.Radius / output.distance : 1;
        *nearest = output.pointA + inwards * (output.pointB - output.pointA);
    }
    return (output.distance < roundingGap ? 0 : output.distance) - a.Radius - b.Radius;
}

std::optional<HullHit> CastCircle(const Hull& hull, const b2Transform& place, b2Vec2 from, b2Vec2 direction,
                                  float radius) {
    // The circle's centre meets the hull grown by the circle's radius: lines beside its sides, and arcs
    // around its corners. All of these lie in the grown hull, so the first one met is where it begins.
    const b2Vec2 start = b2MulT(place, from);
    const b2Vec2 way = b2MulT(place.q, direction);
    const float reach = hull.Radius + radius;
    std::optional<HullHit> first;
    const auto meet = [&](float distance, b2Vec2 normal) {
        if (distance >= 0 && (!first || distance < first->Distance)) first = HullHit{distance, normal};
    };
    for (int32 i = 0; i < hull.Count; ++i) {
        const b2Vec2 corner = hull.Points[static_cast<size_t>(i)];
        const b2Vec2 fromCorner = start - corner;
        const float aside = b2Cross(way, fromCorner);
        if (reach > std::abs(aside)) {
            const float distance = -b2Dot(way, fromCorner) - std::sqrt(reach * reach - aside * aside);
            meet(distance, 1 / reach * (fromCorner + distance * way));
        }
        b2Vec2 side = hull.Points[static_cast<size_t>((i + 1) % hull.Count)] - corner;
        const float length = side.Normalize();
        b2Vec2 normal(side.y, -side.x);
        float approach = b2Dot(way, normal);
        if (approach > 0) {
            normal = -normal;
            approach = -approach;
        }
        if (length == 0 || approach == 0) continue;
        const float distance = (reach - b2Dot(fromCorner, normal)) / approach;
        const float along = b2Dot(fromCorner + distance * way, side);
        if (along >= 0 && along <= length) meet(distance, normal);
    }
    if (first) first->Normal = b2Mul(place.q, first->Normal);
    return first;
}

}  // namespace vaylorn::physics
