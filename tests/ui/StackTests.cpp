#include "engine/input/Mouse.h"
#include "presentation/input/InputDeviceService.h"
#include "presentation/input/UiPointerBlocker.h"
#include "support/InputTest.h"
#include "support/UiTest.h"
#include "ui/port/menu/PopupAutoClose.h"
#include "ui/widgets/InputActionBinder.h"

namespace vaylorn {
namespace {

class StackTest : public UiTest {
protected:
    void Open(ScreenId screen) {
        const std::string name = std::to_string(static_cast<int>(screen));
        Stack().Open(
            screen, [this, name] { Told += "+" + name; }, [this, name] { Told += "-" + name; });
    }
    std::string TakeTold() { return std::exchange(Told, ""); }

    std::string Told;
};

TEST_F(StackTest, OneScreenOfEachGroupIsOpenAndOneHasTheFocus) {
    Open(ScreenId::Transfer);
    Others.TutorialsTold = 0;
    Open(ScreenId::Outfitting);
    EXPECT_EQ(TakeTold(), "-3") << "the new screen is not resumed";
    EXPECT_TRUE(Stack().IsOpen(ScreenId::Transfer));
    EXPECT_TRUE(Stack().AnyFocusedSide());
    EXPECT_EQ(Others.TutorialsTold, 1);

    Open(ScreenId::CharacterSheet);
    EXPECT_EQ(TakeTold(), "-5");
    EXPECT_FALSE(Stack().IsOpen(ScreenId::Outfitting));
    EXPECT_EQ(Others.TutorialsTold, 3);

    Stack().ToggleFocusFrom(false);
    EXPECT_EQ(TakeTold(), "");
    Stack().ToggleFocusFrom(true);
    EXPECT_EQ(TakeTold(), "-6+3");
    EXPECT_EQ(Stack().GetFocusedScreenId(), ScreenId::Transfer);

    Stack().Close(ScreenId::Transfer);
    EXPECT_EQ(TakeTold(), "-3");
    EXPECT_EQ(Stack().GetFocusedScreenId(), ScreenId::None);
    Open(ScreenId::Transfer);
    Stack().CloseAndResume(ScreenId::Transfer);
    EXPECT_EQ(TakeTold(), "-3+6");
    EXPECT_EQ(Stack().GetFocusedScrollPosition(), -1);
}

TEST_F(StackTest, ActionsReachTheFocusedScreen) {
    struct Owner : Tracked {};
    auto owner = std::make_unique<Owner>();
    const auto tell = [this](const std::string& what) { return [this, what] { Told += what; }; };
    Stack().Register(ScreenId::None, ActionId::Interact, *owner, tell("global "));
    Stack().Register(ScreenId::Story, ActionId::Interact, *owner, tell("never "));
    Input.Press(ActionId::Interact);
    EXPECT_EQ(TakeTold(), "global ");

    Open(ScreenId::Story);
    Input.Press(ActionId::Interact);
    EXPECT_EQ(TakeTold(), "");
    Stack().Register(ScreenId::Story, ActionId::Interact, *owner, tell("old "));
    Stack().Register(ScreenId::Story, ActionId::Interact, *owner, tell("story "));
    Stack().RegisterPair(ScreenId::Story, ActionId::NavigateHorizontal, false, *owner, tell("left "));
    Input.Press(ActionId::Interact);
    Stack().StepHorizontal(false);
    Stack().StepHorizontal(true);
    EXPECT_EQ(TakeTold(), "story left ");

    State().IsChartOpen.Set(true);
    Input.Press(ActionId::Interact);
    Stack().StepHorizontal(false);
    State().IsChartOpen.Set(false);
    EXPECT_EQ(TakeTold(), "");

    // A handler may close its own screen, and one that fails keeps no other from its turn.
    Stack().Register(ScreenId::Story, ActionId::Horn, *owner, [] { throw InvalidArgument("no horn"); });
    Stack().Register(ScreenId::Story, ActionId::Horn, *this->Main->Root, [this] {
        Stack().Close(ScreenId::Story);
        Told += "closed ";
    });
    LogCapture log;
    Input.Press(ActionId::Horn);
    EXPECT_EQ(TakeTold(), "-0closed ");

    owner.reset();
    Input.Press(ActionId::Interact);
    EXPECT_EQ(TakeTold(), "");
}

TEST_F(StackTest, TheTriggerSwapsThePanelsOrOpensTheOtherOne) {
    Input.Press(ActionId::OtherPanel);
    UseGamepad();
    Input.Press(ActionId::OtherPanel);
    EXPECT_EQ(Others.EventScreenOpened, 0) << "not in port";
    State().IsVesselDocked.Set(true);
    Input.Press(ActionId::OtherPanel);
    EXPECT_EQ(Others.EventScreenOpened, 1);

    Open(ScreenId::Story);
    Input.Press(ActionId::OtherPanel);
    EXPECT_EQ(TakeTold(), "-0");
    EXPECT_EQ(Others.SecondaryMenuToggled, 1);

    bool hasBack = false;
    Stack().SetMainBackAction([&] { hasBack = true; });
    Open(ScreenId::Journal);
    Input.Press(ActionId::OtherPanel);
    EXPECT_EQ(TakeTold(), "-7+0");
    Input.Press(ActionId::Back);
    EXPECT_TRUE(hasBack);
}

TEST_F(StackTest, ForgetsEverythingWithTheWorld) {
    UseGamepad(false);
    State().IsVesselDocked.Set(true);
    Input.Press(ActionId::PortMenu);
    EXPECT_EQ(Others.EventScreenOpened, 1);
    Open(ScreenId::Story);
    State().IsSceneTransitionActive.Set(true);
    EXPECT_FALSE(Stack().AnyMainOpen());
    Input.Press(ActionId::PortMenu);
    EXPECT_EQ(Others.EventScreenOpened, 1);
    // The world starts while the scenes are still being swapped.
    Stack().Start();
    Input.Press(ActionId::PortMenu);
    EXPECT_EQ(Others.EventScreenOpened, 2);
}

class DeviceTest : public UiTest {
protected:
    Ref<GameObject> AddButton(const std::string& name) const {
        return MakeRect(name, {100, 30}).Object().Add<Button>().Object();
    }
};

TEST_F(DeviceTest, RemembersTheSelectionForTheGamepad) {
    const Ref<GameObject> button = AddButton("one");
    Devices().SelectAndRemember(button);
    EXPECT_FALSE(UiSelection::GetSelected());
    UseGamepad();
    EXPECT_EQ(UiSelection::GetSelected(), button);
    UseGamepad(false);
    EXPECT_FALSE(UiSelection::GetSelected());
    // The arrow keys begin there too.
    Input.Push(ActionId::NavigateVertical, 0.25f);
    EXPECT_FALSE(UiSelection::GetSelected());
    Input.Push(ActionId::NavigateVertical, -1);
    EXPECT_EQ(UiSelection::GetSelected(), button);
    Devices().ClearSelection();
    Devices().IsSteeredByKeys = true;
    EXPECT_TRUE(Devices().RestoreSelection());
    EXPECT_EQ(UiSelection::GetSelected(), button);

    button->SetActive(false);
    EXPECT_FALSE(UiSelection::Select(button));
    World::Get().Destroy(*button);
    UseGamepad();
    EXPECT_FALSE(Devices().RestoreSelection());
}

TEST_F(DeviceTest, BackAndTheFurtherChoicesRunWhatScreensInstalled) {
    std::string told;
    Devices().BackAction = [&] { told += "back "; };
    Devices().RepeatAction = [&] { told += "again "; };
    Devices().OneShotAction = [&] { told += "once "; };
    State().IsBackHeld = true;
    Input.Press(ActionId::Back);
    EXPECT_EQ(told, "");
    State().IsBackHeld = false;
    State().IsUpgradeScreenOpen.Set(true);
    for (const int32_t action : {ActionId::Back, ActionId::SecondChoice, ActionId::ThirdChoice}) {
        Input.Press(action);
        Input.Press(action);
    }
    EXPECT_EQ(told, "back back once again again ");

    State().IsUpgradeScreenOpen.Set(false);
    Input.Press(ActionId::Back);
    Input.Press(ActionId::Back);
    EXPECT_EQ(told, "back back once again again back ") << "after that it is what the main view says";
}

TEST_F(DeviceTest, AHeldAxisStepsOnceAndThenRepeats) {
    struct Owner : Tracked {
    } owner;
    int steps = 0;
    Stack().Open(ScreenId::Market, {}, {});
    Stack().RegisterPair(ScreenId::Market, ActionId::NavigateHorizontal, true, owner, [&] { ++steps; });
    Player.Hands.Navigation = {1, 0.4f};
    RunFrames(5, 0.05f);
    EXPECT_EQ(steps, 1);
    RunFrames(10, 0.05f);
    EXPECT_GT(steps, 2);
    Steer({});
    steps = 0;
    for (int tap = 0; tap < 3; ++tap) Steer({1, 0});
    EXPECT_EQ(steps, 3);
    Steer({0.7f, -0.8f});
    EXPECT_EQ(steps, 3) << "that way is down";
}

TEST_F(DeviceTest, AnUnpluggedGamepadGivesTheMouseBack) {
    class Listener final : public Tracked, public IControllerStatusListener {
    public:
        int Changes = 0;
        void ControllerChanged() override { ++Changes; }
    } listener;
    Devices().ControllerStatusListener = listener;
    Services.Resolve<IGameSettings>().SetPreferredControllerId("old pad");
    Devices().ActivateGamepadMode(false);
    EXPECT_TRUE(State().IsUsingGamepad);
    EXPECT_FALSE(Mouse::IsCursorVisible());
    LogCapture log;
    Gamepads::Disconnected().Send({.Name = "Old pad", .Identifier = "old pad"});
    EXPECT_FALSE(State().IsUsingGamepad);
    EXPECT_TRUE(Mouse::IsCursorVisible());
    EXPECT_EQ(Services.Resolve<IGameSettings>().PreferredControllerId(), "");
    EXPECT_THAT(log.Text(), testing::HasSubstr("\"Old pad\" was unplugged"));
    EXPECT_EQ(listener.Changes, 1);
}

TEST_F(DeviceTest, ABoundControlHearsOfTheTabsWhileItIsSelected) {
    const Ref<GameObject> selected = AddButton("selected"), other = AddButton("other");
    std::string told;
    const auto tell = [&](const std::string& what) { return [&told, what] { told += what; }; };
    selected->Add<InputActionBinder>().Bind(tell("use "), tell("back "), tell("on "), Input, false);
    other->Add<InputActionBinder>().Bind({}, tell("always "), {}, Input, false);
    const auto pressAll = [&] {
        for (const int32_t action : {ActionId::NextTab, ActionId::PreviousTab, ActionId::SecondChoice}) {
            Input.Press(action);
        }
        return std::exchange(told, "");
    };
    EXPECT_EQ(pressAll(), "always ");
    UiSelection::Select(selected);
    EXPECT_EQ(pressAll(), "on back always use ");
    World::Get().Destroy(*selected);
    other->Get<InputActionBinder>()->Dispose();
    EXPECT_EQ(pressAll(), "");
}

TEST_F(DeviceTest, TheMenuOfALocationFollowsThePointer) {
    class Popup final : public IPopup {
    public:
        bool IsShown = true;
        bool IsMenuShown() const override { return IsShown; }
        void ToggleMenu(bool) override { IsShown = !IsShown; }
        void ToggleMenuByKey() override { IsShown = !IsShown; }
    } popup;
    Services.BindInstance(popup).As<IPopup>();
    Configuration.PopupAutoCloseDelay = 1;
    State().IsVesselDocked.Set(true);
    GameObject& menu = MakeRect("menu", {100, 100}).Object();
    menu.Add<Image>();
    const Ref<HoverTracker> hover = menu.Add<UiPointerBlocker>();
    menu.Add<PopupAutoClose>().Watched = hover;

    PointAt({500, 250});
    EXPECT_TRUE(State().IsPointerOverUi);
    RunFrames(15);
    EXPECT_TRUE(popup.IsShown) << "the pointer is on it";
    PointAt({10, 10});
    EXPECT_FALSE(State().IsPointerOverUi);
    RunFrames(5);
    EXPECT_TRUE(popup.IsShown);
    RunFrames(10);
    EXPECT_FALSE(popup.IsShown);
    PointAt({500, 250});
    EXPECT_TRUE(popup.IsShown);
    menu.SetActive(false);
    EXPECT_FALSE(State().IsPointerOverUi);
}

class InputServiceTest : public InputTest {
protected:
    class PlainState final : public IGameState {
    public:
        bool IsAnythingBlocking() const override { return false; }
        void Pause() override {}
        void Resume() override {}
    };

    PlainState State;
    InputDeviceService Service{State};
};

TEST_F(InputServiceTest, TellsWhatThePlayerDoes) {
    std::string told;
    const auto note = [&](const char* what) {
        return [&told, what](const InputActionEvent& event) {
            told += what + std::to_string(event.Action) + " ";
        };
    };
    const Subscription presses = Service.PressEvents().Subscribe(note("press "));
    const Subscription releases = Service.ReleaseEvents().Subscribe(note("release "));
    Do("down Space");
    EXPECT_EQ(Service.GetAction(Fire).Value, 0.5f);
    EXPECT_EQ(std::exchange(told, ""), "press 7 ");

    // What is held ends with the input.
    Service.DisableInput();
    EXPECT_FALSE(Service.IsEnabled());
    EXPECT_EQ(std::exchange(told, ""), "release 7 ");
    EXPECT_EQ(Service.GetAction(Fire).Value, 0);
    Do("up Space\ntap Return");
    EXPECT_EQ(told, "");
    Service.EnableInput();
    Do("tap Return");
    EXPECT_EQ(told, "press 17 release 17 ");

    State.IsUsingGamepad.Set(true);
    EXPECT_EQ(Service.GetActionGlyph(Open), "Return") << "without one, there is only the keyboard";
    Do("set Right Trigger 0.4");
    EXPECT_NE(Service.GetActionGlyph(Open), "Return");
    const std::vector<InputActionEvent> active = Service.ActiveActions();
    ASSERT_EQ(active.size(), 1u);
    EXPECT_EQ(active[0].Action, Fire);
    EXPECT_THAT(active[0].Value, testing::AllOf(testing::Gt(0.2f), testing::Lt(0.4f)))
        << "after the dead zone";
    EXPECT_EQ(Service.GetActionRaw(Fire).Value, 0) << "it isn't held";
    EXPECT_EQ(Service.GetActionGlyph(99), "–");
}

TEST_F(InputServiceTest, TheLogNamesAllKeysWithTheirActions) {
    const LogCapture log;
    InputDeviceService::LogAllBindings();
    EXPECT_THAT(log.Text(), testing::HasSubstr("Space works 7, Fire"));
    EXPECT_THAT(log.Text(), testing::HasSubstr("Left Stick X moves 0, Turn"));
}

TEST_F(InputServiceTest, AnAxisRestsWhenTheInputIsTakenAway) {
    float turn = 0;
    const Subscription turns =
        Service.InputEvents(Turn).Subscribe([&](const InputActionEvent& event) { turn = event.Value; });
    Do("down D\nframes 3");
    EXPECT_GT(turn, 0);
    Service.DisableInput();
    EXPECT_EQ(turn, 0);
}

}  // namespace
}  // namespace vaylorn
