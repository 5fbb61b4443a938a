#pragma once

// For the sources of this folder only.

#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/render/Painter.h"
#include "engine/render/VisibleParts.h"

struct SDL_Renderer;
struct SDL_Texture;

namespace vaylorn {

/// The display card behind the window. Keeps copies of the game's pictures for as long as they live.
class WindowDevice {
public:
    /// Null when there is no window, or when no card can paint in it.
    static WindowDevice* Get();
    /// Before the window closes.
    static void Close();

    /// Paints into the picture, or without one into the window, until the painter ends.
    std::unique_ptr<Painter> PaintInto(Texture* target);
    /// Gives a picture the pixels that were painted into it.
    void FetchPixels(Texture& target);
    /// Shows what was painted into the window.
    void Present();

    explicit WindowDevice(SDL_Renderer* renderer) : _renderer(renderer) {}
    ~WindowDevice();

private:
    class TargetPainter;
    struct Copy {
        SDL_Texture* Pixels = nullptr;
        uint32_t Version = 0;
        bool IsTarget = false;
        VisibleParts Parts = {};
        /// Between neighbouring pixels, of 255.
        int GreatestStep = 255;
    };

    /// The card's copy of the picture as it is now.
    SDL_Texture* CopyOf(const Texture& texture, bool asTarget = false);
    static bool Fits(const Copy& copy, int width, int height, bool asTarget);
    void MakeRoom(Copy& copy, int width, int height, bool asTarget);
    void Upload(Copy& copy, const Texture& texture, int halvings);

    SDL_Renderer* _renderer;
    bool _hasVerticalSync = true;
    std::unordered_map<Ref<const Texture>, Copy> _copies;
    std::vector<uint8_t> _band;
};

/// For a window that no display card paints in.
void ShowInWindow(const Texture& picture);

}  // namespace vaylorn
