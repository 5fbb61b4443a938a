#include "ui/flow/KeyboardFocus.h"

#include "engine/input/Controls.h"
#include "engine/input/Keyboard.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/events/PressRules.h"
#include "engine/ui/events/UiSelection.h"
#include "ui/scrolling/ScrollRectTweener.h"

namespace vaylorn {

namespace {

/// Units a second that a held arrow scrolls.
constexpr float readingSpeed = 900;
/// Some lines, which even the shortest tap scrolls.
constexpr float tapWay = 200;

/// What was pressed longer ago, in seconds, was meant for something else.
constexpr double longestDelay = 1.5;

constexpr int framesToSettle = 3;
constexpr size_t mostRemembered = 12;

bool TakesKeys(const Ref<Selectable>& control) {
    const bool isWorked = dynamic_cast<ISubmitHandler*>(&*control) || dynamic_cast<Slider*>(&*control);
    return isWorked && control->IsActiveAndEnabled() && control->IsInteractable() &&
           PressRules::IsInFront(control->Object());
}

bool LeadsNowhere(const GameObject& object) {
    const Ref<Selectable> control = object.Get<Selectable>();
    return !control || control->Navigation().Mode == NavigationMode::None;
}

/// The list that it stands in, or the nearest one beside it.
Ref<ScrollView> ListNear(const Transform& start) {
    if (const Ref<ScrollView> list = start.Object().GetInParents<ScrollView>()) return list;
    for (Ref<Transform> level = start.Object().GetTransform(); level; level = level->Parent()) {
        const Ref<ScrollView> list = level->Object().GetInChildren<ScrollView>();
        if (list) return PressRules::IsInFront(list->Object()) ? list : nullptr;
    }
    return nullptr;
}

}  // namespace

void KeyboardFocus::Awake() {
    EventSystem::Steps().Subscribe(*this, [this](Direction step) {
        _step = step;
        const bool isEarly = _state->IsStoryletTransitionRunning && !EventSystem::Get().IsRepeating();
        if (isEarly) _earlySteps.emplace_back(Time::UnscaledNow(), step);
    });
}

void KeyboardFocus::Update() {
    EventSystem& events = EventSystem::Get();
    const InterfaceInput& input = events.Input();
    // The report form has an order of its own.
    const bool isTab = Keyboard::WentDown(Key::Tab) && !_state->IsBugReportOpen;
    const bool steeredBefore = _devices->IsSteeredByKeys;
    const bool steers = FollowDevice(isTab || input.Submit || input.Navigation != Vec2F());
    if (steers && !steeredBefore && !UiSelection::GetSelected()) {
        // What the gamepad had selected went with it, and this arrow is the first of the keyboard's.
        _lastSelected = nullptr;
        _lastNavigation = {};
    }
    events.SelectionOutline = steers || _state->IsUsingGamepad ? std::optional(_outline) : std::nullopt;
    if (steers && events.HasNavigation()) Steer(input, isTab);
    const bool hasTakenUpGamepad = !std::exchange(_hadGamepad, _state->IsUsingGamepad) && _hadGamepad;
    const std::optional<Direction> step = std::exchange(_step, std::nullopt);
    // An answer that is coming isn't there yet.
    const bool hasPressed = (step || input.Submit) && !_state->IsStoryletTransitionRunning;
    // The promotions begin by themselves, after a rest, but for who steers there.
    const bool mayBegin = !_state->IsUpgradeScreenOpen || input.Navigation != Vec2F();
    const bool begins = hasPressed || (hasTakenUpGamepad && mayBegin);
    const Ref<GameObject> selected = UiSelection::GetSelected();
    if (begins && _state->IsUsingGamepad && !selected && AwaitsSelection()) Begin();
    // Tab may have led there.
    const bool isStep = step && hasPressed && _state->IsUsingGamepad;
    if (isStep && selected && LeadsNowhere(*selected) && AwaitsSelection())
        StepInOrder(*step == Direction::Right || *step == Direction::Down);
    if (steers || _state->IsUsingGamepad) KeepInFront();
    CatchUp();
    _devices->FollowSelection();
    _lastSelected = UiSelection::GetSelected();
    _lastNavigation = input.Navigation;
}

bool KeyboardFocus::FollowDevice(bool isKeyPressed) {
    bool& steers = _devices->IsSteeredByKeys;
    const bool isKeyboard = !_state->IsUsingGamepad && Controls::LastUsedDevice() == DeviceKind::Keyboard;
    steers = isKeyboard && (steers || isKeyPressed);
    return steers;
}

void KeyboardFocus::Steer(const InterfaceInput& input, bool isTab) {
    const Ref<GameObject> selected = UiSelection::GetSelected();
    const bool isHeld = input.Navigation != Vec2F();
    const bool isNewArrow = isHeld && input.Navigation != _lastNavigation;
    const bool hasMoved = isHeld && selected != _lastSelected;
    if (isTab) return StepInOrder(!Keyboard::IsHeld(Key::LeftShift) && !Keyboard::IsHeld(Key::RightShift));
    if (IsNothingOpen() && input.Cancel) return _devices->ClearSelection();

    if (selected && hasMoved) {
        // Whoever has read on comes back to where he was.
        const bool comesBack =
            std::exchange(_hasReadOn, false) && _lastSelected && UiUtility::IsScrolledAway(*_lastSelected);
        if (comesBack) _devices->Select(_lastSelected);
        UiUtility::BringIntoView(comesBack ? *_lastSelected : *selected);
    }
    const bool isBeginning = !selected && !_lastSelected && !_state->IsStoryletTransitionRunning;
    if (isBeginning && (isNewArrow || input.Submit) && AwaitsSelection()) return Begin();
    if (isNewArrow && selected && !hasMoved && LeadsNowhere(*selected)) {
        return StepInOrder(input.Navigation.X > 0 || input.Navigation.Y < 0);
    }
    if (isNewArrow) {
        _isAtEnd = true;
        _wayLeft = input.Navigation.Y * tapWay;
    }
    ScrollAtEnd(input.Navigation.Y, hasMoved);
}

bool KeyboardFocus::IsNothingOpen() const {
    return !_state->IsScreenOpen && !_state->IsTitleActive && !_state->IsDialogOpen &&
           PressRules::Get().IsWorldInView();
}

// On the chart the arrows move the chart.
bool KeyboardFocus::AwaitsSelection() const { return !IsNothingOpen() && !_state->IsChartOpen; }

void KeyboardFocus::Begin() {
    _devices->Reselect();
    const Ref<GameObject> wanted = UiSelection::GetSelected();
    if (!wanted || !PressRules::IsInFront(*wanted)) _devices->Select(PlaceInFront());
    const Ref<GameObject> begun = UiSelection::GetSelected();
    if (!begun) return;
    UiUtility::BringIntoView(*begun);
    // A press that shows the player where he is has done its one thing: its other half chooses nothing.
    const InterfaceInput& input = EventSystem::Get().Input();
    if (input.Submit) PressRules::Get().ClaimPress(begun, input.SubmitButton);
}

void KeyboardFocus::CatchUp() {
    const Ref<GameObject> selected = UiSelection::GetSelected();
    if (_earlySteps.empty() || _state->IsStoryletTransitionRunning || !selected) return;
    for (const auto& [time, step] : std::exchange(_earlySteps, {})) {
        if (Time::UnscaledNow() < time + longestDelay)
            EventSystem::Tell(UiSelection::GetSelected(), &IMoveHandler::OnMove, step);
    }
}

void KeyboardFocus::StepInOrder(bool isForward) {
    _wayLeft = 0;
    if (!PressRules::Get().ClaimStep(UiSelection::GetSelected())) return;
    // What can't be used may be selected all the same, and the way goes on from there.
    const Selectables controls = Reachable(UiSelection::GetSelected());
    if (controls.empty()) return;
    const size_t count = controls.size();
    const auto present = std::ranges::find_if(controls, [](const auto& one) { return one->IsSelected(); });
    const size_t place = present != controls.end() ? static_cast<size_t>(present - controls.begin())
                         : isForward               ? count - 1
                                                   : 0;
    GameObject& next = controls[(place + (isForward ? 1 : count - 1)) % count]->Object();
    _devices->Select(next);
    UiUtility::BringIntoView(next);
}

void KeyboardFocus::KeepInFront() {
    const Ref<GameObject> selected = UiSelection::GetSelected();
    _settled = selected == _lastSelected ? _settled + 1 : 0;
    if (_settled < framesToSettle) return;
    if (selected && PressRules::IsInFront(*selected)) return Remember(selected);
    if (selected) _beneath = selected;
    // At sea and on the chart only the player himself selects something.
    if (!AwaitsSelection()) return _devices->Select(nullptr);
    if (!_beneath) return;
    // What lay over it is gone, or else nobody is to choose anything at the moment.
    const Ref<GameObject> place = PlaceInFront();
    if (place) _beneath = nullptr;
    _devices->Select(place);
}

void KeyboardFocus::Remember(const Ref<GameObject>& selected) {
    if (!_recent.empty() && _recent.front() == selected) return;
    std::erase_if(_recent, [&](const Ref<GameObject>& one) { return !one || one == selected; });
    _recent.insert(_recent.begin(), selected);
    if (_recent.size() > mostRemembered) _recent.pop_back();
}

Ref<GameObject> KeyboardFocus::PlaceInFront() const {
    const auto isPlace = [](const Ref<GameObject>& object) {
        const Ref<Selectable> control = object ? object->Get<Selectable>() : nullptr;
        return control && TakesKeys(control);
    };
    const auto recent = std::ranges::find_if(_recent, isPlace);
    if (recent != _recent.end()) return *recent;
    const Selectables offered = Offered();
    return offered.empty() ? nullptr : Ref<GameObject>(offered.front()->Object());
}

void KeyboardFocus::ScrollAtEnd(float direction, bool hasMoved) {
    if (hasMoved || direction == 0) _isAtEnd = false;
    if (hasMoved) _wayLeft = 0;
    const float step = readingSpeed * Time::UnscaledDelta();
    if (_isAtEnd && std::abs(_wayLeft) < step) _wayLeft = direction * step;
    const float way = std::clamp(_wayLeft, -step, step);
    _wayLeft -= way;
    const Ref<GameObject> selected = UiSelection::GetSelected();
    if (way == 0 || !selected) return;
    const Ref<ScrollView> list = ListNear(selected->GetTransform());
    const float hidden =
        list && list->Content() ? list->ContentBounds().Height - list->Viewport().Height() : 0;
    if (hidden <= 0) return;
    _hasReadOn = true;
    ScrollRectTweener::Of(*list).Stop();
    list->SetVerticalPosition(Clamp01(list->VerticalPosition() + way / hidden));
}

Selectables KeyboardFocus::Offered() const {
    if (!AwaitsSelection()) return {};
    Selectables controls = Reachable();
    std::erase_if(controls, [this](const Ref<Selectable>& control) {
        const Transform& place = control->GetTransform();
        return control->Navigation().Mode == NavigationMode::None || place.IsBelow(*_hud) ||
               place.IsBelow(*_hints);
    });
    return controls;
}

Selectables KeyboardFocus::Reachable(const Ref<GameObject>& start) const {
    Selectables controls = Object().GetAllInChildren<Selectable>();
    std::erase_if(controls,
                  [&](const auto& one) { return !TakesKeys(one) && &one->Object() != start.TryGet(); });
    std::ranges::stable_partition(controls,
                                  [this](const auto& one) { return !one->GetTransform().IsBelow(*_hud); });
    return controls;
}

}  // namespace vaylorn
