#include "ui/hud/RadialMenuView.h"

#include "engine/input/Actions.h"
#include "engine/input/Gamepads.h"
#include "engine/ui/events/UiSelection.h"
#include "state/Gate.h"
#include "ui/CreateView.h"
#include "ui/hud/HudTexts.h"

namespace vaylorn {

namespace {

const Gate& MenuGate() {
    static const Gate gate = {&IGameState::IsTitleActive,       &IGameState::IsTitlePanelOpen,
                              &IGameState::IsRegionLoading,     &IGameState::IsScreenTransitionRunning,
                              &IGameState::IsArrivalPending,    &IGameState::IsCharacterCreationOpen,
                              &IGameState::IsFirstUpgradeDue,   &IGameState::IsSceneTransitionActive,
                              &IGameState::IsSceneInputLocked,  &IGameState::IsStoryFadingOut,
                              &IGameState::IsIntroShowing,      &IGameState::IsVesselObjectAttached,
                              &IGameState::IsUpgradeScreenOpen, &IGameState::IsChartOpen,
                              &IGameState::IsDeveloperMenuOpen, &IGameState::IsBugReportOpen,
                              &IGameState::IsDiscardScreenOpen, &IGameState::IsPauseMenuOpen};
    return gate;
}

ScreenId ScreenOf(RadialEntryKind kind) {
    switch (kind) {
        case RadialEntryKind::Outfitting:
            return ScreenId::Outfitting;
        case RadialEntryKind::Character:
            return ScreenId::CharacterSheet;
        case RadialEntryKind::Journal:
            return ScreenId::Journal;
        case RadialEntryKind::Hold:
            return ScreenId::ItemGrid;
        default:
            return ScreenId::None;
    }
}

/// A hand trembles: the entry that the stick points at has so many degrees more on each side.
constexpr float holdBeyondBorder = 6;

/// The part of something that lasts `seconds` that passes in this frame.
float StepOf(float seconds) { return seconds > 0 ? Time::UnscaledDelta() / seconds : 1; }

}  // namespace

void RadialMenuEntryView::Setup(const RadialMenuEntry& entry, float angle) {
    _kind = entry.Kind;
    _icon->SetSprite(entry.Icon);
    _label->SetText(entry.Label);
    GetTransform().Angle = -angle;
    _content->GetTransform().Angle = angle;
    SetBadge(false);
    SetUsable(true);
    Highlight(false, 1);
}

void RadialMenuEntryView::SetUsable(bool isUsable) {
    _isUsable = isUsable;
    _content->SetAlpha(isUsable ? 1 : DisabledAlpha);
}

void RadialMenuEntryView::Highlight(bool isSelected, float step) {
    _plate->SetColour(!_isUsable ? DisabledTint : isSelected ? SelectedTint : NormalTint);
    _progress = Clamp01(_progress + (isSelected ? step : -step));
    _plate->Rect().SetAnchoredPosition({0, Lerp(UnselectedRadius, SelectedRadius, _progress)});
}

void RadialMenuView::Start() {
    BuildEntries();
    _mainView->AttachSidePanel(_sidePanel->Object().Get<CanvasGroup>());
    Listen(_state->IsInStorylet, [this] { RefreshEntries(); });
    Listen(_changes->QualityChanges(), [this](const Shared<CharacterQuality>& entry) {
        if (entry->Quality == _known->QuickMenuBadge()) RefreshEntries();
    });
    Listen(_state->IsUsingGamepad, [this](bool isUsed) {
        if (isUsed) return;
        IsOpen() ? CloseMenu(true) : _sidePanel->Hide();
    });
}

void RadialMenuView::Unbind() {
    if (IsOpen()) CloseMenu(false);
    UiViewBase::Unbind();
}

void RadialMenuView::BuildEntries() {
    const float step = 360 / static_cast<float>(std::max<size_t>(Entries.size(), 1));
    for (size_t i = 0; i < Entries.size(); ++i) {
        RadialMenuEntryView& entry = CreateView<RadialMenuEntryView>(_ring->GetTransform());
        entry.Setup(Entries[i], (static_cast<float>(i) + 0.5f) * step);
        _entries.emplace_back(entry);
    }
}

bool RadialMenuView::CanUseMenu() const {
    const Shared<CharacterEquipmentModel> character = _characters->Current();
    if (!_state->IsUsingGamepad || !character || !MenuGate().IsOpen(*_state)) return false;
    const bool isElsewhere = _state->IsStandaloneScene || _state->IsPrologue;
    if (isElsewhere && !character->HasQuality(_known->OpensTutorial())) return false;
    return !_state->IsDialogOpen || _state->IsRadialMenuOpen || _state->IsMessagePopupOpen;
}

void RadialMenuView::Update() {
    if (_state->IsBugReportOpen) return;
    RestoreTime();
    if (!CanUseMenu()) return;
    if (!IsOpen()) {
        if (Actions::WentDown(ActionId::QuickMenu)) Open();
        return;
    }
    UiSelection::Select(nullptr);
    _ring->SetAlpha(_ring->Alpha() + StepOf(FadeInTime));
    UpdateStick();
    UpdateHighlights();
    if (TryCommit()) return;
    HandleClosing();
    if (IsOpen() && Actions::WentDown(ActionId::Horn) && HasHints())
        SetSidePanelVisible(!_sidePanel->IsActive());
}

void RadialMenuView::Open() {
    _wasFrozen = Time::Scale() <= 0;
    _wasScreenOpen = _state->IsScreenOpen;
    _root->SetActive(true);
    _ring->SetAlpha(0);
    _selected.reset();
    _pull = Actions::RawValue(ActionId::QuickMenuChoice);
    if (!_wasScreenOpen) _state->IsScreenOpen.Set(true);
    Time::SetScale(0);
    _restoredScale.reset();
    RefreshEntries();
    BringToFront(true);

    if (_state->IsMessagePopupOpen && _devices->BackAction) std::function(_devices->BackAction)();
    if (Tooltips().IsTooltipShown()) Tooltips().DismissTooltip();
    _previousSelection = UiSelection::GetSelected();
    _input->DisableInput();
    _state->IsDialogOpen = true;
    _state->IsRadialMenuOpen.Set(true);
    MakeRoom();
}

void RadialMenuView::CloseMenu(bool isGentle) {
    _root->SetActive(false);
    _sidePanel->Hide();
    BringToFront(false);
    _input->EnableInput();
    _state->IsDialogOpen = false;
    _state->IsRadialMenuOpen.Set(false);
    _stack->GiveBackSelection(std::exchange(_previousSelection, nullptr));
    if (_wasScreenOpen || _state->IsAnythingBlocking()) return;
    // The game goes on by itself with this, at its full pace.
    _state->IsScreenOpen.Set(false);
    if (_wasFrozen) Time::SetScale(0);
    if (_wasFrozen || !isGentle || TimeRestoreTime <= 0) return;
    _restoredScale = 0;
    RestoreTime();
}

void RadialMenuView::RestoreTime() {
    if (!_restoredScale) return;
    // Somebody else has stopped the game meanwhile.
    if (*_restoredScale > Time::Scale()) return _restoredScale.reset();
    _restoredScale = Clamp01(*_restoredScale + StepOf(TimeRestoreTime));
    Time::SetScale(*_restoredScale);
    if (*_restoredScale >= 1) _restoredScale.reset();
}

void RadialMenuView::BringToFront(bool isInFront) {
    Transform& menu = _mainView->QuickMenuRoot();
    Transform& panel = _mainView->QuickMenuPanelRoot();
    if (isInFront) {
        _layerPlaces = {menu.SiblingIndex(), panel.SiblingIndex()};
        menu.SetSiblingIndex(_mainView->QuickMenuFront().SiblingIndex());
        panel.SetSiblingIndex(menu.SiblingIndex());
    } else {
        menu.SetSiblingIndex(_layerPlaces[0]);
        panel.SetSiblingIndex(_layerPlaces[1]);
    }
}

void RadialMenuView::UpdateStick() {
    Vec2F stick = Gamepads::RightStick();
    _isStickAtRest = stick.SquaredLength() < DeadZone * DeadZone;
    if (_isStickAtRest) stick = {};
    _selector->SetAnchoredPosition(stick * SelectorTravel);
    const std::optional<size_t> before = std::exchange(_selected, std::nullopt);
    if (_isStickAtRest || _entries.empty()) return;
    const float count = static_cast<float>(_entries.size());
    const float clockwise = vaylorn::Repeat(90 - stick.Angle(), 360);
    if (before && _entries[*before]->IsUsable()) {
        const float middle = (static_cast<float>(*before) + 0.5f) * 360 / count;
        if (std::abs(DeltaAngle(middle, clockwise)) < 180 / count + holdBeyondBorder) {
            _selected = before;
            return;
        }
    }
    // Straight on a border, the earlier entry; at the top, the last one.
    const int32_t place = static_cast<int32_t>(std::ceil(clockwise / 360 * count)) - 1;
    const size_t index = place < 0 ? _entries.size() - 1 : static_cast<size_t>(place);
    if (_entries[index]->IsUsable()) _selected = index;
}

void RadialMenuView::UpdateHighlights() {
    for (size_t i = 0; i < _entries.size(); ++i)
        _entries[i]->Highlight(_selected == i, StepOf(HighlightTime));
}

bool RadialMenuView::TryCommit() {
    const float pull = Actions::RawValue(ActionId::QuickMenuChoice);
    const bool isPulled = std::exchange(_pull, pull) < TriggerThreshold && pull >= TriggerThreshold;
    if (!_selected || !(isPulled || Actions::WentDown(ActionId::QuickMenu))) return false;
    const RadialEntryKind kind = _entries[*_selected]->Kind();
    CloseMenu(false);
    Run(kind);
    return true;
}

void RadialMenuView::HandleClosing() {
    const bool isPressedAgain = _isStickAtRest && Actions::WentDown(ActionId::QuickMenu);
    const bool goesBack = Actions::WentDown(ActionId::Back) || Actions::WentDown(ActionId::Pause);
    if (isPressedAgain || goesBack) CloseMenu(true);
}

bool RadialMenuView::CanOpen(RadialEntryKind kind) const {
    if (_state->IsInStorylet) return false;
    if (kind == RadialEntryKind::Promotions) return _screens->Upgrades() && !_state->IsPrologue;
    return _screens->Side(ScreenOf(kind)) != nullptr;
}

void RadialMenuView::Run(RadialEntryKind kind) {
    if (kind == RadialEntryKind::Promotions) return _screens->Upgrades()->Open();
    _screens->Side(ScreenOf(kind))->OpenOrClose();
}

void RadialMenuView::RefreshEntries() {
    const Shared<CharacterEquipmentModel> character = _characters->Current();
    if (!character) return;
    const auto level = [&](const Shared<Quality>& quality) { return character->GetEffectiveLevel(quality); };
    const bool hasPromotions = level(_known->RanksTakenUp()) < level(_known->Rank());
    for (const Ref<RadialMenuEntryView>& entry : _entries) {
        const RadialEntryKind kind = entry->Kind();
        entry->SetUsable(CanOpen(kind));
        entry->SetBadge(kind == RadialEntryKind::Character &&
                        character->HasQuality(_known->QuickMenuBadge()));
        entry->SetAttention(kind == RadialEntryKind::Promotions && hasPromotions);
    }
}

bool RadialMenuView::HasHints() const {
    const Shared<CharacterEquipmentModel> character = _characters->Current();
    return character && !character->HintState.ShownTutorialIds.IsEmpty();
}

void RadialMenuView::SetSidePanelVisible(bool isVisible) {
    isVisible ? _sidePanel->ShowFullList() : _sidePanel->Hide();
    MakeRoom();
}

void RadialMenuView::MakeRoom() {
    _ring->Rect().SetAnchoredPosition({_sidePanel->IsActive() ? -_sidePanel->Width / 2 : 0, 0});
    ShowPrompts();
}

void RadialMenuView::ShowPrompts() {
    const RadialTexts& texts = HudTexts::Get().Radial;
    _prompts->HideAll();
    _prompts->Show(PromptKind::RadialChoice, texts.Point);
    _prompts->Show(PromptKind::RadialSelect, texts.Open);
    if (HasHints())
        _prompts->Show(PromptKind::Options, _sidePanel->IsActive() ? texts.HideHints : texts.ShowHints);
    _prompts->Show(PromptKind::Back, texts.Close);
    _prompts->RebuildLayout();
}

}  // namespace vaylorn
