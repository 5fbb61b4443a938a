#include "world/things/sequences/SoundAnimationEvent.h"

#include "engine/reactive/RxHelpers.h"
#include "presentation/animation/ShipRig.h"

namespace vaylorn {

namespace {

constexpr float musicFadeSeconds = 1;

}  // namespace

void SoundAnimationEvent::Start() {
    _screens = RxHelpers::CombineTargets(
        _state->IsScreenOpen, [this] { PauseSound(); }, [this] { ResumeSound(); });
}

void SoundAnimationEvent::PauseSound() {
    if (_pausedSound) return;
    for (const Ref<SoundPlayer>& sound : {EntrySound, ExitSound}) {
        if (!sound || !sound->SetPaused(true)) continue;
        _pausedSound = sound;
        return;
    }
}

void SoundAnimationEvent::ResumeSound() {
    if (const Ref<SoundPlayer> sound = std::exchange(_pausedSound, nullptr)) sound->SetPaused(false);
}

void SoundAnimationEvent::SetCallbackAndTrigger(std::function<void()> callback) {
    _callback = std::move(callback);
    _isPending = true;
    // Without an animation nobody would call back.
    Animator ? Animator->SetTrigger(ShipRig::Travel) : InvokeCallback();
}

void SoundAnimationEvent::ConfirmPending() {
    if (!_isPending) return;
    _music->FadeOutMusic(musicFadeSeconds);
    _music->StopLevelMusic();
    if (EntrySound) EntrySound->PlayIfIntervalElapsed();
}

void SoundAnimationEvent::HideVesselIndicator() {
    if (const Ref<IPlayerVessel> vessel = _vessels->Vessel()) vessel->HideShipModel();
}

void SoundAnimationEvent::InvokeCallback() {
    if (const auto callback = _callback) callback();
}

void SoundAnimationEvent::Trigger() {
    _isPending = false;
    if (Animator) Animator->Play(TravelState, Animator::AnyLayer, NormalizedStartTime);
    if (ExitSound) ExitSound->PlayIfIntervalElapsed();
}

}  // namespace vaylorn
