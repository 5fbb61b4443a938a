#include "ui/scrolling/RecyclingScroller.h"

namespace vaylorn {

namespace {

/// Of two cells that meet at a point, this makes it the later one's.
constexpr float intoNextCell = 0.0001f;

}  // namespace

void RecyclingScroller::OnEnable() {
    _moves = _view->Moved().Subscribe([this](const Vec2F& normalized) { OnViewMoved(normalized); });
}

void RecyclingScroller::OnDisable() {
    _moves.Dispose();
    // Nothing that has begun will come to its end.
    StopRoutines();
    EndSnap();
    OnEndDrag({});
    if (std::exchange(_isTweening, false)) TweeningStateChanged.Send(false);
}

void RecyclingScroller::OnBeginDrag(const PointerEvent&) {
    if (std::exchange(_isDragged, true)) return;
    _snapBeforeDrag = std::exchange(SnapEnabled, SnapEnabled && SnapWhileDragging);
    _loopBeforeDrag = std::exchange(_loop, _loop && LoopWhileDragging);
}

void RecyclingScroller::OnEndDrag(const PointerEvent&) {
    if (!std::exchange(_isDragged, false)) return;
    SnapEnabled = _snapBeforeDrag;
    _loop = _loopBeforeDrag;
}

// Position and speed.

float RecyclingScroller::NormalizedScrollPosition() const {
    return _position > 0 && ScrollSize() > 0 ? _position / ScrollSize() : 0;
}

float RecyclingScroller::Clamped(float position) const {
    if (ScrollSize() <= 0) return 0;
    // The last cell may be longer than the view.
    const float lastCell = ScrollPositionOfCell(_offsets.Count() - 1, CellEdge::Leading);
    return std::clamp(position, 0.0f, std::max(lastCell, ScrollSize()));
}

float RecyclingScroller::Wrapped(float position) const {
    if (position > _home.LastPosition + ViewportSize()) return position - _home.Period;
    return position < _home.FirstPosition - ViewportSize() ? position + _home.Period : position;
}

void RecyclingScroller::SetScrollPosition(float position) {
    position = _loop && ScrollSize() > 0 ? Wrapped(position) : Clamped(position);
    if (std::exchange(_position, position) == position) return;
    MoveViewTo(ScrollSize() > 0 ? position / ScrollSize() : 0);
}

void RecyclingScroller::MoveViewTo(float normalizedPosition) {
    ListAxis() == Axis::X ? _view->SetHorizontalPosition(normalizedPosition)
                          : _view->SetVerticalPosition(1 - normalizedPosition);
}

void RecyclingScroller::OnViewMoved(Vec2F normalized) {
    _position = Clamped(ScrollSize() * (ListAxis() == Axis::X ? normalized.X : 1 - normalized.Y));
    Scrolled.Send(float(_position));
    if (IsReadyToSnap()) Snap();
    RefreshActiveRange();
}

void RecyclingScroller::SetLinearVelocity(float velocity) {
    _view->SetVelocity(ListAxis() == Axis::X ? Vec2F{velocity, 0} : Vec2F{0, velocity});
}

void RecyclingScroller::FollowVelocity() {
    Vec2F velocity = _view->Velocity();
    float& along = Along(ListAxis(), velocity);
    if (MaxVelocity > 0) along = std::clamp(along, -MaxVelocity, MaxVelocity);
    _view->SetVelocity(velocity);
    const bool isScrolling = along != 0;
    if (std::exchange(_isScrolling, isScrolling) != isScrolling) ScrollingStateChanged.Send(isScrolling);
}

// Snapping.

bool RecyclingScroller::IsReadyToSnap() const {
    if (!SnapEnabled || _inertiaBeforeSnap) return false;
    if (LinearVelocity() == 0 || std::abs(LinearVelocity()) > SnapVelocityThreshold) return false;
    return _loop || (NormalizedScrollPosition() > 0 && NormalizedScrollPosition() < 1);
}

void RecyclingScroller::Snap() {
    if (ItemCount() == 0 || _inertiaBeforeSnap) return;
    SetLinearVelocity(0);
    _inertiaBeforeSnap = _view->HasInertia();
    _view->SetInertia(false);
    const int32_t cell = CellIndexAtPosition(_position + ViewportSize() * Clamp01(SnapWatchOffset));
    const int32_t item = ItemOfCell(cell);
    JumpToItem(item, SnapJump, [this, cell, item] {
        EndSnap();
        Snapped.Send({cell, item, VisibleCellForItem(item)});
    });
}

void RecyclingScroller::EndSnap() {
    const std::optional<bool> inertia = std::exchange(_inertiaBeforeSnap, std::nullopt);
    if (inertia && _view) _view->SetInertia(*inertia);
}

// Jumps.

void RecyclingScroller::JumpToItem(int32_t itemIndex, const ScrollJump& jump, std::function<void()> completed,
                                   LoopJumpMode mode) {
    if (_isReloadPending) Reload();
    const int32_t count = ItemCount();
    float target = _position;
    if (count > 0) {
        itemIndex = std::clamp(itemIndex, 0, count - 1);
        const float gap = jump.UsesSpacing ? Spacing : 0;
        const bool isBetweenOthers = itemIndex > 0 && itemIndex < count - 1;
        const float size = _source->GetItemSize(*this, itemIndex) + (isBetweenOthers ? 2 * gap : gap);
        const float offset = size * jump.CellOffset + (jump.TargetOffset == 1 ? _padding.Bottom : 0) -
                             ViewportSize() * jump.TargetOffset;
        target = _loop ? LoopTarget(itemIndex, offset, jump.TargetOffset, mode) - gap
                       : Clamped(ScrollPositionOfItem(itemIndex, CellEdge::Leading) + offset - gap);
    }
    if (target == _position) {
        if (completed) completed();
    } else if (jump.Tween == ScrollTween::Immediate || jump.Duration <= 0 || !IsActiveAndEnabled()) {
        Arrive(target, completed);
    } else {
        StartRoutine(TweenPosition(jump, target, std::move(completed)));
    }
}

float RecyclingScroller::LoopTarget(int32_t itemIndex, float offset, float targetOffset, LoopJumpMode mode) {
    // The copy before the home copy, that one, and the one after it.
    const int32_t count = ItemCount();
    const int32_t firstCell = _home.FirstCell - count;
    const auto inCopy = [&](int32_t copy) {
        return ScrollPositionOfCell(firstCell + copy * count + itemIndex, CellEdge::Leading) + offset;
    };
    if (mode == LoopJumpMode::Nearest) {
        const auto distance = [&](int32_t copy) { return std::abs(_position - inCopy(copy)); };
        const int32_t nearer = distance(1) > distance(0) ? 0 : 1;
        return inCopy(distance(2) > distance(nearer) ? nearer : 2);
    }
    const int32_t current =
        CellIndexAtPosition(_position + ViewportSize() * targetOffset + intoNextCell) - firstCell;
    const int32_t copy = std::clamp(current / count, 0, 2);
    const int32_t wanted = itemIndex + copy * count;
    if (mode == LoopJumpMode::Backward) {
        if (wanted < current) return inCopy(copy);
        if (copy > 0) return inCopy(copy - 1);
        return wanted == current ? inCopy(0) - _home.Period : inCopy(2);
    }
    if (wanted > current) return inCopy(copy);
    if (copy < 2) return inCopy(copy + 1);
    return wanted == current ? inCopy(2) + _home.Period : inCopy(0);
}

Routine RecyclingScroller::TweenPosition(ScrollJump jump, float target, std::function<void()> completed) {
    const float start = _position;
    _view->SetVelocity({});
    _isTweening = true;
    TweeningStateChanged.Send(true);
    for (float elapsed = 0; elapsed < jump.Duration;) {
        SetScrollPosition(TweenedPosition(jump.Tween, start, target, elapsed / jump.Duration));
        elapsed += Time::UnscaledDelta();
        co_yield NextFrame();
    }
    Arrive(target, completed);
}

void RecyclingScroller::Arrive(float target, const std::function<void()>& completed) {
    SetScrollPosition(target);
    RefreshActiveRange();
    if (completed) completed();
    _isTweening = false;
    TweeningStateChanged.Send(false);
}

}  // namespace vaylorn
