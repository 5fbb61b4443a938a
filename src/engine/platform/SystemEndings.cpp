#include "engine/platform/SystemEndings.h"

#include <SDL2/SDL.h>

#include <csignal>
#include <utility>

#include "engine/platform/Application.h"

namespace vaylorn {

namespace {

std::function<void()> displayLost;

/// What the X library calls before it ends the program.
int OnDisplayLost(void*) {
    if (const auto lost = std::exchange(displayLost, nullptr)) lost();
    return 0;
}

}  // namespace

void QuitWithTerminal() {
    // Programs that are to outlive their terminal are started deaf to it.
    if (std::signal(SIGHUP, [](int) { Application::Quit(); }) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
    // Whatever the log is piped to goes first.
    std::signal(SIGPIPE, [](int) {});
}

void SetDisplayLost(std::function<void()> lost) {
    displayLost = std::move(lost);
    const char* const driver = SDL_GetCurrentVideoDriver();
    if (!displayLost || !driver || std::string_view(driver) != "x11") return;
    using Handler = int (*)(void*);
    // The window has it loaded already.
    void* const library = SDL_LoadObject("libX11.so.6");
    void* const set = library ? SDL_LoadFunction(library, "XSetIOErrorHandler") : nullptr;
    if (set) reinterpret_cast<Handler (*)(Handler)>(set)(OnDisplayLost);
}

}  // namespace vaylorn
