#pragma once

#include <string>
#include <vector>

#include "engine/audio/AudioClip.h"

namespace vaylorn {

class AudioSource;
class SoundSettings;
struct SoundCue;

/// Plays the sounds of the interface and the world, the music of places, and what lies under it all.
class ISoundCueService {
public:
    virtual ~ISoundCueService() = default;

    /// The sounds that belong to no object of their own.
    virtual SoundSettings& CueTable() = 0;

    // One sound. Each gives the source that plays it, empty when nothing does. The source is used again for
    // another sound once this one has ended, unless the caller keeps it.

    /// Without a group it goes with the sound effects.
    virtual Ref<AudioSource> PlayClip(const Ref<AudioClip>& clip, bool keep = false,
                                      const std::string& group = "") = 0;
    virtual Ref<AudioSource> PlayRandomClip(const std::vector<Ref<AudioClip>>& clips, bool keep) = 0;
    virtual Ref<AudioSource> PlayCue(const SoundCue& cue) = 0;
    virtual Ref<AudioSource> PlayCueInGroup(const SoundCue& cue, const std::string& group) = 0;
    /// At most one in 0.4 seconds; empty when it was too early.
    virtual Ref<AudioSource> PlayThrottledClip(const Ref<AudioClip>& clip, bool keep) = 0;

    // Music and ambience.

    /// The music of a place. Asking again for what plays already changes nothing.
    virtual void PlayMusicClip(const Ref<AudioClip>& clip, float volume) = 0;
    virtual void FadeOutMusic(float seconds) = 0;
    virtual void SetEerieAmbience(bool isOn) = 0;
    virtual void SetCalmAmbience(bool isOn) = 0;

    // Any source; one that plays already, or no longer, stays as it is.

    virtual void PlayWithFadeIn(const Ref<AudioSource>& source, float seconds) = 0;
    virtual void FadeOutAndStop(const Ref<AudioSource>& source, float seconds) = 0;

    // Levels. Volumes are linear, 1 is full; saving also stores them in the player's settings.

    virtual float GetEffectsVolume() = 0;
    virtual void SetEffectsVolume(float volume) = 0;
    virtual void SaveEffectsVolume(float volume) = 0;
    virtual void SaveAmbienceVolume(float volume) = 0;
    /// 0 is the game, 1 the dimmed game behind a screen or a loading picture, 2 near silence.
    virtual void TransitionToSnapshot(int32_t kind) = 0;

    /// A world begins: nothing is left of the one before.
    virtual void Start() = 0;
};

}  // namespace vaylorn
