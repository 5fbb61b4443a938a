#pragma once

#include "engine/base/Text.h"
#include "engine/input/InputScript.h"
#include "engine/platform/Screen.h"
#include "engine/time/FrameLoop.h"
#include "engine/time/Timers.h"
#include "engine/ui/Interface.h"
#include "game/SceneFlow.h"
#include "game/store/PlatformSdkManager.h"
#include "state/IGameState.h"
#include "support/LogCapture.h"
#include "support/SampleWorld.h"

namespace vaylorn {

/// The whole game as it ships, from its title on, before a player whose hands are recorded.
class GameTest : public testing::Test, protected SampleWorld {
protected:
    GameTest() {
        Time::Reset();
        // Starting the input has made it forget how to find things on the screen.
        RegisterInterfaceTypes();
        Screen::SetResolution(1280, 720, false);
        Application::SetUserFolder(User.Path);
        GameInstaller::BindServices(Services);
        World::Get().SetServices(&Services);
    }
    ~GameTest() override {
        StopAllRoutines();
        World::Get().Clear();
        World::Get().SetServices(nullptr);
        PlatformSdkManager::Reset();
        ResetTimers();
        Time::Reset();
    }

    void StartGame() {
        State().HasShownTitleIntro = true;
        World::Get().LoadScene(SceneNames::Persistent);
        Play("wait 60 object Quit\nframes 70\n");
    }
    static void RunFrames(int count = 1, float delta = 1.0f / 60) {
        for (int i = 0; i < count; ++i) FrameLoop::Get().RunFrame(delta);
    }
    static void RunSeconds(float seconds) { RunFrames(static_cast<int>(seconds * 60 + 0.5f)); }
    /// False when it doesn't become true within that time.
    template <class Condition>
    static bool WaitFor(Condition condition, float seconds = 20) {
        for (float time = 0; time < seconds && !condition(); time += 1.0f / 60) RunFrames();
        return condition();
    }
    /// Until a player who was shown something unasked has read it, and presses.
    static constexpr int LookingFrames = 40;
    /// Steps as recordings have them.
    void Play(const std::string& steps) const {
        if (steps.starts_with("tap ") || steps.starts_with("click ")) RunFrames(LookingFrames);
        const std::filesystem::path file = User.Path / "steps";
        std::ofstream(file) << steps;
        InputScript::Play(file);
        WaitFor([] { return !InputScript::IsPlaying(); });
        RunFrames(2);
    }
    /// Steps that take minutes; `play @to-sea` names a piece of the recorded games.
    void PlayVoyage(const std::string& steps) const {
        // A recording plays only what lies with it.
        using std::filesystem::copy_options;
        copy(std::filesystem::path("tests/runs/parts"), User.Path / "parts",
             copy_options::recursive | copy_options::overwrite_existing);
        Play(ReplaceAll(steps, "@", "parts/"));
        WaitFor([] { return !InputScript::IsPlaying(); }, 600);
    }
    IGameState& State() { return Services.Resolve<IGameState>(); }

    TemporaryFolder User;
    Container Services;
};

}  // namespace vaylorn
