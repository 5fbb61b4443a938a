#include "engine/ui/events/EventSystem.h"

#include "engine/input/Mouse.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/events/PressRules.h"
#include "engine/ui/events/Steering.h"

namespace vaylorn {

namespace {

/// A press that moves further, in units of the interface, drags.
constexpr float dragDistance = 15;
/// How far keys or a stick must point to move the selection.
constexpr float moveThreshold = 0.6f;
constexpr double firstRepeat = 0.5;
constexpr double nextRepeats = 0.1;

MouseButton ButtonOf(PointerButton button) { return static_cast<MouseButton>(button); }

}  // namespace

EventSystem& EventSystem::Get() {
    static EventSystem system;
    return system;
}

Subject<Direction>& EventSystem::Steps() {
    static Subject<Direction> steps;
    return steps;
}

void EventSystem::Select(const Ref<GameObject>& object) {
    if (object && !object->IsActive()) return;
    if (object == _selected || _isSelecting) return;
    // A handler that selects something itself would leave two objects selected.
    _isSelecting = true;
    const Ref<GameObject> old = std::exchange(_selected, object ? object : nullptr);
    Tell(old, &ISelectHandler::OnDeselect);
    Tell(_selected, &ISelectHandler::OnSelect);
    _isSelecting = false;
}

bool EventSystem::IsPointerOver(const GameObject& object) const {
    return std::ranges::any_of(_hovered, [&](const auto& hovered) { return hovered == &object; });
}

std::vector<Ref<GameObject>> EventSystem::CastRay(Vec2F point) const {
    std::vector<Ref<GameObject>> hits;
    Canvas::CastRayThroughAll(point, hits);
    return hits;
}

void EventSystem::SetInput(IInterfaceInput* source) { _source = source; }

void EventSystem::SetTyping(bool isTyping) {
    if (_source) _source->SetTyping(isTyping);
}

void EventSystem::Reset() {
    *this = EventSystem();
    PressRules::Get() = PressRules();
    CanvasGroup::ForgetCover();
}

void EventSystem::EndFrame() { PressRules::Get().Look(Selected(), _input.Pointer); }

void EventSystem::RunFrame() {
    if (!_source) return;
    ReadInput();
    FindTarget();
    Hover();
    for (const PointerButton button : {PointerButton::Left, PointerButton::Right, PointerButton::Middle}) {
        RunButton(button);
    }
    if (_input.Wheel != Vec2F() && !_hits.empty()) {
        Tell(FindHandler<IScrollHandler>(_hits[0]), &IScrollHandler::OnScroll, MakeEvent({}));
    }
    Navigate();
}

void EventSystem::ReadInput() {
    _lastPointer = _input.Pointer;
    std::string text = std::move(_input.Text);
    std::vector<EditKey> keys = std::move(_input.EditKeys);
    text.clear();
    keys.clear();
    _input = {};
    _input.Text = std::move(text);
    _input.EditKeys = std::move(keys);
    _input.Pointer = _lastPointer;
    _source->Read(_input);
}

void EventSystem::FindTarget() {
    _hits.clear();
    // What can't be seen hears nothing.
    if (_input.HasPointer && !CanvasGroup::IsScreenCovered())
        Canvas::CastRayThroughAll(_input.Pointer, _hits);
}

PointerEvent EventSystem::MakeEvent(const Press& press) const {
    PointerEvent event;
    event.Button = press.Button;
    event.Position = _input.Pointer;
    event.Delta = _input.Pointer - _lastPointer;
    event.PressPosition = press.Position;
    event.Wheel = _input.Wheel;
    event.IsLost = !_input.HasPointer;
    if (!_hits.empty()) event.Target = _hits[0];
    return event;
}

void EventSystem::Hover() {
    const Ref<GameObject> target = _hits.empty() ? nullptr : _hits[0];
    if (_hovered.empty() ? !target : _hovered[0] == target) return;
    std::vector<Ref<GameObject>> now;
    for (Ref<GameObject> level = target; level;) {
        now.push_back(level);
        const Ref<Transform> above = level->GetTransform().Parent();
        level = above ? Ref<GameObject>(above->Object()) : nullptr;
    }
    const std::vector<Ref<GameObject>> before = std::exchange(_hovered, now);
    const auto tell = [&](const auto& from, const auto& others, auto event) {
        for (const Ref<GameObject>& object : from) {
            if (std::ranges::find(others, object) == others.end()) Tell(object, event, MakeEvent({}));
        }
    };
    tell(before, now, &IHoverHandler::OnPointerExit);
    tell(now, before, &IHoverHandler::OnPointerEnter);
}

void EventSystem::RunButton(PointerButton button) {
    Press& press = _presses[static_cast<size_t>(button)];
    const PointerButtonInput& input = _input.Buttons[static_cast<size_t>(button)];
    press.Button = button;
    // Without a pointer a press can't go on.
    const bool isLost = !_input.HasPointer;
    if (input.WentDown && !isLost) {
        press.Position = input.DownAt.value_or(_input.Pointer);
        // What it has moved before is no part of a drag.
        _lastPointer = press.Position;
        PressDown(press);
    }
    if (press.IsDown) Drag(press);
    if (press.IsDown && (input.WentUp || !input.IsHeld || isLost))
        Release(press, input.UpAt && input.WentUp ? *input.UpAt : _input.Pointer);
}

Ref<GameObject> EventSystem::Meet(PointerButton button, Vec2F point) {
    const std::vector<Ref<GameObject>> hits = Get().CastRay(point);
    if (hits.empty() || PressRules::Get().IsPassedOver(*hits[0], ButtonOf(button))) return nullptr;
    return hits[0];
}

Ref<GameObject> EventSystem::MetBy(PointerButton button) const {
    const MouseButton pressed = ButtonOf(button);
    // The world hears of a press before the interface does.
    return Mouse::WentDown(pressed) ? Meet(button, Mouse::PressPlace(pressed))
                                    : _presses[static_cast<size_t>(button)].Met;
}

void EventSystem::PressDown(Press& press) {
    press.IsDown = true;
    const Ref<GameObject> target = Meet(press.Button, press.Position);
    press.Met = target;
    press.Pressed = FindHandler<IPressHandler>(target);
    press.Clickable = FindHandler<IClickHandler>(target);
    press.Draggable = FindHandler<IDragHandler>(target);
    PressRules& rules = PressRules::Get();
    const MouseButton button = ButtonOf(press.Button);
    if (press.Draggable && !rules.IsOffered(*press.Draggable, button)) press.Draggable = nullptr;
    const Ref<GameObject> control = press.Clickable ? press.Clickable : press.Pressed;
    if (press.Button == PointerButton::Left && !rules.ClaimPress(control, button, press.Position)) {
        press.Pressed = press.Clickable = nullptr;
        return;
    }
    if (FindHandler<ISelectHandler>(target) != _selected) Select(nullptr);
    const PointerEvent event = MakeEvent(press);
    Tell(press.Pressed, &IPressHandler::OnPointerDown, event);
    Tell(press.Draggable, &IDragHandler::OnPotentialDrag, event);
}

void EventSystem::Drag(Press& press) {
    if (!press.Draggable) return;
    const PointerEvent event = MakeEvent(press);
    if (!press.IsDragging) {
        if (Distance(_input.Pointer, press.Position) < dragDistance * Canvas::PixelsPerUnit()) return;
        press.IsDragging = true;
        press.Clickable = nullptr;
        Tell(press.Draggable, &IDragHandler::OnBeginDrag, event);
        if (press.Pressed != press.Draggable) {
            // A button in a list that is dragged is no longer pressed.
            Tell(std::exchange(press.Pressed, nullptr), &IPressHandler::OnPointerUp, event);
        }
    }
    if (event.Delta != Vec2F()) Tell(press.Draggable, &IDragHandler::OnDrag, event);
}

void EventSystem::Release(Press& press, Vec2F point) {
    const Press released = std::exchange(press, {});
    const PointerEvent event = MakeEvent(released);
    Tell(released.Pressed, &IPressHandler::OnPointerUp, event);
    const auto isStillThere = [&] {
        const std::vector<Ref<GameObject>> hits = CastRay(point);
        if (!hits.empty() && FindHandler<IClickHandler>(hits[0]) == released.Clickable) return true;
        // The list may have moved on below a pointer that stayed.
        return Distance(point, released.Position) < dragDistance * Canvas::PixelsPerUnit() &&
               PressRules::IsInFront(*released.Clickable);
    };
    if (released.Clickable && _input.HasPointer && isStillThere())
        Tell(released.Clickable, &IClickHandler::OnPointerClick, event);
    if (released.IsDragging) Tell(released.Draggable, &IDragHandler::OnEndDrag, event);
}

void EventSystem::Navigate() {
    if (!_input.Text.empty() || !_input.EditKeys.empty()) {
        Tell(Selected(), &ITypingHandler::OnTyped, _input.Text, _input.EditKeys);
    }
    if (!_hasNavigation) {
        _moving = std::nullopt;
        return;
    }
    Move();
    const Ref<GameObject> chosen = Selected();
    if (_input.Submit && chosen && PressRules::Get().ClaimPress(chosen, _input.SubmitButton))
        Tell(chosen, &ISubmitHandler::OnSubmit);
    if (_input.Cancel && PressRules::Get().WasSeen(Selected()))
        Tell(FindHandler<ICancelHandler>(Selected()), &ICancelHandler::OnCancel);
}

void EventSystem::Move() {
    const std::optional<Direction> wanted = DirectionOf(_input.Navigation, moveThreshold, _moving);
    const double now = Time::UnscaledNow();
    const bool isNew = wanted != _moving;
    _moving = wanted;
    if (!wanted || (!isNew && now < _nextMove)) return;
    _nextMove = now + (isNew ? firstRepeat : nextRepeats);
    _isRepeating = !isNew;
    const Ref<GameObject> selected = Selected();
    if (!PressRules::Get().ClaimStep(selected)) {
        // What came too early doesn't count later for being held on.
        _nextMove = std::numeric_limits<double>::infinity();
        return;
    }
    Tell(selected, &IMoveHandler::OnMove, *wanted);
    if (Selected() == selected) Steps().Send(*wanted);
}

}  // namespace vaylorn
