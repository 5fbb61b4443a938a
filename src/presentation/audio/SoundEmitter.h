#pragma once

#include "presentation/audio/SwitchedLoop.h"

namespace vaylorn {

/// A loop that swells when it is switched on and ebbs away when it is switched off: an engine.
class SoundEmitter final : public SwitchedLoop {
public:
    FIELDS(SwitchedLoop, OnSound, OffSound)
    CALLS(SwitchedLoop, TurnOn, TurnOff, StopNow, ApplyVolume)

    /// Heard in addition when it is switched; may be missing.
    Ref<SoundPlayer> OnSound;
    Ref<SoundPlayer> OffSound;

    void TurnOn() { SetState(true); }
    void TurnOff() { SetState(false); }
    void SetState(bool isOn) { Switch(isOn); }

protected:
    void Begin() override {
        if (OnSound) OnSound->PlayIfIntervalElapsed();
        PlayLoop(FadeInTime);
    }
    void End() override {
        if (OffSound) OffSound->PlayIfIntervalElapsed();
        FadeOut(FadeOutTime);
    }
};

}  // namespace vaylorn
