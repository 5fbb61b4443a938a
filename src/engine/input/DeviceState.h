#pragma once

#include <array>
#include <bitset>
#include <optional>
#include <string>
#include <vector>

#include "engine/input/Controls.h"

namespace vaylorn {

/// What a device tells, be it a real one or a recording.
struct DeviceEvent {
    /// `Leave`: the player turned to another window, which hears now of what is let go.
    enum class Kind { Element, Pointer, Text, Connect, Disconnect, Leave };

    Kind What = Kind::Element;
    InputElement Element = {};
    /// 1 for down and 0 for up, the position of a stick or trigger, or steps of the wheel.
    float Value = 0;
    /// Of the pointer; or steps of the wheel to the side.
    Vec2F Position = {};
    std::string Text = {};
    /// Which gamepad; when it connects, all about it.
    Controller Gamepad = {};
};

constexpr size_t keyCount = 512;
constexpr size_t mouseButtonCount = 8;
constexpr size_t gamepadButtonCount = 32;
constexpr size_t gamepadAxisCount = 6;

/// Which buttons of a device are down, and what happened to them in this frame.
template <size_t Count>
class ButtonStates {
public:
    void BeginFrame() {
        _down.reset();
        _up.reset();
        _muted &= _held;
    }
    void Set(size_t button, bool isHeld) {
        if (button >= Count || _held[button] == isHeld) return;
        _held[button] = isHeld;
        (isHeld ? _down : _up).set(button);
    }
    void ReleaseAll() {
        _up |= _held;
        _held.reset();
    }
    void MuteHeld() { _muted |= _held | _down; }
    void ForgetPresses() { _down.reset(); }
    bool IsHeld(size_t button) const { return button < Count && _held[button]; }
    bool WentDown(size_t button) const { return button < Count && _down[button]; }
    bool WentUp(size_t button) const { return button < Count && _up[button]; }
    /// For actions; a button that was only tapped counts for this one frame.
    bool IsPushed(size_t button) const { return (IsHeld(button) || WentDown(button)) && !_muted[button]; }

private:
    std::bitset<Count> _held;
    std::bitset<Count> _muted;
    std::bitset<Count> _down;
    std::bitset<Count> _up;
};

/// A stick's or trigger's way, for a frame and the one before.
struct AxisState {
    float Value = 0;
    float Previous = 0;
    /// Works no action until it comes back.
    bool IsMuted = false;
};

struct GamepadState {
    Controller Info = {};
    bool IsAssigned = true;
    /// Unplugged in this frame; kept so that its buttons can be seen going up.
    bool IsGone = false;
    ButtonStates<gamepadButtonCount> Buttons = {};
    std::array<AxisState, gamepadAxisCount> Axes = {};
};

/// All devices as they are in this frame.
class DeviceState {
public:
    static DeviceState& Get();

    /// Waits for the next frame.
    void Queue(DeviceEvent event) { _waiting.push_back(std::move(event)); }
    const std::vector<DeviceEvent>& Waiting() const { return _waiting; }
    /// Begins a frame with everything that waits.
    void Advance();
    /// How far the element is pushed, for actions.
    float ValueOf(const InputElement& element) const;
    /// What went down or was pushed far out in this frame.
    std::optional<Binding> FirstPushed(DeviceKind device) const;
    /// What is held now works no action until it was released.
    void MuteHeld();
    /// Nobody else hears that a key or button went down in this frame.
    void ForgetPresses() {
        Keys.ForgetPresses();
        MouseButtons.ForgetPresses();
    }
    GamepadState* FindGamepad(int32_t id);
    /// Of all gamepads that the player uses, the one that is pushed furthest.
    AxisState Axis(size_t axis) const;

    ButtonStates<keyCount> Keys;
    std::vector<KeyStroke> Strokes;
    /// Letters go into a text; only Escape and the function keys work actions.
    bool IsTyping = false;
    ButtonStates<mouseButtonCount> MouseButtons;
    /// Where the pointer was when a button went down last, and up.
    std::array<Vec2F, mouseButtonCount> PressPlaces;
    std::array<Vec2F, mouseButtonCount> ReleasePlaces;
    Vec2F Pointer;
    Vec2F PointerMovement;
    Vec2F Wheel;
    /// Something moved the pointer already.
    bool HasPointer = false;
    /// In this frame. What the pointer pressed or dragged has no effect then.
    bool HasLeft = false;
    bool IsCursorVisible = true;
    std::vector<GamepadState> Pads;
    /// The only gamepad that the player wants.
    std::optional<int32_t> ChosenPad;
    DeviceKind LastUsed = DeviceKind::Keyboard;
    /// Of all keys and buttons.
    InputElement LastPressed;
    /// Of the gamepads, if any was.
    std::optional<int32_t> LastUsedPad;

private:
    void Apply(const DeviceEvent& event);
    void ApplyToElement(const DeviceEvent& event);
    void ApplyToGamepad(const DeviceEvent& event);
    void Connect(const Controller& controller);
    void Disconnect(int32_t id);

    std::vector<DeviceEvent> _waiting;
    /// How far the pointer has come since something else was used, however slowly.
    Vec2F _drift;
    /// When the pointer was heard of last.
    Vec2F _screenSize;
};

}  // namespace vaylorn
