#include "ui/flow/ScreenStack.h"

#include "engine/input/Controls.h"
#include "engine/time/Time.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/events/PressRules.h"
#include "engine/ui/events/UiSelection.h"
#include "state/Gate.h"
#include "ui/UiUtility.h"

namespace vaylorn {

namespace {

/// What the screens can hear of.
constexpr int32_t routedActions[] = {ActionId::ThirdChoice, ActionId::Interact, ActionId::NextTab,
                                     ActionId::PreviousTab, ActionId::PortMenu, ActionId::Horn,
                                     ActionId::ShipObjects};

const Gate& ActionGate() {
    static const Gate gate = {&IGameState::IsDeveloperMenuOpen, &IGameState::IsPauseMenuOpen,
                              &IGameState::IsUpgradeScreenOpen, &IGameState::IsStoryFadingOut,
                              &IGameState::IsChartOpen,         &IGameState::IsRadialMenuOpen,
                              &IGameState::IsDialogOpen};
    return gate;
}

const Gate& StepGate() {
    static const Gate gate = {&IGameState::IsChartOpen, &IGameState::IsRadialMenuOpen,
                              &IGameState::IsBugReportOpen};
    return gate;
}

/// Whatever can lie over a screen. What is selected is what lies in front.
const Gate& SelectionGate() {
    static const Gate gate = {
        &IGameState::IsUpgradeScreenOpen, &IGameState::IsStoryFadingOut,    &IGameState::IsDialogOpen,
        &IGameState::IsPopupListOpen,     &IGameState::IsPauseMenuOpen,     &IGameState::IsBugReportOpen,
        &IGameState::IsChartOpen,         &IGameState::IsDiscardScreenOpen, &IGameState::IsDeveloperMenuOpen};
    return gate;
}

const Gate& FocusGate() {
    static const Gate gate = {&IGameState::IsUpgradeScreenOpen, &IGameState::IsInStorylet,
                              &IGameState::IsDialogOpen, &IGameState::IsStoryletTransitionRunning};
    return gate;
}

const Gate& IdleGate() {
    static const Gate gate = {&IGameState::IsDialogOpen, &IGameState::IsDiscardScreenOpen};
    return gate;
}

}  // namespace

void ScreenStack::Start() {
    Reset();
    // First, for it may run at once: the world can start while scenes are still being swapped.
    _subscriptions.Add(_gameState.IsSceneTransitionActive.Subscribe([this](bool isActive) {
        if (isActive) Reset();
    }));
    for (const int32_t action : routedActions) {
        _subscriptions.Add(_input.PressEvents().Subscribe([this, action](const InputActionEvent& event) {
            if (event.Action == action) HandleAction(action);
        }));
    }
    _subscriptions.Add(_input.PressEvents(ActionId::OtherPanel).Subscribe([this] {
        if (_gameState.IsUsingGamepad && Gate::OfScreens().IsOpen(_gameState)) ToggleFocus();
    }));
    Register(
        ScreenId::None, ActionId::PortMenu, *this, [this] { OpenMenuIfIdle(); }, false);
}

void ScreenStack::Reset() {
    _screens.clear();
    _globalHandlers.clear();
    _subscriptions.Dispose();
}

void ScreenStack::Open(ScreenId screen, std::function<void()> onResume, std::function<void()> onSuspend,
                       Ref<ScrollView> scrollView) {
    const auto isOfSameGroup = [&](const Entry& entry) {
        return IsMainScreen(entry.Id) == IsMainScreen(screen);
    };
    if (const auto old = std::ranges::find_if(_screens, isOfSameGroup); old != _screens.end()) {
        const ScreenId id = old->Id;
        Suspend(id);
        Remove(id);
    }
    if (Focused()) Suspend(Focused()->Id);
    _screens.push_back({screen, std::move(onResume), std::move(onSuspend), std::move(scrollView), true});
    TellTutorials();
}

void ScreenStack::Close(ScreenId screen) {
    if (!IsOpen(screen)) return;
    Suspend(screen);
    Remove(screen);
    if (_screens.empty()) _devices->ClearBackAction();
}

void ScreenStack::CloseAndResume(ScreenId screen) {
    if (!IsOpen(screen)) return;
    Close(screen);
    if (_screens.empty() || _screens.front().HasFocus) return;
    GiveFocus(_screens.front().Id);
    if (_gameState.IsUsingGamepad && !UiSelection::GetSelected()) SelectFocusedTarget();
}

void ScreenStack::Suspend(ScreenId screen) {
    Entry* const entry = Find(screen);
    if (!entry) return Log::Info("A screen that is not open can't be suspended");
    entry->HasFocus = false;
    // The handler may open and close screens.
    const std::function<void()> onSuspend = entry->OnSuspend;
    if (onSuspend) onSuspend();
}

void ScreenStack::GiveFocus(ScreenId screen) {
    Entry& entry = *Find(screen);
    entry.HasFocus = true;
    const std::function<void()> onResume = entry.OnResume;
    if (onResume) onResume();
}

void ScreenStack::Remove(ScreenId screen) {
    if (std::erase_if(_screens, [&](const Entry& entry) { return entry.Id == screen; }) == 0) return;
    TellTutorials();
    if (_screens.empty()) _devices->ForgetSelection();
}

void ScreenStack::SetSelectTarget(ScreenId screen, const Ref<GameObject>& target) {
    if (Entry* const entry = Find(screen)) entry->SelectTarget = target;
    if (IsFocused(screen)) SelectFocusedTarget();
}

void ScreenStack::SelectFocusedTarget() {
    const Entry* const entry = Focused();
    if (!entry || !entry->SelectTarget) return;
    _isSelectionDue = !SelectionGate().IsOpen(_gameState);
    if (!_isSelectionDue) _devices->SelectAndRemember(entry->SelectTarget);
}

void ScreenStack::GiveBackSelection(const Ref<GameObject>& before) {
    const bool isOutdated = _isSelectionDue && SelectionGate().IsOpen(_gameState);
    _devices->ClearSelection();
    if (before && before->IsActive() && !isOutdated) {
        _devices->SelectAndRemember(before);
        // With the mouse in hand only what is being written in stays selected.
        const bool isInUse = Controls::LastUsedDevice() != DeviceKind::Mouse || before->Get<InputField>();
        if (isInUse) _devices->Select(before);
        return;
    }
    const Entry* const entry = Focused();
    // Whoever was reading elsewhere on the page goes on there.
    if (!before && entry && entry->SelectTarget && UiUtility::IsScrolledAway(*entry->SelectTarget)) return;
    SelectFocusedTarget();
    // The title and what else is no screen of this stack.
    const bool isElsewhere = _gameState.IsTitleActive || _gameState.IsAnythingBlocking();
    if (isElsewhere && !UiSelection::GetSelected()) _devices->RestoreSelection();
}

void ScreenStack::Reselect(ScreenId screen) {
    const Entry* const entry = Find(screen);
    if (!entry || _gameState.IsStoryFadingOut || _gameState.IsUpgradeScreenOpen) return;
    _devices->SelectAndRemember(entry->SelectTarget);
}

void ScreenStack::ToggleFocus() {
    if (!FocusGate().IsOpen(_gameState)) return;
    if (_screens.empty()) {
        if (_gameState.IsVesselDocked) _eventScreen->Open();
        return;
    }
    if (_popup && _popup->IsMenuShown()) _popup->ToggleMenuByKey();
    _screens.size() > 1 ? SwapFocus() : LeaveToOtherGroup();
}

void ScreenStack::SwapFocus() {
    const ScreenId old = GetFocusedScreenId();
    const ScreenId next = _screens.front().Id == old ? _screens.back().Id : _screens.front().Id;
    if (old != ScreenId::None) Suspend(old);
    if (!IsOpen(next)) return;
    GiveFocus(next);
    if (next != ScreenId::Story) return;
    if (_mainBackAction) _devices->BackAction = _mainBackAction;
    ApplyMainRepeatAction();
}

void ScreenStack::LeaveToOtherGroup() {
    const ScreenId only = _screens.front().Id;
    if (!_gameState.IsVesselDocked && !IsMainScreen(only)) return;
    Suspend(only);
    IsMainScreen(only) ? _secondaryMenu->ToggleAndActivate() : _eventScreen->Open();
}

void ScreenStack::ToggleFocusFrom(bool side) {
    if (_screens.size() > 1 && AnyFocusedSide() == side) ToggleFocus();
}

void ScreenStack::OpenMenuIfIdle() {
    if (_gameState.IsVesselDocked && IdleGate().IsOpen(_gameState) && !AnyMainOpen()) _eventScreen->Open();
}

ScreenStack::Handlers* ScreenStack::HandlersOf(ScreenId screen) {
    if (screen == ScreenId::None) return &_globalHandlers;
    Entry* const entry = Find(screen);
    return entry ? &entry->Actions : nullptr;
}

void ScreenStack::Register(ScreenId screen, int32_t action, const Tracked& owner,
                           std::function<void()> handler, bool hearsAll) {
    Unregister(screen, action, owner);
    if (Handlers* const handlers = HandlersOf(screen)) {
        // Not for the press that led here.
        (*handlers)[action].push_back(
            {owner, [action, hearsAll, since = Time::Frame(), run = std::move(handler)] {
                 if (hearsAll ? Time::Frame() > since : PressRules::Get().ClaimPress(action, since)) run();
             }});
    }
}

void ScreenStack::Unregister(ScreenId screen, int32_t action, const Tracked& owner) {
    if (Handlers* const handlers = HandlersOf(screen)) {
        std::erase_if((*handlers)[action], [&](const Handler& handler) { return handler.Owner == &owner; });
    }
}

void ScreenStack::RegisterPair(ScreenId screen, int32_t axis, bool positive, const Tracked& owner,
                               std::function<void()> handler) {
    if (Entry* const entry = Find(screen)) {
        (positive ? entry->StepsUp : entry->StepsDown)[axis].push_back({owner, std::move(handler)});
    }
}

void ScreenStack::RunAll(const Handlers& handlers, int32_t action) {
    const auto found = handlers.find(action);
    if (found == handlers.end()) return;
    // A copy, for handlers open and close screens.
    for (const Handler& handler : std::vector(found->second)) {
        if (handler.Owner) Guarded("a screen's handler", handler.Run);
    }
}

void ScreenStack::HandleAction(int32_t action) {
    if (!ActionGate().IsOpen(_gameState)) return;
    if (_screens.empty()) return RunAll(_globalHandlers, action);
    // The port's menu names its key, which is meant for it even when the ship's page beside it has the focus.
    if (action == ActionId::Interact && _popup && !_gameState.IsUsingGamepad && AnyMainOpen())
        ToggleFocusFrom(true);
    if (const Entry* const entry = Focused()) RunAll(entry->Actions, action);
}

void ScreenStack::Step(int32_t axis, bool positive) {
    const Entry* const entry = Focused();
    if (entry && StepGate().IsOpen(_gameState)) RunAll(positive ? entry->StepsUp : entry->StepsDown, axis);
}

const ScreenStack::Entry* ScreenStack::Find(ScreenId screen) const {
    const auto entry = std::ranges::find(_screens, screen, &Entry::Id);
    return entry == _screens.end() ? nullptr : &*entry;
}

const ScreenStack::Entry* ScreenStack::Focused() const {
    const auto entry = std::ranges::find(_screens, true, &Entry::HasFocus);
    return entry == _screens.end() ? nullptr : &*entry;
}

bool ScreenStack::IsFocused(ScreenId screen) const {
    const Entry* const entry = Focused();
    return entry && entry->Id == screen;
}

ScreenId ScreenStack::GetFocusedScreenId() const {
    const Entry* const entry = Focused();
    return entry ? entry->Id : ScreenId::None;
}

float ScreenStack::GetFocusedScrollPosition() const {
    const Entry* const entry = Focused();
    return entry && entry->Scroller ? entry->Scroller->VerticalPosition() : -1;
}

void ScreenStack::ApplyMainRepeatAction() {
    if (_mainRepeatAction) _devices->RepeatAction = _mainRepeatAction;
}

}  // namespace vaylorn
