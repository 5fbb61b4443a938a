#include "engine/ui/events/EventSystem.h"

#include "engine/input/Actions.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/events/Steering.h"

namespace vaylorn {

namespace {

/// A press that moves further, in pixels, drags.
constexpr float dragDistance = 10;
/// How far keys or a stick must point to move the selection.
constexpr float moveThreshold = 0.6f;
constexpr double firstRepeat = 0.5;
constexpr double nextRepeats = 0.1;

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

void EventSystem::Reset() { *this = EventSystem(); }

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
    if (_input.HasPointer) Canvas::CastRayThroughAll(_input.Pointer, _hits);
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
    if (input.WentDown && !isLost) PressDown(press);
    if (press.IsDown) Drag(press);
    if (press.IsDown && (input.WentUp || !input.IsHeld || isLost)) Release(press);
}

void EventSystem::PressDown(Press& press) {
    press.IsDown = true;
    press.Position = _input.Pointer;
    const Ref<GameObject> target = _hits.empty() ? nullptr : _hits[0];
    if (FindHandler<ISelectHandler>(target) != _selected) Select(nullptr);
    press.Pressed = FindHandler<IPressHandler>(target);
    press.Clickable = FindHandler<IClickHandler>(target);
    if (press.Button == PointerButton::Left && !_guard.Passes(Hand::Pointer, press.Clickable, press.Position))
        press.Clickable = nullptr;
    press.Draggable = FindHandler<IDragHandler>(target);
    const PointerEvent event = MakeEvent(press);
    Tell(press.Pressed, &IPressHandler::OnPointerDown, event);
    Tell(press.Draggable, &IDragHandler::OnPotentialDrag, event);
}

void EventSystem::Drag(Press& press) {
    if (!press.Draggable) return;
    const PointerEvent event = MakeEvent(press);
    if (!press.IsDragging) {
        if (Distance(_input.Pointer, press.Position) < dragDistance) return;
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

void EventSystem::Release(Press& press) {
    const Press released = std::exchange(press, {});
    const PointerEvent event = MakeEvent(released);
    Tell(released.Pressed, &IPressHandler::OnPointerUp, event);
    if (released.Clickable && FindHandler<IClickHandler>(event.Target) == released.Clickable) {
        Actions::NoteAnswer();
        Tell(released.Clickable, &IClickHandler::OnPointerClick, event);
    }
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
    Choose(_input.Submit, Hand::Submit, Selected(), &ISubmitHandler::OnSubmit);
    Choose(_input.Cancel, Hand::Cancel, FindHandler<ICancelHandler>(Selected()), &ICancelHandler::OnCancel);
}

template <class Handler>
void EventSystem::Choose(bool isPressed, Hand hand, const Ref<GameObject>& object, void (Handler::*event)()) {
    if (isPressed && _guard.Passes(hand, object, _input.Pointer)) Tell(object, event);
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
    if (selected) _guard.NoteStep();
    Tell(selected, &IMoveHandler::OnMove, *wanted);
    if (Selected() == selected) Steps().Send(*wanted);
}

}  // namespace vaylorn
