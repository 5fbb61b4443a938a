#include "engine/platform/Application.h"

#include <SDL2/SDL.h>

#include "engine/platform/ApplicationState.h"
#include "engine/platform/SystemEvents.h"

namespace vaylorn {

Application::State& Application::Own() {
    static State state;
    return state;
}

const std::string& Application::Name() { return Own().Name; }
const std::string& Application::Version() { return Own().Version; }
const std::filesystem::path& Application::UserFolder() { return Own().UserFolder; }
bool Application::IsHeadless() { return Own().IsHeadless; }
bool Application::IsFocused() { return Own().IsFocused; }

std::string Application::SystemLanguage() {
    SDL_Locale* const locales = SDL_GetPreferredLocales();
    const std::string language = locales && locales->language ? locales->language : "en";
    SDL_free(locales);
    return language;
}

bool Application::OpenUrl(const std::string& address) {
    // Nothing but web pages: the system would start programs for other addresses.
    if (!address.starts_with("https://") && !address.starts_with("http://")) return false;
    return !IsHeadless() && SDL_OpenURL(address.c_str()) == 0;
}

void Application::Quit() { Own().IsQuitting = true; }
void Application::SetTargetFrameRate(int32_t framesPerSecond) { Own().TargetFrameRate = framesPerSecond; }

Subject<>& Application::Quitting() {
    static Subject<> quitting;
    return quitting;
}

Subject<SDL_Event>& SystemEvents() {
    static Subject<SDL_Event> events;
    return events;
}

}  // namespace vaylorn
