#include "ui/upgrades/ActionBarView.h"

#include "ui/UiUtility.h"
#include "ui/upgrades/UpgradeTexts.h"

namespace vaylorn {

namespace {

void Run(const ActionBarView::Action& action) {
    // It may set another one in its own place.
    const ActionBarView::Action running = action;
    if (running) running();
}

}  // namespace

void ActionBarView::Awake() {
    _backButton->Clicked().Subscribe(*this, [this] { Run(_back); });
    _secondaryButton->Clicked().Subscribe(*this, [this] { Run(_secondary); });
    _input->PressEvents(ActionId::Interact).Subscribe(*this, [this] { Run(_primary); });
    _state->IsUsingGamepad.Subscribe(*this, [this](bool isOn) {
        RefreshPrompts();
        if (isOn && _secondary) InstallSecondaryAction();
    });
}

void ActionBarView::Setup(bool isVisible, Action primary, Action secondary, bool hidesSecondary,
                          const std::optional<std::string>& backLabel,
                          const std::optional<std::string>& secondaryLabel) {
    _hasTooltips = false;
    SetVisible(isVisible);
    SetPrimaryAction(std::move(primary));
    SetSecondaryAction(std::move(secondary));
    if (backLabel) _backLabel->SetText(*backLabel);
    if (secondaryLabel) _secondaryLabel->SetText(*secondaryLabel);
    _secondaryButton->Object().SetActive(!hidesSecondary);
    RefreshPrompts();
}

void ActionBarView::SetSecondaryAction(Action action) {
    _secondary = std::move(action);
    _secondaryButton->SetInteractable(bool(_secondary));
    if (_state->IsUsingGamepad) InstallSecondaryAction();
}

void ActionBarView::SetSecondaryReady(bool isReady) {
    _secondaryButton->SetInteractable(isReady);
    RefreshPrompts();
}

void ActionBarView::SetTooltips(bool hasTooltips) {
    _hasTooltips = hasTooltips;
    RefreshPrompts();
}

void ActionBarView::InstallSecondaryAction() {
    if (!_secondary) return _devices->ClearOneShotAction();
    _devices->OneShotAction = [bar = Ref(*this)] {
        if (!bar) return;
        bar->InstallSecondaryAction();
        Run(bar->_secondary);
    };
}

void ActionBarView::SetNavigationUp(const Ref<Selectable>& control) {
    UiUtility::SetExplicitNavigation(*_backButton, nullptr, _secondaryButton, control, nullptr);
    UiUtility::SetExplicitNavigation(*_secondaryButton, _backButton, nullptr, control, nullptr);
}

void ActionBarView::RefreshPrompts() {
    const bool hasGamepad = _state->IsUsingGamepad;
    _pointerPart->SetActive(!hasGamepad);
    _prompts->Object().SetActive(hasGamepad);
    if (!hasGamepad) return;
    _prompts->HideAll();
    if (_secondaryButton->Object().IsActiveSelf()) {
        _prompts->Show(PromptKind::Choose, UpgradeTexts::Get().Choose);
        _prompts->Show(PromptKind::SecondAction, _secondaryLabel->Text(),
                       StateOf(_secondaryButton->IsInteractableSelf()));
    }
    if (_hasTooltips) {
        _prompts->Show(PromptKind::OtherSection, UpgradeTexts::Get().Tooltips, _tooltips->IsForSelection());
    }
    _prompts->Show(PromptKind::Back, _backLabel->Text());
    _prompts->RebuildLayout();
}

}  // namespace vaylorn
