#pragma once

#include "presentation/audio/SoundPlayer.h"

namespace vaylorn {

/// Base of loops that are switched on and off.
class SwitchedLoop : public Component {
public:
    FIELDS(Component, LoopClip, GainDb, BaseVolume, FadeInTime, FadeOutTime, PlayOnAwake, MixerGroup)

    Ref<AudioClip> LoopClip;
    /// In decibels, -96 to 0, on top of the base volume.
    float GainDb = 0;
    /// 0 for that of the audio source.
    float BaseVolume = 0;
    /// In real time: in port a page opens at once, and stops the game's.
    float FadeInTime = 0;
    float FadeOutTime = 0;
    bool PlayOnAwake = false;
    /// Its name; empty for the sound effects.
    std::string MixerGroup;

    bool IsOn() const { return _isOn; }
    /// Without what belongs to the end.
    void StopNow();
    /// Back to the volume that the fields give.
    void ApplyVolume();
    void SetPitch(float pitch);

    void Start() override;
    /// What was on when its object was switched off is heard again.
    void OnEnable() override;

protected:
    /// Nothing happens when it is in that state already, so it may be told in every frame.
    void Switch(bool isOn);
    virtual void Begin() = 0;
    virtual void End() = 0;
    /// Once there is a source, which is asked for when it is first needed.
    virtual void OnReady() {}

    void PlayLoop(float fadeSeconds);
    void FadeOut(float seconds);

    Ref<AudioSource> _source;
    /// Where a fade-in ends.
    float _fullVolume = 0;
    /// Whatever goes on over time; the next switching ends it.
    Tween::Handle _course;

private:
    void Init();

    bool _isReady = false;
    bool _isOn = false;
};

}  // namespace vaylorn
