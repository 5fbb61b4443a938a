#include "Coasts.h"

#include "engine/physics/Collider.h"
#include "engine/render/SpriteRenderer.h"

namespace vaylorn {

namespace {

// Lengths are units of the world.

/// Buoys and flotsam are no land.
constexpr float smallestLand = 60;
/// How far from the coast the drawing reaches.
constexpr float margin = 420;
constexpr float finestPixel = 6;
constexpr float mostPixels = 900;
constexpr int32_t pictureWidth = 1024;
/// What is more transparent in a picture is surf.
constexpr float solidAlpha = 0.8f;

constexpr Colour ink = {0.20f, 0.15f, 0.10f, 1};
constexpr Colour shore = {0.80f, 0.66f, 0.40f, 1};
constexpr Colour inland = {0.91f, 0.82f, 0.60f, 1};
constexpr Colour shallows = {0.42f, 0.62f, 0.64f, 1};
constexpr float waterLines[] = {40, 90, 155, 240};
constexpr float dangerLine = 350;
constexpr float hillLines[] = {130, 260, 390, 520, 700, 900};

struct Land {
    RectF Bounds;
    std::function<bool(Vec2F)> Covers;
};

struct Coast {
    RectF Area;
    std::vector<Land> Lands;
};

bool IsSolid(const Collider& collider) { return !collider.IsTrigger && !collider.GetInParents<RigidBody>(); }

/// By itself or by its parts, as a harbour is by its quay.
bool IsSolid(const GameObject& object) {
    std::vector<Ref<Collider>> colliders = object.GetAll<Collider>();
    for (const Ref<Transform>& child : object.GetTransform().Children())
        std::ranges::copy(child->Object().GetAll<Collider>(), std::back_inserter(colliders));
    return std::ranges::any_of(colliders, [](const Ref<Collider>& collider) { return IsSolid(*collider); });
}

bool IsPainted(const SpriteRenderer& renderer, Vec2F point) {
    const Sprite& sprite = *renderer.Sprite;
    Vec2F local = renderer.GetTransform().ToWorld().Inverse().Apply(point);
    local = {renderer.IsFlippedX ? -local.X : local.X, renderer.IsFlippedY ? -local.Y : local.Y};
    if (!sprite.Bounds().Contains(local)) return false;
    const Vec2F pixel =
        sprite.PixelArea().Position() + (local - sprite.Bounds().Position()) * sprite.PixelsPerUnit;
    return sprite.Texture->GetPixel(TruncateToInt(pixel.X), TruncateToInt(pixel.Y)).A >= solidAlpha;
}

std::vector<Land> FindLand(const GameObject& root) {
    std::vector<Land> lands;
    for (const Ref<SpriteRenderer>& picture : root.GetAllInChildren<SpriteRenderer>(true)) {
        if (picture->Sprite && IsSolid(picture->Object()))
            lands.push_back(
                {picture->Bounds(), [picture](Vec2F point) { return IsPainted(*picture, point); }});
    }
    for (const Ref<Collider>& shape : root.GetAllInChildren<Collider>(true)) {
        // Where there is a picture, the collider only comes near its outline.
        if (IsSolid(*shape) && !shape->GetInParents<SpriteRenderer>())
            lands.push_back({shape->Bounds(), [shape](Vec2F point) { return shape->OverlapsPoint(point); }});
    }
    std::erase_if(lands, [](const Land& land) { return land.Bounds.Size().Length() < smallestLand * 2; });
    return lands;
}

/// Lands whose drawings would overlap are drawn as one.
std::vector<Coast> JoinNeighbours(const std::vector<Land>& lands) {
    std::vector<Coast> coasts;
    for (const Land& land : lands) {
        const RectF& own = land.Bounds;
        Coast joined{{own.X - margin, own.Y - margin, own.Width + 2 * margin, own.Height + 2 * margin},
                     {land}};
        const auto touches = [&](const Coast& other) { return other.Area.Overlaps(joined.Area); };
        for (auto other = coasts.end(); (other = std::ranges::find_if(coasts, touches)) != coasts.end();) {
            const RectF a = joined.Area, b = other->Area;
            joined.Area = RectF::FromCorners(Vec2F::Min(a.Position(), b.Position()),
                                             Vec2F::Max({a.XMax(), a.YMax()}, {b.XMax(), b.YMax()}));
            std::ranges::copy(other->Lands, std::back_inserter(joined.Lands));
            coasts.erase(other);
        }
        coasts.push_back(std::move(joined));
    }
    return coasts;
}

/// How far each pixel is from the coast: positive at sea, negative on land.
class Depths {
public:
    Depths(const Coast& coast, int32_t width, int32_t height, float pixel) : _width(width), _height(height) {
        std::vector<bool> isLand;
        ForEach([&](int32_t x, int32_t y) {
            const Vec2F point = coast.Area.Position() + Vec2F{x + 0.5f, y + 0.5f} * pixel;
            isLand.push_back(std::ranges::any_of(coast.Lands, [&](const Land& land) {
                return land.Bounds.Contains(point) && land.Covers(point);
            }));
        });
        const std::vector<Vec2F> toLand = WaysTo(isLand, true), toSea = WaysTo(isLand, false);
        for (size_t i = 0; i < isLand.size(); ++i)
            _values.push_back(pixel * (isLand[i] ? 0.5f - toSea[i].Length() : toLand[i].Length() - 0.5f));
        Smooth();
    }

    float At(int32_t x, int32_t y) const { return _values[Index(x, y)]; }

    template <class Visit>
    void ForEach(const Visit& visit) const {
        for (int32_t y = 0; y < _height; ++y) {
            for (int32_t x = 0; x < _width; ++x) visit(x, y);
        }
    }

private:
    size_t Index(int32_t x, int32_t y) const {
        return static_cast<size_t>(std::clamp(y, 0, _height - 1) * _width + std::clamp(x, 0, _width - 1));
    }

    /// Each pixel learns the way from its neighbours: once from below, and once from above.
    std::vector<Vec2F> WaysTo(const std::vector<bool>& isLand, bool wanted) const {
        std::vector<Vec2F> ways;
        for (const bool land : isLand) ways.push_back(land == wanted ? Vec2F() : Vec2F{1e5f, 1e5f});
        const auto learn = [&](int32_t x, int32_t y, int32_t dx, int32_t dy) {
            if (x + dx < 0 || x + dx >= _width || y + dy < 0 || y + dy >= _height) return;
            const Vec2F way =
                ways[Index(x + dx, y + dy)] + Vec2F{static_cast<float>(dx), static_cast<float>(dy)};
            if (way.SquaredLength() < ways[Index(x, y)].SquaredLength()) ways[Index(x, y)] = way;
        };
        for (const int32_t from : {-1, 1}) {
            for (int32_t row = 0; row < _height; ++row) {
                const int32_t y = from < 0 ? row : _height - 1 - row;
                for (int32_t x = 0; x < _width; ++x) {
                    for (const int32_t dx : {-1, 0, 1}) learn(x, y, dx, from);
                    learn(x, y, -1, 0);
                }
                for (int32_t x = _width - 1; x >= 0; --x) learn(x, y, 1, 0);
            }
        }
        return ways;
    }

    void Smooth() {
        std::vector<float> smooth;
        ForEach([&](int32_t x, int32_t y) {
            float sum = 0;
            for (int32_t i = 0; i < 9; ++i) sum += At(x + i % 3 - 1, y + i / 3 - 1);
            smooth.push_back(sum / 9);
        });
        _values = std::move(smooth);
    }

    int32_t _width;
    int32_t _height;
    std::vector<float> _values;
};

Colour Over(Colour below, Colour above, float cover) {
    const float alpha = cover + below.A * (1 - cover);
    return alpha <= 0 ? below : Lerp(below, above, cover / alpha).WithAlpha(alpha);
}

/// `place` counts pixels.
Colour ChartColour(float depth, float pixel, Vec2F place) {
    const auto line = [&](float at, float pixels) {
        return Clamp01(pixels / 2 + 0.5f - std::abs(depth - at) / pixel);
    };
    Colour colour = shallows.WithAlpha(0.75f * Clamp01(1 - depth / dangerLine));
    for (const float at : waterLines) colour = Over(colour, ink, line(at, 1.2f) * 0.55f * (1 - at / margin));
    const float dots = Clamp01(3 * std::sin(place.X * 0.8f) * std::sin(place.Y * 0.8f) - 0.3f);
    colour = Over(colour, ink, line(dangerLine, 2.4f) * dots * 0.75f);

    colour = Over(colour, Lerp(shore, inland, -depth / hillLines[0]), Clamp01(0.5f - depth / pixel));
    const float hatching = Clamp01(1.5f * std::sin((place.X + place.Y) * 1.1f));
    if (depth < 0) colour = Over(colour, ink, hatching * 0.45f * Clamp01(1 + depth / 70));
    for (const float at : hillLines) colour = Over(colour, ink, line(-at, 1.1f) * 0.3f);
    return Over(colour, ink, line(0, 2.6f));
}

}  // namespace

DrawnCoasts DrawCoasts(const GameObject& root) {
    std::vector<Coast> coasts = JoinNeighbours(FindLand(root));
    if (coasts.empty()) return {};
    std::ranges::stable_sort(coasts, std::greater(), [](const Coast& coast) { return coast.Area.Height; });

    // In rows, the highest first.
    DrawnCoasts drawn;
    Vec2F pen, size;
    for (Coast& coast : coasts) {
        const float pixel =
            std::max(finestPixel, std::ceil(std::max(coast.Area.Width, coast.Area.Height) / mostPixels));
        const Vec2F pixels = {std::ceil(coast.Area.Width / pixel), std::ceil(coast.Area.Height / pixel)};
        coast.Area = {std::round(coast.Area.X), std::round(coast.Area.Y), pixels.X * pixel, pixels.Y * pixel};
        if (pen.X + pixels.X > pictureWidth) pen = {0, size.Y};
        ChartInset& inset = drawn.Insets.emplace_back();
        inset.Part = RectF::FromCorners(pen, pen + pixels);
        inset.Area = coast.Area;
        size = Vec2F::Max(size, pen + pixels);
        pen.X += pixels.X;
    }

    drawn.Picture = std::make_unique<Texture>(RoundToInt(size.X), RoundToInt(size.Y));
    std::ranges::fill(drawn.Picture->Bytes(), 0);
    for (size_t i = 0; i < coasts.size(); ++i) {
        const RectF& part = drawn.Insets[i].Part;
        const float pixel = coasts[i].Area.Width / part.Width;
        const Depths depths(coasts[i], RoundToInt(part.Width), RoundToInt(part.Height), pixel);
        depths.ForEach([&](int32_t x, int32_t y) {
            const Colour colour =
                ChartColour(depths.At(x, y), pixel, {static_cast<float>(x), static_cast<float>(y)});
            drawn.Picture->SetPixel(RoundToInt(part.X) + x, RoundToInt(part.Y) + y, colour);
        });
    }
    return drawn;
}

}  // namespace vaylorn
