#pragma once

#include "engine/render/ParticleSystem.h"
#include "state/IGameState.h"
#include "world/things/VesselContact.h"

namespace vaylorn {

/// A dock greets whoever arrives: with smoke, sparks, or gulls.
class DockParticleTrigger final : public Component {
public:
    FIELDS(Component, Particles)
    CALLS(Component, Reset)

    /// With all that is below them.
    std::vector<Ref<ParticleSystem>> Particles;

    /// Ready for the next one.
    void Reset();
    void OnTriggerEnter(Collider& other) override;

private:
    Service<IGameState> _state{this};
    bool _wasTriggered = false;
};

}  // namespace vaylorn
