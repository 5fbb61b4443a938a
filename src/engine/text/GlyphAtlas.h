#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/assets/Texture.h"
#include "engine/text/Font.h"

namespace vaylorn {

/// A drawn letter in a page of the atlas.
struct Glyph {
    /// Null for letters that leave no trace, such as spaces.
    const Texture* Page = nullptr;
    /// The part of the page, from 0 to 1.
    RectF Part;
    /// In pixels, from the pen's place on the base line; y up.
    RectF Place;
};

/// Keeps each letter that was drawn once, in each size that is on the screen.
class GlyphAtlas {
public:
    static GlyphAtlas& Get();

    /// Stays where it is until `Generation` changes.
    const Glyph& Find(Font& font, char32_t letter, GlyphLook look);
    /// Sizes are rounded to those that the atlas keeps.
    static float NearestSize(float pixels);
    uint32_t Generation() const { return _generation; }
    /// Before a text is drawn: forgets all letters when they have become too many.
    void MakeRoom();
    /// Forgets all letters, at the latest when the last font goes.
    void Clear();

private:
    static constexpr int32_t pageSize = 1024;
    /// Letters stand in rows that are as high as their first one.
    struct Page {
        Texture Picture{pageSize, pageSize};
        int32_t X = 0;
        int32_t Y = 0;
        int32_t RowHeight = 0;
    };

    Glyph Store(const GlyphPicture& picture);

    std::vector<std::unique_ptr<Page>> _pages;
    std::vector<std::unique_ptr<Page>> _oldPages;
    int64_t _clearedIn = 0;
    std::unordered_map<uint64_t, Glyph> _glyphs;
    uint32_t _generation = 1;
};

}  // namespace vaylorn
