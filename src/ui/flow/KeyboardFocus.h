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
    FIELDS(Component, _hud, _hints, _outline)

    void Awake() override;
    void Update() override;

    /// What the player would go to on the open page: all that a click would meet, but tabs and the like,
    /// which lead nowhere, and instruments and hints, which are for whoever asks for them.
    Selectables Offered() const;

private:
    /// Whether the keys steer now.
    bool FollowDevice(bool isKeyPressed);
    void Steer(const InterfaceInput& input, bool isTab);
    bool IsNothingOpen() const;
    bool AwaitsSelection() const;
    /// Where the open screen wants to begin, or else on its first control.
    void Begin();
    /// A page that comes takes the steps that were made towards it once it has begun.
    void CatchUp();
    void StepInOrder(bool isForward);
    /// The selection never lies behind something else: it goes where the player was last in what is in front,
    /// or else where that begins.
    void KeepInFront();
    Ref<GameObject> PlaceInFront() const;
    void Remember(const Ref<GameObject>& selected);
    void ScrollAtEnd(float direction, bool hasMoved);
    /// In the order of reading; those of the instruments come last. The start is among them in any case.
    Selectables Reachable(const Ref<GameObject>& start = nullptr) const;

    Ref<Transform> _hud;
    Ref<Transform> _hints;
    /// Around what is selected, with the gamepad too.
    Colour _outline;

    Service<IInputDeviceManager> _devices{this};
    Service<IGameState> _state{this};
    Ref<GameObject> _lastSelected;
    /// What was selected lately, the last one first.
    std::vector<Ref<GameObject>> _recent;
    /// What was selected when something came over it, until there is a place again.
    Ref<GameObject> _beneath;
    /// Frames since the selection has changed: as a page opens, its rows still lie on one another.
    int _settled = 0;
    Vec2F _lastNavigation;
    /// Whoever takes it up may have selected what it has a button for, and that is hidden then.
    bool _hadGamepad = false;
    /// In this frame, with the D-pad or a stick, and the selection had no use for it.
    std::optional<Direction> _step;
    /// With their times: made before the page had a selection.
    std::vector<std::pair<double, Direction>> _earlySteps;
    /// The arrow that is held has found no control in its way.
    bool _isAtEnd = false;
    /// Arrows have scrolled since the selection moved.
    bool _hasReadOn = false;
    /// What it still has to scroll, even if it is let go.
    float _wayLeft = 0;
};

}  // namespace vaylorn
