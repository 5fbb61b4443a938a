#include "engine/ui/controls/ScrollView.h"

#include "engine/render/WorldPainter.h"
#include "engine/time/Time.h"
#include "engine/ui/layout/Layout.h"

namespace vaylorn {

namespace {

constexpr Axis axes[] = {Axis::X, Axis::Y};
/// Lists measure their rows in a view as high as numbers go; that one has no ends to hold the content at.
constexpr float endless = 1e7f;
/// Slower than this, in units a second, is still.
constexpr float slowest = 1;
/// Closer to an end than this is there.
constexpr float closest = 0.1f;
/// What sums of places are off by.
constexpr float rounding = 0.001f;
/// How fast a drag sets the speed with which the content goes on.
constexpr float dragResponse = 10;
/// How hard it is to drag beyond an end.
constexpr float rubber = 0.55f;

float Low(Axis axis, const RectF& area) { return Along(axis, area.Position()); }
float Length(Axis axis, const RectF& area) { return Along(axis, area.Size()); }

/// What is left of a drag that goes beyond an end, which gets heavier the further it goes.
float Stretched(float beyond, float view) {
    if (view <= 0) return 0;
    return std::copysign((1 - 1 / (std::abs(beyond) * rubber / view + 1)) * view, beyond);
}

}  // namespace

void ScrollView::SetDirections(bool horizontal, bool vertical) {
    _isHorizontal = horizontal;
    _isVertical = vertical;
}

RectF ScrollView::ContentBounds() const {
    // From sizes and places inside the view only: its own place in the world may be anywhere.
    Affine2F toView;
    const Transform* const view = &Viewport();
    for (const Transform* level = &*_content; level && level != view; level = level->Parent().TryGet()) {
        toView = Affine2F::From(level->Position.XY(), level->Angle, level->Scale.XY()) * toView;
    }
    return Transformed(toView, _content->Rect());
}

float ScrollView::PositionAlong(Axis axis) const {
    const RectF view = Viewport().Rect();
    const RectF content = ContentBounds();
    const float hidden = Length(axis, content) - Length(axis, view);
    if (hidden <= 0) return axis == Axis::X ? 0 : 1;
    return (Low(axis, view) - Low(axis, content)) / hidden;
}

Vec2F ScrollView::NormalizedPosition() const { return {PositionAlong(Axis::X), PositionAlong(Axis::Y)}; }

void ScrollView::SetPositionAlong(Axis axis, float position) {
    Layout::Update();
    const RectF view = Viewport().Rect();
    const RectF content = ContentBounds();
    const float hidden = Length(axis, content) - Length(axis, view);
    Vec2F distance;
    Along(axis, distance) =
        hidden > 0 ? Low(axis, view) - position * hidden - Low(axis, content) : Along(axis, WayBack());
    MoveContent(distance);
    Along(axis, _velocity) = 0;
}

void ScrollView::SetHorizontalPosition(float position) { SetPositionAlong(Axis::X, position); }
void ScrollView::SetVerticalPosition(float position) { SetPositionAlong(Axis::Y, position); }

void ScrollView::MoveContent(Vec2F distance) {
    if (distance != Vec2F()) _content->SetAnchoredPosition(_content->AnchoredPosition() + distance);
}

Vec2F ScrollView::WayBack(Vec2F moved) const {
    Vec2F way;
    if (_movement == ScrollMovement::Unrestricted) return way;
    const RectF view = Viewport().Rect();
    const RectF content = ContentBounds();
    for (const Axis axis : axes) {
        const float viewLength = Length(axis, view);
        if (!Moves(axis) || viewLength > endless) continue;
        const float free = viewLength - Length(axis, content);
        const float atStart = Low(axis, view) - Low(axis, content) - Along(axis, moved);
        // A content that is smaller than the view lies where its pivot says.
        const float length = free >= 0 ? atStart + free * Along(axis, _content->Pivot())
                                       : std::clamp(0.0f, atStart + free, atStart);
        if (std::abs(length) > rounding) Along(axis, way) = length;
    }
    return way;
}

void ScrollView::OnEnable() {
    InterfaceComponent::OnEnable();
    const auto follow = [this](const Ref<Scrollbar>& bar, Axis axis) {
        if (!bar) return;
        _bars.Add(bar->Changed().Subscribe([this, axis](float value) { SetPositionAlong(axis, value); }));
    };
    follow(_horizontalBar, Axis::X);
    follow(_verticalBar, Axis::Y);
}

void ScrollView::OnDisable() {
    _bars.Dispose();
    _velocity = {};
    _isDragging = false;
    InterfaceComponent::OnDisable();
}

void ScrollView::LateUpdate() {
    if (!_content) return;
    Layout::Update();
    const float seconds = Time::UnscaledDelta();
    if (seconds > 0) Glide(seconds);
    TellMoves();
}

void ScrollView::Glide(float seconds) {
    if (_isDragging) {
        const Vec2F speed = (ContentBounds().Position() - _lastContent.Position()) / seconds;
        _velocity = _hasInertia ? Lerp(_velocity, speed, dragResponse * seconds) : Vec2F();
        return;
    }
    Vec2F distance;
    for (const Axis axis : axes) GlideAlong(axis, seconds, distance);
    MoveContent(distance);
}

void ScrollView::GlideAlong(Axis axis, float seconds, Vec2F& distance) {
    float& velocity = Along(axis, _velocity);
    const float beyond = -Along(axis, WayBack());
    if (_movement == ScrollMovement::Elastic && beyond != 0) {
        // A spring that comes back as fast as it can without swinging, whatever the frame rate.
        const float stiffness = 2 / std::max(_elasticity, 0.01f);
        const float fading = std::exp(-stiffness * seconds);
        const float pull = (velocity + stiffness * beyond) * seconds;
        const float left = (beyond + pull) * fading;
        velocity = (velocity - stiffness * pull) * fading;
        const bool isThere = std::abs(left) < closest && std::abs(velocity) < slowest / closest;
        if (isThere) velocity = 0;
        Along(axis, distance) = (isThere ? 0 : left) - beyond;
        return;
    }
    velocity = _hasInertia ? velocity * std::pow(_deceleration, seconds) : 0;
    if (std::abs(velocity) < slowest) velocity = 0;
    Along(axis, distance) = velocity * seconds;
    if (_movement != ScrollMovement::Clamped) return;
    const float back = Along(axis, WayBack(distance));
    if (back != 0) velocity = 0;
    Along(axis, distance) += back;
}

void ScrollView::TellMoves() {
    const RectF content = ContentBounds();
    const RectF view = Viewport().Rect();
    if (content == _lastContent && view == _lastView) return;
    _lastContent = content;
    _lastView = view;
    for (const Axis axis : axes) {
        const Ref<Scrollbar>& bar = axis == Axis::X ? _horizontalBar : _verticalBar;
        if (!bar) continue;
        const float length = Length(axis, content);
        bar->SetSize(length > 0 ? Length(axis, view) / length : 1);
        bar->SetValueSilently(PositionAlong(axis));
    }
    _moved.Send(NormalizedPosition());
}

void ScrollView::OnPotentialDrag(const PointerEvent& event) {
    if (event.Button == PointerButton::Left) _velocity = {};
}

void ScrollView::OnBeginDrag(const PointerEvent& event) {
    if (event.Button != PointerButton::Left || !_content) return;
    _isDragging = true;
    _dragStart = Viewport().FromScreen(event.PressPosition);
    _contentStart = _content->AnchoredPosition();
}

void ScrollView::OnDrag(const PointerEvent& event) {
    if (event.Button != PointerButton::Left || !_isDragging || !_content) return;
    const Vec2F dragged = Viewport().FromScreen(event.Position) - _dragStart;
    Vec2F distance;
    for (const Axis axis : axes) {
        if (!Moves(axis)) continue;
        Along(axis, distance) =
            Along(axis, dragged) + Along(axis, _contentStart) - Along(axis, _content->AnchoredPosition());
    }
    const Vec2F back = WayBack(distance);
    distance += back;
    if (_movement == ScrollMovement::Elastic) {
        const Vec2F view = Viewport().Rect().Size();
        distance -= {Stretched(back.X, view.X), Stretched(back.Y, view.Y)};
    }
    MoveContent(distance);
}

void ScrollView::OnEndDrag(const PointerEvent& event) {
    if (event.Button == PointerButton::Left) _isDragging = false;
}

void ScrollView::OnScroll(const PointerEvent& event) {
    if (!_content) return;
    Vec2F distance = event.Wheel * -_wheelStep;
    // A view that only moves sideways does so with any wheel.
    if (!_isVertical && distance.X == 0) distance.X = -distance.Y;
    if (!_isVertical) distance.Y = 0;
    if (!_isHorizontal) distance.X = 0;
    MoveContent(distance + WayBack(distance));
}

}  // namespace vaylorn
