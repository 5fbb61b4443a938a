#include "ui/flow/InputDeviceManager.h"

#include "engine/input/Actions.h"
#include "engine/input/Controls.h"
#include "engine/input/Mouse.h"
#include "engine/time/Time.h"
#include "engine/ui/events/PressRules.h"
#include "engine/ui/events/Steering.h"
#include "engine/ui/events/UiSelection.h"
#include "presentation/runtime/DebugOverlay.h"
#include "state/Gate.h"
#include "ui/UiUtility.h"

namespace vaylorn {

namespace {

/// An axis that is pushed less far rests.
constexpr float stepThreshold = 0.25f;
constexpr double firstStepRepeat = 0.5;
constexpr double nextStepRepeats = 0.1;

const Gate& BackGate() {
    static const Gate gate = {&IGameState::IsDeveloperMenuOpen, &IGameState::IsMenuFlowBusy,
                              &IGameState::IsStoryFadingOut, &IGameState::IsRadialMenuOpen,
                              &IGameState::IsBackHeld};
    return gate;
}

/// While one of these is open, its own back action stays.
const Gate& NextBackGate() {
    static const Gate gate = {&IGameState::IsDiscardScreenOpen, &IGameState::IsTitleActive,
                              &IGameState::IsInStorylet, &IGameState::IsUpgradeScreenOpen,
                              &IGameState::IsPauseMenuOpen};
    return gate;
}

const Gate& OneShotGate() {
    static const Gate gate = {&IGameState::IsTitlePanelOpen, &IGameState::IsRadialMenuOpen,
                              &IGameState::IsPauseMenuOpen, &IGameState::IsStoryletTransitionRunning};
    return gate;
}

const Gate& RepeatGate() {
    static const Gate gate = {&IGameState::IsRadialMenuOpen, &IGameState::IsPauseMenuOpen};
    return gate;
}

const Gate& DefaultGate() {
    static const Gate gate = {&IGameState::IsScreenOpen, &IGameState::IsChartOpen,
                              &IGameState::IsRadialMenuOpen};
    return gate;
}

void Link(const Ref<Selectable>& from, Ref<Selectable> Navigation::*direction, const Ref<Selectable>& to) {
    Navigation navigation = from->Navigation();
    navigation.Mode = NavigationMode::Explicit;
    navigation.*direction = to;
    from->SetNavigation(navigation);
}

/// A copy, because the action may put another one in its place.
void Run(std::function<void()> action) {
    if (action) action();
}

}  // namespace

InputDeviceManager::InputDeviceManager(IGameState& gameState, IGameSettings& settings,
                                       IInputDeviceService& input)
    : _gameState(gameState), _settings(settings) {
    BackAction = [this] { ClearSelection(); };
    _gameState.IsUsingGamepad.Subscribe(*this, [this] { RestoreSelection(); });

    for (const int32_t tab : {ActionId::NextTab, ActionId::PreviousTab})
        input.PressEvents(tab).Subscribe(*this, [] { PressRules::Get().ClaimStep(nullptr); });
    input.PressEvents(ActionId::Back).Subscribe(*this, [this] { HandleBack(); });
    input.PressEvents(ActionId::SecondChoice).Subscribe(*this, [this] { InvokeOneShotAction(); });
    input.PressEvents(ActionId::ThirdChoice).Subscribe(*this, [this] { InvokeRepeatAction(); });
    input.InputEvents().Subscribe(*this, [this](const InputActionEvent& event) { OnInputAction(event); });
    EventSystem::Steps().Subscribe(*this, [this](Direction direction) { OnStep(direction); });

    Gamepads::Connecting().Subscribe(
        *this, [this](const Controller& controller) { TellOf(controller, "was plugged in"); });
    Gamepads::Disconnecting().Subscribe(
        *this, [](const Controller& controller) { Log::Info(Describe(controller, "is being unplugged")); });
    Gamepads::Disconnected().Subscribe(*this,
                                       [this](const Controller& controller) { OnDisconnected(controller); });
}

void InputDeviceManager::ActivateGamepadMode(bool cursorOnly) {
    Mouse::SetCursorVisible(false);
    if (_gameState.IsUsingGamepad || cursorOnly) return;
    _gameState.IsUsingGamepad.Set(true);
}

void InputDeviceManager::ActivateMouseMode() {
    Log::Info("the mouse takes over");
    DeactivateGamepadMode(false);
}

void InputDeviceManager::DeactivateGamepadMode(bool keepFlag) {
    Mouse::SetCursorVisible(true);
    if (!keepFlag) _gameState.IsUsingGamepad.Set(false);
}

void InputDeviceManager::ResetControllerMaps(bool joystickOnly) {
    Controls::RestoreDefaults(DeviceKind::Gamepad);
    if (!joystickOnly) {
        Controls::RestoreDefaults(DeviceKind::Keyboard);
        Controls::RestoreDefaults(DeviceKind::Mouse);
    }
    Controls::Save();
}

void InputDeviceManager::Remember(const Ref<GameObject>& object) {
    _remembered = object;
    PressRules::Get().SetPlace(object);
}

void InputDeviceManager::SelectAndRemember(const Ref<GameObject>& object) {
    Remember(object);
    Select(HasSelection() ? object : nullptr);
}

void InputDeviceManager::Select(const Ref<GameObject>& object) { UiSelection::Select(object); }

bool InputDeviceManager::RestoreSelection() {
    FollowSelection();
    ClearSelection();
    if (!HasSelection() || !_remembered) return false;
    Select(_remembered);
    UiUtility::BringIntoView(*_remembered);
    return true;
}

void InputDeviceManager::Reselect() {
    if (_remembered) Select(_remembered);
}

void InputDeviceManager::RefreshSelection() {
    if (!UiSelection::GetSelected() && _gameState.IsScreenOpen) {
        RestoreSelection();
    } else {
        ClearSelection();
    }
}

void InputDeviceManager::ForgetSelection() {
    Remember(nullptr);
    ClearSelection();
}

void InputDeviceManager::FollowSelection() {
    // A dialog gives back by itself what was selected before.
    const bool isOnScreen =
        (_gameState.IsScreenOpen || _gameState.IsTitleActive || _gameState.IsCharacterCreationOpen) &&
        !_gameState.IsDialogOpen;
    const Ref<GameObject> selected = isOnScreen ? UiSelection::GetSelected() : nullptr;
    if (selected) Remember(selected);
}

void InputDeviceManager::SelectDefault(const Ref<GameObject>& object) {
    if (object && !UiSelection::GetSelected() && DefaultGate().IsOpen(_gameState)) Select(object);
}

Vec2F InputDeviceManager::GetMoveVector() const { return EventSystem::Get().Input().Navigation; }

void InputDeviceManager::LinkHorizontal(const Ref<Selectable>& left, const Ref<Selectable>& right) {
    Link(right, &Navigation::Left, left);
    Link(left, &Navigation::Right, right);
}

void InputDeviceManager::LinkVertical(const Ref<Selectable>& upper, const Ref<Selectable>& lower) {
    Link(lower, &Navigation::Up, upper);
    Link(upper, &Navigation::Down, lower);
}

void InputDeviceManager::LinkVerticalWithFallbacks(const Ref<Selectable>& upper,
                                                   const Ref<Selectable>& upperFallback,
                                                   const Ref<Selectable>& lower,
                                                   const Ref<Selectable>& lowerFallback) {
    LinkVertical(upper ? upper : upperFallback, lower ? lower : lowerFallback);
}

void InputDeviceManager::HandleBack() {
    if (!BackGate().IsOpen(_gameState)) return;
    const bool isLeaving = _gameState.IsSceneExitPending && _screens->IsFocused(ScreenId::Story);
    if (isLeaving && !_gameState.IsUpgradeScreenOpen && !_gameState.IsPauseMenuOpen) return;
    Run(BackAction);
    if (!NextBackGate().IsOpen(_gameState)) return;
    BackAction = _mainView->GetBackAction([this] { ClearSelection(); });
}

void InputDeviceManager::InvokeOneShotAction() {
    if (!OneShotGate().IsOpen(_gameState)) return;
    if (!_screens->AnyFocusedSide() && !_gameState.IsUpgradeScreenOpen) return;
    Run(std::exchange(OneShotAction, nullptr));
}

void InputDeviceManager::InvokeRepeatAction() {
    if (RepeatGate().IsOpen(_gameState)) Run(RepeatAction);
}

void InputDeviceManager::ClearBackAction() {
    if (!_gameState.IsUpgradeScreenOpen) BackAction = nullptr;
}

bool InputDeviceManager::Stepper::Takes(float value) {
    const auto direction = DirectionOf({0, value}, stepThreshold, _direction);
    const bool isNew = direction != std::exchange(_direction, direction);
    const double now = Time::UnscaledNow();
    if (!direction || (!isNew && now < _next)) return false;
    _next = now + (isNew ? firstStepRepeat : nextStepRepeats);
    return true;
}

void InputDeviceManager::OnInputAction(const InputActionEvent& event) {
    const bool isMove =
        event.Action == ActionId::NavigateHorizontal || event.Action == ActionId::NavigateVertical;
    // The arrow keys begin where the gamepad would.
    if (isMove && !_gameState.IsUsingGamepad && std::abs(event.Value) > stepThreshold &&
        !UiSelection::GetSelected()) {
        Reselect();
    }
    if (event.Action != ActionId::Scroll) return;
    // The value itself rises and falls slowly, and would miss short presses.
    const float pushed = Actions::RawValue(ActionId::Scroll);
    if (_tabs.Takes(pushed)) _screens->StepTab(pushed > 0);
}

void InputDeviceManager::OnStep(Direction direction) {
    const bool isSideways = direction == Direction::Left || direction == Direction::Right;
    if (isSideways) _screens->StepHorizontal(direction == Direction::Right);
}

void InputDeviceManager::OnDisconnected(const Controller& controller) {
    TellOf(controller, "was unplugged");
    const std::string preferred = _settings.PreferredControllerId();
    const auto connected = Gamepads::Connected();
    if (!preferred.empty()) {
        if (std::ranges::count(connected, preferred, &Controller::Identifier)) return;
        _settings.SetPreferredControllerId("");
    }
    // The player has another one in hand.
    if (Controls::LastUsedDevice() == DeviceKind::Gamepad) return;
    DeactivateGamepadMode(false);
}

std::string InputDeviceManager::Describe(const Controller& controller, std::string_view what) {
    return controller.Kind + " \"" + controller.Name + "\" " + std::string(what);
}

void InputDeviceManager::TellOf(const Controller& controller, std::string_view what) const {
    DebugOverlay::Log(Describe(controller, what));
    if (!ControllerStatusListener) return;
    Log::Info("the list of gamepads is made anew");
    ControllerStatusListener->ControllerChanged();
}

}  // namespace vaylorn
