#include "ui/DelayedPointerEvents.h"

#include "engine/time/Timers.h"

namespace vaylorn {

namespace {

constexpr float noDelay = 0.1f;

}  // namespace

void DelayedPointerEvents::ResetPending() {
    _pendingEnter.Dispose();
    _hasRested = true;
}

void DelayedPointerEvents::TellAgain() {
    if (_isOver) AwaitRest();
}

void DelayedPointerEvents::OnPointerEnter(const PointerEvent&) {
    _isOver = true;
    _hasRested = false;
    AwaitRest();
}

void DelayedPointerEvents::AwaitRest() {
    _pendingEnter = After(EnterDelay, ClockKind::Real).Subscribe([this] {
        _hasRested = true;
        _rested.Send();
    });
}

void DelayedPointerEvents::Leave() {
    if (!std::exchange(_isOver, false)) return;
    _pendingEnter.Dispose();
    if (!_hasRested) return;
    if (ExitDelay < noDelay) return _left.Send();
    _pendingExit = After(ExitDelay, ClockKind::Real).Subscribe([this] { _left.Send(); });
}

void DelayedPointerEvents::OnDestroy() {
    for (Subject<>* const stream : {&_rested, &_left, &_selected, &_deselected}) stream->Complete();
}

}  // namespace vaylorn
