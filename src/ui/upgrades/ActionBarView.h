#pragma once

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "presentation/input/IInputDeviceService.h"
#include "state/IGameState.h"
#include "ui/ButtonPromptBar.h"
#include "ui/tooltips/ITooltipBinder.h"
#include "world/above/IInputDeviceManager.h"

namespace vaylorn {

/// The bar at the foot of a screen: the way back, a second choice, and the screen's main action, which has no
/// button of its own but the key for it. With the gamepad prompts take the buttons' place.
class ActionBarView final : public Component {
public:
    FIELDS(Component, _pointerPart, _backButton, _backLabel, _secondaryButton, _secondaryLabel, _prompts)

    using Action = std::function<void()>;

    /// Labels that are left out stay as they are. The main action works also while the bar is hidden.
    void Setup(bool isVisible, Action primary, Action secondary, bool hidesSecondary,
               const std::optional<std::string>& backLabel, const std::optional<std::string>& secondaryLabel);
    void SetVisible(bool isVisible) { Object().SetActive(isVisible); }
    void SetPrimaryAction(Action action) { _primary = std::move(action); }
    /// With none the button is off.
    void SetSecondaryAction(Action action);
    /// Something must be chosen first.
    void SetSecondaryReady(bool isReady);
    void SetBackAction(Action action) { _back = std::move(action); }
    /// Whether what can be selected has any, until the bar is set up anew.
    void SetTooltips(bool hasTooltips);
    /// What lies above the bar.
    void SetNavigationUp(const Ref<Selectable>& control);

    Button& BackButton() const { return *_backButton; }
    Button& SecondaryButton() const { return *_secondaryButton; }

    void Awake() override;

private:
    void RefreshPrompts();
    /// The gamepad's button for the second choice forgets its action with each press.
    void InstallSecondaryAction();

    Ref<GameObject> _pointerPart;
    Ref<Button> _backButton;
    Ref<Label> _backLabel;
    Ref<Button> _secondaryButton;
    Ref<Label> _secondaryLabel;
    Ref<ButtonPromptBar> _prompts;

    Service<IGameState> _state{this};
    Service<IInputDeviceService> _input{this};
    Service<IInputDeviceManager> _devices{this};
    Service<ITooltipBinder> _tooltips{this};
    Action _primary;
    Action _secondary;
    Action _back;
    bool _hasTooltips = false;
};

}  // namespace vaylorn
