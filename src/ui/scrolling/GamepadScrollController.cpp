#include "ui/scrolling/GamepadScrollController.h"

#include "engine/platform/Screen.h"
#include "engine/ui/events/UiSelection.h"
#include "engine/ui/layout/Layout.h"
#include "ui/UiUtility.h"

namespace vaylorn {

namespace {

/// The configured speeds are units for a frame of this many in a second.
constexpr float framesPerSecond = 60;
/// Closer to an end than this part of the way is there.
constexpr float atEnd = 0.05f;

}  // namespace

void GamepadScrollController::EnableStickScrolling(std::function<bool()> condition,
                                                   bool selectEdgeWhileScrolling,
                                                   bool selectFirstWhenNothingSelected) {
    _condition = std::move(condition);
    _selectsEdge = selectEdgeWhileScrolling;
    _selectsFirst = selectFirstWhenNothingSelected;
    _stick = _speed = 0;
    _stickEvents = _input->InputEvents(ActionId::Scroll).Subscribe([this](const InputActionEvent& event) {
        if (IsAlive()) OnStickAxis(event.Value);
    });
}

void GamepadScrollController::OnStickAxis(float value) {
    const auto [deadZone, full] = _configuration->StickRange;
    const float deflection = std::abs(value);
    const bool isHeld = deflection > deadZone && (!_condition || _condition());
    _stick = !isHeld              ? 0
             : deflection >= full ? std::copysign(1.0f, value)
                                  : std::copysign((deflection - deadZone) / (full - deadZone), value);
}

void GamepadScrollController::FollowSelection() {
    const Ref<GameObject> selected = UiSelection::GetSelected();
    // With another size of either, what is selected lies elsewhere.
    const std::pair<bool, Vec2F> sizes(_gameState->IsTextLarge, Screen::Size());
    if (std::exchange(_lastSizes, sizes) != sizes) _lastSelected = nullptr;
    if (selected == _lastSelected || (_condition && !_condition())) return;
    _lastSelected = selected;
    if (!selected || !selected->GetTransform().IsBelow(*Content()) || std::exchange(_isSent, false)) return;
    if (const RectTransform* const rect = RectTransform::From(&selected->GetTransform())) {
        UiUtility::ScrollIntoView(*this, *rect);
    }
}

void GamepadScrollController::ResetToTop() {
    KillTween();
    _speed = 0;
    _isSent = false;
    SetVerticalPosition(1);
}

void GamepadScrollController::TweenNormalizedPosition(float position, float seconds) {
    TweenNormalizedPosition([position] { return position; }, seconds);
}

void GamepadScrollController::TweenNormalizedPosition(std::function<float()> position, float seconds,
                                                      float staying) {
    Layout::Update();
    ScrollRectTweener::Of(*this).ScrollTo(std::move(position), seconds, staying);
    _isSent = true;
}

void GamepadScrollController::TweenToTarget(float worldY, float seconds) {
    Layout::Update();
    const Vec2F top = Content()->WorldCorners()[1].XY();
    if (worldY > top.Y) return;
    TweenNormalizedPosition(UiUtility::NormalizedPositionForPoint(*this, {top.X, worldY}), seconds);
}

void GamepadScrollController::Start() {
    if (MoreAbove) MoreAbove->SetEnabled(false);
    Moved().Subscribe(*this, [this] { UpdateEdgeIndicators(); });
    if (!VerticalBar()) return;
    const Ref<RectTransform> handle = VerticalBar()->Handle();
    if (const Ref<Graphic> shown = handle ? handle->Get<Graphic>() : nullptr) shown->SetColour(HandleColour);
}

void GamepadScrollController::UpdateEdgeIndicators() {
    const float position = VerticalPosition();
    if (MoreAbove) MoreAbove->SetEnabled(std::abs(position - 1) >= atEnd);
    if (MoreBelow) MoreBelow->SetEnabled(std::abs(position) >= atEnd);
    if (VerticalBar()) VerticalBar()->Object().SetActive(ContentBounds().Height > Viewport().Height() + 1);
}

void GamepadScrollController::LateUpdate() {
    ScrollView::LateUpdate();
    // The stick then turns the menu.
    if (!Content() || _gameState->IsRadialMenuOpen) return;
    const float height = ContentBounds().Height;
    if (height <= 0) return;
    if (_stick != 0) {
        Steer();
    } else {
        if (FollowsSelection) FollowSelection();
        _speed = MoveTowards(_speed, 0, _configuration->GamepadScrollDeceleration * Time::UnscaledDelta());
    }
    if (_speed == 0) return;
    const float position = VerticalPosition() + _speed * framesPerSecond * Time::UnscaledDelta() / height;
    SetVerticalPosition(Movement() == ScrollMovement::Clamped ? Clamp01(position) : position);
}

void GamepadScrollController::Steer() {
    const Curve& curve = _configuration->GamepadScrollCurve;
    const float start = curve.Keys.empty() ? 0 : curve.Keys.front().Time;
    const float deflection = Lerp(start, curve.EndTime(), std::abs(_stick));
    _speed = _configuration->GamepadScrollSpeed * std::copysign(curve.Evaluate(deflection), _stick);
    KillTween();
    if (_selectsEdge) UiUtility::SelectEntryOnScroll(*this, _stick > 0);
    if (_selectsFirst && !UiSelection::GetSelected()) UiUtility::SelectFirstVisibleEntry(*this);
    // What the scrolling selects is not scrolled to when the stick is let go.
    _lastSelected = UiSelection::GetSelected();
}

}  // namespace vaylorn
