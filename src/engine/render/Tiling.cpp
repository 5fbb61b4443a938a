#include "engine/render/Tiling.h"

#include <algorithm>
#include <array>

namespace vaylorn {

namespace {

/// A triangle with more copies of its texture shows them so small that one colour would do; it gets one copy.
constexpr float mostCopies = 256;

using Axis = float Vec2F::*;
using Polygon = std::span<const Vertex>;

Vertex Between(const Vertex& a, const Vertex& b, float way) {
    return {Lerp(a.Position, b.Position, way), Lerp(a.TexturePosition, b.TexturePosition, way),
            Lerp(a.Tint, b.Tint, way)};
}

/// What lies above the limit, or below it for a `side` of -1.
Scratch<Vertex> Cut(Polygon polygon, Axis axis, float limit, float side) {
    Scratch<Vertex> rest;
    for (size_t i = 0; i < polygon.size(); ++i) {
        const Vertex& from = polygon[i];
        const Vertex& to = polygon[(i + 1) % polygon.size()];
        const float fromInside = (from.TexturePosition.*axis - limit) * side;
        const float toInside = (to.TexturePosition.*axis - limit) * side;
        if (fromInside >= 0) rest.push_back(from);
        if ((fromInside >= 0) != (toInside >= 0)) {
            rest.push_back(Between(from, to, fromInside / (fromInside - toInside)));
        }
    }
    return rest;
}

/// Calls `use` with the part of the polygon on each copy of the texture along the axis, and where that
/// begins.
template <class Use>
void ForEachTile(Polygon polygon, Axis axis, const Use& use) {
    const auto [lowest, highest] = std::minmax_element(
        polygon.begin(), polygon.end(),
        [&](const Vertex& a, const Vertex& b) { return a.TexturePosition.*axis < b.TexturePosition.*axis; });
    const float first = std::floor(lowest->TexturePosition.*axis + TextureRounding);
    const float end = std::ceil(highest->TexturePosition.*axis - TextureRounding);
    if (!(end - first <= mostCopies)) return use(polygon, first);
    if (end - first <= 1) return use(polygon, first);
    for (float start = first; start < end; ++start) {
        const Scratch<Vertex> part = Cut(Cut(polygon, axis, start, 1), axis, start + 1, -1);
        if (part.size() > 2) use(part, start);
    }
}

}  // namespace

bool Tiling::IsNeeded(std::span<const Vertex> vertices) {
    const auto isInside = [](float part) { return part >= -TextureRounding && part <= 1 + TextureRounding; };
    return !std::all_of(vertices.begin(), vertices.end(), [&](const Vertex& vertex) {
        return isInside(vertex.TexturePosition.X) && isInside(vertex.TexturePosition.Y);
    });
}

Tiling::Pieces Tiling::Split(std::span<const Vertex> vertices, std::span<const int32_t> indices) {
    _vertices.clear();
    _indices.clear();
    for (size_t i = 0; i + 2 < indices.size(); i += 3) {
        AddTiles(std::array{vertices[indices[i]], vertices[indices[i + 1]], vertices[indices[i + 2]]});
    }
    return {_vertices, _indices};
}

void Tiling::AddTiles(Polygon triangle) {
    ForEachTile(triangle, &Vec2F::X, [&](Polygon column, float left) {
        ForEachTile(column, &Vec2F::Y, [&](Polygon tile, float bottom) {
            const auto first = static_cast<int32_t>(_vertices.size());
            for (Vertex vertex : tile) {
                vertex.TexturePosition -= {left, bottom};
                _vertices.push_back(vertex);
            }
            for (int32_t i = 2; i < static_cast<int32_t>(tile.size()); ++i) {
                _indices.insert(_indices.end(), {first, first + i - 1, first + i});
            }
        });
    });
}

}  // namespace vaylorn
