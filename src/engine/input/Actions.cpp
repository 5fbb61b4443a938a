#include "engine/input/Actions.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>

#include "engine/input/Controls.h"
#include "engine/input/DeviceState.h"
#include "engine/time/Time.h"

namespace vaylorn {

namespace {

/// A held button comes up only when it is let go this far, or a trembling trigger would press it again.
constexpr float releasePart = 0.8f;

struct ActionState {
    int32_t Id = 0;
    bool IsAxis = false;
    bool IsSteering = false;
    float Value = 0;
    float RawValue = 0;
    /// What held keys made of an axis so far.
    float KeyValue = 0;
    bool IsHeld = false;
    bool WentDown = false;
    bool WentUp = false;
    /// Rests, whatever is held, until it was let go.
    bool IsLetGo = false;
    /// What pushes it furthest, or did last.
    std::optional<InputElement> Cause = {};

    // Gathered anew in each frame.
    float Furthest = 0;
    float Pushed = 0;
    float Keys = 0;

    /// Whether that releases it.
    bool LetGo() {
        if (std::abs(RawValue) < Controls::Setup().PressPoint * releasePart) return false;
        IsLetGo = true;
        RawValue = 0;
        WentDown = false;
        WentUp = std::exchange(IsHeld, false);
        return WentUp;
    }
};

float AfterDeadZone(float value, float deadZone) {
    const float way = (std::abs(value) - deadZone) / (1 - deadZone);
    return way <= 0 ? 0 : std::copysign(std::min(way, 1.0f), value);
}

float Further(float a, float b) { return std::abs(a) > std::abs(b) ? a : b; }

void Gather(ActionState& action, const Binding& binding, const InputSetup& setup) {
    float value = DeviceState::Get().ValueOf(binding.Element);
    if (value == 0) return;
    if (std::abs(value) > action.Furthest) {
        action.Furthest = std::abs(value);
        action.Cause = binding.Element;
    }
    if (binding.IsNegative) value = -value;
    if (!binding.Element.IsAxis()) {
        action.Keys += value;
    } else if (action.IsAxis || value > 0) {
        action.Pushed = Further(action.Pushed, AfterDeadZone(value, setup.DeadZone));
    }
}

void Settle(ActionState& action, const InputSetup& setup) {
    float keys = std::clamp(std::exchange(action.Keys, 0.0f), -1.0f, 1.0f);
    float pushed = std::exchange(action.Pushed, 0.0f);
    action.IsLetGo = action.IsLetGo && std::abs(Further(pushed, keys)) >= setup.PressPoint * releasePart;
    if (action.IsLetGo) keys = pushed = 0;
    // A change of direction doesn't first come back to rest slowly.
    if (action.KeyValue * keys < 0) action.KeyValue = 0;
    const float speed = keys == 0 ? setup.AxisGravity : setup.AxisSensitivity;
    action.KeyValue =
        action.IsAxis ? MoveTowards(action.KeyValue, keys, speed * Time::UnscaledDelta()) : keys;
    action.RawValue = Further(pushed, keys);
    action.Value = Further(pushed, action.KeyValue);

    const bool wasHeld = action.IsHeld;
    action.IsHeld = action.RawValue >= setup.PressPoint * (wasHeld ? releasePart : 1);
    action.WentDown = action.IsHeld && !wasHeld;
    action.WentUp = !action.IsHeld && wasHeld;
}

}  // namespace

struct Actions::State {
    std::vector<ActionState> All;
    std::unordered_map<int32_t, size_t> Places;

    const ActionState& At(int32_t action) const {
        static const ActionState resting;
        const auto place = Places.find(action);
        return place == Places.end() ? resting : All[place->second];
    }
};

Actions::State& Actions::Own() {
    static State state;
    return state;
}

float Actions::Value(int32_t action) { return Own().At(action).Value; }
float Actions::RawValue(int32_t action) { return Own().At(action).RawValue; }
bool Actions::IsHeld(int32_t action) { return Own().At(action).IsHeld; }
bool Actions::WentDown(int32_t action) { return Own().At(action).WentDown; }
bool Actions::WentUp(int32_t action) { return Own().At(action).WentUp; }
std::optional<InputElement> Actions::CauseOf(int32_t action) {
    return IsHeld(action) ? Own().At(action).Cause : std::nullopt;
}

Subject<ActionValue>& Actions::Pressed() {
    static Subject<ActionValue> pressed;
    return pressed;
}
Subject<ActionValue>& Actions::Released() {
    static Subject<ActionValue> released;
    return released;
}
Subject<ActionValue>& Actions::Held() {
    static Subject<ActionValue> held;
    return held;
}
Subject<ActionValue>& Actions::Values() {
    static Subject<ActionValue> values;
    return values;
}

void Actions::Stop() { Own() = State(); }
void Actions::Start() {
    for (const InputAction& action : Controls::Setup().Actions) {
        Own().Places[action.Id] = Own().All.size();
        Own().All.push_back({.Id = action.Id, .IsAxis = action.IsAxis, .IsSteering = action.IsSteering});
    }
}

void Actions::LetGo(int32_t action) {
    const auto place = Own().Places.find(action);
    if (place != Own().Places.end() && Own().All[place->second].LetGo()) Released().Send({action, 0});
}

void Actions::LetGo() {
    std::vector<ActionValue> released;
    for (ActionState& action : Own().All) {
        if (!action.IsSteering && action.LetGo()) released.push_back({action.Id, 0});
    }
    for (const ActionValue& event : released) Released().Send(event);
}

void Actions::Advance() {
    State& state = Own();
    const InputSetup& setup = Controls::Setup();
    for (ActionState& action : state.All) action.Furthest = 0;
    // What is pressed for a listener works nothing.
    const std::span<const Binding> bindings =
        Controls::IsListening() ? std::span<const Binding>() : Controls::Bindings();
    for (const Binding& binding : bindings) {
        const auto place = state.Places.find(binding.Action);
        if (place == state.Places.end()) continue;
        Gather(state.All[place->second], binding, setup);
    }
    // Listeners may change what works an action, and even the actions: they hear of what is settled now.
    static std::vector<ActionValue> pressed, released, held, values;
    for (auto* const events : {&pressed, &released, &held, &values}) events->clear();
    for (ActionState& action : state.All) {
        const bool wasMoving = action.Value != 0;
        Settle(action, setup);
        const ActionValue event{action.Id, action.Value};
        if (action.WentDown) pressed.push_back(event);
        if (action.WentUp) released.push_back(event);
        if (action.IsHeld) held.push_back(event);
        if (action.Value != 0 || wasMoving) values.push_back(event);
    }
    // A press that opens or closes a screen does nothing more there.
    for (const ActionValue& event : pressed) {
        if (!WentDown(event.Action)) continue;
        Pressed().Send(event);
    }
    for (const ActionValue& event : released) Released().Send(event);
    for (const ActionValue& event : held) {
        if (IsHeld(event.Action)) Held().Send(event);
    }
    for (const ActionValue& event : values) Values().Send(event);
}

}  // namespace vaylorn
