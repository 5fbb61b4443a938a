#pragma once

#include "engine/audio/AudioSource.h"
#include "engine/time/Tween.h"

namespace vaylorn {

/// Plays one of some clips when it is asked to, each time at another pitch and not too often: a shot, a bump,
/// a cry.
class SoundPlayer final : public Component {
public:
    FIELDS(Component, Clips, GainDb, BaseVolume, PitchRange, PlayOneShot, MinInterval)
    CALLS(Component, PlayIfIntervalElapsed, Stop, ApplyVolume)

    std::vector<Ref<AudioClip>> Clips;
    /// In decibels, -96 to 0, on top of the base volume.
    float GainDb = 0;
    /// 0 for that of the audio source.
    float BaseVolume = 0;
    /// From, to.
    Vec2F PitchRange = {1, 1};
    /// Sounds overlap; otherwise each ends the one before.
    bool PlayOneShot = false;
    /// Seconds of game time; what comes earlier is left out.
    float MinInterval = 0;

    void PlayIfIntervalElapsed();
    void Stop();
    /// False when there was nothing to pause. Resuming is true whenever there is a source.
    bool SetPaused(bool isPaused);

    /// In game time; without any, at once. Takes the place of a fade that runs.
    void FadeVolume(float from, float to, float seconds);
    /// Back to the volume that the fields give; ends a fade.
    void ApplyVolume();

    bool IsPlaying() const { return _source && _source->IsPlaying(); }
    bool IsFading() const { return _fade.IsPlaying(); }
    /// A sound that doesn't overlap is still heard.
    bool IsClipModeBusy() const { return !PlayOneShot && IsPlaying(); }

    void Start() override { Init(); }

private:
    /// Finds the source, once: sounds may be asked for before the first frame.
    void Init();

    Ref<AudioSource> _source;
    bool _isReady = false;
    double _lastPlayTime = -1000;
    Tween::Handle _fade;
};

}  // namespace vaylorn
