#pragma once

#include <cstdint>
#include <filesystem>
#include <future>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Assets.h"

namespace vaylorn {

/// A picture in memory; row 0 is the lowest one. Whoever shows it takes it over again when `Version` has
/// changed.
class Texture : public Asset {
public:
    FIELDS(Asset)

    enum class Filter { Smooth, Point };

    explicit Texture(int32_t width = 2, int32_t height = 2);
    /// Of a PNG file, which is decoded when its pixels are first asked for. Null when it is no picture.
    static std::unique_ptr<Texture> Open(const std::filesystem::path& file);
    /// Begins to decode the file now, in the background.
    void ReadAhead() const;

    int32_t Width() const { return _width; }
    int32_t Height() const { return _height; }
    Vec2F Size() const { return {static_cast<float>(_width), static_cast<float>(_height)}; }
    bool IsEmpty() const { return _width == 0 || _height == 0; }
    Filter Filtering = Filter::Smooth;

    /// Outside the picture, its nearest pixel.
    Colour GetPixel(int32_t x, int32_t y) const;
    /// Outside the picture, nothing.
    void SetPixel(int32_t x, int32_t y, Colour colour);
    /// Four bytes a pixel: red, green, blue, alpha.
    std::span<const uint8_t> Bytes() const { return Pixels(); }
    std::span<uint8_t> Bytes() { return Pixels(); }
    /// Makes changed pixels visible.
    void Apply() { Apply(0, _height); }
    /// The same, quicker, where only some rows have changed.
    void Apply(int32_t firstRow, int32_t rowCount);
    uint32_t Version() const { return _version; }
    /// It shows something else, though its own pixels are the same: the display card paints into a copy.
    void MarkPainted() { _version = _takenVersion = NextVersion(); }
    /// A part of the picture; what lies outside of it is transparent.
    std::unique_ptr<Texture> CopyArea(int32_t x, int32_t y, int32_t width, int32_t height) const;

    /// A field for a sprite gets one that shows the whole picture.
    bool BindTo(ReferenceSlot& slot) override;

    std::string EncodePng() const;
    /// Takes the size of the encoded picture; false, and unchanged, when it is none, or larger than a picture
    /// from outside may be.
    bool DecodePng(std::string_view png);

    struct Rows {
        int32_t First = 0;
        int32_t End = 0;
    };
    /// For whoever shows it and knows an earlier version: what it has to take over to be up to date.
    Rows TakeChanges(uint32_t knownVersion) const;

private:
    /// No two states of any pictures share a number, so one that was assigned over shows as changed.
    static uint32_t NextVersion();
    std::vector<uint8_t>& Pixels() const;

    mutable std::vector<uint8_t> _bytes;
    /// Holds the pixels until they are asked for.
    mutable std::filesystem::path _file;
    mutable std::future<std::vector<uint8_t>> _reading;
    int32_t _width;
    int32_t _height;
    uint32_t _version;
    /// What has changed since the version that was taken over last.
    mutable Rows _changed;
    mutable uint32_t _takenVersion = 0;
};

/// Makes ".png" files and sprites known to the assets.
void RegisterTextures();

}  // namespace vaylorn
