#include "engine/platform/Application.h"

#include <SDL2/SDL.h>

#include <cstdlib>
#include <fstream>

#include "engine/base/Text.h"
#include "engine/platform/ApplicationState.h"
#include "engine/platform/Screen.h"
#include "engine/platform/SystemEvents.h"
#include "engine/platform/WebClient.h"

namespace vaylorn {

namespace fs = std::filesystem;

namespace {

/// What the first line that begins with the name says, as in NAME="value".
std::string ValueIn(const fs::path& file, std::string_view name) {
    std::ifstream lines(file);
    for (std::string line; std::getline(lines, line);) {
        if (line.starts_with(name)) return ReplaceAll(line.substr(name.size()), "\"", "");
    }
    return {};
}

/// The folder that the desktop's own settings name.
fs::path ChosenDesktopFolder(const std::string& home) {
    const std::string path = ValueIn(fs::path(home) / ".config/user-dirs.dirs", "XDG_DESKTOP_DIR=");
    return ReplaceAll(path, "$HOME", home);
}

}  // namespace

Application::State& Application::Own() {
    static State state;
    return state;
}

const std::string& Application::Name() { return Own().Name; }
const std::string& Application::Version() { return Own().Version; }
const fs::path& Application::UserFolder() { return Own().UserFolder; }
fs::path Application::ProgramFolder() {
    char* const path = SDL_GetBasePath();
    const fs::path folder = path ? path : ".";
    SDL_free(path);
    return folder;
}
void Application::SetUserFolder(fs::path folder) { Own().UserFolder = std::move(folder); }
const std::string& Application::SceneToTry() { return Own().SceneToTry; }
bool Application::IsForDeveloper() { return Own().IsForDeveloper; }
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
    const char* const driver = SDL_GetCurrentVideoDriver();
    return {{"Game", Name()},
            {"Version", Version()},
            {"Platform", Platform()},
            {"System", ValueIn("/etc/os-release", "PRETTY_NAME=")},
            {"Processor", ValueIn("/proc/cpuinfo", "model name\t: ")},
            {"Language", SystemLanguage()},
            {"Processor cores", std::to_string(SDL_GetCPUCount())},
            {"Memory in MB", std::to_string(SDL_GetSystemRAM())},
            {"Screen", std::to_string(Screen::Width()) + "x" + std::to_string(Screen::Height())},
            {"Display driver", driver ? driver : "none"}};
}

bool Application::OpenUrl(const std::string& address) {
    // Nothing but web pages: the system would start programs for other addresses.
    if (!IsWebAddress(address)) return false;
    return !IsHeadless() && SDL_OpenURL(address.c_str()) == 0;
}

void Application::Quit() { Own().IsQuitting = true; }

void Application::Close() { Own().IsClosed = true; }

void Application::GiveUp(const std::string& reason) {
    Own().Failure = reason;
    Quit();
}

Subject<>& Application::Closing() {
    static Subject<> closing;
    return closing;
}

bool Application::Stay() { return std::exchange(Own().IsClosed, false) && !Own().IsQuitting; }

Subject<>& Application::Quitting() {
    static Subject<> quitting;
    return quitting;
}

Subject<SDL_Event>& SystemEvents() {
    static Subject<SDL_Event> events;
    return events;
}

}  // namespace vaylorn
