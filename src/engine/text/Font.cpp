#include "engine/text/Font.h"

#include <SDL_ttf.h>

#include "engine/base/Log.h"
#include "engine/text/GlyphAtlas.h"

namespace vaylorn {

namespace {

constexpr const char* defaultFont = "fonts/DejaVuSans";
/// Lengths are measured at the size of the units in which most fonts are drawn, where they are whole numbers.
constexpr int measuringSize = 2048;
constexpr int pointsPerInch = 72;
/// For fonts without a bold face: how much wider strokes become, as a part of the size.
constexpr float boldThickness = 0.04f;
constexpr float italicSlant = 0.2f;
constexpr float boxWidth = 0.5f;
constexpr float boxHeight = 0.7f;

/// In pixels. Only a broken font draws a larger letter, which would take all memory.
constexpr int largestLetter = 2048;

int livingFonts = 0;

struct CloseFont {
    void operator()(TTF_Font* font) const { TTF_CloseFont(font); }
};
using Face = std::unique_ptr<TTF_Font, CloseFont>;

Face Open(const std::filesystem::path& file) {
    Face face(TTF_OpenFont(file.c_str(), measuringSize));
    if (!face) throw DataError(file.string() + " is no font: " + TTF_GetError());
    return face;
}

GlyphPicture DrawBox(float pixels) {
    GlyphPicture box;
    box.Width = std::max(2, static_cast<int32_t>(pixels * (boxWidth - 0.1f)));
    box.Height = std::max(2, static_cast<int32_t>(pixels * boxHeight));
    box.Top = box.Height;
    box.Coverage.assign(static_cast<size_t>(box.Width * box.Height), 0);
    for (int32_t y = 0; y < box.Height; ++y) {
        for (int32_t x = 0; x < box.Width; ++x) {
            const bool isEdge = x == 0 || y == 0 || x == box.Width - 1 || y == box.Height - 1;
            if (isEdge) box.Coverage[static_cast<size_t>(y * box.Width + x)] = 255;
        }
    }
    return box;
}

/// A letter as its font drew it, with `Shifts` columns for each pixel.
class DrawnLetter {
public:
    /// The pen stands at a column and on a row of the surface.
    DrawnLetter(const SDL_Surface& surface, int penColumn, int baseRow, const GlyphLook& look)
        : _surface(surface), _pen(penColumn), _base(baseRow), _look(look) {
        const auto style = static_cast<int>(look.Style);
        const float columns = look.Pixels * GlyphLook::Shifts;
        if (style & static_cast<int>(GlyphStyle::Bold)) _thickness = RoundToInt(columns * boldThickness);
        if (style & static_cast<int>(GlyphStyle::Italic)) _slant = italicSlant * GlyphLook::Shifts;
    }

    /// The part that is not empty.
    GlyphPicture Picture() const {
        int left = std::numeric_limits<int>::max(), right = std::numeric_limits<int>::min();
        int top = _surface.h, bottom = -1;
        ForEachInk([&](int x, int y, int32_t) {
            left = std::min(left, x);
            right = std::max(right, x);
            top = std::min(top, y);
            bottom = std::max(bottom, y);
        });
        GlyphPicture picture;
        if (bottom < 0) return picture;
        picture.Left = left;
        picture.Top = _base - top;
        picture.Width = right - left + 1;
        picture.Height = bottom - top + 1;
        std::vector<int32_t> sums(static_cast<size_t>(picture.Width * picture.Height));
        ForEachInk([&](int x, int y, int32_t ink) {
            sums[static_cast<size_t>((y - top) * picture.Width + x - left)] += ink;
        });
        for (const int32_t sum : sums) {
            picture.Coverage.push_back(static_cast<uint8_t>(sum / GlyphLook::Shifts));
        }
        return picture;
    }

private:
    /// Calls with the pixel, from the pen across and from the top down, for each column that is not empty.
    template <class Visit>
    void ForEachInk(const Visit& visit) const {
        for (int y = 0; y < _surface.h; ++y) {
            const int shift = _look.Shift - _pen + RoundToInt(_slant * static_cast<float>(_base - y));
            for (int x = 0; x < _surface.w + _thickness; ++x) {
                const int32_t ink = InkAt(x, y);
                if (ink > 0) visit((x + shift) >> columnBits, y, ink);
            }
        }
    }
    int32_t InkAt(int x, int y) const {
        const auto* const row = static_cast<const uint8_t*>(_surface.pixels) + y * _surface.pitch;
        int32_t ink = 0;
        for (int i = std::max(0, x - _thickness); i <= std::min(x, _surface.w - 1); ++i) {
            ink = std::max(ink, static_cast<int32_t>(reinterpret_cast<const uint32_t*>(row)[i] >> 24));
        }
        return ink;
    }

    static constexpr int columnBits = 2;
    static_assert(1 << columnBits == GlyphLook::Shifts);

    const SDL_Surface& _surface;
    int _pen;
    int _base;
    GlyphLook _look;
    int _thickness = 0;
    float _slant = 0;
};

}  // namespace

/// One to measure and one to draw with: changing a face's size throws away what it has measured.
struct Font::Faces {
    Face Measuring;
    Face Drawing;
};

Font::Font() {
    static uint32_t fonts = 0;
    _number = ++fonts;
    ++livingFonts;
}

Font::Font(const std::filesystem::path& file) : Font() {
    if (!TTF_WasInit() && TTF_Init() != 0) {
        throw GameError(std::string("texts can't be drawn: ") + TTF_GetError());
    }
    _faces = std::make_unique<Faces>(Faces{Open(file), Open(file)});
    TTF_Font& face = *_faces->Measuring;
    TTF_SetFontHinting(&face, TTF_HINTING_NONE);
    // Letters keep their widths and stand sharply on the lines.
    TTF_SetFontHinting(_faces->Drawing.get(), TTF_HINTING_LIGHT);
    const auto part = [](int length) { return static_cast<float>(length) / measuringSize; };
    _ascent = part(TTF_FontAscent(&face));
    _descent = part(TTF_FontDescent(&face));
    _lineHeight = part(TTF_FontLineSkip(&face));
}

Font::~Font() {
    if (--livingFonts == 0) GlyphAtlas::Get().Clear();
}

Font& Font::Default() {
    static Ref<Font> font;
    if (!font) font = Assets::Find<Font>(defaultFont);
    if (!font) {
        Log::Warning(std::string("there is no font \"") + defaultFont + "\"; boxes stand for letters");
        font = Assets::Add(defaultFont, std::make_unique<Font>()).As<Font>();
    }
    return *font;
}

bool Font::Has(char32_t letter) const {
    return !_faces || TTF_GlyphIsProvided32(_faces->Measuring.get(), letter);
}

float Font::Advance(char32_t letter) {
    if (!_faces) return boxWidth;
    const auto [place, isNew] = _advances.try_emplace(letter, 0.0f);
    if (isNew) {
        int advance = 0;
        TTF_GlyphMetrics32(_faces->Measuring.get(), letter, nullptr, nullptr, nullptr, nullptr, &advance);
        place->second = static_cast<float>(advance) / measuringSize;
    }
    return place->second;
}

float Font::Kerning(char32_t left, char32_t right) const {
    if (!_faces) return 0;
    const int distance = TTF_GetFontKerningSizeGlyphs32(_faces->Measuring.get(), left, right);
    return static_cast<float>(distance) / measuringSize;
}

Ref<Font> Font::Bold() {
    if (!std::exchange(_hasLookedForBold, true)) _bold = Assets::Find<Font>(Path() + "-Bold");
    return _bold;
}

GlyphPicture Font::Draw(char32_t letter, const GlyphLook& look) {
    if (!_faces) return DrawBox(look.Pixels);
    TTF_Font* const face = _faces->Drawing.get();
    // Sizes are whole points, resolutions can be anything, and another one across.
    const auto resolution = static_cast<unsigned>(RoundToInt(look.Pixels * pointsPerInch));
    TTF_SetFontSizeDPI(face, 1, resolution * GlyphLook::Shifts, resolution);
    int left = 0, right = 0, bottom = 0, top = 0, advance = 0;
    TTF_GlyphMetrics32(face, letter, &left, &right, &bottom, &top, &advance);
    // The picture has room for the line and the way to the next letter, and for what reaches out of them.
    const int ascent = TTF_FontAscent(face);
    const int height = std::max(TTF_FontHeight(face), ascent - bottom) - std::min(0, ascent - top);
    const int width = std::max(right, advance) - std::min(0, left);
    if (height > largestLetter || width > largestLetter * GlyphLook::Shifts) return {};
    const std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> surface(
        TTF_RenderGlyph32_Blended(face, letter, {255, 255, 255, 255}), SDL_FreeSurface);
    if (!surface) return {};
    // The pen stands at the edge of the picture, or inside it for letters that reach back or up over the
    // line.
    return DrawnLetter(*surface, std::max(0, -left), std::max(ascent, top), look).Picture();
}

void RegisterFonts() {
    Assets::RegisterFiles<Font>(
        ".ttf", [](const std::filesystem::path& file) { return std::make_unique<Font>(file); }, defaultFont);
}

}  // namespace vaylorn
