#include "engine/ui/graphics/Label.h"

#include <ranges>

#include "engine/time/Time.h"

namespace vaylorn {

namespace {

/// In heights of its letters. A name that is longer is torn rather than the page that it stands on.
constexpr float longestWord = 12;

/// Without digits and signs, which change as the player counts.
bool HaveSameWords(std::string_view one, std::string_view other) {
    const auto isOfWord = [](char letter) { return static_cast<uint8_t>(letter) >= 'A'; };
    return std::ranges::equal(one | std::views::filter(isOfWord), other | std::views::filter(isOfWord));
}

}  // namespace

void Label::SetText(std::string_view text) {
    if (_text == text) return;
    if (!HaveSameWords(_text, text)) _wordsChangedAt = Time::UnscaledNow();
    _text = text;
    TextChanged();
}

void Label::SetFormat(const TextFormat& format) {
    if (_format == format) return;
    _format = format;
    TextChanged();
}

void Label::SetFontSize(float size) {
    TextFormat format = _format;
    format.FontSize = size;
    SetFormat(format);
}

void Label::SetAutoSize(bool isOn) {
    TextFormat format = _format;
    format.AutoSize = isOn;
    SetFormat(format);
}

void Label::SetMargins(const Padding& margins) {
    if (_margins == margins) return;
    _margins = margins;
    LayoutChanged();
}

void Label::TextChanged() {
    _isTextOld = true;
    LayoutChanged();
}

TextLayout& Label::Known() const {
    if (std::exchange(_isTextOld, false)) {
        _layout.SetText(_text, _format);
        _arrangedRoom = {-1, -1};
    }
    return _layout;
}

const TextLayout& Label::Arranged() const {
    TextLayout& layout = Known();
    const Vec2F free = Rect().Rect().Size() - _margins.Size();
    const Vec2F room{std::max(free.X, 0.0f), std::max(free.Y, 0.0f)};
    if (room != _arrangedRoom) layout.Arrange(room);
    _arrangedRoom = room;
    return layout;
}

Vec2F Label::TextCorner() const {
    const RectF rect = Rect().Rect();
    return {rect.X + _margins.Left, rect.YMax() - _margins.Top};
}

RectF Label::TextBounds() const {
    RectF bounds = Arranged().Bounds();
    const Vec2F corner = TextCorner();
    bounds.X += corner.X;
    bounds.Y += corner.Y;
    return bounds;
}

int32_t Label::LinkAt(Vec2F screenPoint) const {
    return Arranged().LinkAt(Rect().FromScreen(screenPoint) - TextCorner());
}

void Label::SetCharacterColour(size_t character, std::optional<vaylorn::Colour> colour) {
    Known().SetTint(character, colour);
}

LayoutWish Label::Wish(Axis axis) {
    TextLayout& layout = Known();
    const float around = Along(axis, _margins.Size());
    if (axis == Axis::X) {
        const float natural = layout.NaturalSize().X;
        const bool canLoseLetters = _format.AutoSize || _format.Overflow != Overflow::Spill;
        const float widestWord = std::min(layout.WidestWord(), longestWord * _format.FontSize);
        const float needed = canLoseLetters ? 0 : _format.Wraps ? widestWord : natural;
        return {needed + around, natural + around, -1};
    }
    return {0, layout.HeightAt(std::max(0.0f, Rect().Width() - _margins.Size().X)) + around, -1};
}

void Label::Draw(CanvasPainter& painter, const ShownState& state) {
    if (_text.empty()) return;
    ShownState inside = state;
    inside.Narrow(TextBounds());
    if (inside.Window.Width <= 0 || inside.Window.Height <= 0) return;
    const Affine2F toPainter = state.ToPainter * Affine2F::From(TextCorner(), 0, {1, 1});
    _layout.Draw(toPainter, painter.PixelSize(), ShownColour(state), [&](const GlyphQuad& glyph) {
        painter.AddQuad(glyph.Page, glyph.Corners, glyph.Part, glyph.Tint);
    });
}

}  // namespace vaylorn
