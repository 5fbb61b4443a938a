#pragma once

#include <array>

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

}  // namespace vaylorn
