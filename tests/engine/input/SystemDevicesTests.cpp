#include <SDL2/SDL.h>

#include "engine/platform/Screen.h"
#include "engine/platform/SystemEvents.h"
#include "support/InputTest.h"

namespace vaylorn {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

/// Devices that the window library pretends to have, through all that real ones go through.
class SystemDevicesTest : public InputTest {
protected:
    SystemDevicesTest() { Input::Start(true); }
    ~SystemDevicesTest() override {
        Input::Stop();
        SDL_Quit();
    }

    static int PlugIn(SDL_JoystickType type) { return SDL_JoystickAttachVirtual(type, 6, 15, 0); }
    static void RunFrame() {
        SDL_Event event;
        while (SDL_PollEvent(&event)) SystemEvents().Send(event);
        RunFrames();
    }
    template <class Fill>
    static void Send(SDL_EventType type, Fill fill) {
        SDL_Event event{};
        event.type = type;
        fill(event);
        SystemEvents().Send(event);
    }
};

TEST_F(SystemDevicesTest, GamepadsComeAndGoAndAreTheirPlayers) {
    const int first = PlugIn(SDL_JOYSTICK_TYPE_GAMECONTROLLER);
    ASSERT_GE(first, 0) << SDL_GetError();
    RunFrame();
    ASSERT_EQ(Gamepads::Connected().size(), 1u);
    const Controller gamepad = Gamepads::Connected()[0];
    EXPECT_FALSE(gamepad.Name.empty() || gamepad.Identifier.empty());
    EXPECT_EQ(gamepad.Kind, "Gamepad");

    SDL_Joystick* const hands = SDL_JoystickFromInstanceID(gamepad.Id);
    SDL_JoystickSetVirtualButton(hands, SDL_CONTROLLER_BUTTON_A, 1);
    SDL_JoystickSetVirtualAxis(hands, SDL_CONTROLLER_AXIS_LEFTY, SDL_JOYSTICK_AXIS_MAX);
    RunFrame();
    RunFrame();
    EXPECT_TRUE(Actions::IsHeld(Open));
    EXPECT_EQ(Gamepads::LeftStick(), Vec2F(0, -1));

    // A second one joins, until the player chooses one.
    PlugIn(SDL_JOYSTICK_TYPE_GAMECONTROLLER);
    RunFrame();
    ASSERT_EQ(Gamepads::Connected().size(), 2u);
    const int32_t other = Gamepads::Connected()[1].Id;
    EXPECT_TRUE(Gamepads::IsAssigned(other));
    Gamepads::AssignOnly(other);
    RunFrame();
    EXPECT_FALSE(Gamepads::IsAssigned(gamepad.Id) || Actions::IsHeld(Open));
    SDL_JoystickDetachVirtual(1);
    RunFrame();
    EXPECT_EQ(Gamepads::Connected().size(), 1u);
    EXPECT_TRUE(Gamepads::IsAssigned(gamepad.Id) && Actions::IsHeld(Open));
    Gamepads::Remove(gamepad.Id);
    EXPECT_FALSE(Gamepads::HasAssigned());
    SDL_JoystickDetachVirtual(0);
}

TEST_F(SystemDevicesTest, OfEqualGamepadsTheOneInThePlayersHandsIsMeant) {
    for (int i = 0; i < 2; ++i) PlugIn(SDL_JOYSTICK_TYPE_GAMECONTROLLER);
    RunFrame();
    const std::vector<Controller> pads = Gamepads::Connected();
    ASSERT_EQ(pads.size(), 2u);
    ASSERT_EQ(pads[0].Identifier, pads[1].Identifier);
    EXPECT_TRUE(Gamepads::AssignModel(pads[0].Identifier));
    EXPECT_TRUE(Gamepads::IsAssigned(pads[0].Id) && Gamepads::IsAssigned(pads[1].Id)) << "none was used yet";

    SDL_JoystickSetVirtualButton(SDL_JoystickFromInstanceID(pads[1].Id), SDL_CONTROLLER_BUTTON_A, 1);
    RunFrame();
    RunFrame();
    EXPECT_TRUE(Gamepads::AssignModel(pads[0].Identifier));
    EXPECT_TRUE(!Gamepads::IsAssigned(pads[0].Id) && Gamepads::IsAssigned(pads[1].Id));
    EXPECT_FALSE(Gamepads::AssignModel("one that was given away"));

    SDL_JoystickDetachVirtual(1);
    RunFrame();
    EXPECT_TRUE(Gamepads::IsAssigned(pads[0].Id)) << "it takes the place of its equal";
    EXPECT_EQ(Controls::LastUsedDevice(), DeviceKind::Gamepad);
    SDL_JoystickDetachVirtual(0);
    RunFrame();
    EXPECT_NE(Controls::LastUsedDevice(), DeviceKind::Gamepad);
}

TEST_F(SystemDevicesTest, AnUnknownControllerIsNamedAndLeftAlone) {
    const LogCapture log;
    ASSERT_GE(PlugIn(SDL_JOYSTICK_TYPE_UNKNOWN), 0) << SDL_GetError();
    RunFrame();
    EXPECT_THAT(log.Text(), HasSubstr("is of an unknown kind and can't be used"));
    EXPECT_TRUE(Gamepads::Connected().empty());
    SDL_JoystickDetachVirtual(0);
}

TEST_F(SystemDevicesTest, TakesKeysTextAndPointer) {
    Send(SDL_KEYDOWN, [](SDL_Event& e) { e.key.keysym.scancode = SDL_SCANCODE_LSHIFT; });
    Send(SDL_KEYDOWN, [](SDL_Event& e) { e.key.keysym.scancode = SDL_SCANCODE_D; });
    Send(SDL_TEXTINPUT, [](SDL_Event& e) { SDL_strlcpy(e.text.text, "Ð", sizeof(e.text.text)); });
    Send(SDL_MOUSEMOTION, [](SDL_Event& e) { e.motion.x = 3, e.motion.y = 0; });
    Send(SDL_MOUSEBUTTONDOWN, [](SDL_Event& e) { e.button.button = SDL_BUTTON_RIGHT; });
    Send(SDL_MOUSEBUTTONDOWN, [](SDL_Event& e) { e.button.button = 17; });
    Send(SDL_MOUSEWHEEL, [](SDL_Event& e) {
        e.wheel.preciseY = 2;
        e.wheel.direction = SDL_MOUSEWHEEL_FLIPPED;
    });
    RunFrames();
    ASSERT_EQ(Keyboard::Strokes().size(), 3u);
    EXPECT_TRUE(Keyboard::Strokes()[1].Key == Key::D && Keyboard::Strokes()[1].HasShift);
    EXPECT_EQ(Keyboard::Strokes()[2].Text, "Ð");
    EXPECT_EQ(Mouse::Position(), Vec2F(3, static_cast<float>(Screen::Height() - 1)));
    EXPECT_TRUE(Mouse::WentDown(MouseButton::Right));
    EXPECT_EQ(Mouse::Wheel(), Vec2F(0, -2));

    // Another window hears of the button's release.
    Send(SDL_WINDOWEVENT, [](SDL_Event& e) { e.window.event = SDL_WINDOWEVENT_FOCUS_LOST; });
    RunFrames();
    EXPECT_TRUE(Mouse::WentUp(MouseButton::Right));

    // A person's hands don't disturb a recording, but nothing stays held.
    WriteAsset("steps", "frames 2");
    InputScript::Play(AssetFolder / "steps");
    Send(SDL_KEYUP, [](SDL_Event& e) { e.key.keysym.scancode = SDL_SCANCODE_D; });
    Send(SDL_KEYDOWN, [](SDL_Event& e) { e.key.keysym.scancode = SDL_SCANCODE_A; });
    RunFrames();
    EXPECT_FALSE(Keyboard::IsHeld(Key::D) || Keyboard::IsHeld(Key::A));
}

}  // namespace
}  // namespace vaylorn
