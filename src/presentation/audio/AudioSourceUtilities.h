#pragma once

#include "engine/audio/AudioSource.h"
#include "engine/time/Tween.h"

namespace vaylorn {

/// What all sounds of the game share: their scale of decibels, and the ways that they take to the mixer.
class AudioSourceUtilities {
public:
    /// Silence.
    static constexpr float LowestDecibels = -144;

    /// 30 decibels are a factor of ten here, not 20.
    static float LinearToDecibels(float linear);
    static float DecibelsToLinear(float decibels);

    /// Everything but the clip.
    static void CopyAudioSource(const AudioSource& source, AudioSource& target);
    /// The source beside a component. Where only an object above has one, the component's gets another like
    /// it; where none has, there is none, and an error in the log.
    static Ref<AudioSource> TakeSource(Component& component);
    /// False, with an error in the log, when there is no such group.
    static bool SetMixerGroupByName(AudioSource& source, const std::string& group);
    /// Sends a source without a group of its own to the sound effects; false when it stays as it was.
    static bool EnsureDefaultMixerGroup(AudioSource& source);

    /// At an even pace, from the volume that the source has then.
    static Tween FadeVolume(const Ref<AudioSource>& source, float volume, float seconds);
};

}  // namespace vaylorn
