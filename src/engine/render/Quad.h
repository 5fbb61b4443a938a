#pragma once

#include <array>
#include <optional>

#include "engine/render/Painter.h"

namespace vaylorn {

/// The corners of an area that shows a part of a texture: lower left, upper left, upper right, lower right.
inline std::array<Vertex, 4> QuadCorners(const RectF& area, const RectF& part, Colour tint) {
    return {{{{area.X, area.Y}, {part.X, part.Y}, tint},
             {{area.X, area.YMax()}, {part.X, part.YMax()}, tint},
             {{area.XMax(), area.YMax()}, {part.XMax(), part.YMax()}, tint},
             {{area.XMax(), area.Y}, {part.XMax(), part.Y}, tint}}};
}

constexpr std::array<int32_t, 6> QuadTriangles = {0, 1, 2, 2, 3, 0};

/// The corners of two triangles that were made of a quad, one after the other around it.
inline std::optional<std::array<Vertex, 4>> FindQuad(std::span<const Vertex> vertices,
                                                     std::span<const int32_t> indices) {
    if (indices.size() < 6) return std::nullopt;
    const bool isRing = indices[3] == indices[2] && indices[5] == indices[0];
    const bool isFan = indices[3] == indices[0] && indices[4] == indices[2];
    if (!isRing && !isFan) return std::nullopt;
    return {{vertices[indices[0]], vertices[indices[1]], vertices[indices[2]],
             vertices[indices[isRing ? 4 : 5]]}};
}

/// Whether the four points, one after the other, are the corners of an upright rectangle.
inline bool AreUpright(Vec2F a, Vec2F b, Vec2F c, Vec2F d) {
    return (a.X == b.X && b.Y == c.Y && c.X == d.X && d.Y == a.Y) ||
           (a.Y == b.Y && b.X == c.X && c.Y == d.Y && d.X == a.X);
}

/// Whether the quad covers the middles of all pixels.
inline bool CoversAll(const std::array<Vertex, 4>& quad, Vec2F size) {
    const Vec2F lower = Vec2F::Min(quad[0].Position, quad[2].Position);
    const Vec2F upper = Vec2F::Max(quad[0].Position, quad[2].Position);
    return AreUpright(quad[0].Position, quad[1].Position, quad[2].Position, quad[3].Position) &&
           std::max(lower.X, lower.Y) < 0.5f && upper.X > size.X - 0.5f && upper.Y > size.Y - 0.5f;
}

}  // namespace vaylorn
