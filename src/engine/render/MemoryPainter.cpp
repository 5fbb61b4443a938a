#include "engine/render/MemoryPainter.h"

#include <algorithm>
#include <array>
#include <cstring>

#include "engine/render/Tiling.h"

namespace vaylorn {

namespace {

/// Red, green, blue and alpha, worked on together. While colours are mixed, the first three are multiplied by
/// the last, so that transparent pixels add nothing.
using Pixel = float __attribute__((vector_size(16)));
using Bytes = uint8_t __attribute__((vector_size(4)));

Pixel Weighed(Pixel p) { return p * Pixel{p[3], p[3], p[3], 1}; }
Pixel Unweighed(Pixel p) {
    if (p[3] == 1) return p;
    return p[3] <= 0 ? Pixel{} : p / Pixel{p[3], p[3], p[3], 1};
}

Pixel Load(const uint8_t* bytes) {
    Bytes parts;
    std::memcpy(&parts, bytes, sizeof parts);
    return __builtin_convertvector(parts, Pixel) * (1.0f / 255);
}

void Store(Pixel p, uint8_t* bytes) {
    p = p > 0 ? p : Pixel{};
    p = p < 1 ? p : Pixel{1, 1, 1, 1};
    const Bytes parts = __builtin_convertvector(p * 255 + 0.5f, Bytes);
    std::memcpy(bytes, &parts, sizeof parts);
}

Pixel Blended(Pixel over, Pixel under, BlendMode blend) {
    const float rest = 1 - over[3];
    Pixel mixed = over;
    switch (blend) {
        case BlendMode::None:
            return over;
        case BlendMode::Alpha:
            return over + under * rest;
        case BlendMode::Additive:
            mixed = over + under;
            break;
        case BlendMode::Multiply:
            mixed = over * under + under * rest;
            break;
    }
    mixed[3] = under[3];
    return mixed;
}

/// Reads between the pixels of a texture, which repeats outside of itself.
class Sampler {
public:
    explicit Sampler(const Texture& texture)
        : _bytes(texture.Bytes().data()),
          _width(texture.Width()),
          _height(texture.Height()),
          _isSmooth(texture.Filtering == Texture::Filter::Smooth) {}

    Pixel At(Vec2F position) const {
        const float x = Folded(position.X) * static_cast<float>(_width);
        const float y = Folded(position.Y) * static_cast<float>(_height);
        if (!_isSmooth) return Texel(static_cast<int32_t>(x), static_cast<int32_t>(y));
        // Half a pixel off, because a pixel's colour is that of its centre; the sum is never negative.
        const auto left = static_cast<int32_t>(x + 0.5f) - 1;
        const auto bottom = static_cast<int32_t>(y + 0.5f) - 1;
        const float right = x - 0.5f - static_cast<float>(left);
        const float top = y - 0.5f - static_cast<float>(bottom);
        return (Texel(left, bottom) * (1 - right) + Texel(left + 1, bottom) * right) * (1 - top) +
               (Texel(left, bottom + 1) * (1 - right) + Texel(left + 1, bottom + 1) * right) * top;
    }

private:
    static float Folded(float part) {
        if (part >= -TextureRounding && part <= 1 + TextureRounding) return Clamp01(part);
        const float folded = part - std::floor(part);
        return folded >= 0 && folded <= 1 ? folded : 0;
    }
    Pixel Texel(int32_t x, int32_t y) const {
        x = std::clamp(x, 0, _width - 1);
        y = std::clamp(y, 0, _height - 1);
        return Weighed(Load(_bytes + (static_cast<size_t>(y) * _width + x) * 4));
    }

    const uint8_t* _bytes;
    int32_t _width;
    int32_t _height;
    bool _isSmooth;
};

/// A value that changes evenly over the plane, given by what it is at three points.
template <class T>
struct Slope {
    T AtOrigin, AlongX, AlongY;

    Slope(const std::array<const Vertex*, 3>& corners, float area, T a, T b, T c) {
        const Vec2F origin = corners[0]->Position;
        const Vec2F toB = corners[1]->Position - origin;
        const Vec2F toC = corners[2]->Position - origin;
        AlongX = ((b - a) * toC.Y - (c - a) * toB.Y) * (1 / area);
        AlongY = ((c - a) * toB.X - (b - a) * toC.X) * (1 / area);
        AtOrigin = a - AlongX * origin.X - AlongY * origin.Y;
    }
    T At(float x, float y) const { return AtOrigin + AlongX * x + AlongY * y; }
};

/// Where the edge crosses a height. Two triangles with a common edge get the same answer, so no pixel between
/// them is left out or painted twice.
float CrossingAt(float y, Vec2F lower, Vec2F upper) {
    return lower.X + (y - lower.Y) * ((upper.X - lower.X) / (upper.Y - lower.Y));
}

/// The first pixel whose centre is not below the edge.
int32_t FirstPixel(float edge) { return TruncateToInt(std::ceil(edge - 0.5f)); }

}  // namespace

void MemoryPainter::DrawTriangles(const Texture* texture, std::span<const Vertex> vertices,
                                  std::span<const int32_t> indices, BlendMode blend) {
    const PixelClip::Area& clip = _clip.Current();
    if (clip.IsEmpty() || (texture && texture->IsEmpty())) return;
    const std::optional<Sampler> sampler = texture ? std::optional<Sampler>(*texture) : std::nullopt;
    const auto tint = [](const Vertex& vertex) {
        return Weighed(Pixel{Clamp01(vertex.Tint.R), Clamp01(vertex.Tint.G), Clamp01(vertex.Tint.B),
                             Clamp01(vertex.Tint.A)});
    };
    for (size_t i = 0; i + 2 < indices.size(); i += 3) {
        std::array<const Vertex*, 3> corners = {&vertices[indices[i]], &vertices[indices[i + 1]],
                                                &vertices[indices[i + 2]]};
        std::sort(corners.begin(), corners.end(),
                  [](const Vertex* a, const Vertex* b) { return a->Position.Y < b->Position.Y; });
        const auto& [low, middle, high] = corners;
        const Vec2F toMiddle = middle->Position - low->Position;
        const Vec2F toHigh = high->Position - low->Position;
        const float area = toMiddle.X * toHigh.Y - toMiddle.Y * toHigh.X;
        if (area == 0 || !std::isfinite(area)) continue;
        const Slope<Pixel> tints(corners, area, tint(*low), tint(*middle), tint(*high));
        const Slope<Vec2F> places(corners, area, low->TexturePosition, middle->TexturePosition,
                                  high->TexturePosition);

        const int32_t end = std::min(FirstPixel(high->Position.Y), clip.Top);
        for (int32_t row = std::max(FirstPixel(low->Position.Y), clip.Bottom); row < end; ++row) {
            const float y = static_cast<float>(row) + 0.5f;
            const bool isUpperHalf = y >= middle->Position.Y;
            float left = CrossingAt(y, low->Position, high->Position);
            float right = isUpperHalf ? CrossingAt(y, middle->Position, high->Position)
                                      : CrossingAt(y, low->Position, middle->Position);
            if (left > right) std::swap(left, right);
            const int32_t last = std::min(FirstPixel(right), clip.Right);
            int32_t column = std::max(FirstPixel(left), clip.Left);
            uint8_t* bytes =
                _target.Bytes().data() + (static_cast<size_t>(row) * _target.Width() + column) * 4;
            for (; column < last; ++column, bytes += 4) {
                const float x = static_cast<float>(column) + 0.5f;
                Pixel colour = tints.At(x, y);
                if (sampler) colour *= sampler->At(places.At(x, y));
                Store(Unweighed(Blended(colour, Weighed(Load(bytes)), blend)), bytes);
            }
        }
    }
}

}  // namespace vaylorn
