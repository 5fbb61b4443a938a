#pragma once

#include "engine/animation/Animator.h"
#include "state/IGameState.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

/// Covers the screen and holds the game back, from when it shows until it is closed. It moves in real time,
/// for the game may stand still.
class AnimatedBannerView : public UiViewBase {
public:
    FIELDS(UiViewBase, _motion)

    /// `shown` runs when it covers everything.
    void Show(std::function<void()> shown);
    /// `hidden` runs when nothing of it is seen any more; the game is still held back.
    void Hide(std::function<void()> hidden) { Play("Going", std::move(hidden)); }

    void Unbind() override;

protected:
    /// Only the latest state runs its action.
    void Play(std::string_view state, std::function<void()> done);

private:
    Routine Finish(std::function<void()> done) const;

    /// May be missing: then everything happens in the next frame.
    Ref<Animator> _motion;

    Service<IGameState> _state{this};
    RoutineHandle _run;
    bool _isShown = false;
};

/// Covers the way from one region to another.
class DualBannerView final : public AnimatedBannerView {
public:
    FIELDS(AnimatedBannerView, _container)

    /// Without the slow look at the new region.
    void HideAlternate(std::function<void()> hidden) { Play("GoingFast", std::move(hidden)); }
    /// For a view that tells how far it is.
    Transform& Container() const { return *_container; }

private:
    Ref<Transform> _container;
};

}  // namespace vaylorn
