#include "engine/input/InputElement.h"

#include <SDL2/SDL_keyboard.h>

#include <array>

namespace vaylorn {

namespace {

// In the order of their enumerations.
constexpr std::array<std::string_view, 5> mouseButtons = {"Left Mouse Button", "Right Mouse Button",
                                                          "Middle Mouse Button", "Back Mouse Button",
                                                          "Forward Mouse Button"};
constexpr std::string_view wheel = "Mouse Wheel";
constexpr std::array<std::string_view, 21> gamepadButtons = {
    "A Button",       "B Button",     "X Button",          "Y Button",           "Back Button",
    "Guide Button",   "Start Button", "Left Stick Button", "Right Stick Button", "Left Shoulder",
    "Right Shoulder", "D-Pad Up",     "D-Pad Down",        "D-Pad Left",         "D-Pad Right",
    "Extra Button",   "Paddle 1",     "Paddle 2",          "Paddle 3",           "Paddle 4",
    "Touchpad Button"};
constexpr std::array<std::string_view, 6> gamepadAxes = {"Left Stick X",  "Left Stick Y", "Right Stick X",
                                                         "Right Stick Y", "Left Trigger", "Right Trigger"};
/// X and Y are buttons too, on a gamepad.
constexpr std::array<std::string_view, 4> stickLabels = {"Left Stick ↔", "Left Stick ↕", "Right Stick ↔",
                                                         "Right Stick ↕"};

template <class Element, size_t Count>
std::optional<InputElement> FindIn(const std::array<std::string_view, Count>& names, std::string_view name) {
    for (size_t i = 0; i < Count; ++i) {
        if (EqualsIgnoringCase(names[i], name)) return InputElement(static_cast<Element>(i));
    }
    return std::nullopt;
}

template <size_t Count>
std::string NameIn(const std::array<std::string_view, Count>& names, size_t index) {
    return std::string(index < Count ? names[index] : std::string_view());
}

/// Of keys that the standard gives no name.
constexpr std::string_view namelessKey = "Key ";

}  // namespace

std::optional<InputElement> InputElement::Find(std::string_view name) {
    if (const auto button = FindIn<MouseButton>(mouseButtons, name)) return button;
    if (const auto button = FindIn<GamepadButton>(gamepadButtons, name)) return button;
    if (const auto axis = FindIn<GamepadAxis>(gamepadAxes, name)) return axis;
    if (EqualsIgnoringCase(name, wheel)) return Wheel();
    int32_t key = SDL_GetScancodeFromName(std::string(name).c_str());
    if (name.starts_with(namelessKey)) key = ParseInt(name.substr(namelessKey.size())).value_or(0);
    if (key <= SDL_SCANCODE_UNKNOWN || key >= SDL_NUM_SCANCODES) return std::nullopt;
    return static_cast<Key>(key);
}

bool InputElement::HasTwoWays() const {
    const bool isTrigger = *this == GamepadAxis::LeftTrigger || *this == GamepadAxis::RightTrigger;
    return IsAxis() && !isTrigger;
}

std::string InputElement::Name() const {
    switch (_device) {
        case DeviceKind::Keyboard: {
            const std::string name = SDL_GetScancodeName(static_cast<SDL_Scancode>(_number));
            return name.empty() ? std::string(namelessKey) + std::to_string(_number) : name;
        }
        case DeviceKind::Mouse:
            return IsAxis() ? std::string(wheel) : NameIn(mouseButtons, Index());
        case DeviceKind::Gamepad:
            return IsAxis() ? NameIn(gamepadAxes, Index()) : NameIn(gamepadButtons, Index());
    }
    return {};
}

std::string InputElement::Label() const {
    if (_device == DeviceKind::Gamepad && IsAxis() && Index() < stickLabels.size())
        return NameIn(stickLabels, Index());
    if (_device != DeviceKind::Keyboard) return Name();
    const std::string label = SDL_GetKeyName(SDL_GetKeyFromScancode(static_cast<SDL_Scancode>(_number)));
    return label.empty() ? Name() : label;
}

std::string InputElement::HalfLabel(bool isNegative) const {
    const bool isSideways = *this == GamepadAxis::LeftX || *this == GamepadAxis::RightX;
    const std::string arrow = isSideways ? (isNegative ? " ←" : " →") : (isNegative ? " ↓" : " ↑");
    const std::string whole = Label();
    return (_device == DeviceKind::Gamepad ? whole.substr(0, whole.rfind(' ')) : whole) + arrow;
}

}  // namespace vaylorn
