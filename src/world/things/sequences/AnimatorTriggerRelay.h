#pragma once

#include "engine/animation/Animator.h"
#include "world/things/sequences/IUsePlayer.h"

namespace vaylorn {

/// Sets off the animation of a thing that is used. One of its clips raises `InvokeCallback`.
class AnimatorTriggerRelay final : public Component, public IUsePlayer {
public:
    FIELDS(Component, Animator)
    CALLS(Component, Trigger, InvokeCallback, ResetAndFireSecond, FireSecond)

    // Triggers of the animator.
    static constexpr const char* FirstTrigger = "Use";
    static constexpr const char* SecondTrigger = "Finish";

    Ref<vaylorn::Animator> Animator;

    /// Only to be seen: nobody waits for the end.
    void Trigger() { Play(nullptr, nullptr, 1); }
    void Play(Callback callback, const Ref<Discovery>& prop, int32_t eventId) override;
    void InvokeCallback();

    void ResetAndFireSecond();
    void FireSecond();

private:
    Callback _callback;
    Ref<Discovery> _prop;
    int32_t _eventId = 0;
};

}  // namespace vaylorn
