#pragma once

#include "engine/base/Fields.h"
#include "engine/input/InterfaceInput.h"

// What components implement to hear of the player. An event goes to the object that it happens to, or to the
// nearest one above it that has a handler, and there to all of them.

namespace vaylorn {

class GameObject;

struct PointerEvent {
    PointerButton Button = PointerButton::Left;
    /// In pixels of the screen, origin bottom left.
    Vec2F Position;
    /// Since the last frame.
    Vec2F Delta;
    /// Where the button went down.
    Vec2F PressPosition;
    Vec2F Wheel;
    /// The topmost object under the pointer; may be empty.
    Ref<GameObject> Target;
    /// The pointer is gone, and what it dragged is dropped nowhere.
    bool IsLost = false;
};

/// Told to all objects from the one under the pointer to the topmost parent.
class IHoverHandler {
public:
    virtual ~IHoverHandler() = default;
    virtual void OnPointerEnter(const PointerEvent&) {}
    virtual void OnPointerExit(const PointerEvent&) {}
};

class IPressHandler {
public:
    virtual ~IPressHandler() = default;
    virtual void OnPointerDown(const PointerEvent&) {}
    /// Also when the pointer has left, or when the press became a drag of another object.
    virtual void OnPointerUp(const PointerEvent&) {}
};

/// Pressed and released on the same object, without a drag in between.
class IClickHandler {
public:
    virtual ~IClickHandler() = default;
    virtual void OnPointerClick(const PointerEvent&) = 0;
};

class IDragHandler {
public:
    virtual ~IDragHandler() = default;
    /// The button went down; whether a drag comes of it is open.
    virtual void OnPotentialDrag(const PointerEvent&) {}
    virtual void OnBeginDrag(const PointerEvent&) {}
    virtual void OnDrag(const PointerEvent&) {}
    virtual void OnEndDrag(const PointerEvent&) {}
};

class IScrollHandler {
public:
    virtual ~IScrollHandler() = default;
    virtual void OnScroll(const PointerEvent&) = 0;
};

class ISelectHandler {
public:
    virtual ~ISelectHandler() = default;
    virtual void OnSelect() {}
    virtual void OnDeselect() {}
};

enum class Direction { Up, Down, Left, Right };
ENUM_NAMES(Direction, Up, Down, Left, Right)

// These go to the selected object, and to none above it but for `OnCancel`.

class IMoveHandler {
public:
    virtual ~IMoveHandler() = default;
    virtual void OnMove(Direction direction) = 0;
};

class ISubmitHandler {
public:
    virtual ~ISubmitHandler() = default;
    virtual void OnSubmit() = 0;
};

class ICancelHandler {
public:
    virtual ~ICancelHandler() = default;
    virtual void OnCancel() = 0;
};

class ITypingHandler {
public:
    virtual ~ITypingHandler() = default;
    virtual void OnTyped(const std::string& text, const std::vector<EditKey>& keys) = 0;
};

}  // namespace vaylorn
