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
constexpr float boxWidth = 0.5f;
constexpr float boxHeight = 0.7f;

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

/// The part of a drawn letter that is not empty.
GlyphPicture Trim(const SDL_Surface& surface, int penColumn, int baseRow) {
    const auto coverage = [&](int x, int y) {
        const auto* row = static_cast<const uint8_t*>(surface.pixels) + y * surface.pitch;
        return static_cast<uint8_t>(reinterpret_cast<const uint32_t*>(row)[x] >> 24);
    };
    int left = surface.w, right = -1, top = surface.h, bottom = -1;
    for (int y = 0; y < surface.h; ++y) {
        for (int x = 0; x < surface.w; ++x) {
            if (coverage(x, y) == 0) continue;
            left = std::min(left, x);
            right = std::max(right, x);
            top = std::min(top, y);
            bottom = y;
        }
    }
    GlyphPicture picture;
    if (right < 0) return picture;
    picture.Width = right - left + 1;
    picture.Height = bottom - top + 1;
    picture.Left = left - penColumn;
    picture.Top = baseRow - top;
    for (int y = top; y <= bottom; ++y) {
        for (int x = left; x <= right; ++x) picture.Coverage.push_back(coverage(x, y));
    }
    return picture;
}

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

GlyphPicture Font::Draw(char32_t letter, float pixels, GlyphStyle style) {
    if (!_faces) return DrawBox(pixels);
    TTF_Font* const face = _faces->Drawing.get();
    // Sizes are whole points, resolutions can be anything.
    const auto resolution = static_cast<unsigned>(RoundToInt(pixels * pointsPerInch));
    TTF_SetFontSizeDPI(face, 1, resolution, resolution);
    TTF_SetFontStyle(face, static_cast<int>(style));
    const std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> surface(
        TTF_RenderGlyph32_Blended(face, letter, {255, 255, 255, 255}), SDL_FreeSurface);
    if (!surface) return {};
    int left = 0, top = 0;
    TTF_GlyphMetrics32(face, letter, &left, nullptr, nullptr, &top, nullptr);
    // The pen stands at the edge of the picture, or inside it for letters that reach back or up over the
    // line.
    const int ascent = TTF_FontAscent(face);
    return Trim(*surface, std::max(0, -left), std::max(ascent, top));
}

void RegisterFonts() {
    Assets::RegisterFiles<Font>(
        ".ttf", [](const std::filesystem::path& file) { return std::make_unique<Font>(file); }, defaultFont);
}

}  // namespace vaylorn
