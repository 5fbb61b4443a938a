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

    void Construct(IVesselProvider& vessels, IGameState& gameState, ICharacterProvider& characters,
                   IKnownQualities& known, IGameConfiguration& configuration);
    void OnCollisionEnter(const Collision& collision) override;

private:
    /// False when the vessel goes too slowly to be hurt.
    bool HurtVessel(const std::string& material);

    IVesselProvider* _vessels = nullptr;
    IGameState* _gameState = nullptr;
    ICharacterProvider* _characters = nullptr;
    IKnownQualities* _known = nullptr;
    IGameConfiguration* _configuration = nullptr;
    /// Earlier bumps don't count.
    double _readyAt = 0;
};

}  // namespace vaylorn
