#include "engine/text/GlyphAtlas.h"

#include "engine/time/Time.h"

namespace vaylorn {

namespace {

/// Beyond these the letters that are no longer seen go, with all others.
constexpr size_t mostPages = 8;
/// Keeps neighbours from shining through at the edges.
constexpr int32_t gap = 1;
/// Larger letters are drawn in this size and stretched.
constexpr float largestSize = 256;
constexpr float stepsPerPixel = 2;

uint64_t KeyOf(const Font& font, char32_t letter, const GlyphLook& look) {
    const auto size = static_cast<uint64_t>(look.Pixels * stepsPerPixel);
    return uint64_t{font.Number()} << 36 | uint64_t{look.Shift} << 34 |
           static_cast<uint64_t>(look.Style) << 32 | size << 21 | letter;
}

}  // namespace

GlyphAtlas& GlyphAtlas::Get() {
    // Never destroyed: fonts may go at the very end of the program.
    static GlyphAtlas& atlas = *new GlyphAtlas;
    return atlas;
}

float GlyphAtlas::NearestSize(float pixels) {
    return std::clamp(std::round(pixels * stepsPerPixel) / stepsPerPixel, 1.0f, largestSize);
}

const Glyph& GlyphAtlas::Find(Font& font, char32_t letter, GlyphLook look) {
    look.Pixels = NearestSize(look.Pixels);
    const auto [place, isNew] = _glyphs.try_emplace(KeyOf(font, letter, look));
    if (isNew) place->second = Store(font.Draw(letter, look));
    return place->second;
}

void GlyphAtlas::MakeRoom() {
    if (_pages.size() > mostPages) Clear();
}

void GlyphAtlas::Clear() {
    // What was painted with the pages may still be on its way to the screen.
    _oldPages = std::move(_pages);
    _clearedIn = Time::Frame();
    _pages.clear();
    _glyphs.clear();
    ++_generation;
}

Glyph GlyphAtlas::Store(const GlyphPicture& picture) {
    // A letter that fits no page is left out: only a broken font has one.
    const bool isTooLarge = picture.Width + gap > pageSize || picture.Height + gap > pageSize;
    if (picture.Coverage.empty() || isTooLarge) return {};
    if (Time::Frame() > _clearedIn + 1) _oldPages.clear();
    Page* page = _pages.empty() ? nullptr : _pages.back().get();
    if (page && page->X + picture.Width + gap > pageSize) {
        page->Y += page->RowHeight + gap;
        page->X = page->RowHeight = 0;
    }
    if (!page || page->Y + picture.Height + gap > pageSize) {
        page = _pages.emplace_back(std::make_unique<Page>()).get();
        // White where there is nothing: dark edges would show on light letters.
        std::ranges::fill(page->Picture.Bytes(), uint8_t{255});
        for (size_t i = 3; i < page->Picture.Bytes().size(); i += 4) page->Picture.Bytes()[i] = 0;
    }
    for (int32_t y = 0; y < picture.Height; ++y) {
        const auto row = static_cast<size_t>(page->Y + picture.Height - 1 - y) * pageSize;
        for (int32_t x = 0; x < picture.Width; ++x) {
            page->Picture.Bytes()[(row + static_cast<size_t>(page->X + x)) * 4 + 3] =
                picture.Coverage[static_cast<size_t>(y * picture.Width + x)];
        }
    }
    page->Picture.Apply(page->Y, picture.Height);

    const auto part = [](int32_t length) { return static_cast<float>(length) / pageSize; };
    const Glyph glyph{&page->Picture,
                      {part(page->X), part(page->Y), part(picture.Width), part(picture.Height)},
                      {static_cast<float>(picture.Left), static_cast<float>(picture.Top - picture.Height),
                       static_cast<float>(picture.Width), static_cast<float>(picture.Height)}};
    page->X += picture.Width + gap;
    page->RowHeight = std::max(page->RowHeight, picture.Height);
    return glyph;
}

}  // namespace vaylorn
