#pragma once

#include "engine/ui/controls/ControlEvent.h"
#include "engine/ui/controls/Scrollbar.h"

namespace vaylorn {

/// What happens beyond the ends: nothing holds the content, it is pulled back, or it can't get there.
enum class ScrollMovement { Unrestricted, Elastic, Clamped };
ENUM_NAMES(ScrollMovement, Unrestricted, Elastic, Clamped)

/// Moves a content that is larger than its view: by dragging, with the wheel, scroll bars and from code. Made
/// to be derived from; a class that overrides a callback calls the one here. Runs on real time.
class ScrollView : public InterfaceComponent, public IDragHandler, public IScrollHandler {
public:
    FIELDS(InterfaceComponent, _content, _viewport, _isHorizontal, _isVertical, _movement, _hasInertia,
           _elasticity, _deceleration, _wheelStep, _horizontalBar, _verticalBar, _moved.Calls)

    const Ref<RectTransform>& Content() const { return _content; }
    void SetContent(Ref<RectTransform> content) { _content = std::move(content); }
    /// Through which the content is seen: the view's own rectangle when there is none.
    RectTransform& Viewport() const { return _viewport ? *_viewport : Rect(); }
    bool IsHorizontal() const { return _isHorizontal; }
    bool IsVertical() const { return _isVertical; }
    void SetDirections(bool horizontal, bool vertical);
    ScrollMovement Movement() const { return _movement; }
    void SetMovement(ScrollMovement movement) { _movement = movement; }
    /// Goes on moving when it is let go.
    bool HasInertia() const { return _hasInertia; }
    void SetInertia(bool hasInertia) { _hasInertia = hasInertia; }
    Ref<Scrollbar> HorizontalBar() const { return _horizontalBar; }
    Ref<Scrollbar> VerticalBar() const { return _verticalBar; }

    /// 0 is the left or lower end, 1 the right or upper one. Places beyond the ends are accepted.
    Vec2F NormalizedPosition() const;
    float HorizontalPosition() const { return NormalizedPosition().X; }
    float VerticalPosition() const { return NormalizedPosition().Y; }
    void SetHorizontalPosition(float position);
    void SetVerticalPosition(float position);
    /// In units a second. Runs down to exactly zero.
    Vec2F Velocity() const { return _velocity; }
    void SetVelocity(Vec2F velocity) { _velocity = velocity; }
    /// The content, seen from the viewport.
    RectF ContentBounds() const;
    /// Once in each frame in which the content has moved or changed its size, whatever the reason: the
    /// normalized position.
    ControlEvent<Vec2F>& Moved() { return _moved; }

    void OnEnable() override;
    void OnDisable() override;
    void LateUpdate() override;
    void OnDestroy() override { _moved.Complete(); }
    void OnPotentialDrag(const PointerEvent& event) override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    void OnScroll(const PointerEvent& event) override;

protected:
    bool IsDragging() const { return _isDragging; }

private:
    bool Moves(Axis axis) const { return axis == Axis::X ? _isHorizontal : _isVertical; }
    float PositionAlong(Axis axis) const;
    void SetPositionAlong(Axis axis, float position);
    /// From a content that was moved that far to the nearest place where it fills the viewport.
    Vec2F WayBack(Vec2F moved = {}) const;
    void MoveContent(Vec2F distance);
    void Glide(float seconds);
    void GlideAlong(Axis axis, float seconds, Vec2F& distance);
    void TellMoves();

    Ref<RectTransform> _content;
    Ref<RectTransform> _viewport;
    bool _isHorizontal = true;
    bool _isVertical = true;
    ScrollMovement _movement = ScrollMovement::Elastic;
    bool _hasInertia = true;
    /// About the seconds that it takes to come back from beyond an end.
    float _elasticity = 0.1f;
    /// The part of its speed that a gliding content keeps for a second.
    float _deceleration = 0.135f;
    /// Units for a notch of the wheel.
    float _wheelStep = 40;
    Ref<Scrollbar> _horizontalBar;
    Ref<Scrollbar> _verticalBar;
    ControlEvent<Vec2F> _moved;

    Vec2F _velocity;
    bool _isDragging = false;
    Vec2F _dragStart;
    Vec2F _contentStart;
    RectF _lastContent;
    RectF _lastView;
    Subscriptions _bars;
};

}  // namespace vaylorn
