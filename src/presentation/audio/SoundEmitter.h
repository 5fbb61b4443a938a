#pragma once

#include "presentation/audio/SoundPlayer.h"

namespace vaylorn {

/// A loop that swells when it is switched on and ebbs away when it is switched off: an engine.
class SoundEmitter final : public Component {
public:
    FIELDS(Component, LoopClip, GainDb, FadeInTime, FadeOutTime, OnSound, OffSound, StartsOn)
    CALLS(Component, TurnOn, TurnOff, StopNow, ApplyVolume)

    Ref<AudioClip> LoopClip;
    /// In decibels, -96 to 0, on top of the source's volume.
    float GainDb = 0;
    float FadeInTime = 0;
    float FadeOutTime = 0;
    /// Heard in addition when it is switched.
    Ref<SoundPlayer> OnSound;
    Ref<SoundPlayer> OffSound;
    bool StartsOn = false;

    void TurnOn() { SetState(true); }
    void TurnOff() { SetState(false); }
    /// Nothing happens when it is in that state already, so it may be told in every frame.
    void SetState(bool isOn);
    bool IsOn() const { return _isOn; }
    /// Without the fade.
    void StopNow();

    void FadeIn();
    void FadeOut();
    /// Back to the volume that the fields give.
    void ApplyVolume();
    void SetPitch(float pitch);

    void Start() override;

private:
    Routine RunFadeIn(float seconds);
    Routine RunFadeOut(float seconds);

    Ref<AudioSource> _source;
    float _baseVolume = 0;
    /// Where a fade-in ends.
    float _fullVolume = 0;
    bool _isOn = false;
};

}  // namespace vaylorn
