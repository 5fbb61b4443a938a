#pragma once

#include <filesystem>
#include <string>
#include <utility>
#include <vector>

#include "engine/reactive/Stream.h"

namespace vaylorn {

/// The running program.
class Application {
public:
    static const std::string& Name();
    static const std::string& Version();
    /// Where the player's files lie: the platform's usual place, or what `--user-data` says.
    static const std::filesystem::path& UserFolder();
    static void SetUserFolder(std::filesystem::path folder);
    /// Where the program itself lies.
    static std::filesystem::path ProgramFolder();
    /// Where people look for what they saved; the player's files when there is no such place.
    static std::filesystem::path DesktopFolder();
    /// The scene that somebody wants to see without the game around it, by `--scene`; usually empty.
    static const std::string& SceneToTry();
    /// It was started with `--developer`.
    static bool IsForDeveloper();
    static bool IsHeadless();
    static bool IsFocused();
    /// "en", "de"; "en" when the system doesn't say.
    static std::string SystemLanguage();
    /// "Linux", "Windows".
    static std::string Platform();
    /// Names and values that help to understand a fault: the machine, the system, the game.
    static std::vector<std::pair<std::string, std::string>> SystemFacts();
    /// Opens a web address in the player's browser; false when that isn't possible.
    static bool OpenUrl(const std::string& address);

    /// Ends the program after this frame.
    static void Quit();
    /// What closing the window does: the same, unless the player has to be asked something first.
    static void Close();
    /// Ends it too, and tells the player why it can't go on.
    static void GiveUp(const std::string& reason);
    /// Sends when the program is about to end: the moment to store things, and to `Stay` if that fails.
    static Subject<>& Closing();
    /// The program goes on, with whatever the player has to be asked. False when it ends all the same: he has
    /// answered, or there is nobody to ask, as after a signal.
    static bool Stay();
    /// Sends once, when the program ends and everything is still there.
    static Subject<>& Quitting();

private:
    friend class Engine;
    struct State;
    static State& Own();
};

}  // namespace vaylorn
