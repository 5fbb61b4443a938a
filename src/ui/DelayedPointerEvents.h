#pragma once

#include "engine/objects/GameObject.h"
#include "engine/reactive/Stream.h"
#include "engine/ui/events/Handlers.h"

namespace vaylorn {

/// Tells that the pointer has come to rest on its object, rather than passed over it; also while the game is
/// paused. All streams complete with the component.
class DelayedPointerEvents final : public Component, public IHoverHandler, public ISelectHandler {
public:
    FIELDS(Component, EnterDelay, ExitDelay)

    /// In seconds. An exit that is hardly delayed is told at once.
    float EnterDelay = 0.25f;
    float ExitDelay = 0;

    /// The pointer rests here.
    Stream<Unit> Rests() const { return _rested.AsStream(); }
    /// It has left again.
    Stream<Unit> Leaves() const { return _left.AsStream(); }
    Stream<Unit> Selects() const { return _selected.AsStream(); }
    Stream<Unit> Deselects() const { return _deselected.AsStream(); }

    /// The pointer counts as resting here, without being told.
    void ResetPending();
    /// If the pointer is here, it is told once more.
    void TellAgain();

    void OnPointerEnter(const PointerEvent&) override;
    void OnPointerExit(const PointerEvent&) override { Leave(); }
    void OnSelect() override { _selected.Send(); }
    void OnDeselect() override { _deselected.Send(); }
    /// What is hidden under the pointer is left too.
    void OnDisable() override { Leave(); }
    void OnDestroy() override;

private:
    void AwaitRest();
    void Leave();

    Subject<> _rested;
    Subject<> _left;
    Subject<> _selected;
    Subject<> _deselected;
    bool _isOver = false;
    bool _hasRested = false;
    Subscription _pendingEnter;
    Subscription _pendingExit;
};

}  // namespace vaylorn
