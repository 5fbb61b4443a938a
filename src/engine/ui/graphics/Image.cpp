#include "engine/ui/graphics/Image.h"

namespace vaylorn {

namespace {

/// The part of an area that is shown when it fills up.
RectF Filled(const RectF& area, FillDirection direction, float amount) {
    RectF filled = area;
    if (direction == FillDirection::Right || direction == FillDirection::Left) filled.Width *= amount;
    if (direction == FillDirection::Up || direction == FillDirection::Down) filled.Height *= amount;
    if (direction == FillDirection::Left) filled.X = area.XMax() - filled.Width;
    if (direction == FillDirection::Down) filled.Y = area.YMax() - filled.Height;
    return filled;
}

/// Where the edge of a square from −1 to 1 is, seen from its centre; clockwise from the top.
Vec2F EdgeOfSquare(float degrees) {
    const Vec2F direction = Vec2F::FromAngle(90 - degrees);
    return direction / std::max(std::abs(direction.X), std::abs(direction.Y));
}

}  // namespace

struct Image::Brush {
    CanvasPainter& Painter;
    const ShownState& State;
    const vaylorn::Texture* Picture;
    RectF Part;
    vaylorn::Colour Tint;

    /// The part for a piece of the area, clipped to what is filled.
    void Paint(const RectF& piece, const RectF& part, const RectF& filled) const {
        const Vec2F lower = Vec2F::Max(piece.Position(), filled.Position());
        const Vec2F upper = Vec2F::Min({piece.XMax(), piece.YMax()}, {filled.XMax(), filled.YMax()});
        if (upper.X <= lower.X || upper.Y <= lower.Y) return;
        const Vec2F scale{part.Width / piece.Width, part.Height / piece.Height};
        const RectF shown = {part.X + (lower.X - piece.X) * scale.X, part.Y + (lower.Y - piece.Y) * scale.Y,
                             (upper.X - lower.X) * scale.X, (upper.Y - lower.Y) * scale.Y};
        Painter.AddRect(State, Picture, RectF::FromCorners(lower, upper), shown, Tint);
    }
};

RectF Image::ShownArea() const {
    RectF area = Rect().Rect();
    const Vec2F size = _sprite ? _sprite->PixelArea().Size() : Vec2F();
    if (!_preservesAspect || size.X <= 0 || size.Y <= 0) return area;
    const float scale = std::min(area.Width / size.X, area.Height / size.Y);
    return {area.Center().X - size.X * scale / 2, area.Center().Y - size.Y * scale / 2, size.X * scale,
            size.Y * scale};
}

void Image::Draw(CanvasPainter& painter, const ShownState& state) {
    const RectF area = ShownArea();
    if (_fillAmount <= 0 || area.Width <= 0 || area.Height <= 0) return;
    const bool hasPicture = _sprite && _sprite->Texture;
    const Brush brush{painter, state, hasPicture ? _sprite->Texture.TryGet() : nullptr,
                      hasPicture ? _sprite->TextureArea() : RectF(), ShownColour(state)};
    if (_fillDirection == FillDirection::Clockwise && _fillAmount < 1) return DrawPie(brush, area);
    const RectF filled = Filled(area, _fillDirection, _fillAmount);
    const bool hasBorder = hasPicture && _sprite->Border.Size() != Vec2F();
    if (hasBorder) {
        DrawSliced(brush, area, filled);
    } else {
        brush.Paint(area, brush.Part, filled);
    }
}

void Image::DrawSliced(const Brush& brush, const RectF& area, const RectF& filled) const {
    const Padding& border = _sprite->Border;
    const Vec2F pixels = _sprite->PixelArea().Size();
    // An area smaller than its borders squeezes them.
    const float perPixel = std::min({1 / _sprite->PixelsPerUnit, area.Width / std::max(border.Size().X, 1.0f),
                                     area.Height / std::max(border.Size().Y, 1.0f)});
    const float xs[] = {area.X, area.X + border.Left * perPixel, area.XMax() - border.Right * perPixel,
                        area.XMax()};
    const float ys[] = {area.Y, area.Y + border.Bottom * perPixel, area.YMax() - border.Top * perPixel,
                        area.YMax()};
    const auto along = [](float start, float length, float part) { return start + length * part; };
    const float us[] = {0, border.Left / pixels.X, 1 - border.Right / pixels.X, 1};
    const float vs[] = {0, border.Bottom / pixels.Y, 1 - border.Top / pixels.Y, 1};
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            const RectF piece = RectF::FromCorners({xs[column], ys[row]}, {xs[column + 1], ys[row + 1]});
            const RectF part = RectF::FromCorners({along(brush.Part.X, brush.Part.Width, us[column]),
                                                   along(brush.Part.Y, brush.Part.Height, vs[row])},
                                                  {along(brush.Part.X, brush.Part.Width, us[column + 1]),
                                                   along(brush.Part.Y, brush.Part.Height, vs[row + 1])});
            if (piece.Width > 0 && piece.Height > 0) brush.Paint(piece, part, filled);
        }
    }
}

void Image::DrawPie(const Brush& brush, const RectF& area) const {
    const float end = _fillAmount * 360;
    std::array<Vertex, 7> corners;
    size_t count = 0;
    const auto add = [&](Vec2F place) {
        const Vec2F part = (place + Vec2F::One) / 2;
        corners[count++] = {
            brush.State.ToPainter.Apply({area.X + part.X * area.Width, area.Y + part.Y * area.Height}),
            {brush.Part.X + part.X * brush.Part.Width, brush.Part.Y + part.Y * brush.Part.Height},
            brush.Tint};
    };
    add(Vec2F::Zero);
    add(EdgeOfSquare(0));
    for (float corner = 45; corner < end; corner += 90) add(EdgeOfSquare(corner));
    add(EdgeOfSquare(end));
    brush.Painter.AddPolygon(brush.Picture, std::span(corners).first(count));
}

}  // namespace vaylorn
