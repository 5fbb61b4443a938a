#pragma once

#include <array>

#include "engine/audio/AudioSource.h"
#include "state/IGameState.h"

namespace vaylorn {

/// A sound with a beginning that may go on, and an end that belongs to it: a charge, a saw. Two voices take
/// turns, the one fading out below the other.
class LoopSoundController final : public Component {
public:
    struct StartClipEntry : Described {
        FIELDS(Described, Clip, MinPlayTime, MaxPlayTime)
        Ref<AudioClip> Clip;
        /// An end that is asked for earlier waits until then.
        float MinPlayTime = 0.2f;
        /// One that is asked for later never comes: the clip plays to its own end.
        float MaxPlayTime = 3;
    };

    FIELDS(Component, SourceA, SourceB, StartClips, EndClips, FadeTime, PitchRange)
    CALLS(Component, PlayLoop, StopLoop, StopImmediately)

    Ref<AudioSource> SourceA;
    Ref<AudioSource> SourceB;
    std::vector<StartClipEntry> StartClips;
    std::vector<Ref<AudioClip>> EndClips;
    float FadeTime = 0.2f;
    /// From, to.
    Vec2F PitchRange = {1, 1};

    void PlayLoop();
    /// Lets an end clip take over.
    void StopLoop();
    void StopImmediately();
    /// 0 or 1.
    bool IsVoicePlaying(int32_t index) const;

    void Start() override;
    void Update() override;
    void OnDestroy() override { _screens.Dispose(); }

private:
    struct Voice {
        Ref<AudioSource> Source;
        /// It plays one of the start clips, or did last.
        bool IsStart = false;
        size_t StartClip = 0;
        /// 1 while it is meant to be heard, 0 when it fades out.
        float Target = 1;
        double FadeStart = 0;
        double StartClipTime = 0;
        bool IsEndPending = false;
        bool IsPausedAtStart = false;
    };

    size_t ChooseVoice() const;
    void StartVoice(Voice& voice, bool isStart);
    /// The voice that began a start clip last, or null.
    Voice* LatestStart();
    static void FadeOut(Voice& voice);
    void UpdateVoice(Voice& voice);
    void ResumeVoices();

    Service<IGameState> _state{this};
    std::array<Voice, 2> _voices;
    Subscription _screens;
};

}  // namespace vaylorn
