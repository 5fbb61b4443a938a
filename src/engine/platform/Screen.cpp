#include "engine/platform/Screen.h"

#include <SDL2/SDL.h>

#include <algorithm>

#include "engine/assets/Texture.h"
#include "engine/base/Errors.h"
#include "engine/base/Log.h"

namespace vaylorn {

namespace {

constexpr int32_t smallestWidth = 640;
constexpr int32_t smallestHeight = 360;

struct ScreenState {
    SDL_Window* Window = nullptr;
    int32_t Width = 1280;
    int32_t Height = 720;
    bool IsFullScreen = false;
    bool IsSizeGiven = false;
    /// That the window was given while it filled the display.
    std::optional<Resolution> SizeAfterwards;
    std::function<std::unique_ptr<Texture>()> Capture;
} screen;

/// In the middle of its display, and no larger than what a taskbar and its own frame leave of that.
void PlaceWindow(int32_t width, int32_t height) {
    SDL_Rect room;
    if (SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(screen.Window), &room) != 0) {
        return SDL_SetWindowSize(screen.Window, width, height);
    }
    int top = 0, left = 0, bottom = 0, right = 0;
    // The frame is known once the window's events were read.
    SDL_PumpEvents();
    SDL_GetWindowBordersSize(screen.Window, &top, &left, &bottom, &right);
    width = std::min(width, room.w - left - right);
    height = std::min(height, room.h - top - bottom);
    SDL_SetWindowSize(screen.Window, width, height);
    SDL_SetWindowPosition(screen.Window, room.x + (room.w - width + left - right) / 2,
                          room.y + (room.h - height + top - bottom) / 2);
}

/// Where there is no display, the library would draw for nobody unless it was told how to draw.
bool IsSeen() {
    return SDL_GetHint(SDL_HINT_VIDEODRIVER) || std::string_view(SDL_GetCurrentVideoDriver()) != "offscreen";
}

SDL_Window* MakeWindow(const std::string& title, uint32_t flags) {
    return SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, screen.Width,
                            screen.Height, SDL_WINDOW_RESIZABLE | flags);
}

}  // namespace

int32_t Screen::Width() { return screen.Width; }
int32_t Screen::Height() { return screen.Height; }
bool Screen::IsFullScreen() { return screen.IsFullScreen; }
bool Screen::IsSizeGiven() { return screen.IsSizeGiven; }
SDL_Window* Screen::Window() { return screen.Window; }

Subject<>& Screen::Resized() {
    static Subject<> resized;
    return resized;
}

std::unique_ptr<Texture> Screen::Capture() { return screen.Capture ? screen.Capture() : nullptr; }
void Screen::SetCapturing(std::function<std::unique_ptr<Texture>()> capture) {
    screen.Capture = std::move(capture);
}

void Screen::BringToFront() {
    if (!screen.Window) return;
    if (SDL_GetWindowFlags(screen.Window) & SDL_WINDOW_MINIMIZED) SDL_RestoreWindow(screen.Window);
    SDL_RaiseWindow(screen.Window);
}

void Screen::SetFullScreen(bool isFullScreen) {
    if (screen.Window &&
        SDL_SetWindowFullscreen(screen.Window, isFullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0) != 0) {
        Log::Warning(std::string("the display refuses full screen: ") + SDL_GetError());
        return;
    }
    screen.IsFullScreen = isFullScreen;
    if (!isFullScreen && screen.SizeAfterwards) {
        const Resolution size = *std::exchange(screen.SizeAfterwards, std::nullopt);
        PlaceWindow(size.Width, size.Height);
    }
    NoteSize();
}

void Screen::SetResolution(int32_t width, int32_t height, bool isFullScreen) {
    width = std::max(width, smallestWidth);
    height = std::max(height, smallestHeight);
    if (!screen.Window) {
        screen.IsFullScreen = isFullScreen;
        const bool isChanged = width != screen.Width || height != screen.Height;
        screen.Width = width;
        screen.Height = height;
        if (isChanged) Resized().Send();
        return;
    }
    SetFullScreen(isFullScreen);
    if (screen.IsFullScreen) {
        // The display keeps its own mode.
        screen.SizeAfterwards = {width, height};
    } else {
        PlaceWindow(width, height);
    }
    NoteSize();
}

std::vector<Resolution> Screen::Resolutions() {
    std::vector<Resolution> resolutions;
    const int display = screen.Window ? SDL_GetWindowDisplayIndex(screen.Window) : -1;
    for (int i = 0; display >= 0 && i < SDL_GetNumDisplayModes(display); ++i) {
        SDL_DisplayMode mode;
        if (SDL_GetDisplayMode(display, i, &mode) == 0)
            resolutions.push_back({mode.w, mode.h, mode.refresh_rate});
    }
    if (resolutions.empty())
        resolutions = {{1280, 720, 60}, {1920, 1080, 60}, {2560, 1440, 60}, {3840, 2160, 60}};
    std::sort(resolutions.begin(), resolutions.end(), [](const Resolution& a, const Resolution& b) {
        return std::tie(a.Width, a.Height, a.RefreshRate) < std::tie(b.Width, b.Height, b.RefreshRate);
    });
    resolutions.erase(std::unique(resolutions.begin(), resolutions.end()), resolutions.end());
    return resolutions;
}

Resolution Screen::Current() {
    SDL_DisplayMode mode{};
    const bool isKnown = screen.Window && SDL_GetWindowDisplayMode(screen.Window, &mode) == 0;
    return {screen.Width, screen.Height, isKnown ? mode.refresh_rate : 60};
}

void Screen::Open(const std::string& title, std::optional<Resolution> given, bool hasWindow) {
    screen.IsSizeGiven = given.has_value();
    if (given) std::tie(screen.Width, screen.Height) = std::tie(given->Width, given->Height);
    if (!hasWindow) return;
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0 || !IsSeen()) {
        throw GameError(
            "there is no display to open a window on. Start it from a desktop, or with --headless");
    }
    // Made for OpenGL at once: when painting begins, the library would make any other window anew, where this
    // one stood first.
    screen.Window = MakeWindow(title, SDL_WINDOW_OPENGL);
    if (!screen.Window) screen.Window = MakeWindow(title, 0);
    if (!screen.Window) throw GameError(std::string("no window could be opened: ") + SDL_GetError());
    SDL_SetWindowMinimumSize(screen.Window, smallestWidth, smallestHeight);
    PlaceWindow(screen.Width, screen.Height);
    NoteSize();
}

void Screen::Close() {
    if (screen.Window) SDL_DestroyWindow(std::exchange(screen.Window, nullptr));
}

void Screen::NoteSize() {
    int width = screen.Width;
    int height = screen.Height;
    if (screen.Window) SDL_GetWindowSizeInPixels(screen.Window, &width, &height);
    if (width == screen.Width && height == screen.Height) return;
    screen.Width = width;
    screen.Height = height;
    Resized().Send();
}

}  // namespace vaylorn
