#pragma once

#include "presentation/audio/StagedLoopEmitter.h"

namespace vaylorn {

/// While its object is on, the second loop is heard in place of the first. Each of them, and the sound
/// between them, may be missing.
class SoundOnEnable final : public Component {
public:
    FIELDS(Component, LoopA, LoopB, TransitionSound)
    CALLS(Component, SwitchToB, SwitchToA)

    Ref<StagedLoopEmitter> LoopA;
    Ref<StagedLoopEmitter> LoopB;
    Ref<SoundPlayer> TransitionSound;

    void SwitchToB() {
        if (LoopA) LoopA->Stop();
        if (TransitionSound) TransitionSound->PlayIfIntervalElapsed();
        if (LoopB) LoopB->Play();
    }
    void SwitchToA() {
        if (LoopB) LoopB->Stop();
        if (LoopA) LoopA->Play();
    }

    void OnEnable() override { SwitchToB(); }
    void OnDisable() override { SwitchToA(); }
};

}  // namespace vaylorn
