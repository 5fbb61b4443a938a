#pragma once

#include <functional>

#include "engine/ui/controls/Selectable.h"

namespace vaylorn {

/// Told when a gamepad was plugged in or out.
class IControllerStatusListener {
public:
    virtual ~IControllerStatusListener() = default;
    virtual void ControllerChanged() = 0;
};

/// Gamepad or mouse: what is selected for the one, and the pointer of the other; and what the buttons for
/// back and the further choices do at the moment.
class IInputDeviceManager {
public:
    virtual ~IInputDeviceManager() = default;

    /// Hides the pointer; with `cursorOnly` nothing else.
    virtual void ActivateGamepadMode(bool cursorOnly) = 0;
    virtual void ActivateMouseMode() = 0;
    /// Shows the pointer; with `keepFlag` nothing else.
    virtual void DeactivateGamepadMode(bool keepFlag) = 0;
    /// Back to the shipped keys and buttons, of gamepads alone or of all devices.
    virtual void ResetControllerMaps(bool joystickOnly) = 0;

    /// The player moves through the screens with the keys, and has what is remembered selected as the
    /// gamepad has.
    bool IsSteeredByKeys = false;
    /// With the gamepad or the keys something is selected; the mouse does without.
    virtual bool HasSelection() const = 0;

    /// With the mouse the object is only remembered, for when the gamepad is used again.
    virtual void SelectAndRemember(const Ref<GameObject>& object) = 0;
    virtual void Select(const Ref<GameObject>& object) = 0;
    /// Selects what is remembered, with the gamepad or the keys; with the mouse nothing is selected any more.
    /// Whether it is.
    virtual bool RestoreSelection() = 0;
    virtual void Reselect() = 0;
    virtual void RefreshSelection() = 0;
    virtual void ClearSelection() = 0;
    virtual void ForgetSelection() = 0;
    /// In each frame: whatever is selected on an open screen is where another device goes on.
    virtual void FollowSelection() = 0;
    /// While nothing is selected and no screen is open.
    virtual void SelectFirstDefault() = 0;
    virtual void SelectSecondDefault() = 0;
    virtual void SelectThirdDefault() = 0;
    Ref<GameObject> FirstDefault;
    Ref<GameObject> SecondDefault;
    Ref<GameObject> ThirdDefault;

    /// Where the player steers the selection.
    virtual Vec2F GetMoveVector() const = 0;

    // The controls' other directions stay as they are.

    virtual void LinkHorizontal(const Ref<Selectable>& left, const Ref<Selectable>& right) = 0;
    virtual void LinkVertical(const Ref<Selectable>& upper, const Ref<Selectable>& lower) = 0;
    virtual void LinkVerticalWithFallbacks(const Ref<Selectable>& upper, const Ref<Selectable>& upperFallback,
                                           const Ref<Selectable>& lower,
                                           const Ref<Selectable>& lowerFallback) = 0;

    virtual void HandleBack() = 0;
    virtual void InvokeOneShotAction() = 0;
    virtual void InvokeRepeatAction() = 0;
    /// Not while the upgrade screen is open.
    virtual void ClearBackAction() = 0;
    void ClearOneShotAction() { OneShotAction = nullptr; }
    void ClearRepeatAction() { RepeatAction = nullptr; }
    std::function<void()> BackAction;
    /// For the second choice; gone after one press.
    std::function<void()> OneShotAction;
    /// For the third choice; stays.
    std::function<void()> RepeatAction;

    Ref<IControllerStatusListener> ControllerStatusListener;
};

}  // namespace vaylorn
