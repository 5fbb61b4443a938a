#pragma once

#include "engine/render/Instance.h"
#include "engine/text/TextLayout.h"
#include "engine/ui/graphics/Graphic.h"

namespace vaylorn {

/// A text. Its bounds, lines and links are right at once after every change, also without a screen. In the
/// text tags can change its look, see `TextFormat`.
class Label final : public Graphic {
public:
    FIELDS(Graphic, _text, _margins, _format.Font, _format.FontSize, _format.IsBold, _format.IsItalic,
           _format.Alignment, _format.Wraps, _format.Overflow, _format.AutoSize, _format.SmallestSize,
           _format.LineSpacing, _format.HasMarkup)

    const std::string& Text() const { return _text; }
    void SetText(std::string_view text);
    const TextFormat& Format() const { return _format; }
    void SetFormat(const TextFormat& format);
    float FontSize() const { return _format.FontSize; }
    void SetFontSize(float size);
    void SetAutoSize(bool isOn);
    /// When it began to say something else; numbers may change meanwhile.
    double WordsChangedAt() const { return _wordsChangedAt; }
    /// Kept free inside the rectangle.
    const Padding& Margins() const { return _margins; }
    void SetMargins(const Padding& margins);

    /// Around the letters, in the object's own space.
    RectF TextBounds() const;
    const std::vector<TextLink>& Links() const { return Arranged().Links(); }
    /// The link at a point of the screen, or −1.
    int32_t LinkAt(Vec2F screenPoint) const;
    std::span<const TextCharacter> Characters() const { return Arranged().Characters(); }
    /// Another colour for one character until the text changes; none takes it back.
    void SetCharacterColour(size_t character, std::optional<vaylorn::Colour> colour);

    /// The letters' places, seen from `TextCorner`.
    const TextLayout& Arranged() const;
    /// The upper left corner of the room for the text.
    Vec2F TextCorner() const;

    void Awake() override { _isTextOld = true; }

protected:
    LayoutWish Wish(Axis axis) override;
    void Draw(CanvasPainter& painter, const ShownState& state) override;

private:
    void TextChanged();
    /// With the text taken in, but perhaps without places for it.
    TextLayout& Known() const;

    std::string _text;
    TextFormat _format;
    Padding _margins;
    double _wordsChangedAt = 0;
    mutable TextLayout _layout;
    mutable Vec2F _arrangedRoom = {-1, -1};
    mutable bool _isTextOld = true;
    Instance<Label> _instance{*this};
};

}  // namespace vaylorn
