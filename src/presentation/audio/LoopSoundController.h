#pragma once

#include <array>

#include "engine/audio/AudioSource.h"
#include "game/IGameState.h"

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
        /// Later the clip plays on, without an end clip.
        float MaxPlayTime = 3;
    };

    FIELDS(Component, SourceA, SourceB, StartClips, EndClips, FadeTime, PitchRange)
    CALLS(Component, PlayLoop, StopLoop, StopImmediately)

    void Construct(IGameState& state) { _state = &state; }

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
        size_t Clip = 0;
        bool IsStart = false;
        /// 1 while it is meant to be heard, 0 when it fades out.
        float Target = 1;
        double FadeStart = 0;
        double StartClipTime = 0;
        bool IsEndPending = false;
        bool IsPausedAtStart = false;
    };

    size_t ChooseVoice() const;
    void StartVoice(Voice& voice, bool isStart);
    /// The voice whose beginning was heard last; null when none plays one.
    Voice* BeginningVoice();
    static void FadeOut(Voice& voice);
    void UpdateVoice(Voice& voice);
    void ResumeVoices();

    IGameState* _state = nullptr;
    std::array<Voice, 2> _voices;
    Subscription _screens;
};

}  // namespace vaylorn
