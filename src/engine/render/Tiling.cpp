#include "engine/render/Tiling.h"

#include <algorithm>
#include <array>

#include "engine/render/Quad.h"

namespace vaylorn {

namespace {

/// A triangle with more copies of its texture shows them so small that one colour would do; it gets one copy.
constexpr float mostCopies = 256;
/// In pixels: for a smaller rectangle it isn't worth looking which parts of it show something.
constexpr float leastSheet = 128 * 128;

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

/// Counted, as there are places so far out that a step of one leads nowhere.
int32_t CountTiles(float first, float end) { return static_cast<int32_t>(std::ceil(end - first)); }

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
    for (int32_t i = 0; i < CountTiles(first, end); ++i) {
        const float start = first + static_cast<float>(i);
        const Scratch<Vertex> part = Cut(Cut(polygon, axis, start, 1), axis, start + 1, -1);
        if (part.size() > 2) use(part, start);
    }
}

/// Where the points of a texture lie that a rectangle shows. The same point always lies at the same place, to
/// the last bit, so that parts that meet leave no seam.
class SheetPlaces {
public:
    /// A corner, and those beside and above it on the texture.
    SheetPlaces(const Vertex& corner, const Vertex& beside, const Vertex& above)
        : _corner(corner),
          _along((beside.Position - corner.Position) / (beside.TexturePosition.X - corner.TexturePosition.X)),
          _up((above.Position - corner.Position) / (above.TexturePosition.Y - corner.TexturePosition.Y)) {}

    Vec2F At(Vec2F point) const {
        const Vec2F way = point - _corner.TexturePosition;
        return _corner.Position + _along * way.X + _up * way.Y;
    }
    RectF AreaOf(Vec2F from, Vec2F to) const {
        const Vec2F corners[] = {At(from), At({from.X, to.Y}), At(to), At({to.X, from.Y})};
        Vec2F lower = corners[0];
        Vec2F upper = corners[0];
        for (const Vec2F corner : corners) {
            lower = Vec2F::Min(lower, corner);
            upper = Vec2F::Max(upper, corner);
        }
        return RectF::FromCorners(lower, upper);
    }

private:
    Vertex _corner;
    Vec2F _along;
    Vec2F _up;
};

}  // namespace

bool Tiling::IsNeeded(std::span<const Vertex> vertices) {
    const auto isInside = [](float part) { return part >= -TextureRounding && part <= 1 + TextureRounding; };
    return !std::all_of(vertices.begin(), vertices.end(), [&](const Vertex& vertex) {
        return isInside(vertex.TexturePosition.X) && isInside(vertex.TexturePosition.Y);
    });
}

Tiling::Pieces Tiling::Split(std::span<const Vertex> vertices, std::span<const int32_t> indices,
                             const VisibleParts& parts, const RectF& window) {
    _vertices.clear();
    _indices.clear();
    while (indices.size() >= 3) {
        const std::optional<std::array<Vertex, 4>> quad = FindQuad(vertices, indices);
        const bool isSheet = quad && AddSheet(*quad, parts, window);
        if (!isSheet) AddTiles(std::array{vertices[indices[0]], vertices[indices[1]], vertices[indices[2]]});
        indices = indices.subspan(isSheet ? 6 : 3);
    }
    return {_vertices, _indices};
}

bool Tiling::AddSheet(const std::array<Vertex, 4>& corners, const VisibleParts& parts, const RectF& window) {
    const auto& [a, b, c, d] = corners;
    const bool isPlain = a.Tint == b.Tint && b.Tint == c.Tint && c.Tint == d.Tint;
    if (!isPlain || !AreUpright(a.TexturePosition, b.TexturePosition, c.TexturePosition, d.TexturePosition) ||
        !Approximately(a.Position + c.Position, b.Position + d.Position)) {
        return false;
    }
    const SheetPlaces places(a, a.TexturePosition.X == b.TexturePosition.X ? d : b,
                             a.TexturePosition.X == b.TexturePosition.X ? b : d);
    const Vec2F lower = Vec2F::Min(a.TexturePosition, c.TexturePosition);
    const Vec2F upper = Vec2F::Max(a.TexturePosition, c.TexturePosition);
    const auto isSmall = [](float length) { return length > 0 && length <= mostCopies; };
    if (!isSmall(upper.X - lower.X) || !isSmall(upper.Y - lower.Y)) return false;
    const Vec2F size = places.AreaOf(lower, upper).Size();
    if (size.X * size.Y < leastSheet) return false;

    const Vec2F first = {std::floor(lower.X + TextureRounding), std::floor(lower.Y + TextureRounding)};
    const int32_t columns = CountTiles(first.X, upper.X - TextureRounding);
    const int32_t rows = CountTiles(first.Y, upper.Y - TextureRounding);
    for (int32_t column = 0; column < columns; ++column) {
        for (int32_t row = 0; row < rows; ++row) {
            const Vec2F tile = first + Vec2F{static_cast<float>(column), static_cast<float>(row)};
            if (!places.AreaOf(tile, tile + Vec2F::One).Overlaps(window)) continue;
            for (const VisibleParts::Area& part : parts.Areas) {
                const Vec2F from = Vec2F::Max(tile + part.Lower, lower);
                const Vec2F to = Vec2F::Min(tile + part.Upper, upper);
                if (from.X >= to.X || from.Y >= to.Y || !places.AreaOf(from, to).Overlaps(window)) continue;
                const auto firstCorner = static_cast<int32_t>(_vertices.size());
                for (const Vec2F corner : {from, {from.X, to.Y}, to, {to.X, from.Y}}) {
                    _vertices.push_back({places.At(corner), corner - tile, a.Tint});
                }
                for (const int32_t index : QuadTriangles) _indices.push_back(firstCorner + index);
            }
        }
    }
    return true;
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
