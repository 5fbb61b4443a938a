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

    void Construct(IVesselProvider& vessels, IGameState& gameState, IEventScreen& events,
                   IGameConfiguration& configuration) {
        _vessels = &vessels;
        _gameState = &gameState;
        _events = &events;
        _configuration = &configuration;
    }
    void Update() override;

private:
    IVesselProvider* _vessels = nullptr;
    IGameState* _gameState = nullptr;
    IEventScreen* _events = nullptr;
    IGameConfiguration* _configuration = nullptr;
};

}  // namespace vaylorn
