#pragma once

#include "engine/animation/Animator.h"
#include "presentation/above/IMusicDirector.h"
#include "presentation/audio/SoundPlayer.h"
#include "state/IGameState.h"
#include "world/things/sequences/IUsePlayer.h"
#include "world/vessel/IVesselProvider.h"

namespace vaylorn {

/// A gate that takes the vessel to another region, and lets it out there. Its sounds rest while a screen is
/// open.
class SoundAnimationEvent final : public Component, public IUsePlayer {
public:
    /// Of the animator, which also has the trigger of that name.
    static constexpr const char* TravelState = "Travel";

    FIELDS(Component, Animator, NormalizedStartTime, EntrySound, ExitSound)
    CALLS(Component, ConfirmPending, HideVesselIndicator, InvokeCallback)

    Ref<vaylorn::Animator> Animator;
    /// Where the animation begins when the vessel comes out.
    float NormalizedStartTime = 0.7f;
    Ref<SoundPlayer> EntrySound;
    Ref<SoundPlayer> ExitSound;

    /// Takes the vessel; its animation raises `InvokeCallback`.
    void SetCallbackAndTrigger(std::function<void()> callback);
    /// Lets the vessel out.
    void Trigger();
    /// Using it shows nothing of its own.
    void Play(Callback callback, const Ref<Discovery>& prop, int32_t eventId) override {
        if (callback) callback(prop, eventId);
    }

    // Named by animations.

    /// The vessel is on its way in, so the music ends.
    void ConfirmPending();
    void HideVesselIndicator();
    void InvokeCallback();

    void Start() override;
    void OnDestroy() override { _screens.Dispose(); }

private:
    void PauseSound();
    void ResumeSound();

    Service<IVesselProvider> _vessels{this};
    Service<IMusicDirector> _music{this};
    Service<IGameState> _state{this};
    std::function<void()> _callback;
    bool _isPending = false;
    Ref<SoundPlayer> _pausedSound;
    Subscription _screens;
};

}  // namespace vaylorn
