#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioMixer.h"
#include "engine/objects/GameObject.h"
#include "engine/time/Time.h"

namespace vaylorn {

class AudioVoice;

enum class AudioRolloff { Logarithmic, Linear, Custom };
ENUM_NAMES(AudioRolloff, Logarithmic, Linear, Custom)

/// How a sound gets lost on the way to the listener.
class AudioDistance : public Described {
public:
    FIELDS(Described, Blend, Rolloff, RolloffCurve, Minimum, Maximum)

    /// 0 is heard alike everywhere, 1 only from where its object is.
    float Blend = 0;
    AudioRolloff Rolloff = AudioRolloff::Logarithmic;
    /// For `Custom`: the volume over the part of the maximum distance.
    Curve RolloffCurve = Curve::Linear(0, 1, 1, 0);
    /// Up to here it is as loud as it can be.
    float Minimum = 100;
    /// From here on it gets no softer.
    float Maximum = 5000;

    float GainAt(float distance) const;
};

/// Plays sounds at its object: one clip that it holds, and any number of others beside it. They go on with or
/// without a sound device, and end when the object is switched off.
class AudioSource : public Component {
public:
    /// After everything has moved.
    static constexpr int UpdateOrder = 1000;
    FIELDS(Component, Clip, Volume, Pitch, Loops, PlaysOnEnable, Group, Pan, Distance)
    CALLS(Component, Play, Stop, Pause, Resume)

    AudioSource();
    ~AudioSource() override;

    /// Another clip ends the one that plays.
    Ref<AudioClip> Clip;
    float Volume = 1;
    /// Also the pace.
    float Pitch = 1;
    bool Loops = false;
    bool PlaysOnEnable = false;
    Ref<AudioGroup> Group;
    /// From -1, left, to 1; for sounds of one channel.
    float Pan = 0;
    AudioDistance Distance;
    /// On the game's, its sounds rest while that stands.
    ClockKind Clock = ClockKind::Real;

    /// From the beginning, or from the position that was set while nothing played.
    void Play();
    /// Beside what plays already.
    void PlayOneShot(const Ref<AudioClip>& clip, float volume = 1);
    void Stop();
    void Pause();
    void Resume();
    /// Any sound of the source; false while it is paused.
    bool IsPlaying() const;
    /// Of the clip, in seconds. It stays at the end of one that ended, until the next begins.
    float Position() const;
    void SetPosition(float seconds);

    void OnEnable() override;
    void LateUpdate() override;
    void OnDisable() override { Stop(); }

private:
    struct Sound;

    void Start(const Ref<AudioClip>& clip, float volume, double position, bool isOneShot);
    /// The sound of `Clip`, if it plays or is paused.
    Sound* Main() const;

    std::vector<std::unique_ptr<Sound>> _sounds;
    float _restPosition = 0;
};

/// Makes sound files, mixers and sources known to files.
void RegisterAudioTypes();

}  // namespace vaylorn
