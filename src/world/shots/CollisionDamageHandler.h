#pragma once

#include "chart/IGameConfiguration.h"
#include "engine/physics/Collider.h"
#include "narrative/above/ICharacterProvider.h"
#include "presentation/effects/SoundAndParticlesTrigger.h"
#include "rules/KnownQualities.h"
#include "state/IGameState.h"
#include "world/vessel/IVesselProvider.h"

namespace vaylorn {

/// Makes its object harmless to run into while the switch is on.
class ImpactIgnoreMarker final : public Component {
public:
    FIELDS(Component, IsOn)
    bool IsOn = false;
};

/// What it costs the player's vessel to run into something: that depends on what the thing is made of, and on
/// how fast the vessel goes. On other bodies a bump is only heard and seen.
class CollisionDamageHandler final : public Component {
public:
    FIELDS(Component, ImpactEffect)

    Ref<SoundAndParticlesTrigger> ImpactEffect;

    void OnCollisionEnter(const Collision& collision) override;

private:
    /// False when the vessel goes too slowly to be hurt.
    bool HurtVessel(const std::string& material);

    Service<IVesselProvider> _vessels{this};
    Service<IGameState> _gameState{this};
    Service<ICharacterProvider> _characters{this};
    Service<IKnownQualities> _known{this};
    Service<IGameConfiguration> _configuration{this};
    /// Earlier bumps don't count.
    double _readyAt = 0;
};

}  // namespace vaylorn
