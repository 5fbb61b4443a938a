#include "ui/menus/options/ControlsOptionsPanel.h"

namespace vaylorn {

namespace {

void SetText(const Ref<Button>& button, const std::string& text) {
    button->GetInChildren<Label>()->SetText(text);
}

}  // namespace

void ControlsOptionsPanel::Open(std::function<void()> closed) {
    const MenuTexts& texts = MenuTexts::Get();
    _closed = std::move(closed);
    _title->SetText(texts.Controls.Title);
    SetText(_apply, texts.Controls.Apply);
    SetText(_reset, texts.Controls.Reset);
    SetText(_back, texts.Back);
    _prompts->HideAll();
    _prompts->Show(PromptKind::Choose, texts.Choose);
    _prompts->Show(PromptKind::Back, texts.Back);

    _usesGamepad->Setup(texts.Controls.UsesGamepad, !_settings->PreferredControllerId().empty(),
                        [this](bool) { RefreshApplyButton(); });
    _apply->SetInteractable(false);
    _keys->Build();
    RefreshControllers();

    Listen(_apply->Clicked(), [this] { Apply(); });
    Listen(_reset->Clicked(), [this] { ResetKeys(); });
    Listen(_back->Clicked(), [this] { Back(); });
    Listen(_state->IsUsingGamepad, [this](bool isOn) {
        _back->Object().SetActive(!isOn);
        RefreshPrompts();
        LinkControls();
    });
    Listen(_keys->AsksForButton, [this] { RefreshPrompts(); });
    _devices->ControllerStatusListener = *this;
    _devices->BackAction = [self = Ref(*this)] {
        if (self) self->Back();
    };
    _devices->SelectAndRemember(_gamepad->PreviousButton().Object());
}

void ControlsOptionsPanel::Back() {
    if (const auto closed = std::exchange(_closed, nullptr)) closed();
}

void ControlsOptionsPanel::Unbind() {
    if (_devices->ControllerStatusListener == Ref<IControllerStatusListener>(*this)) {
        _devices->ControllerStatusListener = nullptr;
    }
    UiViewBase::Unbind();
}

void ControlsOptionsPanel::LinkControls() {
    const std::vector<Selectables> keys = _keys->Grid();
    std::vector<Selectables> rows = {
        {_gamepad->PreviousButton(), _gamepad->NextButton(), _usesGamepad->Control(), _apply}};
    std::ranges::copy(keys, std::back_inserter(rows));
    _state->IsUsingGamepad ? rows.push_back({_reset}) : rows.push_back({_reset, _back});
    UiUtility::LinkRows(rows);
    // A column goes on below a row that it has no key in.
    for (size_t column = 0; column < keys.front().size(); ++column) {
        Ref<Selectable> above;
        for (const Selectables& row : keys) {
            if (above && row[column]) _devices->LinkVertical(above, row[column]);
            if (row[column]) above = row[column];
        }
    }
    if (!_state->IsUsingGamepad) return;
    // Whoever comes down with the gamepad wants its own buttons. The last one here is where they lead up to.
    for (const size_t place : {0, 1, 3, 2}) _devices->LinkVertical(rows.front()[place], keys.front().back());
}

void ControlsOptionsPanel::RefreshPrompts() {
    // What they promise would be the answer.
    _prompts->Object().SetActive(_state->IsUsingGamepad && !_keys->AsksForButton);
}

std::string ControlsOptionsPanel::ChosenIdentifier() const {
    return _connected.empty() ? "" : _connected[static_cast<size_t>(_gamepad->Index())].Identifier;
}

void ControlsOptionsPanel::RefreshControllers() {
    // The preference is for playing with the gamepad only.
    if (!_state->IsUsingGamepad) StopUsingGamepad();
    _connected.clear();
    std::vector<std::string> names;
    int32_t preferred = -1;
    for (const Controller& controller : Gamepads::Connected()) {
        if (std::ranges::count(_connected, controller.Identifier, &Controller::Identifier)) continue;
        if (controller.Identifier == _settings->PreferredControllerId()) {
            preferred = static_cast<int32_t>(_connected.size());
        }
        _connected.push_back(controller);
        names.push_back(controller.Name);
    }
    const ControlsTexts& texts = MenuTexts::Get().Controls;
    if (names.empty()) names.push_back(texts.NoGamepad);
    _gamepad->Setup(texts.Gamepad, names, std::max(preferred, 0), [this](int32_t) { RefreshApplyButton(); });
    if (preferred >= 0) return;
    // It was unplugged, or there never was one.
    _settings->SetPreferredControllerId("");
    _usesGamepad->SetState(false);
    _apply->SetInteractable(false);
}

void ControlsOptionsPanel::RefreshApplyButton() {
    const std::string preferred = _settings->PreferredControllerId();
    Toggle& usesGamepad = _usesGamepad->Control();
    const bool isChange = usesGamepad.IsOn() ? ChosenIdentifier() != preferred : !preferred.empty();
    _apply->SetInteractable(isChange);
    if (usesGamepad.IsOn()) return;
    // Whoever gives the gamepad up has nothing else to do here. Whoever only chooses one has yet to switch it
    // on.
    if (isChange) {
        _apply->Select();
    } else if (!_state->IsUsingGamepad) {
        usesGamepad.Select();
    }
}

void ControlsOptionsPanel::Apply() {
    _apply->SetInteractable(false);
    _usesGamepad->Control().IsOn() ? UseGamepad(ChosenIdentifier()) : StopUsingGamepad();
    _settings->Commit();
}

void ControlsOptionsPanel::UseGamepad(const std::string& identifier) {
    const bool isThere = Gamepads::AssignModel(identifier);
    _settings->SetPreferredControllerId(isThere ? identifier : "");
    if (!isThere) return;
    _devices->SelectAndRemember(_gamepad->PreviousButton().Object());
    _devices->ActivateGamepadMode(false);
}

void ControlsOptionsPanel::StopUsingGamepad() {
    Gamepads::AssignAll();
    _settings->SetPreferredControllerId("");
    _devices->ActivateMouseMode();
}

void ControlsOptionsPanel::ResetKeys() {
    _devices->ResetControllerMaps(false);
    _keys->Refresh();
}

}  // namespace vaylorn
