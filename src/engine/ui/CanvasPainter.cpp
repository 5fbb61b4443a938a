#include "engine/ui/CanvasPainter.h"

#include "engine/render/WorldPainter.h"

namespace vaylorn {

RectF ShownState::AreaOf(const RectF& area) const { return Transformed(ToPainter, area); }

void ShownState::Narrow(const RectF& area) {
    const RectF shown = AreaOf(area);
    const Vec2F lower = Vec2F::Max(Window.Position(), shown.Position());
    const Vec2F upper = Vec2F::Min({Window.XMax(), Window.YMax()}, {shown.XMax(), shown.YMax()});
    Window = RectF::FromCorners(lower, Vec2F::Max(lower, upper));
}

void CanvasPainter::End() {
    Flush();
    _painter = nullptr;
}

void CanvasPainter::AddQuad(const Texture* texture, const std::array<Vec2F, 4>& corners, const RectF& part,
                            Colour tint) {
    AddPolygon(texture, std::array<Vertex, 4>{{{corners[0], {part.X, part.Y}, tint},
                                               {corners[1], {part.X, part.YMax()}, tint},
                                               {corners[2], {part.XMax(), part.YMax()}, tint},
                                               {corners[3], {part.XMax(), part.Y}, tint}}});
}

void CanvasPainter::AddRect(const ShownState& state, const Texture* texture, const RectF& area,
                            const RectF& part, Colour tint) {
    const auto corner = [&](float x, float y) { return state.ToPainter.Apply({x, y}); };
    AddQuad(texture,
            {corner(area.X, area.Y), corner(area.X, area.YMax()), corner(area.XMax(), area.YMax()),
             corner(area.XMax(), area.Y)},
            part, tint);
}

void CanvasPainter::AddPolygon(const Texture* texture, std::span<const Vertex> corners) {
    // Much that only catches the pointer covers the whole screen.
    if (AreClear(corners)) return;
    if (texture != _texture) Flush();
    _texture = texture;
    const auto first = static_cast<int32_t>(_vertices.size());
    _vertices.insert(_vertices.end(), corners.begin(), corners.end());
    for (int32_t i = 2; i < static_cast<int32_t>(corners.size()); ++i) {
        for (const int32_t corner : {0, i - 1, i}) _indices.push_back(first + corner);
    }
}

void CanvasPainter::PushClip(const RectF& area) {
    Flush();
    _painter->PushClip(area);
}

void CanvasPainter::PopClip() {
    Flush();
    _painter->PopClip();
}

void CanvasPainter::Flush() {
    if (!_indices.empty()) _painter->DrawTriangles(_texture, _vertices, _indices);
    _vertices.clear();
    _indices.clear();
}

}  // namespace vaylorn
