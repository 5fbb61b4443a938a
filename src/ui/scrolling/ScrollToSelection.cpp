#include "ui/scrolling/ScrollToSelection.h"

#include "engine/time/Time.h"
#include "engine/ui/events/UiSelection.h"
#include "ui/UiUtility.h"
#include "ui/scrolling/ScrollRectTweener.h"

namespace vaylorn {

namespace {

constexpr float glideSeconds = 8 / 60.0f;
constexpr float farOut = 0.8f;
/// Units a second with the stick at its end.
constexpr float pushSpeed = 300;

}  // namespace

void ScrollToSelection::ScrollBy(float distance) {
    ScrollRectTweener::Of(*this).Stop();
    Content()->SetAnchoredPosition(Content()->AnchoredPosition() + Vec2F{0, distance});
}

void ScrollToSelection::ResetFollowState() {
    ScrollRectTweener::Of(*this).Stop();
    _lastSelected = nullptr;
}

void ScrollToSelection::LateUpdate() {
    ScrollView::LateUpdate();
    if (!Content()) return;
    FollowSelection();
    FollowStick();
}

void ScrollToSelection::FollowSelection() {
    const Ref<GameObject> selected = UiSelection::GetSelected();
    if (!selected || selected == _lastSelected || !selected->GetTransform().IsBelow(*Content())) return;
    _lastSelected = selected;
    const RectTransform* const rect = RectTransform::From(&selected->GetTransform());
    if (std::exchange(_adoptsNext, false) || !rect) return;
    if (const auto position = UiUtility::PositionToShow(*this, *rect)) {
        ScrollRectTweener::Of(*this).ScrollTo(*position, glideSeconds);
    }
}

void ScrollToSelection::FollowStick() {
    const float stick = _devices->GetMoveVector().Y;
    const float push = std::abs(stick);
    // Only a stick that is pushed out anew: the one that moved the selection here is still held.
    _isPushed = push >= farOut && (_isPushed || _lastPush < farOut);
    _lastPush = push;
    if (_isPushed && Movement() != ScrollMovement::Clamped) {
        ScrollBy(-stick * pushSpeed * Time::UnscaledDelta());
    }
}

}  // namespace vaylorn
