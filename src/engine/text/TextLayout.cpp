#include "engine/text/TextLayout.h"

#include "engine/base/Text.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/Markup.h"

namespace vaylorn {

namespace {

constexpr char32_t ellipsis = 0x2026;
constexpr float spacesPerTab = 4;
constexpr float smallestFontSize = 0.1f;
/// A room made to measure for a text must hold it in spite of rounding.
constexpr float tolerance = 0.01f;
constexpr int shrinkingSteps = 8;
/// Letters from this size on, in pixels, can stand on whole ones without looking uneven.
constexpr float smallestEven = 40;
constexpr float endless = std::numeric_limits<float>::infinity();

bool IsSpace(char32_t letter) { return letter == ' ' || letter == '\t' || letter == '\n'; }
bool EndsPart(char32_t letter) {
    return IsSpace(letter) || letter == '-' || letter == 0x2013 || letter == 0x2014;
}

}  // namespace

void TextLayout::SetText(std::string_view text, const TextFormat& format) {
    _format = format;
    _format.FontSize = std::max(format.FontSize, smallestFontSize);
    _scale = 1;
    _fonts.clear();
    _characters.clear();
    _links.clear();
    _lines.clear();
    Font& regular = format.Font ? *format.Font : Font::Default();
    MarkupReader reader(text, format.HasMarkup, _format.FontSize);
    while (reader.Next()) {
        const TagStyle& tags = reader.Style();
        TextCharacter& character = _characters.emplace_back();
        character.Letter = reader.Letter();
        character.Size = tags.Size;
        character.Tint = tags.Tint;
        bool isBold = format.IsBold || tags.IsBold;
        const Ref<Font> bold = isBold ? regular.Bold() : nullptr;
        isBold = isBold && !bold;
        Font& font = bold ? *bold : regular;
        const bool isKnown = font.Has(character.Letter) || !Font::Default().Has(character.Letter);
        character.Font = UseFont(isKnown ? font : Font::Default());
        const bool isItalic = format.IsItalic || tags.IsItalic;
        character.Style = static_cast<GlyphStyle>((isBold ? 1 : 0) | (isItalic ? 2 : 0));
        if (tags.Link >= 0) {
            const auto link = static_cast<size_t>(tags.Link);
            while (_links.size() <= link)
                _links.push_back({reader.Links()[_links.size()], _characters.size() - 1, 0});
            _links[link].Length = _characters.size() - _links[link].FirstCharacter;
        }
    }
    _length = _characters.size();
    MeasureAdvances();
}

uint8_t TextLayout::UseFont(Font& font) {
    const auto known = std::ranges::find(_fonts, Ref<Font>(font));
    const auto index = static_cast<uint8_t>(known - _fonts.begin());
    if (known == _fonts.end()) _fonts.emplace_back(font);
    return index;
}

void TextLayout::MeasureAdvances() {
    for (size_t i = 0; i < _length; ++i) {
        TextCharacter& character = _characters[i];
        Font& font = *_fonts[character.Font];
        const float size = character.Size * _format.FontSize;
        if (character.Letter == '\n') {
            character.Advance = 0;
        } else if (character.Letter == '\t') {
            character.Advance = spacesPerTab * font.Advance(' ') * size;
        } else {
            character.Advance = font.Advance(character.Letter) * size;
            const TextCharacter* const next = i + 1 < _length ? &_characters[i + 1] : nullptr;
            if (next && next->Font == character.Font && next->Size == character.Size) {
                character.Advance += font.Kerning(character.Letter, next->Letter) * size;
            }
        }
    }
}

Vec2F TextLayout::BreakLines(float width, std::vector<Line>& lines) const {
    lines.clear();
    size_t first = 0;
    size_t partEnd = 0;
    float x = 0;
    float partX = 0;
    for (size_t i = 0; i < _length; ++i) {
        const TextCharacter& character = _characters[i];
        const float advance = character.Advance * _scale;
        while (x + advance > width + tolerance && i > first && !IsSpace(character.Letter)) {
            // Back to the last gap; a word that is longer than the line breaks anywhere.
            const bool hasGap = partEnd > first;
            const size_t end = hasGap ? partEnd : i;
            x = hasGap ? x - partX : 0;
            lines.push_back(MakeLine(first, end));
            first = end;
        }
        x += advance;
        if (EndsPart(character.Letter)) {
            partEnd = i + 1;
            partX = x;
        }
        if (character.Letter == '\n') {
            lines.push_back(MakeLine(first, i + 1));
            first = i + 1;
            x = 0;
        }
    }
    if (first < _length || (_length > 0 && _characters[_length - 1].Letter == '\n')) {
        lines.push_back(MakeLine(first, _length));
    }
    float widest = 0;
    for (const Line& line : lines) widest = std::max(widest, line.Width);
    return {widest, HeightOf(lines)};
}

TextLayout::Line TextLayout::MakeLine(size_t first, size_t end) const {
    Line line{.First = first, .End = end};
    size_t inked = end;
    while (inked > first && IsSpace(_characters[inked - 1].Letter)) --inked;
    for (size_t i = first; i < inked; ++i) line.Width += _characters[i].Advance * _scale;
    // An empty last line is as high as the break before it.
    const size_t highest = first == end && end > 0 ? first - 1 : first;
    for (size_t i = highest; i < std::max(end, highest + 1); ++i) {
        const Font& font = *_fonts[_characters[i].Font];
        const float size = _characters[i].Size * FontSize();
        line.Ascent = std::max(line.Ascent, font.Ascent() * size);
        line.Descent = std::min(line.Descent, font.Descent() * size);
        const float usualGap = font.LineHeight() - font.Ascent() + font.Descent();
        line.Gap = (usualGap + (_format.LineSpacing - 1) * font.LineHeight()) * size;
    }
    return line;
}

float TextLayout::HeightOf(std::span<const Line> lines) {
    float height = 0;
    for (const Line& line : lines) height += line.Height() + line.Gap;
    return lines.empty() ? 0 : height - lines.back().Gap;
}

Vec2F TextLayout::NaturalSize() {
    const float scale = std::exchange(_scale, 1.0f);
    const Vec2F size = BreakLines(endless, _trialLines);
    _scale = scale;
    return size;
}

float TextLayout::WidestWord() const {
    float widest = 0;
    float width = 0;
    for (const TextCharacter& character : std::span(_characters).first(_length)) {
        if (!IsSpace(character.Letter)) width += character.Advance;
        widest = std::max(widest, width);
        if (EndsPart(character.Letter)) width = 0;
    }
    return widest;
}

float TextLayout::HeightAt(float width) {
    const float scale = std::exchange(_scale, 1.0f);
    const float height = BreakLines(_format.Wraps ? width : endless, _trialLines).Y;
    _scale = scale;
    return height;
}

bool TextLayout::Fits(float scale, Vec2F room) {
    _scale = scale;
    const Vec2F size = BreakLines(_format.Wraps ? room.X : endless, _trialLines);
    return size.X <= room.X + tolerance && size.Y <= room.Y + tolerance;
}

void TextLayout::Arrange(Vec2F room) {
    _room = room;
    _characters.resize(_length);
    for (TextCharacter& character : _characters) character.IsVisible = !IsSpace(character.Letter);
    if (_format.AutoSize && !Fits(1, room)) {
        float tooLarge = 1;
        float fitting = std::min(_format.SmallestSize / _format.FontSize, 1.0f);
        for (int i = 0; i < shrinkingSteps; ++i) {
            const float middle = (tooLarge + fitting) / 2;
            (Fits(middle, room) ? fitting : tooLarge) = middle;
        }
        _scale = fitting;
    } else {
        _scale = 1;
    }
    BreakLines(_format.Wraps ? room.X : endless, _lines);
    if (_format.Overflow != Overflow::Spill) CutOff(room);
    Place(room);
    _glyphPixels = 0;
}

void TextLayout::CutOff(Vec2F room) {
    size_t kept = _lines.size();
    while (kept > 1 && HeightOf(std::span(_lines).first(kept)) > room.Y + tolerance) --kept;
    const bool losesLines = kept < _lines.size();
    if (losesLines) {
        for (size_t i = _lines[kept].First; i < _length; ++i) _characters[i].IsVisible = false;
        _lines.resize(kept);
    }
    for (Line& line : _lines) {
        const bool isLast = &line == &_lines.back();
        if (line.Width > room.X + tolerance || (losesLines && isLast)) Shorten(line, room.X);
    }
}

void TextLayout::Shorten(Line& line, float width) {
    // After a last line break there is nothing to cut off.
    if (line.First == line.End) return;
    TextCharacter mark = _characters[line.First];
    mark.Letter = ellipsis;
    mark.Advance = _fonts[mark.Font]->Advance(ellipsis) * mark.Size * _format.FontSize;
    const bool hasMark = _format.Overflow == Overflow::Ellipsis;
    const float room = width - (hasMark ? mark.Advance * _scale : 0);
    float x = 0;
    size_t end = line.First;
    while (end < line.End && x + _characters[end].Advance * _scale <= room + tolerance) {
        x += _characters[end++].Advance * _scale;
    }
    for (size_t i = end; i < line.End; ++i) _characters[i].IsVisible = false;
    while (end > line.First && IsSpace(_characters[end - 1].Letter)) x -= _characters[--end].Advance * _scale;
    line.Width = x;
    if (!hasMark) return;
    mark.IsVisible = true;
    mark.Position.X = x;
    line.Width += mark.Advance * _scale;
    line.Ellipsis = _characters.size();
    _characters.push_back(mark);
}

void TextLayout::Place(Vec2F room) {
    const Vec2F part = FreeRoomPart(_format.Alignment);
    // Written so that a text at the top stands right in a room of any height.
    float y = -(room.Y - HeightOf(_lines)) * (1 - part.Y);
    for (Line& line : _lines) {
        line.Left = (room.X - line.Width) * part.X;
        line.BaseLine = y - line.Ascent;
        float x = line.Left;
        for (size_t i = line.First; i < line.End; ++i) {
            _characters[i].Position = {x, line.BaseLine};
            x += _characters[i].Advance * _scale;
        }
        if (line.Ellipsis) {
            TextCharacter& mark = _characters[line.Ellipsis];
            mark.Position = {line.Left + mark.Position.X, line.BaseLine};
        }
        y -= line.Height() + line.Gap;
    }
}

RectF TextLayout::Bounds() const {
    if (_lines.empty()) return {};
    Vec2F lower{_lines.front().Left, _lines.back().BaseLine + _lines.back().Descent};
    Vec2F upper{lower.X, _lines.front().BaseLine + _lines.front().Ascent};
    for (const Line& line : _lines) {
        lower.X = std::min(lower.X, line.Left);
        upper.X = std::max(upper.X, line.Left + line.Width);
    }
    return RectF::FromCorners(lower, upper);
}

int32_t TextLayout::LinkAt(Vec2F place) const {
    for (size_t link = 0; link < _links.size(); ++link) {
        for (size_t i = 0; i < _links[link].Length; ++i) {
            const TextCharacter& character = _characters[_links[link].FirstCharacter + i];
            const Font& font = *_fonts[character.Font];
            const float size = character.Size * FontSize();
            const Vec2F lower = character.Position + Vec2F{0, font.Descent() * size};
            const Vec2F extent{character.Advance * _scale, (font.Ascent() - font.Descent()) * size};
            if (RectF{lower.X, lower.Y, extent.X, extent.Y}.Contains(place))
                return static_cast<int32_t>(link);
        }
    }
    return -1;
}

size_t TextLayout::CharacterAt(Vec2F place) const {
    if (_lines.empty()) return 0;
    const auto below = std::ranges::find_if(
        _lines, [&](const Line& line) { return place.Y >= line.BaseLine + line.Descent; });
    const Line& line = below == _lines.end() ? _lines.back() : *below;
    size_t index = line.First;
    while (index < line.End && _characters[index].Letter != '\n' &&
           place.X > _characters[index].Position.X + _characters[index].Advance * _scale / 2) {
        ++index;
    }
    return index;
}

Vec2F TextLayout::PenPlace(size_t character) const {
    if (character < _length) return _characters[character].Position;
    if (_lines.empty()) {
        const Font& font = _format.Font ? *_format.Font : Font::Default();
        const Vec2F part = FreeRoomPart(_format.Alignment);
        const float height = (font.Ascent() - font.Descent()) * FontSize();
        return {_room.X * part.X, -(_room.Y - height) * (1 - part.Y) - font.Ascent() * FontSize()};
    }
    const Line& line = _lines.back();
    if (line.First == line.End) return {line.Left, line.BaseLine};
    return _characters[_length - 1].Position + Vec2F{_characters[_length - 1].Advance * _scale, 0};
}

void TextLayout::PrepareGlyphs(const Affine2F& toPainter, float pixelSize) {
    GlyphAtlas& atlas = GlyphAtlas::Get();
    atlas.MakeRoom();
    const float pixels = FontSize() * Vec2F{toPainter.C, toPainter.D}.Length() / pixelSize;
    const bool isOnPixels =
        pixelSize == 1 && toPainter.B == 0 && toPainter.C == 0 && toPainter.A == toPainter.D;
    if (pixels == _glyphPixels && isOnPixels == _isOnPixels && _glyphGeneration == atlas.Generation()) return;
    _glyphPixels = pixels;
    _isOnPixels = isOnPixels;
    _glyphGeneration = atlas.Generation();
    _glyphs.assign(_characters.size(), {});
    for (size_t i = 0; i < _characters.size(); ++i) {
        const TextCharacter& character = _characters[i];
        if (!character.IsVisible) continue;
        GlyphLook look{pixels * character.Size, character.Style};
        const Vec2F pen = PixelPlace(character.Position, look.Pixels);
        look.Shift = static_cast<uint8_t>((pen.X - std::floor(pen.X)) * GlyphLook::Shifts);
        const Glyph& glyph = atlas.Find(*_fonts[character.Font], character.Letter, look);
        if (glyph.Page) _glyphs[i] = {&glyph, {std::floor(pen.X), pen.Y}};
    }
}

Vec2F TextLayout::PixelPlace(Vec2F position, float size) const {
    if (!_isOnPixels) return {};
    const Vec2F place = position * (_glyphPixels / FontSize());
    const float steps = size < smallestEven ? GlyphLook::Shifts : 1;
    return {std::round(place.X * steps) / steps, std::round(place.Y)};
}

GlyphQuad TextLayout::QuadOf(size_t index, const Affine2F& toPainter, Colour colour) const {
    const TextCharacter& character = _characters[index];
    const auto& [glyph, pixelPlace] = _glyphs[index];
    const float wanted = _glyphPixels * character.Size;
    const float drawn = GlyphAtlas::NearestSize(wanted);
    // Only what is beyond the largest or smallest size that letters are drawn in is stretched.
    const float stretch = std::abs(wanted - drawn) < 0.5f ? 1 : wanted / drawn;
    Vec2F right{stretch, 0};
    Vec2F up{0, stretch};
    Vec2F pen;
    if (_isOnPixels) {
        // The text as a whole moves by whole pixels, so that its letters keep their distances.
        pen = pixelPlace + Vec2F{std::round(toPainter.X), std::round(toPainter.Y)};
    } else {
        const float perPixel = FontSize() * stretch / _glyphPixels;
        right = Vec2F{toPainter.A, toPainter.B} * perPixel;
        up = Vec2F{toPainter.C, toPainter.D} * perPixel;
        pen = toPainter.Apply(character.Position);
    }
    const auto corner = [&](float x, float y) { return pen + right * x + up * y; };
    const RectF& area = glyph->Place;
    Colour tint = character.Tint.value_or(colour);
    if (character.Tint) tint.A *= colour.A;
    return {glyph->Page,
            glyph->Part,
            {corner(area.X, area.Y), corner(area.X, area.YMax()), corner(area.XMax(), area.YMax()),
             corner(area.XMax(), area.Y)},
            tint};
}

}  // namespace vaylorn
