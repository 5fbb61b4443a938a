#pragma once

#include <filesystem>
#include <memory>
#include <unordered_map>

#include "engine/assets/Assets.h"

namespace vaylorn {

/// A picture of a letter as its font draws it, white on nothing.
struct GlyphPicture {
    int32_t Width = 0;
    int32_t Height = 0;
    /// One byte a pixel, the upper row first.
    std::vector<uint8_t> Coverage;
    /// The upper left corner from the pen's place on the base line; y up.
    int32_t Left = 0;
    int32_t Top = 0;
};

enum class GlyphStyle : uint8_t { Plain, Bold, Italic, BoldItalic };

/// How a letter is drawn.
struct GlyphLook {
    float Pixels = 0;
    GlyphStyle Style = GlyphStyle::Plain;
    /// How far right of a whole pixel, in quarters: small letters would stand unevenly on whole ones.
    uint8_t Shift = 0;

    static constexpr int32_t Shifts = 4;
};

/// A typeface: a ".ttf" file. Its lengths are parts of the text's size, so that lines break at the same
/// places whatever the resolution. A file "Name-Bold" beside it serves its bold texts.
class Font final : public Asset {
public:
    FIELDS(Asset)

    /// Stands in where there is no font: every letter is a box.
    Font();
    /// Throws `DataError` when the file is no font.
    explicit Font(const std::filesystem::path& file);
    ~Font() override;

    /// Of texts that name none.
    static Font& Default();

    /// Highest above the base line, and lowest below it, as a negative number.
    float Ascent() const { return _ascent; }
    float Descent() const { return _descent; }
    /// From one base line to the next.
    float LineHeight() const { return _lineHeight; }
    bool Has(char32_t letter) const;
    /// How far the pen moves.
    float Advance(char32_t letter);
    /// What two neighbours move together or apart.
    float Kerning(char32_t left, char32_t right) const;
    /// Empty when the family has no bold face of its own.
    Ref<Font> Bold();

    GlyphPicture Draw(char32_t letter, const GlyphLook& look);
    /// Different for every font that ever was.
    uint32_t Number() const { return _number; }

private:
    struct Faces;

    std::unique_ptr<Faces> _faces;
    float _ascent = 0.8f;
    float _descent = -0.2f;
    float _lineHeight = 1.2f;
    std::unordered_map<char32_t, float> _advances;
    Ref<Font> _bold;
    bool _hasLookedForBold = false;
    uint32_t _number;
};

/// Makes ".ttf" files known to the assets.
void RegisterFonts();

}  // namespace vaylorn
