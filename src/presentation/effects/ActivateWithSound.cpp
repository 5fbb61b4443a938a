#include "presentation/effects/ActivateWithSound.h"

namespace vaylorn {

void ActivateWithSound::Activate() {
    if (std::exchange(_isActivated, true)) return;
    if (Sound) Sound->PlayIfIntervalElapsed();
    for (const Ref<GameObject>& object : {ObjectA, ObjectB}) {
        if (object) object->SetActive(true);
    }
    StartRoutine(Finish());
}

Routine ActivateWithSound::Finish() {
    while (IsSeen()) co_yield NextFrame();
    while (Sound && Sound->IsClipModeBusy()) co_yield NextFrame();
    if (OnFinished) OnFinished();
}

bool ActivateWithSound::IsSeen() const {
    return std::any_of(
        WatchedParticles.begin(), WatchedParticles.end(),
        [](const Ref<ParticleSystem>& particles) { return particles && !particles->IsStopped(); });
}

}  // namespace vaylorn
