#include "ui/flow/ScreenFlowManager.h"

#include "engine/base/Random.h"
#include "engine/objects/World.h"
#include "engine/ui/events/EventSystem.h"
#include "engine/ui/events/UiSelection.h"
#include "engine/ui/layout/Fitters.h"
#include "game/store/PlatformSdkManager.h"
#include "presentation/camera/AspectLetterbox.h"

namespace vaylorn {

namespace {

/// Louder settings of older versions would distort.
constexpr float highestVolume = 1.4f;
constexpr int32_t mainLayer = 1;

constexpr float listTop = 0.9999f;
constexpr float listBottom = 0.0001f;
constexpr double firstRepeat = 0.05;
constexpr double nextRepeats = 0.15;

/// Ratios that differ less look the same.
int32_t Hundredths(float ratio) { return static_cast<int32_t>(ratio * 100); }

}  // namespace

void ScreenFlowManager::OnEnable() {
    _subscriptions.Dispose();
    _subscriptions.Add(_state->IsUsingGamepad.Subscribe([this] { RefreshHeader(); }));
    _subscriptions.Add(_state->IsUpgradeScreenOpen.Subscribe([this] { RefreshHudVisibility(); }));
    _subscriptions.Add(_state->IsPopupListOpen.Subscribe([this] { RefreshHeaderPromptAlpha(); }));
    _subscriptions.Add(_state->IsDiscardScreenOpen.Subscribe([this] { RefreshHeaderPromptAlpha(); }));
    _subscriptions.Add(_input->InputEvents(ActionId::Scroll).Subscribe([this](const InputActionEvent& event) {
        OnScrollAxis(event.Value);
    }));
    // Whoever travels behind a black screen leaves it black.
    _subscriptions.Add(_state->RegionLoadedEvent.Subscribe([this] {
        if (_fader->IsCovered()) FadeIn(1, {});
    }));
    _subscriptions.Add(Screen::Resized().Subscribe([this] { ApplyAspectModes(); }));
}

void ScreenFlowManager::Start() {
    MoveToOwnScene();
    if (_settings->MasterVolumeLevel() > highestVolume) _settings->SetMasterVolumeLevel(highestVolume);
    ApplyAspectModes();
    ShowStepPrompts();
}

void ScreenFlowManager::MoveToOwnScene() {
    GetTransform().SetParent(nullptr);
    // Travelling unloads all scenes but those of this name.
    World::Get().MoveToScene(Object(), World::Get().CreateScene("Persistent"));
}

void ScreenFlowManager::ShowStepPrompts() {
    for (const auto& [bar, kind] : {std::pair(&*_previousPrompt, PromptKind::PreviousTab),
                                    std::pair(&*_nextPrompt, PromptKind::NextTab)}) {
        bar->HideAll();
        bar->Show(kind, "");
        bar->RebuildLayout();
    }
}

void ScreenFlowManager::ApplyAspectModes() {
    AspectLetterbox::ApplyAll();
    const std::vector<Ref<AspectRatioFitter>> fitters = Object().GetAllInChildren<AspectRatioFitter>();
    if (fitters.empty()) return;
    const float screen = Screen::Size().X / Screen::Size().Y;
    const float wanted = fitters.front()->Ratio();
    if (Hundredths(screen) == Hundredths(wanted)) return;
    for (const Ref<AspectRatioFitter>& fitter : fitters) {
        fitter->SetMode(screen > wanted ? AspectMode::HeightControlsWidth : AspectMode::WidthControlsHeight);
    }
}

void ScreenFlowManager::Update() {
    ShowPanels();
    const Ref<GameObject> selected = UiSelection::GetSelected();
    const bool isSteered = EventSystem::Get().Input().Navigation != Vec2F();
    if (std::exchange(_lastSelected, selected) != selected && selected && isSteered) PlayRandomClip();
    if (_state->IsAnythingBlocking() && !_state->IsTitleActive) Time::SetScale(0);
}

RectTransform& ScreenFlowManager::MainPanel() {
    SetMainPanelOpen(true);
    return *_mainPanel;
}

void ScreenFlowManager::SetMainPanelOpen(bool isOpen) {
    _isOpen[MainSlot] = isOpen;
    _state->IsMainPanelOpen = isOpen;
}

void ScreenFlowManager::SetRightPanelOpen(bool isOpen) {
    _isOpen[RightSlot] = isOpen;
    _state->IsOverlayPanelOpen = isOpen;
}

void ScreenFlowManager::ShowPanels() {
    if (_isOpen[MainSlot] != _wasOpen[MainSlot]) {
        _panels->Play(_isOpen[MainSlot] ? "MainOpen" : "MainClosed", mainLayer);
        if (!_isOpen[MainSlot]) HideRightBackdrop();
    }
    if (_isOpen[RightSlot] != _wasOpen[RightSlot])
        _panels->Play(_isOpen[RightSlot] ? "RightOpen" : "RightClosed");
    _wasOpen = _isOpen;
}

void ScreenFlowManager::OpenPanel(ShowHideBehaviour& view, int32_t slot) {
    if (slot != MainSlot && slot != RightSlot) return;
    if (slot == RightSlot) ClosePanel(RightSlot, true);
    _views[slot] = view;
    view.Slot = slot;
    slot == MainSlot ? SetMainPanelOpen(true) : SetRightPanelOpen(true);
}

void ScreenFlowManager::ClosePanel(int32_t slot, bool keepOpen) {
    if (slot != MainSlot && slot != RightSlot) return;
    const Ref<ShowHideBehaviour> view = std::exchange(_views[slot], nullptr);
    if (!view) return;
    view->Close();
    if (keepOpen) return;
    slot == MainSlot ? SetMainPanelOpen(false) : SetRightPanelOpen(false);
}

std::function<void()> ScreenFlowManager::GetBackAction(std::function<void()> fallback) const {
    for (const auto& [slot, isFocused] : {std::pair(RightSlot, _screens->AnyFocusedSide()),
                                          std::pair(MainSlot, _screens->AnyFocusedMain())}) {
        if (isFocused && _views[slot] && _views[slot]->HideAction()) return _views[slot]->HideAction();
    }
    return fallback;
}

void ScreenFlowManager::SetBackground(const Ref<Sprite>& picture) {
    if (_isOpen[MainSlot] && !_mainBackdrop->Shows(picture)) _mainBackdrop->ShowWith("CrossFade", picture);
    HideRightBackdrop();
}

void ScreenFlowManager::SetBackgrounds(const Ref<Sprite>& picture, const Ref<Sprite>& rightPicture) {
    if (!_mainBackdrop->Shows(picture)) _mainBackdrop->ShowWith("CrossFade", picture);
    if (!_isRightBackdropShown) {
        _rightBackdrop->Show(rightPicture);
        _rightBackdrop->Play("RightShow");
        _isRightBackdropShown = true;
    } else if (!_rightBackdrop->Shows(rightPicture)) {
        _rightBackdrop->ShowWith("RightSwap", rightPicture);
    }
}

void ScreenFlowManager::HideRightBackdrop() {
    if (std::exchange(_isRightBackdropShown, false)) _rightBackdrop->Play("TransitionReset");
}

void ScreenFlowManager::ShowHeaderPrompts() {
    _hasHeaderPrompts = true;
    SetHeaderPromptsVisible(true);
}

void ScreenFlowManager::HideHeaderPrompts() {
    _hasHeaderPrompts = false;
    SetHeaderPromptsVisible(false);
}

void ScreenFlowManager::RefreshHeader() {
    SetHeaderPromptsVisible(_isOpen[RightSlot] && (_hasHeaderPrompts || !_isOpen[MainSlot]));
}

void ScreenFlowManager::SetHeaderPromptsVisible(bool isVisible) {
    const bool hasGamepad = _state->IsUsingGamepad;
    _closeButton->Object().SetActive(!hasGamepad);
    _mouseOnly->SetActive(!hasGamepad);
    _promptBar->Object().SetActive(isVisible && hasGamepad);
    _gamepadOnly->SetActive(isVisible && hasGamepad);
}

void ScreenFlowManager::RefreshHudVisibility() {
    const bool isShown = !_state->IsUpgradeScreenOpen;
    _hudElement->SetAlpha(isShown ? 1 : 0);
    _hudElement->SetInteractable(isShown);
    _hudRoot->Object().SetActive(isShown);
}

void ScreenFlowManager::RefreshHeaderPromptAlpha() {
    _promptBar->SetAlpha(_state->IsDialogOpen || _state->IsDiscardScreenOpen ? 0.5f : 1);
}

void ScreenFlowManager::OnScrollAxis(float value) {
    const bool isHeld = _state->IsUsingGamepad && std::abs(value) >= _configuration->StickRange.X;
    if (!isHeld || !IsAtListEnd(value)) {
        _nextRepeat.reset();
        return;
    }
    const double now = Time::UnscaledNow();
    if (!_nextRepeat) _nextRepeat = now + firstRepeat;
    const ScreenId screen = _screens->GetFocusedScreenId();
    if (screen == ScreenId::Market || screen == ScreenId::VesselExchange || screen == ScreenId::None ||
        _state->IsUpgradeScreenOpen || now < *_nextRepeat) {
        return;
    }
    // After a long frame one step is enough.
    _nextRepeat = std::max(*_nextRepeat + nextRepeats, now);
    MoveSelection(value > 0);
}

bool ScreenFlowManager::IsAtListEnd(float value) const {
    const float position = _screens->GetFocusedScrollPosition();
    return value > 0 ? position >= listTop : position >= 0 && position <= listBottom;
}

void ScreenFlowManager::MoveSelection(bool upwards) {
    const Ref<GameObject> selected = UiSelection::GetSelected();
    const Ref<Selectable> control = selected ? selected->Get<Selectable>() : nullptr;
    if (!control) return;
    const Ref<Selectable> next = control->FindNeighbour(upwards ? Direction::Up : Direction::Down);
    if (next) UiSelection::Select(next->Object());
}

void ScreenFlowManager::PlayRandomClip() {
    if (_selectionSounds.empty()) return;
    const int32_t count = static_cast<int32_t>(_selectionSounds.size());
    _sounds->PlayThrottledClip(_selectionSounds[GameRandom::Shared().Next(count)], false);
}

void ScreenFlowManager::PlaySelectionSound() {
    if (!(UiSelection::GetSelected() == UiSelection::GetPreviousSelected())) PlayRandomClip();
}

void ScreenFlowManager::SetPlatformClient(PlatformSdkManager& client) {
    Log::Info("The interface knows the store client");
    _state->IsAchievementCheckAllowed = PlatformSdkManager::Initialized();
    _platformClient = client;
}

Ref<PlatformSdkManager> ScreenFlowManager::PlatformClient() const { return _platformClient; }

}  // namespace vaylorn
