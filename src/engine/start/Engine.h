#pragma once

#include <functional>
#include <string>

namespace vaylorn {

/// What a game tells the engine that runs it.
struct GameStart {
    std::string Name;
    std::string Version;
    /// Makes the game's components, assets and services known.
    std::function<void()> Install;
    std::string FirstScene;
    /// After the last frame, when all objects are gone.
    std::function<void()> Uninstall;
    /// The program ends with an error, which is in the log.
    std::function<void()> Fail;
};

/// Runs a game from its first scene to its end.
class Engine {
public:
    /// The exit status of the program: 0 when it ended well, 1 when it could not start or go on.
    static int Run(int argumentCount, char** arguments, const GameStart& game);
    /// Makes all of the layer's own data assets and components known to files.
    static void RegisterTypes();

private:
    struct Options;
    static void Start(const GameStart& game, const Options& options);
    static void RunFrames(const Options& options);
    /// True when the window has to be painted anew.
    static bool TakeSystemEvents();
    static bool IsLeft(const Options& options);
    static void Rest(const Options& options);
    static void End(const GameStart& game);
    static void EndWithoutDisplay(const GameStart& game);
};

}  // namespace vaylorn
