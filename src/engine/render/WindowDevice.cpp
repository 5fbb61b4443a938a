#include "engine/render/WindowDevice.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <memory_resource>
#include <optional>

#include "engine/base/Log.h"
#include "engine/base/Scratch.h"
#include "engine/platform/GraphicsSettings.h"
#include "engine/platform/Screen.h"
#include "engine/render/PixelClip.h"
#include "engine/render/Tiling.h"

namespace vaylorn {

namespace {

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

/// Rows in the opposite order, each pixel's colour changed by `change(part, alpha)`.
template <class Change>
std::vector<uint8_t> TurnedOver(std::span<const uint8_t> bytes, int32_t height, Change change) {
    const size_t rowLength = bytes.size() / static_cast<size_t>(height);
    std::vector<uint8_t> turned(bytes.size());
    for (size_t from = 0; from < bytes.size(); from += rowLength) {
        uint8_t* to = &turned[bytes.size() - rowLength - from];
        for (const uint8_t *pixel = &bytes[from], *end = pixel + rowLength; pixel < end;
             pixel += 4, to += 4) {
            const int alpha = pixel[3];
            for (int i = 0; i < 3; ++i) to[i] = static_cast<uint8_t>(change(pixel[i], alpha));
            to[3] = pixel[3];
        }
    }
    return turned;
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

/// Each pixel is the mean of a square of `1 << halvings` pixels.
std::vector<uint8_t> Shrunk(const std::vector<uint8_t>& rows, int width, int height, int halvings) {
    const int side = 1 << halvings;
    std::vector<uint8_t> small;
    for (int y = 0; y + side <= height; y += side) {
        for (int x = 0; x + side <= width; x += side) {
            for (int part = 0; part < 4; ++part) {
                int sum = 0;
                for (int i = 0; i < side * side; ++i)
                    sum += rows[static_cast<size_t>(((y + i / side) * width + x + i % side) * 4 + part)];
                small.push_back(static_cast<uint8_t>(sum / (side * side)));
            }
        }
    }
    return small;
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

    // Each frame needs a dozen: they take the places of those that have ended.
    static void* operator new(size_t size) { return Places().allocate(size); }
    static void operator delete(void* place, size_t size) { Places().deallocate(place, size); }

    Vec2F TargetSize() const override { return _size; }

    void DrawTriangles(const Texture* texture, std::span<const Vertex> vertices,
                       std::span<const int32_t> indices, BlendMode blend) override {
        const PixelClip::Area& clip = _clip.Current();
        if (clip.IsEmpty() || indices.empty() || (texture && texture->Bytes().empty())) return;
        SDL_Renderer* const renderer = _device._renderer;
        SDL_Texture* const pixels = texture ? _device.CopyOf(*texture) : nullptr;
        if (pixels) {
            SDL_SetTextureBlendMode(pixels, ToSdl(blend));
            // The card refuses to repeat a texture.
            if (Tiling::IsNeeded(vertices)) std::tie(vertices, indices) = _tiling.Split(vertices, indices);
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
    static std::pmr::memory_resource& Places() {
        static std::pmr::unsynchronized_pool_resource places;
        return places;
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
        Device().emplace(renderer);
    }
    return &*Device();
}

void WindowDevice::Close() { Device().reset(); }

// The card's copies go with it.
WindowDevice::~WindowDevice() { SDL_DestroyRenderer(_renderer); }

std::unique_ptr<Painter> WindowDevice::PaintInto(const Texture* target) {
    return std::make_unique<TargetPainter>(*this, target ? CopyOf(*target, true) : nullptr);
}

void WindowDevice::FetchPixels(Texture& target) {
    const std::unique_ptr<Painter> painter = PaintInto(&target);
    std::vector<uint8_t> rows(target.Bytes().size());
    if (SDL_RenderReadPixels(_renderer, nullptr, SDL_PIXELFORMAT_RGBA32, rows.data(), target.Width() * 4) !=
        0) {
        Fail("the picture's pixels can't be read");
    }
    const auto divide = [](int part, int alpha) {
        return alpha == 0 ? 0 : std::min(255, (part * 255 + alpha / 2) / alpha);
    };
    std::ranges::copy(TurnedOver(rows, target.Height(), divide), target.Bytes().begin());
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
    const auto [first, end] =
        halvings > 0 ? Texture::Rows{0, texture.Height()} : texture.TakeChanges(copy.Version);
    copy.Version = texture.Version();
    const auto multiply = [](int part, int alpha) { return (part * alpha + 127) / 255; };
    const size_t rowLength = texture.Bytes().size() / static_cast<size_t>(texture.Height());
    const std::vector<uint8_t> rows = TurnedOver(
        texture.Bytes().subspan(first * rowLength, (end - first) * rowLength), end - first, multiply);
    if (halvings > 0) {
        const std::vector<uint8_t> small = Shrunk(rows, texture.Width(), texture.Height(), halvings);
        SDL_UpdateTexture(copy.Pixels, nullptr, small.data(), (texture.Width() >> halvings) * 4);
        return;
    }
    const SDL_Rect area = {0, texture.Height() - end, texture.Width(), end - first};
    SDL_UpdateTexture(copy.Pixels, &area, rows.data(), static_cast<int>(rowLength));
}

void ShowInWindow(const Texture& picture) {
    SDL_Surface* const surface = SDL_GetWindowSurface(Screen::Window());
    if (!surface) Fail("nothing can be shown in the window");
    const auto keep = [](int part, int) { return part; };
    std::vector<uint8_t> rows = TurnedOver(picture.Bytes(), picture.Height(), keep);
    SDL_Surface* const shown = SDL_CreateRGBSurfaceWithFormatFrom(
        rows.data(), picture.Width(), picture.Height(), 32, picture.Width() * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetSurfaceBlendMode(shown, SDL_BLENDMODE_NONE);
    SDL_BlitSurface(shown, nullptr, surface, nullptr);
    SDL_FreeSurface(shown);
    SDL_UpdateWindowSurface(Screen::Window());
}

}  // namespace vaylorn
