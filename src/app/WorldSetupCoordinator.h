#pragma once

#include "app/WorldServices.h"
#include "chart/IGameConfiguration.h"
#include "rules/KnownQualities.h"
#include "world/captain/ICharacterProvider.h"
#include "world/vessel/IVesselProvider.h"

namespace vaylorn {

/// Runs one scene of a region on its own, for those who write it: `--scene Port`. The captain there lacks
/// nothing.
class WorldSetupCoordinator final : public Tracked {
public:
    WorldSetupCoordinator(ICharacterProvider& characters, IVesselProvider& vessels, IKnownQualities& known,
                          IGameConfiguration& configuration, IGameState& state, WorldServices& world)
        : _characters(characters),
          _vessels(vessels),
          _known(known),
          _configuration(configuration),
          _state(state),
          _world(world) {}

    void Setup(const std::string& scene);

private:
    void CreateCaptain();
    void BeginWorld(Scene& scene);

    ICharacterProvider& _characters;
    IVesselProvider& _vessels;
    IKnownQualities& _known;
    IGameConfiguration& _configuration;
    IGameState& _state;
    WorldServices& _world;
    Subscription _arrival;
};

}  // namespace vaylorn
