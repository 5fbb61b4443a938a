#pragma once

#include "ai/navigation/AiLocationRegistry.h"
#include "app/WorldServices.h"
#include "chart/IGameConfiguration.h"
#include "narrative/above/ICharacterProvider.h"
#include "presentation/audio/ISoundCueService.h"
#include "rules/KnownQualities.h"
#include "world/vessel/IVesselProvider.h"

namespace vaylorn {

/// Runs one scene of a region on its own, for those who write it: `--scene Port`. The captain there lacks
/// nothing.
class WorldSetupCoordinator final : public Tracked {
public:
    WorldSetupCoordinator(ICharacterProvider& characters, IVesselProvider& vessels, IKnownQualities& known,
                          IGameConfiguration& configuration, IGameState& state, WorldServices& world,
                          AiLocationRegistry& locations, ISoundCueService& sounds)
        : _characters(characters),
          _vessels(vessels),
          _known(known),
          _configuration(configuration),
          _state(state),
          _world(world),
          _locations(locations),
          _sounds(sounds) {}

    void Setup(const std::string& scene);

private:
    void CreateCaptain();
    void BeginWorld(Scene& scene);
    /// Makes the scene the place in the middle of the first chart.
    void PutOnChart(SceneMarker& marker);

    ICharacterProvider& _characters;
    IVesselProvider& _vessels;
    IKnownQualities& _known;
    IGameConfiguration& _configuration;
    IGameState& _state;
    WorldServices& _world;
    AiLocationRegistry& _locations;
    ISoundCueService& _sounds;
    Subscription _arrival;
};

}  // namespace vaylorn
