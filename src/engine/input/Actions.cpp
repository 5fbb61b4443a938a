#include "engine/input/Actions.h"

#include <algorithm>
#include <cmath>
#include <set>
#include <unordered_map>

#include "engine/input/ButtonUse.h"
#include "engine/input/Controls.h"
#include "engine/input/DeviceState.h"
#include "engine/time/Time.h"

namespace vaylorn {

namespace {

/// A held button comes up only when it is let go this far, or a trembling trigger would press it again.
constexpr float releasePart = 0.8f;
/// What a press leads to can take so long to come, in seconds; what opens later than this may be something
/// else.
constexpr double longestAnswer = 3, promptAnswer = 0.5;

struct ActionState {
    int32_t Id = 0;
    bool IsAxis = false;
    bool IsSteering = false;
    bool IsChoice = false;
    bool IsForScreens = false;
    bool IsForHelm = false;
    float Value = 0;
    float RawValue = 0;
    /// What held keys made of an axis so far.
    float KeyValue = 0;
    bool IsHeld = false;
    bool WentDown = false;
    bool WentUp = false;
    /// Rests, whatever is held, until it was let go.
    bool IsLetGo = false;
    ButtonUse Use = {};

    // Gathered anew in each frame.
    bool IsOn = false;
    bool IsByMouse = false;
    bool IsByOthers = false;
    float Pushed = 0;
    float Keys = 0;
};

float AfterDeadZone(float value, float deadZone) {
    const float way = (std::abs(value) - deadZone) / (1 - deadZone);
    return way <= 0 ? 0 : std::copysign(std::min(way, 1.0f), value);
}

float Further(float a, float b) { return std::abs(a) > std::abs(b) ? a : b; }

void Gather(ActionState& action, const Binding& binding, const InputSetup& setup) {
    float value = DeviceState::Get().ValueOf(binding.Element);
    if (value == 0) return;
    (binding.Element.Device() == DeviceKind::Mouse ? action.IsByMouse : action.IsByOthers) = true;
    if (binding.IsNegative) value = -value;
    if (!binding.Element.IsAxis()) {
        action.Keys += value;
    } else if (action.IsAxis || value > 0) {
        action.Pushed = Further(action.Pushed, AfterDeadZone(value, setup.DeadZone));
    }
}

/// When presses began to mean something else.
struct Change {
    double Time = ButtonUse::LongAgo;
    bool CameByItself = false;
};

void Settle(ActionState& action, const InputSetup& setup, const Change& change) {
    float keys = std::clamp(std::exchange(action.Keys, 0.0f), -1.0f, 1.0f);
    float pushed = std::exchange(action.Pushed, 0.0f);
    action.IsLetGo = action.IsLetGo && std::abs(Further(pushed, keys)) >= setup.PressPoint * releasePart;
    if (!action.IsLetGo && !action.IsHeld && Further(pushed, keys) >= setup.PressPoint) {
        action.Use.Press(Time::UnscaledNow());
        const bool isGuarded =
            action.IsChoice || (change.CameByItself && !action.IsSteering && !action.IsAxis);
        action.IsLetGo = isGuarded && !action.Use.IsMeantFor(change.Time, change.CameByItself);
    }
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

/// What is only for the helm opens nothing, nor does what is only for screens while none holds the clock.
/// Whether a press to choose meets anything, the interface says.
bool MayOpenSomething(const ActionState& action) {
    const bool isForBoth = action.IsForHelm == action.IsForScreens;
    return action.Id != Controls::Setup().SubmitAction &&
           (isForBoth || (action.IsForScreens && Time::Scale() == 0));
}

}  // namespace

struct Actions::State {
    std::vector<ActionState> All;
    std::unordered_map<int32_t, size_t> Places;
    Change LastChange;
    double LastAnswer = ButtonUse::LongAgo;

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
bool Actions::IsByMouse(int32_t action) { return Own().At(action).IsByMouse && !Own().At(action).IsByOthers; }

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
    const InputSetup& setup = Controls::Setup();
    const auto steering = std::ranges::find_if(setup.Actions, &InputAction::IsSteering);
    const InputAction* const helm = steering == setup.Actions.end() ? nullptr : &*steering;
    const InputAction* const submit = Controls::FindAction(setup.SubmitAction);
    const auto isUsed = [&](const InputAction& action, const InputAction* other) {
        return other && action.IsUsedWith(*other);
    };
    for (const InputAction& action : setup.Actions) {
        Own().Places[action.Id] = Own().All.size();
        Own().All.push_back({.Id = action.Id,
                             .IsAxis = action.IsAxis,
                             .IsSteering = action.IsSteering,
                             .IsChoice = action.IsChoice,
                             .IsForScreens = isUsed(action, submit),
                             .IsForHelm = isUsed(action, helm)});
    }
}

bool Actions::IsMeantFor(int32_t action, double since) {
    const ActionState& known = Own().At(action);
    return !known.IsChoice || known.Use.IsMeantFor(since, false);
}

void Actions::NoteAnswer() { Own().LastAnswer = Time::UnscaledNow(); }

bool Actions::CameByItself(double since) {
    const Change& change = Own().LastChange;
    const double asked = since - longestAnswer;
    const bool isAfterChange = change.CameByItself && since >= change.Time;
    return Own().LastAnswer < (isAfterChange ? std::max(asked, change.Time) : asked);
}

void Actions::LetGo(bool hasOpened) {
    const float restsBelow = Controls::Setup().PressPoint * releasePart;
    const double now = Time::UnscaledNow();
    Own().LastChange = {now, hasOpened && Own().LastAnswer < now - promptAnswer};
    std::vector<ActionValue> released;
    for (ActionState& action : Own().All) {
        if (action.IsSteering || std::abs(action.RawValue) < restsBelow) continue;
        action.IsLetGo = true;
        action.RawValue = 0;
        action.WentDown = false;
        action.WentUp = std::exchange(action.IsHeld, false);
        if (action.WentUp) released.push_back({action.Id, 0});
    }
    for (const ActionValue& event : released) Released().Send(event);
}

void Actions::Advance() {
    State& state = Own();
    const InputSetup& setup = Controls::Setup();
    for (ActionState& action : state.All) {
        action.IsOn = !Controls::IsListening();
        action.IsByMouse = action.IsByOthers = false;
    }
    for (const Binding& binding : Controls::Bindings()) {
        const auto place = state.Places.find(binding.Action);
        if (place == state.Places.end() || !state.All[place->second].IsOn) continue;
        Gather(state.All[place->second], binding, setup);
    }
    // Listeners may change what works an action, and even the actions: they hear of what is settled now.
    static std::vector<ActionValue> pressed, released, held, values;
    for (auto* const events : {&pressed, &released, &held, &values}) events->clear();
    for (ActionState& action : state.All) {
        const bool wasMoving = action.Value != 0;
        Settle(action, setup, state.LastChange);
        const ActionValue event{action.Id, action.Value};
        if (action.WentDown) pressed.push_back(event);
        if (action.WentUp) released.push_back(event);
        if (action.IsHeld) held.push_back(event);
        if (action.Value != 0 || wasMoving) values.push_back(event);
    }
    // A press that opens or closes a screen does nothing more there.
    for (const ActionValue& event : pressed) {
        if (!WentDown(event.Action)) continue;
        if (MayOpenSomething(state.At(event.Action))) NoteAnswer();
        Pressed().Send(event);
    }
    for (const ActionValue& event : released) Released().Send(event);
    for (const ActionValue& event : held) {
        if (IsHeld(event.Action)) Held().Send(event);
    }
    for (const ActionValue& event : values) Values().Send(event);
}

}  // namespace vaylorn
