#pragma once

#include "chart/libraries/SerializedRecords.h"
#include "engine/objects/GameObject.h"
#include "narrative/above/ICharacterProvider.h"
#include "state/IGameState.h"
#include "world/above/IActivationGate.h"
#include "world/above/IChartPresenter.h"

namespace vaylorn {

/// How the chart marks an object from now on.
struct AgentSpawnEntry : Described {
    FIELDS(Described, Object, State)
    Ref<InteractableBase> Object;
    int32_t State = 0;
};

/// Objects that depend on who comes by.
struct ActivationGroup : Described {
    FIELDS(Described, Requirements, Activate, Deactivate, Marks)
    std::vector<SerializedQualityRequirement> Requirements;
    std::vector<Ref<GameObject>> Activate;
    std::vector<Ref<GameObject>> Deactivate;
    std::vector<AgentSpawnEntry> Marks;
};

/// Switches objects of a scene on and off by the qualities of the current character, group after group:
/// when the scene starts, and whenever a screen opens or closes, since a story may have changed them.
class ConditionalActivator final : public Component {
public:
    FIELDS(Component, StopAtFirst, Groups)

    /// After the first group whose requirements are met, no other one is looked at.
    bool StopAtFirst = false;
    std::vector<ActivationGroup> Groups;

    void Start() override;
    void Apply();

private:
    Service<IActivationGate> _gate{this};
    Service<ICharacterProvider> _characters{this};
    Service<IChartPresenter> _chart{this};
    Service<IGameState> _state{this};
};

}  // namespace vaylorn
