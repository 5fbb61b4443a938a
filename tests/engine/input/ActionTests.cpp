#include "engine/input/ControlLetters.h"
#include "engine/platform/Screen.h"
#include "support/InputTest.h"

namespace vaylorn {
namespace {

using testing::AnyOf;
using testing::Contains;
using testing::ElementsAre;
using testing::FloatEq;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

class ActionTest : public InputTest {
protected:
    ActionTest() {
        const auto note = [this](const char* what) {
            return [this, what](const ActionValue& event) {
                Events.push_back(what + std::to_string(event.Action) + " " + ToText(event.Value));
            };
        };
        _subscriptions.Add(Actions::Values().Subscribe(note("value ")));
        _subscriptions.Add(Actions::Held().Subscribe(note("held ")));
        _subscriptions.Add(Actions::Released().Subscribe(note("released ")));
        _subscriptions.Add(Actions::Pressed().Subscribe(note("pressed ")));
    }
    std::vector<std::string> EventsOf(const std::string& steps) {
        Events.clear();
        Do(steps);
        return std::exchange(Events, {});
    }
    std::vector<std::string> Events;

private:
    Subscriptions _subscriptions;
};

TEST_F(ActionTest, TellsOfAButtonFromItsPressToItsRest) {
    EXPECT_THAT(EventsOf("down Space"), ElementsAre("pressed 7 1", "held 7 1", "value 7 1"));
    EXPECT_THAT(EventsOf(""), ElementsAre("held 7 1", "value 7 1"));
    EXPECT_THAT(EventsOf("up Space"), ElementsAre("released 7 0", "value 7 0"));
    EXPECT_THAT(EventsOf(""), IsEmpty());
    // A press between two frames is not lost.
    EXPECT_THAT(EventsOf("down Space\nup Space"), ElementsAre("pressed 7 1", "held 7 1", "value 7 1"));
    EXPECT_THAT(EventsOf(""), ElementsAre("released 7 0", "value 7 0"));
}

TEST_F(ActionTest, KeysMoveAnAxisInAMoment) {
    Do("down D");
    EXPECT_FLOAT_EQ(Actions::Value(Turn), 0.5f);
    EXPECT_EQ(Actions::RawValue(Turn), 1);
    EXPECT_TRUE(Actions::WentDown(Turn));
    Do("frames 2");
    EXPECT_EQ(Actions::Value(Turn), 1);
    Do("up D\ndown A");
    EXPECT_FLOAT_EQ(Actions::Value(Turn), -0.5f);
    EXPECT_FALSE(Actions::IsHeld(Turn));
    EXPECT_THAT(EventsOf("up A\nframes 5"), ElementsAre(HasSubstr("-0.3"), HasSubstr("-0.1"), "value 0 0"));
}

TEST_F(ActionTest, SticksRestNearTheMiddleAndTriggersDoNotTremble) {
    const struct {
        const char* Step;
        float Turn;
        bool IsFiring;
    } cases[] = {{"set Left Stick X 0.14", 0, false},  {"set Left Stick X 0.575", 0.5f, false},
                 {"set Left Stick X -1", -1, false},   {"set Right Trigger 0.5", -1, false},
                 {"set Right Trigger 0.6", -1, true},  {"set Right Trigger 0.52", -1, true},
                 {"set Right Trigger 0.4", -1, false}, {"set Left Stick X 0", 0, false}};
    for (const auto& [step, turn, isFiring] : cases) {
        Do(step);
        EXPECT_NEAR(Actions::Value(Turn), turn, 1e-5f) << step;
        EXPECT_EQ(Actions::IsHeld(Fire), isFiring) << step;
    }
}

TEST_F(ActionTest, WhatIsHeldCanCountAsLetGoUntilItIsPressedAnew) {
    Do("down Space\ndown D");
    EXPECT_THAT(EventsOf(""), Contains("held 7 1"));
    Actions::LetGo();
    EXPECT_FALSE(Actions::IsHeld(Fire) || Actions::WentDown(Fire));
    EXPECT_THAT(std::exchange(Events, {}), ElementsAre("released 7 0"));
    EXPECT_EQ(Actions::RawValue(Turn), 1) << "steering goes on";
    EXPECT_THAT(EventsOf("frames 3"), Not(Contains(AnyOf(HasSubstr("held 7"), HasSubstr("released")))));
    EXPECT_THAT(EventsOf("up Space\nframes 1\ndown Space"), Contains("pressed 7 1"));

    // The press that opens or closes a screen does nothing else there: Return tells of it last.
    Do("up Space\nframes 1");
    const Subscription screen = Actions::Pressed().Subscribe([](const ActionValue& event) {
        if (event.Action == Fire) Actions::LetGo();
    });
    EXPECT_THAT(EventsOf("down Space\ndown Return"), Not(Contains(AnyOf("pressed 17 1", "held 17 1"))));
}

TEST_F(ActionTest, AGamepadThatIsPulledOutLetsGo) {
    std::vector<std::string> changes;
    const Subscription leaving = Gamepads::Disconnecting().Subscribe([&](const Controller& gamepad) {
        changes.push_back("leaving " + gamepad.Name + (Gamepads::Connected().empty() ? "" : ", still there"));
    });
    const Subscription gone = Gamepads::Disconnected().Subscribe(
        [&] { changes.push_back(Gamepads::Connected().empty() ? "gone" : "still there"); });
    Do("down A Button\nset Left Stick X 1");
    EXPECT_TRUE(Actions::IsHeld(Open) && Gamepads::HasAssigned());
    EXPECT_EQ(Controls::LastUsedDevice(), DeviceKind::Gamepad);

    EXPECT_THAT(EventsOf("disconnect"),
                ElementsAre("released 0 0", "released 17 0", "value 0 0", "value 17 0"));
    EXPECT_THAT(changes, ElementsAre("leaving Recorded gamepad, still there", "gone"));
    EXPECT_TRUE(Gamepads::WentUp(GamepadButton::A));
    EXPECT_FALSE(Gamepads::HasAssigned());
}

TEST_F(ActionTest, AMouseIsInUseHoweverSlowlyItMoves) {
    Do("point 100 100\ndown A");
    Do("point 102 100\nframes 1\npoint 100 100\nframes 1\npoint 98 100");
    EXPECT_EQ(Controls::LastUsedDevice(), DeviceKind::Keyboard) << "it trembles";
    Do("point 96 100\nframes 1\npoint 94 100");
    EXPECT_EQ(Controls::LastUsedDevice(), DeviceKind::Mouse);
}

TEST_F(ActionTest, AMouseIsNotInUseWhenTheWindowChangesUnderIt) {
    const Resolution before = Screen::Current();
    Do("point 100 100\ntap A Button");
    Screen::SetResolution(1600, 900, true);
    Do("point 100 280");
    EXPECT_EQ(Controls::LastUsedDevice(), DeviceKind::Gamepad);
    Do("point 110 280");
    EXPECT_EQ(Controls::LastUsedDevice(), DeviceKind::Mouse);
    Screen::SetResolution(before.Width, before.Height, false);
}

TEST_F(ActionTest, WhoeverHasChosenAGamepadGoesOnWithIt) {
    Do("connect\nconnect spare\ntap A Button");
    Gamepads::AssignOnly(Gamepads::Connected().back().Id);
    Do("disconnect");
    EXPECT_EQ(Controls::LastUsedDevice(), DeviceKind::Gamepad);
    Do("disconnect spare");
    EXPECT_NE(Controls::LastUsedDevice(), DeviceKind::Gamepad);
}

TEST_F(ActionTest, RestWhileAPlayerTypes) {
    IInterfaceInput& devices = Input::ForInterface();
    devices.SetTyping(true);
    EXPECT_THAT(EventsOf("down D\ntype d\nup D\ndown Backspace\ndown Return"), IsEmpty());
    InterfaceInput typed;
    devices.Read(typed);
    EXPECT_EQ(typed.Text, "d");
    EXPECT_THAT(typed.EditKeys, ElementsAre(EditKey::Backspace, EditKey::Enter));
    Do("down Left Ctrl\ndown A");
    typed = {};
    devices.Read(typed);
    EXPECT_EQ(typed.Text, std::string(1, selectAllLetter));
    Do("up A\nup Left Ctrl");
    // The Return that ended the typing opens nothing.
    devices.SetTyping(false);
    EXPECT_THAT(EventsOf("frames 2"), IsEmpty());
    EXPECT_THAT(EventsOf("up Return\nframes 1\ndown Return").front(), "pressed 17 1");
}

TEST_F(ActionTest, SteerTheInterface) {
    Do("point 20 30\nset Left Stick X -1\ndown Left Mouse Button\nscroll -2\ndown A Button");
    InterfaceInput input;
    Input::ForInterface().Read(input);
    EXPECT_TRUE(input.HasPointer && input.Submit && input.Buttons[0].WentDown);
    EXPECT_EQ(input.Pointer, Vec2F(20, 30));
    EXPECT_EQ(input.Wheel, Vec2F(0, -2));
    EXPECT_EQ(input.Navigation, Vec2F(-1, 0));
    Mouse::SetCursorVisible(false);
    Input::ForInterface().Read(input);
    EXPECT_FALSE(input.HasPointer);
}

}  // namespace
}  // namespace vaylorn
