#include "world/things/docks/DockParticleTrigger.h"

namespace vaylorn {

void DockParticleTrigger::OnTriggerEnter(Collider& other) {
    const bool isAgent = other.Object().Tag == tags::Agent && !_state->AreShipObjectsOff;
    if (_wasTriggered || (!IsVessel(other) && !isAgent)) return;
    _wasTriggered = true;
    for (const Ref<ParticleSystem>& particles : Particles) particles->Play();
}

void DockParticleTrigger::Reset() {
    _wasTriggered = false;
    for (const Ref<ParticleSystem>& particles : Particles) particles->Stop();
}

}  // namespace vaylorn
