#pragma once

#include <vector>

#include "engine/base/Scratch.h"
#include "engine/render/Painter.h"

namespace vaylorn {

/// How a line looks.
struct LineStyle {
    float Width = 1;
    Colour Tint;
    bool IsClosed = false;
    /// How much of the line one copy of its texture covers, in widths; 0 stretches one copy over all of it.
    float TextureLength = 0;
};

/// A line with a width as triangles, its corners mitred.
struct LineShape {
    LineShape(std::span<const Vec2F> points, const LineStyle& style);

    Scratch<Vertex> Vertices;
    Scratch<int32_t> Triangles;
};

/// Points around a circle, each once.
std::vector<Vec2F> CirclePoints(Vec2F centre, float radius, int32_t count);

}  // namespace vaylorn
