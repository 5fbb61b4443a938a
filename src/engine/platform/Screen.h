#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Values.h"
#include "engine/reactive/Stream.h"

struct SDL_Window;

namespace vaylorn {

class Texture;

struct Resolution {
    int32_t Width = 0;
    int32_t Height = 0;
    int32_t RefreshRate = 0;
    bool operator==(const Resolution&) const = default;
};

/// The window, or the size of the pictures that a run without one would draw. In pixels.
class Screen {
public:
    static int32_t Width();
    static int32_t Height();
    static Vec2F Size() { return {static_cast<float>(Width()), static_cast<float>(Height())}; }
    static bool IsFullScreen();
    /// Holds when it returns, or stays as it was when the display can't do it. A window is made to fit on the
    /// display, all of it.
    static void SetResolution(int32_t width, int32_t height, bool isFullScreen);
    /// A window gets back the size that it had before, or was given since.
    static void SetFullScreen(bool isFullScreen);
    /// Of the display, largest last; those of equal size differ in their rate.
    static std::vector<Resolution> Resolutions();
    static Resolution Current();
    static Subject<>& Resized();
    /// From behind other windows, or out of the taskbar.
    static void BringToFront();
    /// Whoever started the game asked for this size; it holds over a stored one.
    static bool IsSizeGiven();

    /// The game as it stands now; null where nothing draws.
    static std::unique_ptr<Texture> Capture();
    /// Whatever draws the game offers this.
    static void SetCapturing(std::function<std::unique_ptr<Texture>()> capture);

    /// Null when the game runs without a window.
    static SDL_Window* Window();

private:
    friend class Engine;
    static void Open(const std::string& title, std::optional<Resolution> given, bool hasWindow);
    static void Close();
    static void NoteSize();
};

}  // namespace vaylorn
