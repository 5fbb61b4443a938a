#pragma once

#include "chart/IGameConfiguration.h"
#include "presentation/input/IInputDeviceService.h"
#include "state/IGameState.h"
#include "ui/scrolling/ScrollRectTweener.h"

namespace vaylorn {

/// The scroll view of all lists. It brings into view what is selected in it, and the gamepad's stick scrolls
/// it.
class GamepadScrollController final : public ScrollView {
public:
    FIELDS(ScrollView, HandleColour, MoreAbove, MoreBelow, FollowsSelection)

    Colour HandleColour = {1, 1, 1, 1};
    /// Shown while there is something beyond that end.
    Ref<Graphic> MoreAbove;
    Ref<Graphic> MoreBelow;
    /// Off for lists that have a way of their own to what is selected.
    bool FollowsSelection = true;

    /// The gate is a presenter's `ShouldAutoSelect`. Without a list of buttons to follow, neither flag is
    /// needed.
    void EnableStickScrolling(std::function<bool()> condition, bool selectEdgeWhileScrolling = false,
                              bool selectFirstWhenNothingSelected = false);
    /// At once, wherever it was going.
    void ResetToTop();
    /// Not at once: 1 is the top, 0 the bottom.
    void TweenNormalizedPosition(float position, float seconds);
    /// To a place that may still move, and on with it while the view stays there.
    void TweenNormalizedPosition(std::function<float()> position, float seconds, float staying = 0);
    /// Until that height of the world is at the top. Nothing for what lies above the list.
    void TweenToTarget(float worldY, float seconds);
    /// Jumps to where it was going.
    void CompleteTween() { ScrollRectTweener::Of(*this).Complete(); }
    /// Stops where it is.
    void KillTween() { ScrollRectTweener::Of(*this).Stop(); }

    void Start() override;
    void LateUpdate() override;

private:
    void OnStickAxis(float value);
    void Steer();
    void FollowSelection();
    void UpdateEdgeIndicators();

    Service<IGameConfiguration> _configuration{this};
    Service<IGameState> _gameState{this};
    Service<IInputDeviceService> _input{this};
    std::function<bool()> _condition;
    bool _selectsEdge = false;
    bool _selectsFirst = false;
    Subscription _stickEvents;
    /// From −1 to 1, without the dead zone.
    float _stick = 0;
    float _speed = 0;
    Ref<GameObject> _lastSelected;
    /// Of the text and of the screen, when it last looked.
    std::pair<bool, Vec2F> _lastSizes;
    /// On its way to where a page wants it, whatever that page selects first.
    bool _isSent = false;
};

}  // namespace vaylorn
