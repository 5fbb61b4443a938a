#include "engine/render/VisibleParts.h"

#include <algorithm>

namespace vaylorn {

namespace {

/// In pixels, of the parts. They aren't joined to larger ones: a corner on another's edge would leave a seam.
constexpr int32_t fieldSide = 32;
/// A pixel shines so far into its neighbours when the picture is stretched or halved.
constexpr int32_t reach = 8;

bool ShowsSomething(const Texture& picture, int32_t column, int32_t row) {
    const int32_t left = std::max(column * fieldSide - reach, 0);
    const int32_t right = std::min((column + 1) * fieldSide + reach, picture.Width());
    const int32_t top = std::min((row + 1) * fieldSide + reach, picture.Height());
    for (int32_t y = std::max(row * fieldSide - reach, 0); y < top; ++y) {
        const uint8_t* const pixels = &picture.Bytes()[static_cast<size_t>(y) * picture.Width() * 4];
        for (int32_t x = left; x < right; ++x) {
            if (pixels[x * 4 + 3] != 0) return true;
        }
    }
    return false;
}

}  // namespace

VisibleParts::VisibleParts(const Texture& picture) : Share(0) {
    const int32_t columns = (picture.Width() + fieldSide - 1) / fieldSide;
    const int32_t rows = (picture.Height() + fieldSide - 1) / fieldSide;
    const Vec2F size = picture.Size();
    const auto place = [&](int32_t column, int32_t row) {
        return Vec2F{std::min(1.0f, static_cast<float>(column * fieldSide) / size.X),
                     std::min(1.0f, static_cast<float>(row * fieldSide) / size.Y)};
    };
    for (int32_t row = 0; row < rows; ++row) {
        for (int32_t column = 0; column < columns; ++column) {
            if (!ShowsSomething(picture, column, row)) continue;
            Areas.push_back({place(column, row), place(column + 1, row + 1)});
            const Vec2F sides = Areas.back().Upper - Areas.back().Lower;
            Share += sides.X * sides.Y;
        }
    }
}

}  // namespace vaylorn
