#include "engine/render/WindowDevice.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <optional>

#include "engine/base/Log.h"
#include "engine/base/Scratch.h"
#include "engine/platform/GraphicsSettings.h"
#include "engine/platform/Screen.h"
#include "engine/render/PixelClip.h"
#include "engine/render/Quad.h"
#include "engine/render/Tiling.h"

namespace vaylorn {

namespace {

/// Pictures go to the card in bands of so many rows, which stay in the processor's cache on their way.
constexpr int32_t bandHeight = 64;

/// A picture of which less shows something is painted in parts.
constexpr float worthCutting = 0.8f;

/// Of 255. Neighbours in a picture that differ by less on the screen aren't smoothed: nobody sees it, and it
/// takes software OpenGL twice as long.
constexpr float leastSmoothed = 4;

[[noreturn]] void Fail(const std::string& what) { throw GameError(what + ": " + SDL_GetError()); }

// On the card all colours are multiplied by their alpha, and rows run from the top down.

/// How what is painted, `over`, joins what is there; the alpha of what is there changes only in some ways.
SDL_BlendMode ToSdl(BlendMode blend) {
    const auto mix = [](SDL_BlendFactor over, SDL_BlendFactor under, bool keepsAlpha) {
        return SDL_ComposeCustomBlendMode(over, under, SDL_BLENDOPERATION_ADD,
                                          keepsAlpha ? SDL_BLENDFACTOR_ZERO : over,
                                          keepsAlpha ? SDL_BLENDFACTOR_ONE : under, SDL_BLENDOPERATION_ADD);
    };
    switch (blend) {
        case BlendMode::Additive:
            return mix(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE, true);
        case BlendMode::Multiply:
            return mix(SDL_BLENDFACTOR_DST_COLOR, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, true);
        case BlendMode::None:
            return SDL_BLENDMODE_NONE;
        case BlendMode::Alpha:
            break;
    }
    return mix(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, false);
}

SDL_Color ToSdl(Colour colour) {
    const float alpha = Clamp01(colour.A);
    const auto byte = [](float part) { return static_cast<Uint8>(part * 255 + 0.5f); };
    return {byte(Clamp01(colour.R) * alpha), byte(Clamp01(colour.G) * alpha), byte(Clamp01(colour.B) * alpha),
            byte(alpha)};
}

/// Puts the rows into `turned` in the opposite order, each pixel's colour changed by `change(part, alpha)`.
template <class Change>
void TurnOver(std::span<const uint8_t> rows, size_t rowLength, std::vector<uint8_t>& turned, Change change) {
    turned.resize(rows.size());
    for (size_t from = 0; from < rows.size(); from += rowLength) {
        uint8_t* to = &turned[rows.size() - rowLength - from];
        for (const uint8_t *pixel = &rows[from], *end = pixel + rowLength; pixel < end; pixel += 4, to += 4) {
            const int alpha = pixel[3];
            for (int i = 0; i < 3; ++i) to[i] = static_cast<uint8_t>(change(pixel[i], alpha));
            to[3] = pixel[3];
        }
    }
}

/// How often a picture is halved on its way to the card. Letters and what the game paints itself stay sharp,
/// as do small pictures, which would save nothing.
int HalvingsOf(const Texture& texture) {
    constexpr int32_t smallestSide = 128;
    if (texture.Path().empty()) return 0;
    int halvings = GraphicsSettings::TextureLimit();
    while (halvings > 0 && std::min(texture.Width(), texture.Height()) >> halvings < smallestSide) --halvings;
    return halvings;
}

/// Halves the rows' width and number: each pixel becomes the mean of a square of `1 << halvings` pixels.
void Shrink(std::vector<uint8_t>& rows, int width, int halvings) {
    const int side = 1 << halvings;
    const int height = static_cast<int>(rows.size()) / (width * 4);
    size_t small = 0;
    for (int y = 0; y + side <= height; y += side) {
        for (int x = 0; x + side <= width; x += side) {
            for (int part = 0; part < 4; ++part) {
                int sum = 0;
                for (int i = 0; i < side * side; ++i)
                    sum += rows[static_cast<size_t>(((y + i / side) * width + x + i % side) * 4 + part)];
                rows[small++] = static_cast<uint8_t>(sum / (side * side));
            }
        }
    }
    rows.resize(small);
}

/// By how much neighbours differ at most, of 255. Looks no further when that is much.
int GreatestStep(const Texture& texture) {
    constexpr int much = 50;
    const std::span<const uint8_t> bytes = texture.Bytes();
    const size_t rowLength = static_cast<size_t>(texture.Width()) * 4;
    const auto shown = [&](size_t i) { return i % 4 == 3 ? bytes[i] : bytes[i] * bytes[i | 3] / 255; };
    int greatest = 0;
    for (size_t i = 4; i < bytes.size() && greatest < much; ++i) {
        const size_t above = i < rowLength ? i : i - rowLength;
        greatest = std::max({greatest, std::abs(shown(i) - shown(i - 4)), std::abs(shown(i) - shown(above))});
    }
    return greatest < much ? greatest : 255;
}

std::optional<WindowDevice>& Device() {
    static std::optional<WindowDevice> device;
    return device;
}

}  // namespace

class WindowDevice::TargetPainter final : public Painter {
public:
    TargetPainter(WindowDevice& device, SDL_Texture* target)
        : _device(device), _outer(SDL_GetRenderTarget(device._renderer)), _clip(0, 0) {
        if (SDL_SetRenderTarget(device._renderer, target) != 0) Fail("a picture can't be painted into");
        int width = 0;
        int height = 0;
        SDL_GetRendererOutputSize(device._renderer, &width, &height);
        _size = {static_cast<float>(width), static_cast<float>(height)};
        _clip = PixelClip(width, height);
    }
    ~TargetPainter() override {
        SDL_RenderSetClipRect(_device._renderer, nullptr);
        SDL_SetRenderTarget(_device._renderer, _outer);
    }

    Vec2F TargetSize() const override { return _size; }

    void DrawTriangles(const Texture* texture, std::span<const Vertex> vertices,
                       std::span<const int32_t> indices, BlendMode blend) override {
        const PixelClip::Area& clip = _clip.Current();
        if (clip.IsEmpty() || indices.empty() || (texture && texture->IsEmpty())) return;
        SDL_Renderer* const renderer = _device._renderer;
        if (!texture && blend == BlendMode::None && clip == _clip.Whole() && indices.size() == 6) {
            const std::optional<std::array<Vertex, 4>> quad = FindQuad(vertices, indices);
            if (quad && CoversAll(*quad, _size)) return Clear(quad->front().Tint);
        }
        SDL_Texture* const pixels = texture ? _device.CopyOf(*texture) : nullptr;
        if (pixels) {
            SDL_SetTextureBlendMode(pixels, ToSdl(blend));
            const Copy& copy = _device._copies[*texture];
            const VisibleParts& parts = copy.Parts;
            const auto isFaint = [&](const Vertex& corner) {
                return corner.Tint.A * static_cast<float>(copy.GreatestStep) < leastSmoothed;
            };
            if (std::ranges::all_of(vertices, isFaint)) SDL_SetTextureScaleMode(pixels, SDL_ScaleModeNearest);
            // The card refuses to repeat a texture.
            if (Tiling::IsNeeded(vertices) || parts.Share < worthCutting) {
                const RectF window =
                    RectF::FromCorners({static_cast<float>(clip.Left), static_cast<float>(clip.Bottom)},
                                       {static_cast<float>(clip.Right), static_cast<float>(clip.Top)});
                std::tie(vertices, indices) = _tiling.Split(vertices, indices, parts, window);
                if (indices.empty()) return;
            }
        } else {
            SDL_SetRenderDrawBlendMode(renderer, ToSdl(blend));
        }
        _vertices.clear();
        for (const Vertex& vertex : vertices) {
            _vertices.push_back({{vertex.Position.X, _size.Y - vertex.Position.Y},
                                 ToSdl(vertex.Tint),
                                 {Clamp01(vertex.TexturePosition.X), Clamp01(1 - vertex.TexturePosition.Y)}});
        }
        // Set each time, because painting into another picture in between takes it away.
        const SDL_Rect area = {clip.Left, static_cast<int>(_size.Y) - clip.Top, clip.Right - clip.Left,
                               clip.Top - clip.Bottom};
        SDL_RenderSetClipRect(renderer, &area);
        SDL_RenderGeometry(renderer, pixels, _vertices.data(), static_cast<int>(_vertices.size()),
                           indices.data(), static_cast<int>(indices.size()));
    }

    void PushClip(const RectF& area) override { _clip.Push(area); }
    void PopClip() override { _clip.Pop(); }

private:
    /// Much quicker than to paint over all pixels.
    void Clear(Colour colour) {
        const SDL_Color shown = ToSdl(colour);
        SDL_SetRenderDrawColor(_device._renderer, shown.r, shown.g, shown.b, shown.a);
        SDL_RenderClear(_device._renderer);
    }

    WindowDevice& _device;
    SDL_Texture* _outer;
    Vec2F _size;
    PixelClip _clip;
    Tiling _tiling;
    Scratch<SDL_Vertex> _vertices;
};

WindowDevice* WindowDevice::Get() {
    static SDL_Window* refusing = nullptr;
    SDL_Window* const window = Screen::Window();
    if (!window || window == refusing) return nullptr;
    if (!Device()) {
        // The library would gather what is painted, and mix up textures when pictures are painted in between.
        SDL_SetHint(SDL_HINT_RENDER_BATCHING, "0");
        SDL_Renderer* const renderer =
            SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_PRESENTVSYNC);
        SDL_RendererInfo info{};
        if (renderer) SDL_GetRendererInfo(renderer, &info);
        if (!(info.flags & SDL_RENDERER_ACCELERATED) ||
            SDL_SetRenderDrawBlendMode(renderer, ToSdl(BlendMode::Multiply)) != 0) {
            Log::Warning("no display card can paint in the window; the game will be slower");
            if (renderer) SDL_DestroyRenderer(renderer);
            refusing = window;
            return nullptr;
        }
        Log::Info(std::string("the window is painted with ") + info.name);
        Device().emplace(renderer);
    }
    return &*Device();
}

void WindowDevice::Close() { Device().reset(); }

// The card's copies go with it.
WindowDevice::~WindowDevice() { SDL_DestroyRenderer(_renderer); }

std::unique_ptr<Painter> WindowDevice::PaintInto(Texture* target) {
    if (!target) return std::make_unique<TargetPainter>(*this, nullptr);
    SDL_Texture* const pixels = CopyOf(*target, true);
    target->MarkPainted();
    Copy& copy = _copies[*target];
    copy.Version = target->Version();
    copy.Parts = {};
    return std::make_unique<TargetPainter>(*this, pixels);
}

void WindowDevice::FetchPixels(Texture& target) {
    const TargetPainter painter(*this, CopyOf(target, true));
    const int rowLength = target.Width() * 4;
    std::vector<uint8_t> rows(target.Bytes().size());
    if (SDL_RenderReadPixels(_renderer, nullptr, SDL_PIXELFORMAT_RGBA32, rows.data(), rowLength) != 0) {
        Fail("the picture's pixels can't be read");
    }
    const auto divide = [](int part, int alpha) {
        return alpha == 0 ? 0 : std::min(255, (part * 255 + alpha / 2) / alpha);
    };
    std::vector<uint8_t> turned;
    TurnOver(rows, static_cast<size_t>(rowLength), turned, divide);
    std::ranges::copy(turned, target.Bytes().begin());
}

void WindowDevice::Present() {
    const bool waits = GraphicsSettings::HasVerticalSync();
    if (std::exchange(_hasVerticalSync, waits) != waits && SDL_RenderSetVSync(_renderer, waits) != 0) {
        Log::Info(std::string("the display keeps its vertical sync as it is: ") + SDL_GetError());
    }
    SDL_RenderPresent(_renderer);
    std::erase_if(_copies, [](const auto& entry) {
        if (entry.first) return false;
        SDL_DestroyTexture(entry.second.Pixels);
        return true;
    });
}

SDL_Texture* WindowDevice::CopyOf(const Texture& texture, bool asTarget) {
    Copy& copy = _copies[texture];
    const int halvings = asTarget || copy.IsTarget ? 0 : HalvingsOf(texture);
    const int width = texture.Width() >> halvings, height = texture.Height() >> halvings;
    if (!Fits(copy, width, height, asTarget)) MakeRoom(copy, width, height, asTarget);
    if (copy.Version != texture.Version()) Upload(copy, texture, halvings);
    SDL_SetTextureScaleMode(copy.Pixels, texture.Filtering == Texture::Filter::Point ? SDL_ScaleModeNearest
                                                                                     : SDL_ScaleModeLinear);
    return copy.Pixels;
}

bool WindowDevice::Fits(const Copy& copy, int width, int height, bool asTarget) {
    if (!copy.Pixels || (asTarget && !copy.IsTarget)) return false;
    int copyWidth = 0;
    int copyHeight = 0;
    SDL_QueryTexture(copy.Pixels, nullptr, nullptr, &copyWidth, &copyHeight);
    return copyWidth == width && copyHeight == height;
}

void WindowDevice::MakeRoom(Copy& copy, int width, int height, bool asTarget) {
    if (copy.Pixels) SDL_DestroyTexture(copy.Pixels);
    const int access = asTarget ? SDL_TEXTUREACCESS_TARGET : SDL_TEXTUREACCESS_STATIC;
    copy = {.Pixels = SDL_CreateTexture(_renderer, SDL_PIXELFORMAT_RGBA32, access, width, height),
            .IsTarget = asTarget};
    if (!copy.Pixels) Fail("the display card has no room for a picture");
}

void WindowDevice::Upload(Copy& copy, const Texture& texture, int halvings) {
    // A small copy mixes rows, so it is made as a whole.
    const Texture::Rows rows =
        halvings > 0 ? Texture::Rows{0, texture.Height()} : texture.TakeChanges(copy.Version);
    copy.Version = texture.Version();
    // Those of the others change too often.
    if (!texture.Path().empty()) {
        copy.Parts = VisibleParts(texture);
        copy.GreatestStep = GreatestStep(texture) << halvings;
    }
    const auto multiply = [](int part, int alpha) { return (part * alpha + 127) / 255; };
    const size_t rowLength = static_cast<size_t>(texture.Width()) * 4;
    for (int32_t end = rows.End; end > rows.First; end -= bandHeight) {
        const int32_t first = std::max(end - bandHeight, rows.First);
        const size_t count = static_cast<size_t>(end - first);
        TurnOver(texture.Bytes().subspan(static_cast<size_t>(first) * rowLength, count * rowLength),
                 rowLength, _band, multiply);
        if (halvings > 0) Shrink(_band, texture.Width(), halvings);
        const SDL_Rect area = {0, (texture.Height() - end) >> halvings, texture.Width() >> halvings,
                               static_cast<int>(count) >> halvings};
        SDL_UpdateTexture(copy.Pixels, &area, _band.data(), area.w * 4);
    }
}

void ShowInWindow(const Texture& picture) {
    SDL_Surface* const surface = SDL_GetWindowSurface(Screen::Window());
    if (!surface) Fail("nothing can be shown in the window");
    const auto keep = [](int part, int) { return part; };
    std::vector<uint8_t> rows;
    TurnOver(picture.Bytes(), static_cast<size_t>(picture.Width()) * 4, rows, keep);
    SDL_Surface* const shown = SDL_CreateRGBSurfaceWithFormatFrom(
        rows.data(), picture.Width(), picture.Height(), 32, picture.Width() * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetSurfaceBlendMode(shown, SDL_BLENDMODE_NONE);
    SDL_BlitSurface(shown, nullptr, surface, nullptr);
    SDL_FreeSurface(shown);
    SDL_UpdateWindowSurface(Screen::Window());
}

}  // namespace vaylorn
