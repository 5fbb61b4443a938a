#include "engine/input/DeviceState.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"
#include "engine/platform/Screen.h"

namespace vaylorn {

namespace {

/// From here a stick was moved on purpose.
constexpr float farOut = 0.6f;
constexpr float nearRest = 0.3f;
/// A mouse that only trembles isn't being used.
constexpr float leastMovement = 4;

bool WorksWhileTyping(size_t key) {
    constexpr size_t firstFunctionKey = static_cast<size_t>(Key::F1);
    return key == static_cast<size_t>(Key::Escape) ||
           (key >= firstFunctionKey && key < firstFunctionKey + 12);
}

}  // namespace

DeviceState& DeviceState::Get() {
    static DeviceState state;
    return state;
}

void DeviceState::Advance() {
    Keys.BeginFrame();
    MouseButtons.BeginFrame();
    std::erase_if(Pads, [](const GamepadState& pad) { return pad.IsGone; });
    for (GamepadState& pad : Pads) {
        pad.Buttons.BeginFrame();
        for (AxisState& axis : pad.Axes) {
            axis.Previous = axis.Value;
            axis.IsMuted &= std::abs(axis.Value) > nearRest;
        }
    }
    Strokes.clear();
    PointerMovement = {};
    Wheel = {};
    HasLeft = false;
    for (const DeviceEvent& event : std::exchange(_waiting, {})) Apply(event);
    _drift += PointerMovement;
    if (_drift.Length() > leastMovement) LastUsed = DeviceKind::Mouse;
}

void DeviceState::Apply(const DeviceEvent& event) {
    switch (event.What) {
        case DeviceEvent::Kind::Element:
            return ApplyToElement(event);
        case DeviceEvent::Kind::Pointer:
            // Under a pointer that rests, a window of another size has moved.
            if (HasPointer && _screenSize == Screen::Size()) PointerMovement += event.Position - Pointer;
            _screenSize = Screen::Size();
            Pointer = event.Position;
            HasPointer = true;
            return;
        case DeviceEvent::Kind::Text:
            Strokes.push_back({.Text = event.Text});
            return;
        case DeviceEvent::Kind::Connect:
            return Connect(event.Gamepad);
        case DeviceEvent::Kind::Disconnect:
            return Disconnect(event.Gamepad.Id);
        case DeviceEvent::Kind::Leave:
            // Keys and gamepads are let go by the window system.
            MouseButtons.ReleaseAll();
            HasLeft = true;
            return;
    }
}

void DeviceState::ApplyToElement(const DeviceEvent& event) {
    const size_t index = event.Element.Index();
    const bool isDown = event.Value != 0;
    if (event.Element.Device() == DeviceKind::Gamepad) return ApplyToGamepad(event);
    if (isDown) {
        LastPressed = event.Element;
        LastUsed = event.Element.Device();
        _drift = {};
    }
    if (event.Element.IsAxis()) {
        Wheel += {event.Position.X, event.Value};
    } else if (event.Element.Device() == DeviceKind::Mouse) {
        MouseButtons.Set(index, isDown);
        if (index < mouseButtonCount) (isDown ? PressPlaces : ReleasePlaces)[index] = Pointer;
    } else {
        Keys.Set(index, isDown);
        if (!isDown) return;
        const auto isHeld = [&](Key left, Key right) {
            return Keyboard::IsHeld(left) || Keyboard::IsHeld(right);
        };
        Strokes.push_back({.Key = static_cast<Key>(index),
                           .HasShift = isHeld(Key::LeftShift, Key::RightShift),
                           .HasControl = isHeld(Key::LeftControl, Key::RightControl)});
    }
}

void DeviceState::ApplyToGamepad(const DeviceEvent& event) {
    GamepadState* const pad = FindGamepad(event.Gamepad.Id);
    if (!pad) return;
    const size_t index = event.Element.Index();
    if (!event.Element.IsAxis()) {
        pad->Buttons.Set(index, event.Value != 0);
        if (event.Value != 0) LastPressed = event.Element;
    } else if (index < pad->Axes.size()) {
        pad->Axes[index].Value = std::clamp(event.Value, -1.0f, 1.0f);
    }
    if (!pad->IsAssigned || std::abs(event.Value) <= farOut) return;
    LastUsed = DeviceKind::Gamepad;
    _drift = {};
    LastUsedPad = event.Gamepad.Id;
}

void DeviceState::Connect(const Controller& controller) {
    if (FindGamepad(controller.Id)) return;
    Pads.push_back({.Info = controller, .IsAssigned = !ChosenPad});
    Gamepads::Connecting().Send(controller);
}

void DeviceState::Disconnect(int32_t id) {
    if (!FindGamepad(id)) return;
    const Controller controller = FindGamepad(id)->Info;
    Gamepads::Disconnecting().Send(controller);
    GamepadState& pad = *FindGamepad(id);
    pad.Buttons.ReleaseAll();
    pad.Axes = {};
    pad.IsGone = true;
    if (ChosenPad == id && !Gamepads::AssignModel(controller.Identifier)) Gamepads::AssignAll();
    if (LastUsedPad == id) {
        // Whoever has chosen one goes on with that.
        LastUsedPad = ChosenPad;
        // So that the next gamepad that is used is a change again.
        if (!ChosenPad && LastUsed == DeviceKind::Gamepad) LastUsed = DeviceKind::Mouse;
    }
    Gamepads::Disconnected().Send(controller);
}

float DeviceState::ValueOf(const InputElement& element) const {
    const size_t index = element.Index();
    switch (element.Device()) {
        case DeviceKind::Keyboard:
            return Keys.IsPushed(index) && (!IsTyping || WorksWhileTyping(index)) ? 1 : 0;
        case DeviceKind::Mouse:
            return element.IsAxis() ? std::clamp(Wheel.Y, -1.0f, 1.0f) : MouseButtons.IsPushed(index) ? 1 : 0;
        case DeviceKind::Gamepad:
            if (element.IsAxis()) return Axis(index).IsMuted ? 0 : Axis(index).Value;
            return std::any_of(Pads.begin(), Pads.end(), [&](const GamepadState& pad) {
                return pad.IsAssigned && pad.Buttons.IsPushed(index);
            });
    }
    return 0;
}

std::optional<Binding> DeviceState::FirstPushed(DeviceKind device) const {
    const auto found = [](InputElement element, bool isNegative = false) {
        return Binding{.Element = element, .IsNegative = isNegative};
    };
    if (device == DeviceKind::Keyboard) {
        for (size_t key = 0; key < keyCount; ++key) {
            if (Keys.WentDown(key)) return found(static_cast<Key>(key));
        }
    } else if (device == DeviceKind::Mouse) {
        for (size_t button = 0; button < mouseButtonCount; ++button) {
            if (MouseButtons.WentDown(button)) return found(static_cast<MouseButton>(button));
        }
        if (Wheel.Y != 0) return found(InputElement::Wheel(), Wheel.Y < 0);
    } else {
        for (const GamepadState& pad : Pads) {
            for (size_t button = 0; pad.IsAssigned && button < gamepadButtonCount; ++button) {
                if (pad.Buttons.WentDown(button)) return found(static_cast<GamepadButton>(button));
            }
        }
        for (size_t i = 0; i < gamepadAxisCount; ++i) {
            const AxisState axis = Axis(i);
            const bool wasFarOut = std::abs(axis.Previous) > farOut;
            if (std::abs(axis.Value) > farOut && !wasFarOut) {
                return found(static_cast<GamepadAxis>(i), axis.Value < 0);
            }
        }
    }
    return std::nullopt;
}

void DeviceState::MuteHeld() {
    Keys.MuteHeld();
    MouseButtons.MuteHeld();
    for (GamepadState& pad : Pads) {
        pad.Buttons.MuteHeld();
        for (AxisState& axis : pad.Axes) axis.IsMuted = std::abs(axis.Value) > nearRest;
    }
}

GamepadState* DeviceState::FindGamepad(int32_t id) {
    const auto found = std::find_if(
        Pads.begin(), Pads.end(), [&](const GamepadState& pad) { return pad.Info.Id == id && !pad.IsGone; });
    return found == Pads.end() ? nullptr : &*found;
}

AxisState DeviceState::Axis(size_t axis) const {
    AxisState furthest;
    for (const GamepadState& pad : Pads) {
        const AxisState& own = pad.Axes[axis];
        if (!pad.IsAssigned) continue;
        if (std::abs(own.Previous) > std::abs(furthest.Previous)) furthest.Previous = own.Previous;
        if (std::abs(own.Value) <= std::abs(furthest.Value)) continue;
        furthest.Value = own.Value;
        furthest.IsMuted = own.IsMuted;
    }
    return furthest;
}

}  // namespace vaylorn
