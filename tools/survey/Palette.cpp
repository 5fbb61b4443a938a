#include "Palette.h"

#include <png.h>

namespace vaylorn {

namespace {

constexpr size_t mostColours = 64;
constexpr int32_t refinements = 4;

/// Of the squares that are compared, in pixels. Over so many, the errors of a small palette even out.
constexpr int32_t squareSize = 8;
/// Between the means of two squares, where 255 is all of it.
constexpr float leastVisible = 40;

/// Red, green and blue as far as they cover, and how far that is: what is clear has no colour.
using Ink = std::array<float, 4>;

Ink InkOf(const uint8_t* pixel) {
    const float alpha = static_cast<float>(pixel[3]);
    const auto part = [&](size_t i) { return static_cast<float>(pixel[i]) * alpha / 255; };
    return {part(0), part(1), part(2), alpha};
}

float SquaredDistance(const Ink& a, const Ink& b) {
    float sum = 0;
    for (size_t i = 0; i < a.size(); ++i) sum += (a[i] - b[i]) * (a[i] - b[i]);
    return sum;
}

Ink MeanOfSquare(const Texture& picture, int32_t left, int32_t bottom) {
    const std::span<const uint8_t> bytes = picture.Bytes();
    Ink sum{};
    float count = 0;
    for (int32_t y = bottom; y < std::min(bottom + squareSize, picture.Height()); ++y) {
        for (int32_t x = left; x < std::min(left + squareSize, picture.Width()); ++x) {
            const Ink ink = InkOf(&bytes[static_cast<size_t>(y * picture.Width() + x) * 4]);
            for (size_t i = 0; i < ink.size(); ++i) sum[i] += ink[i];
            ++count;
        }
    }
    for (float& part : sum) part /= count;
    return sum;
}

/// Pixels of nearly the same ink, and the colour of the palette that they get.
struct Shade {
    Ink Mean{};
    double Count = 0;
    uint8_t Colour = 0;
};

/// Splits the shades at their mean, along the channel in which they differ most.
struct Box {
    std::vector<Shade*> Shades;
    Ink Mean{};
    size_t Widest = 0;
    /// How much is lost when all of it gets one colour.
    double Spread = 0;

    explicit Box(std::vector<Shade*> shades) : Shades(std::move(shades)) {
        double widest = -1;
        for (size_t i = 0; i < Mean.size(); ++i) {
            double count = 0, sum = 0, squares = 0;
            for (const Shade* const shade : Shades) {
                const double value = shade->Mean[i];
                count += shade->Count;
                sum += shade->Count * value;
                squares += shade->Count * value * value;
            }
            const double spread = squares - sum * sum / count;
            Mean[i] = static_cast<float>(sum / count);
            Spread += spread;
            if (spread <= widest) continue;
            widest = spread;
            Widest = i;
        }
        if (Shades.size() == 1) Spread = 0;
    }
};

std::vector<Ink> ChoosePalette(const std::vector<Shade*>& shades) {
    std::vector<Box> boxes;
    boxes.emplace_back(shades);
    while (boxes.size() < mostColours) {
        const auto widest = std::ranges::max_element(boxes, {}, &Box::Spread);
        if (widest->Spread <= 0) break;
        const auto isBelow = [&](const Shade* shade) {
            return shade->Mean[widest->Widest] < widest->Mean[widest->Widest];
        };
        const auto upper = std::ranges::stable_partition(widest->Shades, isBelow);
        // Shades that differ less than their mean is exact.
        if (upper.empty() || upper.size() == widest->Shades.size()) break;
        Box above(std::vector<Shade*>(upper.begin(), upper.end()));
        *widest = Box(std::vector<Shade*>(widest->Shades.begin(), upper.begin()));
        boxes.push_back(std::move(above));
    }
    std::vector<Ink> palette;
    for (const Box& box : boxes) palette.push_back(box.Mean);
    return palette;
}

/// Each shade takes the nearest colour, and each colour moves to the middle of its shades.
void Refine(std::vector<Ink>& palette, const std::vector<Shade*>& shades) {
    std::vector<std::array<double, 5>> sums(palette.size());
    for (Shade* const shade : shades) {
        const auto nearest = std::ranges::min_element(
            palette, {}, [&](const Ink& ink) { return SquaredDistance(ink, shade->Mean); });
        shade->Colour = static_cast<uint8_t>(nearest - palette.begin());
        std::array<double, 5>& sum = sums[shade->Colour];
        for (size_t i = 0; i < 4; ++i) sum[i] += shade->Count * shade->Mean[i];
        sum[4] += shade->Count;
    }
    for (size_t colour = 0; colour < palette.size(); ++colour) {
        for (size_t i = 0; i < 4 && sums[colour][4] > 0; ++i)
            palette[colour][i] = static_cast<float>(sums[colour][i] / sums[colour][4]);
    }
}

std::vector<uint8_t> BytesOf(const std::vector<Ink>& palette) {
    std::vector<uint8_t> bytes;
    for (const Ink& ink : palette) {
        const float alpha = std::round(ink[3]);
        for (size_t i = 0; i < 3; ++i)
            bytes.push_back(alpha > 0
                                ? static_cast<uint8_t>(std::min(255.0f, std::round(ink[i] * 255 / alpha)))
                                : uint8_t{0});
        bytes.push_back(static_cast<uint8_t>(alpha));
    }
    return bytes;
}

}  // namespace

std::string EncodeInFewColours(const Texture& picture) {
    const std::span<const uint8_t> bytes = picture.Bytes();
    // By the upper bits of the ink.
    std::map<uint32_t, Shade> shades;
    std::vector<const Shade*> pixels;
    for (size_t i = 0; i < bytes.size(); i += 4) {
        const Ink ink = InkOf(&bytes[i]);
        uint32_t key = 0;
        for (const float part : ink) key = key << 8 | static_cast<uint32_t>(part) >> 2;
        Shade& shade = shades[key];
        shade.Count += 1;
        for (size_t part = 0; part < ink.size(); ++part)
            shade.Mean[part] += (ink[part] - shade.Mean[part]) / static_cast<float>(shade.Count);
        pixels.push_back(&shade);
    }
    std::vector<Shade*> all;
    for (auto& [key, shade] : shades) all.push_back(&shade);
    std::vector<Ink> palette = ChoosePalette(all);
    for (int32_t i = 0; i < refinements; ++i) Refine(palette, all);

    std::vector<uint8_t> colours;
    for (const Shade* const pixel : pixels) colours.push_back(pixel->Colour);
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = static_cast<png_uint_32>(picture.Width());
    image.height = static_cast<png_uint_32>(picture.Height());
    image.format = PNG_FORMAT_RGBA_COLORMAP;
    image.colormap_entries = static_cast<png_uint_32>(palette.size());
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string png(size, '\0');
    if (!png_image_write_to_memory(&image, png.data(), &size, 0, colours.data(), -picture.Width(),
                                   BytesOf(palette).data()))
        throw GameError(std::string("the picture can't be encoded: ") + image.message);
    png.resize(size);
    return png;
}

bool LookAlike(const Texture& a, const Texture& b) {
    if (a.Width() != b.Width() || a.Height() != b.Height()) return false;
    for (int32_t y = 0; y < a.Height(); y += squareSize) {
        for (int32_t x = 0; x < a.Width(); x += squareSize) {
            if (SquaredDistance(MeanOfSquare(a, x, y), MeanOfSquare(b, x, y)) > leastVisible * leastVisible)
                return false;
        }
    }
    return true;
}

}  // namespace vaylorn
