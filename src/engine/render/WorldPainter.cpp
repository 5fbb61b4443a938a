#include "engine/render/WorldPainter.h"

namespace vaylorn {

namespace {

/// So many corners stay in the processor's cache until they are handed on.
constexpr size_t largestBatch = 4096;

}  // namespace

WorldPainter::WorldPainter(Painter& target, const Affine2F& toPixels) : _target(target), _toPixels(toPixels) {
    const float pixelsPerUnit = toPixels.ApplyDirection({1, 0}).Length();
    _pixelSize = pixelsPerUnit == 0 ? 0 : target.PixelSize() / pixelsPerUnit;
}

void WorldPainter::DrawTriangles(const Texture* texture, std::span<const Vertex> vertices,
                                 std::span<const int32_t> indices, BlendMode blend) {
    // What has faded out costs the display card as much as ever.
    if (blend != BlendMode::None && AreClear(vertices)) return;
    if (texture != _texture || blend != _blend || _vertices.size() >= largestBatch) Flush();
    _texture = texture;
    _blend = blend;
    const auto first = static_cast<int32_t>(_vertices.size());
    for (Vertex vertex : vertices) {
        vertex.Position = _toPixels.Apply(vertex.Position);
        _vertices.push_back(vertex);
    }
    for (const int32_t index : indices) _indices.push_back(first + index);
}

void WorldPainter::PushClip(const RectF& area) {
    Flush();
    _target.PushClip(Transformed(_toPixels, area));
}

void WorldPainter::PopClip() {
    Flush();
    _target.PopClip();
}

void WorldPainter::Flush() {
    if (!_indices.empty()) _target.DrawTriangles(_texture, _vertices, _indices, _blend);
    _vertices.clear();
    _indices.clear();
}

RectF Transformed(const Affine2F& change, const RectF& area) {
    Vec2F lower = change.Apply(area.Position());
    Vec2F upper = lower;
    for (const Vec2F corner :
         {Vec2F{area.XMax(), area.Y}, {area.X, area.YMax()}, {area.XMax(), area.YMax()}}) {
        const Vec2F moved = change.Apply(corner);
        lower = Vec2F::Min(lower, moved);
        upper = Vec2F::Max(upper, moved);
    }
    return RectF::FromCorners(lower, upper);
}

}  // namespace vaylorn
