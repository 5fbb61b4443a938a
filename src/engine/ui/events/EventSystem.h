#pragma once

#include <array>

#include "engine/base/Log.h"
#include "engine/objects/GameObject.h"
#include "engine/reactive/Stream.h"
#include "engine/ui/events/Handlers.h"

namespace vaylorn {

/// Turns the player's input into events of interface objects, once a frame, and knows which one is selected.
class EventSystem {
public:
    static EventSystem& Get();

    /// Empty when there is none, and while it is inactive.
    Ref<GameObject> Selected() const { return _selected && _selected->IsActive() ? _selected : nullptr; }
    /// The old and the new object are told before this returns. An object that is inactive is refused; an
    /// empty reference ends the selection.
    void Select(const Ref<GameObject>& object);

    /// Whether the selection hears of moves, submit and cancel. The pointer goes on working without.
    bool HasNavigation() const { return _hasNavigation; }
    void SetNavigation(bool isOn) { _hasNavigation = isOn; }

    /// Where the player steers, a step at a time, when the selection has no use for the step.
    static Subject<Direction>& Steps();
    /// The last step came of holding on, not of a press.
    bool IsRepeating() const { return _isRepeating; }

    /// Drawn around the control that is selected; nothing while a pointer shows where the player is.
    std::optional<Colour> SelectionOutline;

    /// Whether the object, or one below it, is what the pointer meets.
    bool IsPointerOver(const GameObject& object) const;
    /// Everything at a point of the screen that a pointer can meet, topmost first.
    std::vector<Ref<GameObject>> CastRay(Vec2F point) const;
    /// What a button of the mouse that is held met when it went down; empty where the press goes to the world
    /// behind the interface.
    Ref<GameObject> MetBy(PointerButton button) const;
    /// The nearest object, from this one upwards, with an enabled handler of that kind.
    template <class Handler>
    static Ref<GameObject> FindHandler(const Ref<GameObject>& object);
    /// Tells all enabled handlers of one object: `Tell<ISubmitHandler>(object, &ISubmitHandler::OnSubmit)`.
    /// False when there are none.
    template <class Handler, class... Parameters, class... Arguments>
    static bool Tell(const Ref<GameObject>& object, void (Handler::*event)(Parameters...),
                     const Arguments&... arguments);

    /// The source must last until another takes its place; null for none.
    void SetInput(IInterfaceInput* source);
    const InterfaceInput& Input() const { return _input; }
    /// A text field takes the keys, or gives them back.
    void SetTyping(bool isTyping);

    /// Reads the input and sends the events of one frame.
    void RunFrame();
    /// When the frame is about to be shown.
    void EndFrame();
    /// As at the start, without input.
    void Reset();

private:
    /// What one pointer button is doing.
    struct Press {
        PointerButton Button = PointerButton::Left;
        Vec2F Position;
        Ref<GameObject> Met;
        Ref<GameObject> Pressed;
        Ref<GameObject> Clickable;
        Ref<GameObject> Draggable;
        bool IsDown = false;
        bool IsDragging = false;
    };

    void ReadInput();
    void FindTarget();
    void Hover();
    void RunButton(PointerButton button);
    static Ref<GameObject> Meet(PointerButton button, Vec2F point);
    void PressDown(Press& press);
    void Drag(Press& press);
    void Release(Press& press, Vec2F point);
    void Navigate();
    void Move();
    PointerEvent MakeEvent(const Press& press) const;

    IInterfaceInput* _source = nullptr;
    InterfaceInput _input;
    Ref<GameObject> _selected;
    bool _isSelecting = false;
    bool _hasNavigation = true;

    Vec2F _lastPointer;
    std::vector<Ref<GameObject>> _hits;
    /// From the object under the pointer to the topmost parent.
    std::vector<Ref<GameObject>> _hovered;
    std::array<Press, 3> _presses;

    std::optional<Direction> _moving;
    double _nextMove = 0;
    bool _isRepeating = false;
};

template <class Handler>
Ref<GameObject> EventSystem::FindHandler(const Ref<GameObject>& object) {
    const auto hears = [](const auto& component) {
        return component->IsActiveAndEnabled() && dynamic_cast<Handler*>(component.get());
    };
    for (Ref<GameObject> level = object; level;) {
        if (std::ranges::any_of(level->Components(), hears)) return level;
        const Ref<Transform> above = level->GetTransform().Parent();
        level = above ? Ref<GameObject>(above->Object()) : nullptr;
    }
    return nullptr;
}

template <class Handler, class... Parameters, class... Arguments>
bool EventSystem::Tell(const Ref<GameObject>& object, void (Handler::*event)(Parameters...),
                       const Arguments&... arguments) {
    bool isHeard = false;
    // A handler may add components, and destroy its object.
    for (size_t i = 0; object && i < object->Components().size(); ++i) {
        Component& component = *object->Components()[i];
        Handler* const handler = dynamic_cast<Handler*>(&component);
        if (!handler || !component.IsActiveAndEnabled()) continue;
        isHeard = true;
        Guarded([&] { return component.Describe(); }, [&] { (handler->*event)(arguments...); });
    }
    return isHeard;
}

}  // namespace vaylorn
