#pragma once

#include "engine/render/ParticleSystem.h"
#include "presentation/audio/SoundPlayer.h"

namespace vaylorn {

/// A sound with a burst of particles, at its object or wherever it is needed. Either may be missing.
class SoundAndParticlesTrigger final : public Component {
public:
    FIELDS(Component, Sound, Particles)
    CALLS(Component, Play)

    Ref<SoundPlayer> Sound;
    Ref<ParticleSystem> Particles;

    /// At its parent.
    void Play();
    void PlayAt(Vec3F position);

    void Awake() override;

private:
    Ref<Transform> _home;
};

}  // namespace vaylorn
