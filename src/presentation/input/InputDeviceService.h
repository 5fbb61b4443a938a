#pragma once

#include "engine/base/Tracked.h"
#include "engine/input/Actions.h"
#include "presentation/input/IInputDeviceService.h"
#include "state/IGameState.h"

namespace vaylorn {

class InputDeviceService final : public Tracked, public IInputDeviceService {
public:
    explicit InputDeviceService(IGameState& gameState);

    Stream<InputActionEvent> InputEvents() const override { return _values.AsStream(); }
    Stream<InputActionEvent> HeldEvents() const override { return _held.AsStream(); }
    Stream<InputActionEvent> PressEvents() const override { return _pressed.AsStream(); }
    Stream<InputActionEvent> ReleaseEvents() const override { return _released.AsStream(); }
    using IInputDeviceService::InputEvents;
    using IInputDeviceService::PressEvents;

    InputActionEvent GetAction(int32_t action) const override;
    /// Also while input is disabled. Steering says how far; everything else, whether it is held.
    InputActionEvent GetActionRaw(int32_t action) const;
    /// All that `GetAction` doesn't find at rest.
    std::vector<InputActionEvent> ActiveActions() const;
    std::string GetActionGlyph(int32_t action) const override;

    /// Buttons that are held are released first.
    void DisableInput() override;
    void EnableInput() override { _isEnabled = true; }
    bool IsEnabled() const { return _isEnabled; }
    /// Tells of a release, with the value that the action has now.
    void EmitActionValue(int32_t action);
    /// All keys, buttons and axes with their actions, to the log: device by device, axes last.
    static void LogAllBindings();

private:
    void Forward(const Subject<ActionValue>& source, Subject<InputActionEvent>& stream);

    IGameState& _gameState;
    Subject<InputActionEvent> _values;
    Subject<InputActionEvent> _held;
    Subject<InputActionEvent> _pressed;
    Subject<InputActionEvent> _released;
    bool _isEnabled = true;
};

}  // namespace vaylorn
