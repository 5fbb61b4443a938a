#pragma once

#include <string>
#include <vector>

#include "engine/base/Values.h"
#include "engine/reactive/Stream.h"

namespace vaylorn {

/// By the letters that most gamepads print on them; A is the lower one of the four.
enum class GamepadButton {
    A,
    B,
    X,
    Y,
    Back,
    Guide,
    Start,
    LeftStick,
    RightStick,
    LeftShoulder,
    RightShoulder,
    Up,
    Down,
    Left,
    Right
};

/// Sticks go from -1 to 1, right and up; triggers from 0 to 1.
enum class GamepadAxis { LeftX, LeftY, RightX, RightY, LeftTrigger, RightTrigger };

/// A gamepad that is plugged in.
struct Controller {
    /// Another one each time it is plugged in.
    int32_t Id = 0;
    std::string Name = {};
    /// Stays the same, and is the same for all gamepads of one model.
    std::string Identifier = {};
    /// "Gamepad", "Wheel", "Flight stick": what it says it is.
    std::string Kind = "Gamepad";
};

/// The gamepads that are plugged in. All that are assigned to the player work as one; a new one is.
class Gamepads {
public:
    static std::vector<Controller> Connected();
    /// When one was plugged in.
    static Subject<Controller>& Connecting();
    /// While the gamepad is still there; its buttons are released after this.
    static Subject<Controller>& Disconnecting();
    static Subject<Controller>& Disconnected();

    static bool IsAssigned(int32_t id);
    static bool HasAssigned();
    static void Assign(int32_t id);
    static void Remove(int32_t id);
    /// Takes all others away, also new ones, until this one is unplugged and has no equal to follow it.
    static void AssignOnly(int32_t id);
    /// The same for a model. Of equal ones, the one that was used last is meant; all of them while none was.
    /// False when none is there.
    static bool AssignModel(const std::string& identifier);
    /// All work again, and new ones will.
    static void AssignAll();

    static float Value(GamepadAxis axis);
    static Vec2F LeftStick() { return {Value(GamepadAxis::LeftX), Value(GamepadAxis::LeftY)}; }
    static Vec2F RightStick() { return {Value(GamepadAxis::RightX), Value(GamepadAxis::RightY)}; }
    static bool IsHeld(GamepadButton button);
    static bool WentDown(GamepadButton button);
    static bool WentUp(GamepadButton button);
};

}  // namespace vaylorn
