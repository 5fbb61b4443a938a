#pragma once

#include "engine/render/ParticleSystem.h"
#include "presentation/audio/SoundPlayer.h"

namespace vaylorn {

/// Lets it be heard when new particles appear.
class ParticleSoundLink final : public Component {
public:
    FIELDS(Component, Sound, Particles)

    Ref<SoundPlayer> Sound;
    Ref<ParticleSystem> Particles;

    void Update() override {
        const size_t count = Particles ? Particles->LiveCount() : 0;
        const bool hasRisen = count > std::exchange(_lastCount, count);
        if (hasRisen && Sound && Particles->IsEmitting()) Sound->PlayIfIntervalElapsed();
    }

private:
    size_t _lastCount = 0;
};

}  // namespace vaylorn
