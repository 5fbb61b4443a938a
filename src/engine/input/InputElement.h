#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Fields.h"
#include "engine/input/Gamepads.h"
#include "engine/input/Keyboard.h"
#include "engine/input/Mouse.h"

namespace vaylorn {

enum class DeviceKind { Keyboard, Mouse, Gamepad };
ENUM_NAMES(DeviceKind, Keyboard, Mouse, Gamepad)

/// Keyboard and mouse lie under the player's hands together.
constexpr bool AreUsedTogether(DeviceKind one, DeviceKind other) {
    return (one == DeviceKind::Gamepad) == (other == DeviceKind::Gamepad);
}

/// A key, button, wheel, stick or trigger: whatever can work an action.
class InputElement {
public:
    InputElement() = default;
    InputElement(Key key) : _number(static_cast<int32_t>(key)) {}
    InputElement(MouseButton button) : _device(DeviceKind::Mouse), _number(static_cast<int32_t>(button)) {}
    InputElement(GamepadButton button)
        : _device(DeviceKind::Gamepad), _number(static_cast<int32_t>(button)) {}
    InputElement(GamepadAxis axis)
        : _device(DeviceKind::Gamepad), _number(firstAxis + static_cast<int32_t>(axis)) {}
    static InputElement Wheel() { return {DeviceKind::Mouse, firstAxis}; }

    /// By its name in files: "Left Shift", "Right Mouse Button", "A Button", "Left Stick X".
    static std::optional<InputElement> Find(std::string_view name);
    std::string Name() const;
    /// For people: a key as their own keyboard has it.
    std::string Label() const;
    /// The same for one half of a stick or of the wheel, which works a button: the left or lower one, or the
    /// other.
    std::string HalfLabel(bool isNegative) const;

    DeviceKind Device() const { return _device; }
    /// Sticks, triggers and the wheel, which know more than up and down.
    bool IsAxis() const { return _device != DeviceKind::Keyboard && _number >= firstAxis; }
    /// Sticks and the wheel, not triggers: one of them is enough for an axis, or works two buttons.
    bool HasTwoWays() const;
    /// Which of its device's keys and buttons, or else of its axes.
    size_t Index() const { return static_cast<size_t>(IsAxis() ? _number - firstAxis : _number); }
    bool operator==(const InputElement&) const = default;

private:
    static constexpr int32_t firstAxis = 100;
    InputElement(DeviceKind device, int32_t number) : _device(device), _number(number) {}

    DeviceKind _device = DeviceKind::Keyboard;
    int32_t _number = 0;
};

}  // namespace vaylorn
