#include "engine/ui/events/PressRules.h"

#include "engine/input/Actions.h"
#include "engine/input/Controls.h"
#include "engine/platform/Screen.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Label.h"

namespace vaylorn {

namespace {

// In seconds.

/// How long something must stand there before anybody can have read it,
constexpr double reading = 0.15;
/// until a player has noticed what interrupts him,
constexpr double noticing = 0.6;
/// and until he can't have overlooked what came while he was firing.
constexpr double insisting = 2.2;
/// Whoever fires has stopped after a longer pause than this.
constexpr double firingPause = 1;
/// What interrupts the player comes so soon after it was told of; anything later was asked for.
constexpr double longestArrival = 3;

/// No control has this path: what was pressed once meant something that is no longer there.
constexpr const char* formerThings = "what was there before";

// In units of the interface.

/// A hand trembles by less between the halves of a double click.
constexpr float steadyHand = 20;
/// A pointer that has gone so far is looking for something.
constexpr float purposefulWay = 40;

Vec2F PlaceOf(const InputElement& button) {
    const bool isClick = button.Device() == DeviceKind::Mouse && !button.IsAxis();
    return isClick ? Mouse::PressPlace(static_cast<MouseButton>(button.Index())) : Vec2F();
}

/// The player writes in it, and needn't read that.
double WordsChangedAt(const GameObject& control) {
    double changedAt = 0;
    if (control.Get<InputField>()) return changedAt;
    for (const Ref<Label>& label : control.GetAllInChildren<Label>())
        changedAt = std::max(changedAt, label->WordsChangedAt());
    return changedAt;
}

std::optional<double> ReadableSince(const GameObject& object) {
    const std::optional<double> since = CanvasGroup::ReadableSince(object);
    if (!since) return std::nullopt;
    const Ref<Selectable> control = object.Get<Selectable>();
    return std::max({*since, WordsChangedAt(object), control ? control->EnabledAt() : 0});
}

bool IsForQuickPresses(const GameObject& control) {
    const Ref<Selectable> selectable = control.Get<Selectable>();
    return selectable && selectable->IsForQuickPresses();
}

/// Topmost first. Asked in each frame, so the room for them is kept.
const std::vector<Ref<GameObject>>& HitsAt(Vec2F point) {
    static std::vector<Ref<GameObject>> hits;
    hits.clear();
    Canvas::CastRayThroughAll(point, hits);
    return hits;
}

/// On a screen that holds the clock, or else at sea.
bool IsClockRunning() { return Time::Scale() > 0; }

}  // namespace

PressRules& PressRules::Get() {
    static PressRules rules;
    return rules;
}

bool PressRules::IsOffered(const GameObject& control, const InputElement& button) {
    const double now = Time::UnscaledNow();
    const std::optional<double> since = ReadableSince(control);
    if (!since) return false;
    const Past& past = PastOf(button);
    const double needed = IsInterrupting(*since) ? noticing : IsPressedOn(past, control) ? 0 : reading;
    if (now < *since + needed) return false;
    return !IsBusy(past, *since) && (button.Device() == DeviceKind::Mouse || IsInFront(control));
}

bool PressRules::ClaimPress(const Ref<GameObject>& control, const InputElement& button, Vec2F pointer) {
    // Several may hear of one press.
    if (PastOf(button).PressedAt == Time::UnscaledNow()) return PastOf(button).Control == control;
    if (!control) return !IsOtherHalf(PastOf(button), control, pointer);
    if (!IsOffered(*control, button) || IsOtherHalf(PastOf(button), control, pointer)) return false;
    Note(PastOf(button), control, pointer);
    _interruptedAt = longAgo;
    return true;
}

bool PressRules::ClaimPress(int32_t action, int64_t listeningSince) {
    const std::optional<InputElement> button = Actions::CauseOf(action);
    if (!button) return true;
    if (Time::Frame() <= listeningSince) return false;
    if (IsClickOnControl(action)) return false;
    const InputAction& known = *Controls::FindAction(action);
    // What a key opens was asked for.
    if (known.OpensScreens) _interruptedAt = longAgo;
    if (!known.IsChoice) return true;
    if (IsClockRunning()) return ClaimForShip(action);
    const Ref<GameObject> control = _seen && _seen->IsActive() ? _seen : _place;
    return !control || !control->IsActive() || ClaimPress(control, *button);
}

bool PressRules::ClaimForShip(int32_t action) {
    const std::optional<InputElement> button = Actions::CauseOf(action);
    if (!button) return true;
    const Vec2F pointer = PlaceOf(*button);
    Past& past = PastOf(*button);
    if (IsOtherHalf(past, nullptr, pointer)) return false;
    Note(past, nullptr, pointer);
    return true;
}

bool PressRules::IsClickOnControl(int32_t action) {
    if (Actions::CauseOf(action) != InputElement(MouseButton::Left)) return false;
    const Ref<GameObject> met = EventSystem::Get().MetBy(PointerButton::Left);
    return EventSystem::FindHandler<IClickHandler>(met) || EventSystem::FindHandler<IPressHandler>(met) ||
           (IsClockRunning() && EventSystem::FindHandler<IHoverHandler>(met));
}

void PressRules::Note(Past& past, const Ref<GameObject>& control, Vec2F pointer) {
    past.PressedAt = Time::UnscaledNow();
    past.Place = pointer;
    past.Control = control;
    past.Path = control ? control->Path() : "";
    // Whoever has chosen something has turned away from the guns.
    if (control) past.FiredAt = longAgo;
}

void PressRules::EndQuickPresses() {
    // None of its presses is meant for what is there now.
    for (Past& past : _pasts) past.Path = formerThings;
}

bool PressRules::ClaimStep(const Ref<GameObject>& control) {
    const double now = Time::UnscaledNow();
    if (CanvasGroup::IsScreenCovered()) return false;
    const double since = control ? ReadableSince(*control).value_or(now) : longAgo;
    if (IsInterrupting(since) && now < since + noticing) return false;
    _steppedAt = now;
    for (Past& past : _pasts) past.PressedAt = longAgo;
    return true;
}

PressRules::Past& PressRules::PastOf(const InputElement& button) {
    const auto known = std::ranges::find(_pasts, button, &Past::Button);
    return known == _pasts.end() ? _pasts.emplace_back(Past{.Button = button}) : *known;
}

bool PressRules::IsOtherHalf(const Past& past, const Ref<GameObject>& control, Vec2F pointer) {
    if (Time::UnscaledNow() >= past.PressedAt + Actions::DoublePress) return false;
    if (Distance(pointer, past.Place) > steadyHand * Canvas::PixelsPerUnit()) return false;
    return control ? !IsPressedOn(past, *control) : !past.Path.empty();
}

bool PressRules::IsPressedOn(const Past& past, const GameObject& control) {
    if (Time::UnscaledNow() >= past.PressedAt + Actions::DoublePress || !IsForQuickPresses(control))
        return false;
    return past.Control == &control || (!past.Path.empty() && past.Path == control.Path());
}

bool PressRules::IsInterrupting(double since) const {
    return since >= _interruptedAt && since < _interruptedAt + longestArrival;
}

bool PressRules::IsBusy(const Past& past, double since) const {
    if (since <= past.FiresSince) return false;
    const double now = Time::UnscaledNow();
    if (IsClockRunning()) return now < past.FiredAt + firingPause;
    if (since > past.FiredAt + insisting || now >= since + insisting) return false;
    return IsInterrupting(since) || std::max(_restsSince, _steppedAt) <= since;
}

bool PressRules::IsPassedOver(const GameObject& object, const InputElement& button) const {
    if (!IsClockRunning()) return false;
    const std::optional<double> since = ReadableSince(object);
    if (!since || Time::UnscaledNow() < *since + reading) return true;
    const auto past = std::ranges::find(_pasts, button, &Past::Button);
    return past != _pasts.end() && IsBusy(*past, *since);
}

bool PressRules::IsInFront(const GameObject& control) {
    const Ref<RectTransform> rect = control.Get<RectTransform>();
    const Ref<Canvas> canvas = control.GetInParents<Canvas>();
    if (!rect || !canvas) return false;
    const Ref<ScrollView> list = control.GetInParents<ScrollView>();
    const auto middleOf = [](const RectTransform& place) {
        return place.ToWorld().Apply(place.Rect().Center());
    };
    Vec2F middle = middleOf(*rect);
    if (list) {
        const RectTransform& window = list->Viewport();
        if (!window.Rect().Contains(window.ToWorld().Inverse().Apply(middle))) middle = middleOf(window);
    }
    const std::vector<Ref<GameObject>>& hits = HitsAt(canvas->ToScreenPoint(middle));
    if (hits.empty()) return true;
    const Transform& topmost = hits.front()->GetTransform();
    // What it stands in never covers it: that is met in the gaps of a list.
    return hits.front() == &control || topmost.IsBelow(*rect) || rect->IsBelow(topmost) ||
           (list && topmost.IsBelow(list->Rect()));
}

bool PressRules::WasSeen(const Ref<GameObject>& control) const {
    const Ref<Selectable> selectable = control ? control->Get<Selectable>() : nullptr;
    return control && (!selectable || selectable->EnabledAt() < Time::UnscaledNow());
}

bool PressRules::IsWorldInView() {
    if (std::exchange(_isWorldInView.first, Time::Frame()) == Time::Frame()) return _isWorldInView.second;
    const auto fillsScreen = [](const Ref<GameObject>& hit) {
        const Ref<RectTransform> rect = hit->Get<RectTransform>();
        const Ref<Canvas> canvas = hit->GetInParents<Canvas>();
        if (!rect || !canvas) return false;
        const auto corners = rect->WorldCorners();
        const Vec2F size = canvas->ToScreenPoint(corners[2].XY()) - canvas->ToScreenPoint(corners[0].XY());
        return size.X >= Screen::Size().X - 1 && size.Y >= Screen::Size().Y - 1;
    };
    return _isWorldInView.second = !CanvasGroup::IsScreenCovered() &&
                                   std::ranges::none_of(HitsAt(Screen::Size() / 2), fillsScreen);
}

void PressRules::NoteInterruption() { _interruptedAt = Time::UnscaledNow(); }

void PressRules::NoteShot(const InputElement& button) {
    Past& past = PastOf(button);
    const double now = Time::UnscaledNow();
    if (now >= past.FiredAt + firingPause) past.FiresSince = now;
    past.FiredAt = now;
}

void PressRules::Look(const Ref<GameObject>& selected, Vec2F pointer) {
    CanvasGroup::NoteReadable();
    _seen = selected;
    if (Distance(pointer, _restPlace) < purposefulWay * Canvas::PixelsPerUnit()) return;
    _restPlace = pointer;
    _restsSince = Time::UnscaledNow();
}

}  // namespace vaylorn
