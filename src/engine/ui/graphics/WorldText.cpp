#include "engine/ui/graphics/WorldText.h"

#include "engine/render/Quad.h"
#include "engine/render/WorldPainter.h"

namespace vaylorn {

WorldText::WorldText() { Format.Alignment = Align::Center; }

TextLayout& WorldText::Arranged() const {
    if (_knownText != Text || _knownFormat != Format || _knownRoom != Room) {
        _knownText = Text;
        _knownFormat = Format;
        _knownRoom = Room;
        TextFormat format = Format;
        format.Wraps = format.Wraps && Room.X > 0;
        _layout.SetText(Text, format);
        _layout.Arrange(Room);
    }
    return _layout;
}

RectF WorldText::TextBounds() const {
    const RectF bounds = Arranged().Bounds();
    return {bounds.X + Corner().X, bounds.Y + Corner().Y, bounds.Width, bounds.Height};
}

RectF WorldText::Bounds() const { return Transformed(GetTransform().ToWorld(), TextBounds()); }

void WorldText::Draw(Painter& painter) {
    const Affine2F toWorld = GetTransform().ToWorld() * Affine2F::From(Corner(), 0, Vec2F::One);
    Arranged().Draw(toWorld, painter.PixelSize(), Tint, [&](const GlyphQuad& glyph) {
        std::array<Vertex, 4> corners = QuadCorners({}, glyph.Part, glyph.Tint);
        for (size_t i = 0; i < corners.size(); ++i) corners[i].Position = glyph.Corners[i];
        Paint(painter, glyph.Page, corners, QuadTriangles);
    });
}

}  // namespace vaylorn
