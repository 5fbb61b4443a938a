#pragma once

#include "presentation/audio/SwitchedLoop.h"

namespace vaylorn {

enum class LoopTransition {
    Instant,
    Fade,
    /// By a clip of its own, below which the loop comes or goes.
    Clip
};
ENUM_NAMES(LoopTransition, Instant, Fade, Clip)

/// A loop that says how it begins and how it ends.
class StagedLoopEmitter final : public SwitchedLoop {
public:
    FIELDS(SwitchedLoop, StartMode, StartClip, EndMode, EndClip, ClipOverlap)
    CALLS(SwitchedLoop, SetPlaying, Play, Stop, StopNow, ApplyVolume)

    LoopTransition StartMode = LoopTransition::Instant;
    Ref<AudioClip> StartClip;
    LoopTransition EndMode = LoopTransition::Instant;
    Ref<AudioClip> EndClip;
    /// How long the loop is heard together with a start or end clip.
    float ClipOverlap = 2.5f;

    void SetPlaying(bool isOn) { Switch(isOn); }
    void Play() { Switch(true); }
    void Stop() { Switch(false); }

protected:
    void OnReady() override;
    void Begin() override;
    void End() override;

private:
    /// For the start and end clips, which keep their volume while the loop fades.
    Ref<AudioSource> _clipSource;
};

}  // namespace vaylorn
