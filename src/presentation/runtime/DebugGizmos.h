#pragma once

#include "engine/objects/GameObject.h"

namespace vaylorn {

/// Shapes for those who build the game; seen while `Gizmos` are shown.
class DebugGizmos {
public:
    /// From b to a in the plane, from 0 up to 360.
    static float DirectionAngle(Vec3F a, Vec3F b);
    static void DrawCircle(const Transform& transform, float radius, Colour colour);
    /// There is one kind of line for builders, and the running game shows it.
    static void DrawCircleLines(const Transform& transform, float radius, Colour colour) {
        DrawCircle(transform, radius, colour);
    }
    static void DrawSquare(Vec3F centre, float size, Colour colour);
    static void DrawSquare(Vec3F centre, float size, Colour colour, float alpha) {
        DrawSquare(centre, size, colour.WithAlpha(alpha));
    }
    /// Two circles, and the edges of a sector of that many degrees around the upward direction.
    static void DrawRingSector(const Transform& transform, float innerRadius, float outerRadius, float width);
};

}  // namespace vaylorn
