#pragma once

#include "chart/IGameConfiguration.h"
#include "state/IGameState.h"
#include "world/above/IEventScreen.h"
#include "world/vessel/IVesselProvider.h"

namespace vaylorn {

/// The end of the waters of the prologue: who goes farther from here gets an event that turns the vessel
/// back.
class RadiusTrigger final : public Component {
public:
    FIELDS(Component)

    void Update() override;

private:
    Service<IVesselProvider> _vessels{this};
    Service<IGameState> _gameState{this};
    Service<IEventScreen> _events{this};
    Service<IGameConfiguration> _configuration{this};
};

}  // namespace vaylorn
