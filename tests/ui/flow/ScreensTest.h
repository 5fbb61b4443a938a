#pragma once

#include "engine/input/InputScript.h"
#include "engine/platform/Screen.h"
#include "engine/time/FrameLoop.h"
#include "engine/time/Timers.h"
#include "engine/ui/events/EventSystem.h"
#include "engine/ui/events/UiSelection.h"
#include "narrative/above/ICharacterProvider.h"
#include "state/IGameState.h"
#include "support/LogCapture.h"
#include "support/NoOutfitting.h"
#include "support/SampleWorld.h"
#include "support/SilentSounds.h"
#include "ui/flow/ScreenFlowManager.h"
#include "ui/flow/ScreenStack.h"
#include "ui/flow/ScreenTypes.h"
#include "ui/ship/ShipTypes.h"
#include "ui/story/StoryTypes.h"
#include "world/above/IDialogService.h"
#include "world/above/INoticePopup.h"

namespace vaylorn {

/// The frame of the interface with the game's own services, played by recorded input.
class ScreensTest : public testing::Test, protected SampleGame {
protected:
    explicit ScreensTest(bool withShipScreens = false) {
        Time::Reset();
        Screen::SetResolution(1280, 720, false);
        if (withShipScreens) {
            BindShipServices(Services);
        } else {
            Services.Bind<NoOutfitting>().As<ISecondaryMenu>();
        }
        BindScreenServices(Services);
        BindStoryServices(Services);
        CreateInterface(Services);
        RunFrames(2);
    }
    ~ScreensTest() override {
        StopAllRoutines();
        World::Get().Clear();
        World::Get().SetServices(nullptr);
        ResetTimers();
        Time::Reset();
    }

    static void RunFrames(int count = 1, float delta = 1.0f / 60) {
        for (int i = 0; i < count; ++i) FrameLoop::Get().RunFrame(delta);
    }
    static void RunSeconds(float seconds) { RunFrames(static_cast<int>(seconds * 60 + 0.5f)); }
    /// Until a player who was shown something unasked has read it, and presses.
    static constexpr int LookingFrames = 40;
    /// Steps as recordings have them.
    void Play(const std::string& steps) const {
        if (steps.starts_with("tap ") || steps.starts_with("click ")) RunFrames(LookingFrames);
        const std::filesystem::path file = User.Path / "steps";
        std::ofstream(file) << steps;
        InputScript::Play(file);
        for (int i = 0; i < 600 && InputScript::IsPlaying(); ++i) RunFrames();
        RunFrames(2);
    }
    void UseGamepad(bool isOn = true) { State().IsUsingGamepad.Set(isOn); }

    IGameState& State() { return Services.Resolve<IGameState>(); }
    IMainUiView& Flow() { return Services.Resolve<IMainUiView>(); }
    IDialogService& Dialogs() { return Services.Resolve<IDialogService>(); }
    INoticePopup& Notice() { return Services.Resolve<INoticePopup>(); }
    GameObject& Frame() { return Services.Resolve<ScreenFlowManager>().Object(); }
    /// Below the interface's root.
    GameObject& Find(const std::string& path) {
        const Ref<Transform> found = Frame().GetTransform().FindChild(path);
        if (!found) throw InvalidArgument("the interface has no " + path);
        return found->Object();
    }
    float AlphaOf(const std::string& path) { return Find(path).Get<CanvasGroup>()->Alpha(); }
};

}  // namespace vaylorn
