#pragma once

#include "engine/input/Gamepads.h"
#include "state/IGameSettings.h"
#include "state/IGameState.h"
#include "ui/ButtonPromptBar.h"
#include "ui/menus/options/InputMappingScreen.h"
#include "ui/menus/options/OptionControlViews.h"
#include "ui/widgets/LinkedOptionCyclerView.h"
#include "world/above/IInputDeviceManager.h"

namespace vaylorn {

/// The options page of the keys and buttons, and of the gamepad to play with.
class ControlsOptionsPanel final : public UiViewBase, public IControllerStatusListener {
public:
    FIELDS(UiViewBase, _title, _gamepad, _usesGamepad, _apply, _keys, _reset, _back, _prompts)

    void Open(std::function<void()> closed);
    void Back();
    void Unbind() override;
    void ControllerChanged() override { RefreshControllers(); }

private:
    void LinkControls();
    void RefreshPrompts();
    void RefreshControllers();
    void RefreshApplyButton();
    void Apply();
    void UseGamepad(const std::string& identifier);
    void StopUsingGamepad();
    void ResetKeys();
    /// Of the gamepad whose name is shown; empty when there is none.
    std::string ChosenIdentifier() const;

    Ref<Label> _title;
    Ref<LinkedOptionCyclerView> _gamepad;
    Ref<ToggleOptionView> _usesGamepad;
    Ref<Button> _apply;
    Ref<InputMappingScreen> _keys;
    Ref<Button> _reset;
    Ref<Button> _back;
    Ref<ButtonPromptBar> _prompts;

    Service<IInputDeviceManager> _devices{this};
    Service<IGameState> _state{this};
    Service<IGameSettings> _settings{this};
    std::function<void()> _closed;
    /// One of each model, in the order of plugging in.
    std::vector<Controller> _connected;
};

}  // namespace vaylorn
