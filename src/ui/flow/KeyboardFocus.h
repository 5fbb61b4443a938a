#pragma once

#include "state/IGameState.h"
#include "ui/UiUtility.h"
#include "world/above/IInputDeviceManager.h"

namespace vaylorn {

/// Lets the keyboard alone work every screen, without the screens knowing of it. From the first arrow key
/// until the mouse is used again, screens select for the keys what they would for the gamepad, and the arrows
/// go the gamepad's ways. Tab reaches all that a pointer could click; where up and down lead nowhere, they
/// scroll. Stands on the root of the interface.
class KeyboardFocus final : public Component {
public:
    FIELDS(Component, _hud, _outline)

    void Update() override;

private:
    /// Whether the keys steer now.
    bool FollowDevice(bool isKeyPressed);
    void Steer(const InterfaceInput& input, bool isTab);
    bool IsAtSea() const;
    bool AwaitsSelection() const;
    /// Where the open screen wants to begin, or else on its first control.
    void Begin();
    void StepInOrder(bool isForward);
    void KeepOffCovered(bool hasMoved);
    void ScrollAtEnd(float direction, bool hasMoved);
    /// In the order of reading; those of the instruments come last.
    Selectables Reachable() const;

    Ref<Transform> _hud;
    /// Around what is selected, with the gamepad too.
    Colour _outline;

    Service<IInputDeviceManager> _devices{this};
    Service<IGameState> _state{this};
    Ref<GameObject> _lastSelected;
    /// What was selected when a dialog came over it.
    Ref<GameObject> _beneath;
    Vec2F _lastNavigation;
    /// Whoever takes it up may have selected what it has a button for, and that is hidden then.
    bool _hadGamepad = false;
    /// The arrow that is held has found no control in its way.
    bool _isAtEnd = false;
    /// What it still has to scroll, even if it is let go.
    float _wayLeft = 0;
};

}  // namespace vaylorn
