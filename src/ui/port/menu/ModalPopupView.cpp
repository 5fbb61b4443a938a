#include "ui/port/menu/ModalPopupView.h"

#include "engine/input/Controls.h"
#include "engine/ui/events/PressRules.h"
#include "engine/ui/events/UiSelection.h"
#include "state/Gate.h"
#include "ui/CreateView.h"
#include "ui/UiUtility.h"

namespace vaylorn {

namespace {

/// The button of the action that opens it.
constexpr PromptKind togglePrompt = PromptKind::PortMenu;

const Gate& DrawerGate() {
    static const Gate gate = {&IGameState::IsDialogOpen,        &IGameState::IsChartOpen,
                              &IGameState::IsDiscardScreenOpen, &IGameState::IsUpgradeScreenOpen,
                              &IGameState::IsMenuFlowBusy,      &IGameState::IsInStorylet};
    return gate;
}

}  // namespace

void ModalPopupView::Setup(bool wantsAttention, std::function<void()> onAttentionEnd) {
    Unbind();
    _wantsAttention = wantsAttention;
    _onAttentionEnd = std::move(onAttentionEnd);
    _isOpen = false;
    _isFirstShown = true;
    _drawer->Object().SetActive(false);
    ApplySection();

    for (const bool isFirst : {true, false}) {
        Listen(ButtonOf(isFirst)->Clicked(), [this, isFirst] {
            ShowSection(isFirst, true);
            // The pointer has opened it already.
            if (!_isOpen && _screens->GetPopup()) _screens->GetPopup()->ToggleMenuByKey();
        });
        Listen((isFirst ? _firstTab : _secondTab)->Clicked(),
               [this, isFirst] { ShowSection(isFirst, true); });
        Listen(EventsOf(ButtonOf(isFirst)->Object()).PointerEnters(),
               [this, isFirst] { ShowSection(isFirst, false); });
    }
    Listen(_state->IsUsingGamepad, [this](bool isOn) { OnGamepadModeChanged(isOn); });
    Listen(Controls::Changed(), [this] { ShowKey(); });
    Listen(_state->IsInStorylet, [this](bool isPlayed) {
        _firstButton->SetInteractable(!isPlayed);
        _secondButton->SetInteractable(!isPlayed);
    });
    Listen(_state->IsVesselDocked, [this](bool isDocked) { _handle->SetActive(isDocked); });
    Listen(_input->PressEvents(ActionId::NextTab), [this] {
        if (!_isOpen || !PressRules::IsInFront(_drawer->Object())) return;
        ShowSection(!_isFirstShown, true);
        _tabs->SetSectionWithSound(_isFirstShown);
    });
}

LocationMenuEntryView& ModalPopupView::AddEntry(LocationMenuEntryKind kind, const std::string& text,
                                                std::function<void()> chosen, bool isFirstSection) {
    auto& entry = CreateView<LocationMenuEntryView>(isFirstSection ? *_firstSection : *_secondSection);
    entry.SetKind(kind);
    entry.SetText(text);
    entry.Clicks().Subscribe(entry, [this, chosen = std::move(chosen)] {
        if (!_state->IsMainPanelOpen) return;
        EndAttention();
        chosen();
    });
    return entry;
}

std::vector<Ref<Selectable>> ModalPopupView::ChoicesOf(bool isFirst) const {
    Selectables choices;
    const GameObject& section = (isFirst ? _firstSection : _secondSection)->Object();
    for (const Ref<LocationMenuEntryView>& entry : section.GetAllInChildren<LocationMenuEntryView>(true)) {
        if (!entry->IsLocked()) choices.push_back(entry->Button);
    }
    return choices;
}

void ModalPopupView::LinkEntries() {
    for (const bool isFirst : {true, false}) {
        const Selectables choices = ChoicesOf(isFirst);
        for (size_t i = 0; i < choices.size(); ++i) {
            const Ref<Selectable> button = ButtonOf(isFirst);
            UiUtility::SetExplicitNavigation(*choices[i], button, nullptr, i > 0 ? choices[i - 1] : button,
                                             i + 1 < choices.size() ? choices[i + 1] : nullptr);
        }
    }
    ApplySection();
}

void ModalPopupView::ShowSection(bool isFirst, bool endAttention) {
    if (endAttention) EndAttention();
    _isFirstShown = isFirst;
    ApplySection();
    if (_isOpen) SelectFirstChoice(isFirst);
}

void ModalPopupView::ApplySection() {
    _firstSection->Object().SetActive(_isFirstShown);
    _secondSection->Object().SetActive(!_isFirstShown);
    _tabs->SetSection(_isFirstShown);
    const Selectables choices = ChoicesOf(_isFirstShown);
    const Ref<Selectable> first = choices.empty() ? nullptr : choices.front();
    UiUtility::SetExplicitNavigation(*_firstButton, nullptr, first, nullptr, _secondButton);
    UiUtility::SetExplicitNavigation(*_secondButton, nullptr, first, _firstButton, nullptr);
}

void ModalPopupView::SelectFirstChoice(bool orFirstButton) {
    const Selectables choices = ChoicesOf(_isFirstShown);
    GameObject& first = choices.empty() ? ButtonOf(orFirstButton)->Object() : choices.front()->Object();
    _devices->SelectAndRemember(first);
    // Who came by a key goes on by keys.
    if (Controls::LastUsedDevice() != DeviceKind::Mouse) _devices->Select(first);
}

void ModalPopupView::ToggleOpen(bool endAttention) {
    if (!_isOpen && !DrawerGate().IsOpen(*_state)) return;
    if (endAttention) EndAttention();
    _isOpen = !_isOpen;
    _drawer->Object().SetActive(_isOpen);
    if (_isOpen) {
        // Opened by a key, it waits for the player until the pointer has been there.
        _autoClose->Disable();
        _selectedBelow = UiSelection::GetSelected();
        return SelectFirstChoice(!_isFirstShown);
    }
    _autoClose->Enable();
    // The pointer is still where the drawer was, and would open it again.
    _autoClose->Watched->SetEnabled(false);
    _autoClose->Watched->SetEnabled(true);
    _devices->ForgetSelection();
    _screens->GiveBackSelection(std::exchange(_selectedBelow, nullptr));
}

void ModalPopupView::EndAttention() {
    if (std::exchange(_wantsAttention, false) && _onAttentionEnd) std::exchange(_onAttentionEnd, nullptr)();
}

void ModalPopupView::OnGamepadModeChanged(bool hasGamepad) {
    _firstButton->Object().SetActive(!hasGamepad);
    _secondButton->Object().SetActive(!hasGamepad);
    _key->Object().SetActive(!hasGamepad);
    _caption->SetActive(hasGamepad);
    _prompts->Object().SetActive(hasGamepad);
    if (!hasGamepad) {
        ShowKey();
        return _tabs->HidePromptBar();
    }
    if (_prompts->Show(togglePrompt, "")) _prompts->RebuildLayout();
    _tabs->ShowPromptBar();
    _tabs->ShowPrompt();
}

void ModalPopupView::ShowKey() {
    _key->SetText(_input->GetActionGlyph(ActionId::Interact));
    RectTransform& name = _key->Rect();
    RectTransform& room = *name.ParentRect();
    // A long name stands upright as those of the buttons do, which make room for it.
    const bool isLong = _key->TextBounds().Width > room.Width();
    name.Angle = isLong ? 90 : 0;
    const float oldHeight = room.Height();
    room.SetSize({room.Width(), isLong ? name.Width() : name.Height()});
    const float growth = room.Height() - oldHeight;
    for (const auto& [button, drop] :
         {std::pair(_firstButton, growth), std::pair(_secondButton, growth / 2)}) {
        RectTransform& rect = button->Rect();
        rect.SetAnchoredPosition(rect.AnchoredPosition() - Vec2F{0, drop});
        rect.SetSize(rect.Size() - Vec2F{0, growth / 2});
    }
}

void ModalPopupView::Update() {
    if (_autoClose->Watched->IsHovered()) _autoClose->Enable();
    RefreshTogglePrompt();
    // A handle that names no button says nothing by its glow.
    const bool isNamed = _key->Object().IsActive() || _caption->IsActive();
    _attention->SetBool("Pending", _wantsAttention && isNamed && !_state->IsInStorylet);
}

void ModalPopupView::RefreshTogglePrompt() {
    // Not in the middle of a story, and a button only by the screens of the port.
    const bool isHeard = _isOpen || DrawerGate().IsOpen(*_state);
    const bool hasGamepad = _state->IsUsingGamepad;
    _key->Object().SetActive(!hasGamepad && isHeard);
    _prompts->Object().SetActive(hasGamepad && isHeard && _screens->AnyFocusedMain());
    _caption->SetActive(hasGamepad && isHeard && _screens->AnyFocusedMain());
    _prompts->SetIconColor(togglePrompt, _wantsAttention ? _attentionColour : _prompts->EnabledColor());
}

}  // namespace vaylorn
