#include "engine/start/Engine.h"

#include <SDL2/SDL.h>

#include <chrono>
#include <optional>
#include <thread>

#include "engine/animation/Animator.h"
#include "engine/assets/Assets.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/AudioVoice.h"
#include "engine/audio/SoundRecording.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/input/Input.h"
#include "engine/input/InputScript.h"
#include "engine/objects/Census.h"
#include "engine/objects/Prefab.h"
#include "engine/objects/World.h"
#include "engine/physics/Physics.h"
#include "engine/platform/ApplicationState.h"
#include "engine/platform/FileStorage.h"
#include "engine/platform/Files.h"
#include "engine/platform/GraphicsSettings.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/Screen.h"
#include "engine/platform/SystemEndings.h"
#include "engine/platform/SystemEvents.h"
#include "engine/render/Rendering.h"
#include "engine/time/FrameLoop.h"
#include "engine/time/Timers.h"
#include "engine/ui/Interface.h"

namespace vaylorn {

namespace {

namespace fs = std::filesystem;
using Clock = std::chrono::steady_clock;

constexpr float headlessDelta = 1.0f / 60;
/// Of a display that doesn't tell its own.
constexpr int32_t usualFrameRate = 60;
/// How long a game that rests may take to notice that it shall end, in milliseconds.
constexpr int32_t longestSleep = 100;

constexpr const char* helpText =
    "options:\n"
    "  --headless          run without a window or sound device, as fast as possible\n"
    "  --frames N          end after N frames\n"
    "  --input FILE        play recorded input\n"
    "  --record FILE       record the input\n"
    "  --sound FILE        write what is heard as WAV, and what sounded when as text\n"
    "  --screenshot FILE   write the last picture as PNG\n"
    "  --census FILE       write how often each type of component was switched on\n"
    "  --size WxH          size of the window or picture\n"
    "  --seed N            start the random numbers there\n"
    "  --scene NAME        run this scene on its own\n"
    "  --developer         allow the developer menu (F12)\n"
    "  --user-data DIR     keep the player's files there\n"
    "  --assets DIR        read the game's files from there\n";

struct BadOption : GameError {
    using GameError::GameError;
};

fs::path UsualUserFolder(const std::string& name) {
    char* const path = SDL_GetPrefPath(nullptr, ToLower(name).c_str());
    // Its reason names the folder.
    if (!path) throw GameError(std::string("there is no folder for voyages and settings: ") + SDL_GetError());
    const fs::path folder = path;
    SDL_free(path);
    return folder;
}

/// Beside the program when the working folder has none, so that the game also starts from elsewhere.
fs::path UsualAssetFolder() {
    if (fs::is_directory("assets")) return "assets";
    const fs::path base = Application::ProgramFolder();
    for (const fs::path& folder : {base / "assets", base / "../../assets"}) {
        if (fs::is_directory(folder)) return folder;
    }
    throw GameError("there is no folder \"assets\"; --assets says where it is");
}

void CheckWritable(const fs::path& folder) {
    // On a full disk a voyage can still be taken up, and what can't be saved is told then.
    if (const std::string reason = WhyUnwritable(folder, 0); !reason.empty())
        throw GameError("the folder for voyages and settings, " + folder.string() +
                        ", can't be written: " + reason);
}

/// More frames than the display shows would only heat the machine.
std::chrono::microseconds ShortestFrame() {
    SDL_DisplayMode mode{};
    SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(Screen::Window()), &mode);
    int32_t rate = mode.refresh_rate > 0 ? mode.refresh_rate : usualFrameRate;
    // Then the display itself sets the pace, and this is for one that fails to: it mustn't come in between.
    if (GraphicsSettings::HasVerticalSync()) rate += rate / 4;
    return std::chrono::microseconds(1'000'000 / rate);
}

}  // namespace

struct Engine::Options {
    bool IsHeadless = false;
    bool IsForDeveloper = false;
    bool WantsHelp = false;
    std::optional<int32_t> Frames;
    std::optional<int32_t> Seed;
    std::string Input;
    std::string Record;
    std::string Sound;
    std::string Screenshot;
    std::string Census;
    std::string Scene;
    std::string UserData;
    std::string Assets;
    std::optional<Resolution> Size;

    Options(int count, char** arguments) {
        for (int i = 1; i < count; ++i) {
            const std::string name = arguments[i];
            const auto value = [&]() -> std::string {
                if (++i >= count) throw BadOption(name + " needs a value");
                return arguments[i];
            };
            const auto number = [&] {
                const std::optional<int32_t> parsed = ParseInt(value());
                if (!parsed || *parsed < 0) throw BadOption(name + " needs a number");
                return *parsed;
            };
            if (name == "--headless") {
                IsHeadless = true;
            } else if (name == "--developer") {
                IsForDeveloper = true;
            } else if (name == "--frames") {
                Frames = number();
            } else if (name == "--seed") {
                Seed = number();
            } else if (name == "--input") {
                Input = value();
            } else if (name == "--record") {
                Record = value();
            } else if (name == "--sound") {
                Sound = value();
            } else if (name == "--screenshot") {
                Screenshot = value();
            } else if (name == "--census") {
                Census = value();
            } else if (name == "--scene") {
                Scene = value();
            } else if (name == "--user-data") {
                UserData = value();
            } else if (name == "--assets") {
                Assets = value();
            } else if (name == "--size") {
                ReadSize(value());
            } else if (name == "--help") {
                WantsHelp = true;
            } else {
                throw BadOption("there is no option " + name);
            }
        }
    }

    void ReadSize(const std::string& text) {
        const std::vector<std::string> parts = Split(text, "x");
        const auto width = ParseInt(parts[0]);
        const auto height = parts.size() == 2 ? ParseInt(parts[1]) : std::nullopt;
        if (!width || !height || *width < 1 || *height < 1) throw BadOption("--size needs the form 1280x720");
        Size = Resolution{*width, *height};
    }
};

int Engine::Run(int argumentCount, char** arguments, const GameStart& game) {
    try {
        const Options options(argumentCount, arguments);
        if (options.WantsHelp) {
            std::printf("%s %s\n%s", game.Name.c_str(), game.Version.c_str(), helpText);
            return 0;
        }
        Start(game, options);
        RunFrames(options);
        if (const std::string& failure = Application::Own().Failure; !failure.empty())
            throw GameError(failure);
        if (!options.Screenshot.empty()) SaveScreenshot(options.Screenshot);
        if (!options.Census.empty()) ReplaceFile(options.Census, Census::Text());
        End(game);
        // A run without a screen is a test: what went wrong in it must show.
        return options.IsHeadless && Log::ErrorCount() > 0 ? 1 : 0;
    } catch (const BadOption& error) {
        std::fprintf(stderr, "%s\n%s", error.what(), helpText);
    } catch (const std::exception& error) {
        const std::string message = game.Name + " can't go on: " + error.what();
        Log::Error(message);
        if (game.Fail) Guarded("the end", game.Fail);
        // Whoever started it from a menu sees no terminal.
        if (!Application::IsHeadless()) {
            SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, game.Name.c_str(), message.c_str(), nullptr);
        }
    }
    return 1;
}

void Engine::Start(const GameStart& game, const Options& options) {
    SDL_SetMainReady();
    // Otherwise that would look like a signal, which waits for no answer.
    SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0");
    Application::State& application = Application::Own();
    application.Name = game.Name;
    application.Version = game.Version;
    application.IsHeadless = options.IsHeadless;
    application.IsFocused = true;
    application.IsQuitting = application.IsClosed = false;
    application.IsForDeveloper = options.IsForDeveloper;
    application.SceneToTry = options.Scene;
    application.UserFolder =
        options.UserData.empty() ? UsualUserFolder(game.Name) : fs::path(options.UserData);
    CheckWritable(application.UserFolder);
    // Each would store its own state over the other's.
    if (!HoldStorage({.Persistent = application.UserFolder}))
        throw GameError("it is running already in another window, with the voyages in " +
                        application.UserFolder.string());
    RemoveUnfinishedFiles(application.UserFolder);
    Assets::SetFolder(options.Assets.empty() ? UsualAssetFolder() : fs::path(options.Assets));
    if (options.Seed) GameRandom::Shared().Seed(static_cast<uint64_t>(*options.Seed));
    Screen::Open(game.Name, options.Size, !options.IsHeadless);
    QuitWithTerminal();
    if (!options.IsHeadless) SetDisplayLost([&game] { EndWithoutDisplay(game); });

    if (!options.Sound.empty()) SoundRecording::Start(options.Sound);
    Input::Start(!options.IsHeadless);
    RegisterTypes();
    Screen::SetCapturing(CaptureScreen);
    if (game.Install) game.Install();
    const std::shared_ptr<SceneOperation> first = World::Get().LoadScene(game.FirstScene);
    FrameLoop::Get().RunFrame(0);
    if (!first->Scene) throw GameError("the first scene, \"" + game.FirstScene + "\", can't be loaded");
    InputScript::AddCondition("quitting", [&](const std::string&) { return application.IsEnding(); });
    if (!options.Input.empty()) InputScript::Play(options.Input);
    if (!options.Record.empty()) InputScript::Record(options.Record);
}

void Engine::RegisterTypes() {
    RegisterObjectTypes();
    RegisterPhysicsTypes();
    RegisterRenderTypes();
    RegisterAnimationTypes();
    RegisterAudioTypes();
    RegisterInterfaceTypes();
}

void Engine::RunFrames(const Options& options) {
    const Application::State& application = Application::Own();
    const auto isEnding = [&] {
        if (!application.IsEnding()) return false;
        if (application.Failure.empty()) Application::Closing().Send();
        if (application.IsEnding()) return true;
        // A window can be closed without a look at it, and now it has a question.
        Screen::BringToFront();
        return false;
    };
    // Where nobody is watching, recorded input is all that there is to wait for.
    const bool endsWithInput = options.IsHeadless && !options.Frames && !options.Input.empty();
    Clock::time_point last = Clock::now();
    for (int64_t frame = 0; !isEnding() && (!options.Frames || frame < *options.Frames); ++frame) {
        if (endsWithInput && !InputScript::IsPlaying()) break;
        if (!options.IsHeadless) TakeSystemEvents();
        if (IsLeft(options)) {
            Rest(options);
            last = Clock::now();
        }
        const Clock::time_point now = Clock::now();
        const float delta = std::chrono::duration<float>(now - std::exchange(last, now)).count();
        FrameLoop::Get().RunFrame(options.IsHeadless ? headlessDelta : delta);
        if (!options.IsHeadless) std::this_thread::sleep_until(now + ShortestFrame());
    }
    if (!application.IsEnding()) Application::Closing().Send();
    if (endsWithInput) InputScript::ExpectEnd();
}

/// Whoever plays has turned to another window. A recorded game plays by itself, and one that runs for so many
/// frames is a measurement.
bool Engine::IsLeft(const Options& options) {
    return !Application::IsFocused() && !Application::Own().IsEnding() && !InputScript::IsPlaying() &&
           !options.Frames;
}

void Engine::Rest(const Options& options) {
    AudioVoice::SetResting(true);
    // Nothing moves meanwhile. But whatever was held is let go at first, and what another window has covered
    // must be there again.
    for (bool wantsFrame = true; IsLeft(options); wantsFrame = TakeSystemEvents()) {
        if (wantsFrame) FrameLoop::Get().RunFrame(0);
        SDL_WaitEventTimeout(nullptr, longestSleep);
    }
    AudioVoice::SetResting(false);
}

bool Engine::TakeSystemEvents() {
    bool isUncovered = false;
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        if (event.type == SDL_QUIT) Application::Quit();
        // The display card has lost its pictures.
        if (event.type == SDL_RENDER_DEVICE_RESET || event.type == SDL_RENDER_TARGETS_RESET) EndRendering();
        if (event.type == SDL_WINDOWEVENT) {
            const Uint8 change = event.window.event;
            if (change == SDL_WINDOWEVENT_CLOSE) Application::Close();
            if (change == SDL_WINDOWEVENT_FOCUS_GAINED) Application::Own().IsFocused = true;
            if (change == SDL_WINDOWEVENT_FOCUS_LOST) Application::Own().IsFocused = false;
            if (change == SDL_WINDOWEVENT_SIZE_CHANGED) Screen::NoteSize();
            isUncovered |= change == SDL_WINDOWEVENT_SIZE_CHANGED || change == SDL_WINDOWEVENT_EXPOSED;
        }
        SystemEvents().Send(event);
    }
    return isUncovered;
}

void Engine::EndWithoutDisplay(const GameStart& game) {
    Log::Warning("the display has gone, and the game with it");
    Guarded("the end", [] {
        Application::Closing().Send();
        Application::Quitting().Send();
    });
    Preferences::Save();
    if (game.Fail) Guarded("the end", game.Fail);
    // All else would ask for the display again.
    std::_Exit(EXIT_FAILURE);
}

void Engine::End(const GameStart& game) {
    Application::Quitting().Send();
    Preferences::Save();
    SetDisplayLost({});
    StopAllRoutines();
    World::Get().Clear();
    World::Get().SetServices(nullptr);
    ResetTimers();
    if (game.Uninstall) game.Uninstall();
    Input::Stop();
    Assets::Clear();
    SoundRecording::End();
    EndRendering();
    Screen::Close();
    SDL_Quit();
}

}  // namespace vaylorn
