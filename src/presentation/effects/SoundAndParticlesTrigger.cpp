#include "presentation/effects/SoundAndParticlesTrigger.h"

namespace vaylorn {

void SoundAndParticlesTrigger::Awake() {
    const Ref<Transform> parent = GetTransform().Parent();
    _home = parent ? parent : Ref<Transform>(GetTransform());
}

void SoundAndParticlesTrigger::Play() {
    if (_home) PlayAt(_home->WorldPosition());
}

void SoundAndParticlesTrigger::PlayAt(Vec3F position) {
    GetTransform().SetWorldPosition(position);
    if (Sound) Sound->PlayIfIntervalElapsed();
    if (Particles) Particles->Play();
}

}  // namespace vaylorn
