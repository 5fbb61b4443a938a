#pragma once

#include "engine/audio/AudioClip.h"

namespace vaylorn {

struct MusicTrack {
    Ref<AudioClip> Clip;
    /// Carried along only.
    int32_t Tag = 0;
    /// Seconds before it begins.
    float Delay = 0;
    bool Loops = false;

    bool IsEmpty() const { return !Clip; }
};

/// `Track` stays after its end, so that it can be played again.
struct MusicTrackState {
    MusicTrack Track;
    bool IsPlaying = false;
};

/// The music of the title, and the one that comes with terror and danger. That of the places is silent
/// meanwhile.
class IMusicDirector {
public:
    virtual ~IMusicDirector() = default;

    virtual const MusicTrackState& Current() const = 0;
    /// The part of the current track that was heard, 0 to 1.
    virtual float Progress() const = 0;

    /// Follows what plays now, which fades out first.
    virtual void PlayTrack(const Ref<AudioClip>& clip, bool loops) = 0;
    virtual void PlayTrack(const Ref<AudioClip>& clip, int32_t tag, float fadeSeconds, float delay,
                           bool loops) = 0;
    /// Plays only into silence, and not soon after another request.
    virtual void RequestTrack(const Ref<AudioClip>& clip, bool loops) = 0;
    virtual void RequestTrack(const Ref<AudioClip>& clip, int32_t tag, float delay, bool loops) = 0;
    virtual void ResetRequestCooldown() = 0;
    virtual void ResumeIfStopped() = 0;
    virtual void FadeOutMusic(float seconds) = 0;

    /// The music of terror, whatever the terror is.
    virtual void PlayLevelTrack() = 0;
    virtual void StopLevelMusic() = 0;

    // Volumes are linear, 1 is full; saving also stores them in the player's settings.

    virtual float GetVolume() = 0;
    virtual void SetVolume(float volume) = 0;
    virtual void SaveVolume(float volume) = 0;
    /// Only kept in the settings.
    virtual void SetMusicFlag(bool isOn) = 0;
};

}  // namespace vaylorn
