#include "presentation/input/InputDeviceService.h"

#include "engine/input/Controls.h"
#include "engine/time/Time.h"

namespace vaylorn {

namespace {

constexpr float heldValue = 0.5f;
/// Where a prompt names the key of an action that has none.
constexpr std::string_view noKey = "–";

InputActionEvent EventOf(int32_t action, float value) { return {action, value, Time::Delta()}; }

/// These end what took the input away.
bool PassesAlways(int32_t action) {
    return action == ActionId::DeveloperMenu || action == ActionId::BugReport ||
           action == ActionId::SwapDevice;
}

}  // namespace

InputDeviceService::InputDeviceService(IGameState& gameState) : _gameState(gameState) {
    Forward(Actions::Values(), _values);
    Forward(Actions::Held(), _held);
    Forward(Actions::Pressed(), _pressed);
    Forward(Actions::Released(), _released);
}

void InputDeviceService::Forward(const Subject<ActionValue>& source, Subject<InputActionEvent>& stream) {
    source.Subscribe(*this, [this, &stream](const ActionValue& value) {
        if (!_isEnabled && !(&stream == &_pressed && PassesAlways(value.Action))) return;
        stream.Send(EventOf(value.Action, value.Value));
    });
}

InputActionEvent InputDeviceService::GetAction(int32_t action) const {
    const InputAction* const known = _isEnabled ? Controls::FindAction(action) : nullptr;
    if (!known) return EventOf(action, 0);
    const bool isHeldButton = !known->IsAxis && Actions::IsHeld(action);
    return EventOf(action, isHeldButton ? heldValue : Actions::Value(action));
}

InputActionEvent InputDeviceService::GetActionRaw(int32_t action) const {
    if (action == ActionId::Turn || action == ActionId::Thrust)
        return EventOf(action, Actions::Value(action));
    return EventOf(action, Actions::IsHeld(action) ? heldValue : 0);
}

std::vector<InputActionEvent> InputDeviceService::ActiveActions() const {
    std::vector<InputActionEvent> active;
    for (const InputAction& action : Controls::Setup().Actions) {
        const InputActionEvent event = GetAction(action.Id);
        if (event.HasValue()) active.push_back(event);
    }
    return active;
}

std::string InputDeviceService::GetActionGlyph(int32_t action) const {
    std::optional<std::string> label;
    const bool hasGamepad = _gameState.IsUsingGamepad && Gamepads::HasAssigned();
    if (hasGamepad) label = Controls::LabelOf(action, DeviceKind::Gamepad);
    if (!label) label = Controls::LabelOf(action, DeviceKind::Keyboard);
    return label.value_or(std::string(noKey));
}

void InputDeviceService::DisableInput() {
    if (!std::exchange(_isEnabled, false)) return;
    for (const InputAction& action : Controls::Setup().Actions) {
        if (Actions::IsHeld(action.Id)) EmitActionValue(action.Id);
        // That a stick comes to rest is not told meanwhile, and a list would scroll on by itself.
        if (Actions::Value(action.Id) != 0) _values.Send(EventOf(action.Id, 0));
    }
}

void InputDeviceService::EmitActionValue(int32_t action) {
    _released.Send(EventOf(action, Actions::Value(action)));
}

void InputDeviceService::LogAllBindings() {
    const std::span<const Binding> bound = Controls::Bindings();
    std::vector<Binding> bindings(bound.begin(), bound.end());
    std::ranges::stable_sort(bindings, {}, [](const Binding& binding) {
        return std::pair(binding.Element.Device(), binding.Element.IsAxis());
    });
    for (const Binding& binding : bindings) {
        const InputAction* const action = Controls::FindAction(binding.Action);
        const std::string name = binding.ToText();
        Log::Info("bound: " + name);
        // "A Button" is called "A" here.
        Log::Info(name.substr(0, name.find(" Button")) + (binding.Element.IsAxis() ? " moves " : " works ") +
                  std::to_string(binding.Action) + ", " + (action ? action->Name : "unknown"));
    }
}

}  // namespace vaylorn
