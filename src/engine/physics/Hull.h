#pragma once

// For the folder's source files only: it brings Box2D.

#include <box2d/box2d.h>

#include <array>
#include <cmath>
#include <optional>

#include "engine/objects/GameObject.h"

namespace vaylorn::physics {

/// Box2D limits speeds and forgives gaps as fits things of some metres that move some metres a second.
constexpr float unitsPerMetre = 64;
/// In units. Nothing is farther out, and nothing that is no number is nearer.
constexpr float endOfWorld = 1e7f;
inline bool IsInWorld(Vec2F place) {
    return std::abs(place.X) < endOfWorld && std::abs(place.Y) < endOfWorld;
}

inline b2Vec2 ToMetres(Vec2F units) { return {units.X / unitsPerMetre, units.Y / unitsPerMetre}; }
inline Vec2F ToUnits(b2Vec2 metres) { return {metres.x * unitsPerMetre, metres.y * unitsPerMetre}; }

/// A convex piece of a collider, in metres and in the space of its body: all that is within `Radius` of its
/// core. The core is a point (of a circle), a line (of an edge or capsule) or a box.
struct Hull {
    std::array<b2Vec2, 4> Points;
    int32 Count = 0;
    float Radius = 0;

    /// Neither too thin nor too far out for Box2D; other pieces touch nothing.
    bool IsUsable() const;
    b2AABB BoundsAt(const b2Transform& place) const;
};

/// Shapes in units; `space` leads to where the hull's points count.
Hull CircleHull(const Affine2F& space, Vec2F centre, float radius);
Hull BoxHull(const Affine2F& space, Vec2F centre, Vec2F size);

/// The place of hulls whose points are in the world already.
inline const b2Transform worldPlace(b2Vec2(0, 0), b2Rot(0));

/// 0 or less when they overlap. `nearest` becomes the point of the first hull that is nearest to the second.
float DistanceBetween(const Hull& a, const b2Transform& placeA, const Hull& b, const b2Transform& placeB,
                      b2Vec2* nearest = nullptr);

struct HullHit {
    float Distance;
    /// Away from the hull.
    b2Vec2 Normal;
};
/// How far a circle goes, from outside and along a direction of length 1, until it touches the hull.
std::optional<HullHit> CastCircle(const Hull& hull, const b2Transform& place, b2Vec2 from, b2Vec2 direction,
                                  float radius);

}  // namespace vaylorn::physics
