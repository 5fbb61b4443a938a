#include <SDL2/SDL.h>

#include <algorithm>

#include "engine/input/DeviceState.h"
#include "engine/platform/Application.h"

// The small classes through which everybody looks at the devices.

namespace vaylorn {

namespace {

DeviceState& State() { return DeviceState::Get(); }

template <class Test>
bool IsTrueForAnAssigned(Test test) {
    return std::any_of(State().Pads.begin(), State().Pads.end(),
                       [&](const GamepadState& pad) { return pad.IsAssigned && test(pad.Buttons); });
}

}  // namespace

bool Keyboard::IsHeld(Key key) { return State().Keys.IsHeld(static_cast<size_t>(key)); }
bool Keyboard::WentDown(Key key) { return State().Keys.WentDown(static_cast<size_t>(key)); }
bool Keyboard::WentUp(Key key) { return State().Keys.WentUp(static_cast<size_t>(key)); }
std::span<const KeyStroke> Keyboard::Strokes() { return State().Strokes; }

Vec2F Mouse::Position() { return State().Pointer; }
Vec2F Mouse::Movement() { return State().PointerMovement; }
Vec2F Mouse::Wheel() { return State().Wheel; }
Vec2F Mouse::PressPlace(MouseButton button) { return State().PressPlaces[static_cast<size_t>(button)]; }
bool Mouse::IsHeld(MouseButton button) { return State().MouseButtons.IsHeld(static_cast<size_t>(button)); }
bool Mouse::WentDown(MouseButton button) {
    return State().MouseButtons.WentDown(static_cast<size_t>(button));
}
bool Mouse::WentUp(MouseButton button) { return State().MouseButtons.WentUp(static_cast<size_t>(button)); }
bool Mouse::IsCursorVisible() { return State().IsCursorVisible; }

void Mouse::SetCursorVisible(bool isVisible) {
    if (std::exchange(State().IsCursorVisible, isVisible) == isVisible || Application::IsHeadless()) return;
    SDL_ShowCursor(isVisible ? SDL_ENABLE : SDL_DISABLE);
}

std::vector<Controller> Gamepads::Connected() {
    std::vector<Controller> connected;
    for (const GamepadState& pad : State().Pads) {
        if (!pad.IsGone) connected.push_back(pad.Info);
    }
    return connected;
}

Subject<Controller>& Gamepads::Connecting() {
    static Subject<Controller> connecting;
    return connecting;
}
Subject<Controller>& Gamepads::Disconnecting() {
    static Subject<Controller> disconnecting;
    return disconnecting;
}
Subject<Controller>& Gamepads::Disconnected() {
    static Subject<Controller> disconnected;
    return disconnected;
}

bool Gamepads::IsAssigned(int32_t id) {
    const GamepadState* const pad = State().FindGamepad(id);
    return pad && pad->IsAssigned;
}

bool Gamepads::HasAssigned() {
    const std::vector<GamepadState>& pads = State().Pads;
    return std::any_of(pads.begin(), pads.end(),
                       [](const GamepadState& pad) { return pad.IsAssigned && !pad.IsGone; });
}

void Gamepads::Assign(int32_t id) {
    if (GamepadState* const pad = State().FindGamepad(id)) pad->IsAssigned = true;
}

void Gamepads::Remove(int32_t id) {
    if (GamepadState* const pad = State().FindGamepad(id)) pad->IsAssigned = false;
}

void Gamepads::AssignOnly(int32_t id) {
    if (!State().FindGamepad(id)) return;
    State().ChosenPad = id;
    for (GamepadState& pad : State().Pads) pad.IsAssigned = pad.Info.Id == id;
}

bool Gamepads::AssignModel(const std::string& identifier) {
    std::vector<Controller> equal = Connected();
    std::erase_if(equal, [&](const Controller& one) { return one.Identifier != identifier; });
    if (equal.empty()) return false;
    const auto used = std::ranges::find(equal, State().LastUsedPad, &Controller::Id);
    AssignOnly(used == equal.end() ? equal.front().Id : used->Id);
    if (used != equal.end()) return true;
    for (const Controller& one : equal) Assign(one.Id);
    return true;
}

void Gamepads::AssignAll() {
    State().ChosenPad.reset();
    for (GamepadState& pad : State().Pads) pad.IsAssigned = true;
    // So that the next one that is used is a change again.
    if (State().LastUsed == DeviceKind::Gamepad) State().LastUsed = DeviceKind::Mouse;
}

float Gamepads::Value(GamepadAxis axis) { return State().Axis(static_cast<size_t>(axis)).Value; }
bool Gamepads::IsHeld(GamepadButton button) {
    return IsTrueForAnAssigned(
        [&](const auto& buttons) { return buttons.IsHeld(static_cast<size_t>(button)); });
}
bool Gamepads::WentDown(GamepadButton button) {
    return IsTrueForAnAssigned(
        [&](const auto& buttons) { return buttons.WentDown(static_cast<size_t>(button)); });
}
bool Gamepads::WentUp(GamepadButton button) {
    return IsTrueForAnAssigned(
        [&](const auto& buttons) { return buttons.WentUp(static_cast<size_t>(button)); });
}

}  // namespace vaylorn
