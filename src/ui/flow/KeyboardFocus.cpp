#include "ui/flow/KeyboardFocus.h"

#include "engine/input/Controls.h"
#include "engine/input/Keyboard.h"
#include "engine/platform/Screen.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/events/UiSelection.h"
#include "ui/scrolling/ScrollRectTweener.h"

namespace vaylorn {

namespace {

/// Units a second that a held arrow scrolls.
constexpr float readingSpeed = 900;
/// Some lines, which even the shortest tap scrolls.
constexpr float tapWay = 200;

enum class Reach { Open, Hidden, Covered };

/// As the shade behind a dialog does.
bool FillsScreen(const GameObject& object) {
    const Ref<RectTransform> rect = object.Get<RectTransform>();
    if (!rect) return false;
    const auto corners = rect->WorldCorners();
    const Vec2F size = (corners[2] - corners[0]).XY();
    return size.X >= Screen::Size().X - 1 && size.Y >= Screen::Size().Y - 1;
}

/// Whether a pointer could get at it, after scrolling if need be.
Reach ReachOf(const GameObject& control) {
    const Ref<ScrollView> list = control.GetInParents<ScrollView>();
    const Ref<RectTransform> place = list ? Ref<RectTransform>(list->Rect()) : control.Get<RectTransform>();
    const Ref<Canvas> canvas = control.GetInParents<Canvas>();
    if (!place || !canvas) return Reach::Hidden;
    const Vec2F middle = canvas->ToScreenPoint(place->ToWorld().Apply(place->Rect().Center()));
    bool isCovered = false;
    for (const Ref<GameObject>& hit : EventSystem::Get().CastRay(middle)) {
        if (hit == &place->Object() || hit->GetTransform().IsBelow(*place))
            return isCovered ? Reach::Covered : Reach::Open;
        isCovered |= FillsScreen(*hit);
    }
    return Reach::Hidden;
}

bool TakesKeys(const Ref<Selectable>& control) {
    const bool isWorked = dynamic_cast<ISubmitHandler*>(&*control) || dynamic_cast<Slider*>(&*control);
    return isWorked && control->IsActiveAndEnabled() && control->IsInteractable() &&
           ReachOf(control->Object()) == Reach::Open;
}

bool LeadsNowhere(const GameObject& object) {
    const Ref<Selectable> control = object.Get<Selectable>();
    return !control || control->Navigation().Mode == NavigationMode::None;
}

void BringIntoView(const GameObject& object) {
    const Ref<ScrollView> list = object.GetInParents<ScrollView>();
    const Ref<RectTransform> rect = object.Get<RectTransform>();
    if (list && rect && list->Content()) UiUtility::ScrollIntoView(*list, *rect);
}

/// The list that it stands in, or the nearest one beside it.
Ref<ScrollView> ListNear(const Transform& start) {
    if (const Ref<ScrollView> list = start.Object().GetInParents<ScrollView>()) return list;
    for (Ref<Transform> level = start.Object().GetTransform(); level; level = level->Parent()) {
        const Ref<ScrollView> list = level->Object().GetInChildren<ScrollView>();
        if (list) return ReachOf(list->Object()) == Reach::Open ? list : nullptr;
    }
    return nullptr;
}

}  // namespace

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
    // The promotions begin by themselves, after a rest.
    const bool mayBegin = AwaitsSelection() && !_state->IsUpgradeScreenOpen;
    if (hasTakenUpGamepad && !UiSelection::GetSelected() && mayBegin) Begin();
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
    if (IsAtSea() && input.Cancel) return _devices->ClearSelection();

    if (selected) {
        KeepOffCovered(hasMoved);
    } else if (_beneath && _beneath->IsActive()) {
        _devices->Select(std::exchange(_beneath, nullptr));
    } else if (!_lastSelected && (isNewArrow || input.Submit) && AwaitsSelection()) {
        return Begin();
    }
    if (isNewArrow && selected && !hasMoved && LeadsNowhere(*selected)) {
        return StepInOrder(input.Navigation.X > 0 || input.Navigation.Y < 0);
    }
    if (isNewArrow) {
        _isAtEnd = true;
        _wayLeft = input.Navigation.Y * tapWay;
    }
    ScrollAtEnd(input.Navigation.Y, hasMoved);
}

bool KeyboardFocus::IsAtSea() const {
    return !_state->IsScreenOpen && !_state->IsTitleActive && !_state->IsDialogOpen;
}

// On the chart the arrows move the chart.
bool KeyboardFocus::AwaitsSelection() const { return !IsAtSea() && !_state->IsChartOpen; }

void KeyboardFocus::Begin() {
    _devices->Reselect();
    const Ref<GameObject> wanted = UiSelection::GetSelected();
    if (wanted && ReachOf(*wanted) != Reach::Covered) return;
    const Selectables controls = Reachable();
    if (!controls.empty() && !controls.front()->GetTransform().IsBelow(*_hud)) controls.front()->Select();
}

void KeyboardFocus::StepInOrder(bool isForward) {
    _wayLeft = 0;
    const Selectables controls = Reachable();
    if (controls.empty()) return;
    const size_t count = controls.size();
    const auto present = std::ranges::find_if(controls, [](const auto& one) { return one->IsSelected(); });
    const size_t place = present != controls.end() ? static_cast<size_t>(present - controls.begin())
                         : isForward               ? count - 1
                                                   : 0;
    GameObject& next = controls[(place + (isForward ? 1 : count - 1)) % count]->Object();
    _devices->Select(next);
    BringIntoView(next);
}

void KeyboardFocus::KeepOffCovered(bool hasMoved) {
    const Ref<GameObject> selected = UiSelection::GetSelected();
    if (ReachOf(*selected) != Reach::Covered) {
        if (selected == _beneath) _beneath = nullptr;
        if (hasMoved) BringIntoView(*selected);
        return;
    }
    if (hasMoved && _lastSelected && ReachOf(*_lastSelected) == Reach::Open) {
        return _devices->Select(_lastSelected);
    }
    const Selectables controls = Reachable();
    if (controls.empty()) return;
    _beneath = selected;
    controls.front()->Select();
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
    ScrollRectTweener::Of(*list).Stop();
    list->SetVerticalPosition(Clamp01(list->VerticalPosition() + way / hidden));
}

Selectables KeyboardFocus::Reachable() const {
    Selectables controls = Object().GetAllInChildren<Selectable>();
    std::erase_if(controls, std::not_fn(TakesKeys));
    std::ranges::stable_partition(controls,
                                  [this](const auto& one) { return !one->GetTransform().IsBelow(*_hud); });
    return controls;
}

}  // namespace vaylorn
