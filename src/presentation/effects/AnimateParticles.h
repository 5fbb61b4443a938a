#pragma once

#include "engine/render/ParticleSystem.h"

namespace vaylorn {

/// Lets animations switch particles.
class AnimateParticles final : public Component {
public:
    FIELDS(Component, Systems, KeepRunning)
    CALLS(Component, PlayParticles, StopParticles, StopUnlessKept)

    std::vector<Ref<ParticleSystem>> Systems;
    bool KeepRunning = true;

    void PlayParticles() {
        for (const Ref<ParticleSystem>& system : Systems) {
            if (system) system->Play();
        }
    }
    void StopParticles() {
        for (const Ref<ParticleSystem>& system : Systems) {
            if (system) system->Stop();
        }
    }
    void StopUnlessKept() {
        if (!KeepRunning) StopParticles();
    }
};

}  // namespace vaylorn
