#pragma once

#include "presentation/audio/StagedLoopEmitter.h"

namespace vaylorn {

/// While its object is on, the second loop is heard in place of the first. Each of them, and the sound
/// between them, may be missing.
class SoundOnEnable final : public Component {
public:
    FIELDS(Component, OffLoop, OnLoop, TransitionSound)
    CALLS(Component, PlayOnLoop, PlayOffLoop)

    Ref<StagedLoopEmitter> OffLoop;
    Ref<StagedLoopEmitter> OnLoop;
    Ref<SoundPlayer> TransitionSound;

    void PlayOnLoop() {
        if (OffLoop) OffLoop->Stop();
        if (TransitionSound) TransitionSound->PlayIfIntervalElapsed();
        if (OnLoop) OnLoop->Play();
    }
    void PlayOffLoop() {
        if (OnLoop) OnLoop->Stop();
        if (OffLoop) OffLoop->Play();
    }

    void OnEnable() override { PlayOnLoop(); }
    void OnDisable() override { PlayOffLoop(); }
};

}  // namespace vaylorn
