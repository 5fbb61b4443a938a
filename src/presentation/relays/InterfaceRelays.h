#pragma once

#include "engine/ui/events/Handlers.h"
#include "engine/ui/graphics/Graphic.h"
#include "state/IGameState.h"

namespace vaylorn {

/// Lets a highlight breathe, in real time, while its control is selected.
class SelectionPulse final : public Component {
public:
    FIELDS(Component, Highlight, Watched, Period, MinAlpha, MaxAlpha)

    Ref<Graphic> Highlight;
    Ref<GameObject> Watched;
    /// Without one it stays at its brightest.
    float Period = 1.5f;
    float MinAlpha = 0;
    float MaxAlpha = 1;

    void ResetPulse();

    void OnEnable() override { ResetPulse(); }
    void Update() override;

private:
    void SetAlpha(float alpha) const;

    /// Absent while something else is selected.
    std::optional<double> _startTime;
};

class SelectionClearer final : public Component {
public:
    FIELDS(Component)
    CALLS(Component, ClearSelection)

    void ClearSelection();
    /// Only when that one's object is selected.
    void ClearSelectionIf(const Component& component);
};

/// A view that does one thing when it is told to.
class IViewAction {
public:
    virtual ~IViewAction() = default;
    virtual void Run() = 0;
};

/// Lets a button or an animation tell a view that lies elsewhere.
class ViewActionRelay final : public Component {
public:
    FIELDS(Component, _view)
    CALLS(Component, Relay)

    void Relay() { _view->Run(); }

private:
    Ref<IViewAction> _view;
};

/// Moves the texture of the raw image beside it by one width, and by one and a half of its height.
class RectPreset final : public Component {
public:
    FIELDS(Component)

    void Start() override;
};

/// Shows one object to those who play with mouse and keyboard, and another to those with a gamepad. Each of
/// its objects may be missing.
class InputModeObjectSwitch final : public Component {
public:
    FIELDS(Component, MouseObject, GamepadObject, FirstHidden, SecondHidden)

    Ref<GameObject> MouseObject;
    Ref<GameObject> GamepadObject;
    // Shown to nobody.
    Ref<GameObject> FirstHidden;
    Ref<GameObject> SecondHidden;

    void Subscribe();
    void Unsubscribe() { _mode.Dispose(); }
    void Apply(bool hasGamepad) const;

    void OnEnable() override { Subscribe(); }
    void OnDisable() override { Unsubscribe(); }

private:
    Service<IGameState> _state{this};
    Subscription _mode;
};

}  // namespace vaylorn
