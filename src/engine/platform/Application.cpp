#include "engine/platform/Application.h"

#include <SDL2/SDL.h>

#include <cstdlib>
#include <fstream>

#include "engine/base/Text.h"
#include "engine/platform/ApplicationState.h"
#include "engine/platform/Screen.h"
#include "engine/platform/SystemEvents.h"

namespace vaylorn {

namespace fs = std::filesystem;

namespace {

/// The folder that the desktop's own settings name, in a line like XDG_DESKTOP_DIR="$HOME/Desktop".
fs::path ChosenDesktopFolder(const std::string& home) {
    constexpr std::string_view beginning = "XDG_DESKTOP_DIR=\"";
    std::ifstream folders(fs::path(home) / ".config/user-dirs.dirs");
    for (std::string line; std::getline(folders, line);) {
        if (!line.starts_with(beginning) || !line.ends_with('"')) continue;
        const std::string path = line.substr(beginning.size(), line.size() - beginning.size() - 1);
        return ReplaceAll(path, "$HOME", home);
    }
    return {};
}

}  // namespace

Application::State& Application::Own() {
    static State state;
    return state;
}

const std::string& Application::Name() { return Own().Name; }
const std::string& Application::Version() { return Own().Version; }
const fs::path& Application::UserFolder() { return Own().UserFolder; }
void Application::SetUserFolder(fs::path folder) { Own().UserFolder = std::move(folder); }
bool Application::IsHeadless() { return Own().IsHeadless; }
bool Application::IsFocused() { return Own().IsFocused; }

fs::path Application::DesktopFolder() {
    const char* const home = std::getenv("HOME");
    if (!home) return UserFolder();
    std::error_code error;
    for (const fs::path& folder : {ChosenDesktopFolder(home), fs::path(home) / "Desktop"}) {
        if (fs::is_directory(folder, error)) return folder;
    }
    return UserFolder();
}

std::string Application::SystemLanguage() {
    SDL_Locale* const locales = SDL_GetPreferredLocales();
    const std::string language = locales && locales->language ? locales->language : "en";
    SDL_free(locales);
    return language;
}

std::string Application::Platform() { return SDL_GetPlatform(); }

std::vector<std::pair<std::string, std::string>> Application::SystemFacts() {
    const auto known = [](const char* text) { return std::string(text ? text : "none"); };
    return {{"Game", Name()},
            {"Version", Version()},
            {"Platform", Platform()},
            {"Language", SystemLanguage()},
            {"Processor cores", std::to_string(SDL_GetCPUCount())},
            {"Memory in MB", std::to_string(SDL_GetSystemRAM())},
            {"Screen", std::to_string(Screen::Width()) + "x" + std::to_string(Screen::Height())},
            {"Display driver", known(SDL_GetCurrentVideoDriver())},
            {"Sound driver", known(SDL_GetCurrentAudioDriver())}};
}

bool Application::OpenUrl(const std::string& address) {
    // Nothing but web pages: the system would start programs for other addresses.
    if (!address.starts_with("https://") && !address.starts_with("http://")) return false;
    return !IsHeadless() && SDL_OpenURL(address.c_str()) == 0;
}

void Application::Quit() { Own().IsQuitting = true; }
void Application::SetTargetFrameRate(int32_t framesPerSecond) { Own().TargetFrameRate = framesPerSecond; }
int32_t Application::TargetFrameRate() { return Own().TargetFrameRate; }

Subject<>& Application::Quitting() {
    static Subject<> quitting;
    return quitting;
}

Subject<SDL_Event>& SystemEvents() {
    static Subject<SDL_Event> events;
    return events;
}

}  // namespace vaylorn
