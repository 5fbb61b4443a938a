#pragma once

#include "engine/ui/events/EventSystem.h"
#include "engine/ui/graphics/Graphic.h"

namespace vaylorn {

class Selectable;

/// How the selection finds the next control: not at all, only sideways, only up and down, in any direction by
/// where they are, or by the targets that are given.
enum class NavigationMode { None, Horizontal, Vertical, Automatic, Explicit };
ENUM_NAMES(NavigationMode, None, Horizontal, Vertical, Automatic, Explicit)

/// Where the selection goes from a control. A value: read it, change it and write it back.
class Navigation final : public Described {
public:
    FIELDS(Described, Mode, Up, Down, Left, Right)

    NavigationMode Mode = NavigationMode::Automatic;
    // Only counted with when the mode is explicit, but kept in any.
    Ref<Selectable> Up;
    Ref<Selectable> Down;
    Ref<Selectable> Left;
    Ref<Selectable> Right;
};

/// What the states of a control put on top of its picture's colour.
class StateColours final : public Described {
public:
    FIELDS(Described, Normal, Highlighted, Pressed, Selected, Disabled, DisabledAlpha, FadeTime)

    Colour Normal = {1, 1, 1, 1};
    Colour Highlighted = {0.96f, 0.96f, 0.96f, 1};
    Colour Pressed = {0.78f, 0.78f, 0.78f, 1};
    Colour Selected = {0.96f, 0.96f, 0.96f, 1};
    Colour Disabled = {0.78f, 0.78f, 0.78f, 0.5f};
    /// Of all that stands on a control while its own switch is off.
    float DisabledAlpha = 0.4f;
    float FadeTime = 0.1f;
};

/// A control that the player can select: base of buttons, sliders and all the others. Classes that override
/// an event handler or callback call the one here.
class Selectable : public InterfaceComponent,
                   public IHoverHandler,
                   public IPressHandler,
                   public ISelectHandler,
                   public IMoveHandler {
public:
    FIELDS(InterfaceComponent, _isInteractable, _isForQuickPresses, _navigation, _colours, _picture)

    /// Its own switch and those of all canvas groups above.
    bool IsInteractable() const;
    bool IsInteractableSelf() const { return _isInteractable; }
    void SetInteractable(bool isInteractable);

    /// Pressing it again and again is what it is made for, as for an arrow beside a value. On any other
    /// control a double press does one thing.
    bool IsForQuickPresses() const { return _isForQuickPresses; }
    void SetForQuickPresses(bool isMade) { _isForQuickPresses = isMade; }

    const vaylorn::Navigation& Navigation() const { return _navigation; }
    void SetNavigation(const vaylorn::Navigation& navigation) { _navigation = navigation; }
    /// Where the selection would go; may be empty.
    virtual Ref<Selectable> FindNeighbour(Direction direction) const;
    void Select() { EventSystem::Get().Select(Object()); }
    bool IsSelected() const { return EventSystem::Get().Selected() == &Object(); }

    const StateColours& Colours() const { return _colours; }
    void SetColours(const StateColours& colours);
    /// What shows the state; the first graphic of the object when none is given.
    Ref<Graphic> Picture() const { return _picture; }
    void SetPicture(Ref<Graphic> picture) { _picture = std::move(picture); }

    /// All that are enabled.
    static const std::vector<Selectable*>& All();
    double EnabledAt() const { return _enabledAt; }

    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnPointerEnter(const PointerEvent&) override;
    void OnPointerExit(const PointerEvent&) override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnSelect() override { ShowState(); }
    void OnDeselect() override { ShowState(); }
    void OnMove(Direction direction) override;

protected:
    friend class CanvasGroup;

    /// Brings the picture in line with the state.
    void ShowState();
    void Apply(ShownState& state) const override;
    void Draw(CanvasPainter& painter, const ShownState& state) override;

private:
    const Colour& StateColour() const;
    Ref<Selectable> FindNearest(Direction direction) const;

    bool _isInteractable = true;
    bool _isForQuickPresses = false;
    vaylorn::Navigation _navigation;
    StateColours _colours;
    Ref<Graphic> _picture;
    double _enabledAt = 0;
    bool _isHovered = false;
    bool _isPressed = false;
};

}  // namespace vaylorn
