#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Alignment.h"
#include "engine/objects/GameObject.h"
#include "engine/text/Font.h"

namespace vaylorn {

class Texture;
struct Glyph;

/// What becomes of a text that is larger than its room.
enum class Overflow { Spill, Cut, Ellipsis };
ENUM_NAMES(Overflow, Spill, Cut, Ellipsis)

/// How a text is set; the same for all of it but for what its markup changes.
struct TextFormat {
    /// Empty for the usual one.
    Ref<vaylorn::Font> Font;
    /// Height of the letters with what hangs below the line, in units of the layout.
    float FontSize = 24;
    bool IsBold = false;
    bool IsItalic = false;
    Align Alignment = Align::TopLeft;
    /// Breaks lines that are longer than the room.
    bool Wraps = true;
    vaylorn::Overflow Overflow = vaylorn::Overflow::Spill;
    /// A text that is too large for its room shrinks, down to this size.
    bool AutoSize = false;
    float SmallestSize = 8;
    /// Distance of the lines, as a part of the usual one.
    float LineSpacing = 1;
    /// Whether tags change the text: <b>, <i>, <size=24>, <size=80%>, <colour=#RRGGBBAA>, <link=name>, and
    /// their ends, such as </b>. Anything else in angle brackets is text.
    bool HasMarkup = true;

    bool operator==(const TextFormat&) const = default;
};

/// A letter, space or line break of a text without its tags.
struct TextCharacter {
    char32_t Letter = 0;
    /// Where the pen stands on the base line.
    Vec2F Position;
    float Advance = 0;
    /// As a part of the format's size.
    float Size = 1;
    /// Instead of the colour of the whole text; its transparency comes on top of that.
    std::optional<Colour> Tint;
    /// False for spaces and breaks, and for what was cut off.
    bool IsVisible = false;
    GlyphStyle Style = GlyphStyle::Plain;
    uint8_t Font = 0;
};

struct TextLink {
    std::string Id;
    size_t FirstCharacter = 0;
    size_t Length = 0;
};

/// A letter ready to be painted.
struct GlyphQuad {
    const Texture* Page;
    RectF Part;
    /// Lower left, upper left, upper right, lower right.
    std::array<Vec2F, 4> Corners;
    Colour Tint;
};

/// Where each letter of a text goes. Works without a screen. Places count from the upper left corner of the
/// text's room, y up, so they are negative below it.
class TextLayout {
public:
    /// Takes a text; its letters have places after `Arrange`.
    void SetText(std::string_view text, const TextFormat& format);
    void Arrange(Vec2F room);
    /// The text's size when only its own breaks end lines.
    Vec2F NaturalSize();
    /// The length of the longest word: shorter lines would tear it apart.
    float WidestWord() const;
    /// The text's height with lines of that length at most.
    float HeightAt(float width);

    std::span<const TextCharacter> Characters() const { return {_characters.data(), _length}; }
    const std::vector<TextLink>& Links() const { return _links; }
    size_t LineCount() const { return _lines.size(); }
    /// Around all lines, from their left to their right ends.
    RectF Bounds() const;
    /// What the letters' size has become; smaller than the format's for a text that had to shrink.
    float FontSize() const { return _format.FontSize * _scale; }
    /// The link at a place, or −1.
    int32_t LinkAt(Vec2F place) const;
    /// The character before which the pen would stand if it were put there.
    size_t CharacterAt(Vec2F place) const;
    /// Where the pen stands on the base line before a character, or behind the last one.
    Vec2F PenPlace(size_t character) const;

    /// Another colour for one character; none takes it back.
    void SetTint(size_t character, std::optional<Colour> tint) { _characters.at(character).Tint = tint; }

    /// Calls `paint(const GlyphQuad&)` for each visible letter. `toPainter` leads from the layout to the
    /// painter's positions, where a pixel is `pixelSize` wide.
    template <class Paint>
    void Draw(const Affine2F& toPainter, float pixelSize, Colour colour, const Paint& paint) {
        PrepareGlyphs(toPainter, pixelSize);
        for (size_t i = 0; i < _characters.size(); ++i) {
            if (_glyphs[i].Picture) paint(QuadOf(i, toPainter, colour));
        }
    }

private:
    struct Line {
        size_t First = 0;
        /// With the spaces and the break at its end.
        size_t End = 0;
        float Left = 0;
        float BaseLine = 0;
        float Width = 0;
        float Ascent = 0;
        float Descent = 0;
        /// To the next line.
        float Gap = 0;
        /// The character that stands where the line was cut off, or 0.
        size_t Ellipsis = 0;
        float Height() const { return Ascent - Descent; }
    };

    uint8_t UseFont(Font& font);
    void MeasureAdvances();
    /// Breaks the text; gives its size.
    Vec2F BreakLines(float width, std::vector<Line>& lines) const;
    Line MakeLine(size_t first, size_t end) const;
    static float HeightOf(std::span<const Line> lines);
    bool Fits(float scale, Vec2F room);
    void CutOff(Vec2F room);
    void Shorten(Line& line, float width);
    void Place(Vec2F room);
    void PrepareGlyphs(const Affine2F& toPainter, float pixelSize);
    Vec2F PixelPlace(Vec2F position, float size) const;
    GlyphQuad QuadOf(size_t character, const Affine2F& toPainter, Colour colour) const;

    TextFormat _format;
    std::vector<Ref<Font>> _fonts;
    /// The text's own, then the marks of lines that were cut off.
    std::vector<TextCharacter> _characters;
    size_t _length = 0;
    std::vector<TextLink> _links;
    std::vector<Line> _lines;
    std::vector<Line> _trialLines;
    float _scale = 1;
    Vec2F _room;

    struct DrawnGlyph {
        /// Null for what can't be seen.
        const Glyph* Picture = nullptr;
        /// Where the pen stands, in whole pixels.
        Vec2F Place;
    };
    /// The letters as they were last drawn.
    std::vector<DrawnGlyph> _glyphs;
    float _glyphPixels = 0;
    bool _isOnPixels = false;
    uint32_t _glyphGeneration = 0;
};

}  // namespace vaylorn
