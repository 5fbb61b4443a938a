#pragma once

#include "chart/libraries/SerializedRecords.h"
#include "engine/objects/GameObject.h"
#include "game/regions/IActivationGate.h"
#include "ui/chart/IChartPresenter.h"
#include "world/captain/ICharacterProvider.h"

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

/// Switches objects of a scene on and off by the qualities of the current character, group after group.
class ConditionalActivator final : public Component {
public:
    FIELDS(Component, StopAtFirst, Groups)

    /// After the first group whose requirements are met, no other one is looked at.
    bool StopAtFirst = false;
    std::vector<ActivationGroup> Groups;

    void Construct(IActivationGate& gate, ICharacterProvider& characters, IChartPresenter& chart) {
        _gate = &gate;
        _characters = &characters;
        _chart = &chart;
    }
    void Start() override { Apply(); }
    void Apply();

private:
    IActivationGate* _gate = nullptr;
    ICharacterProvider* _characters = nullptr;
    IChartPresenter* _chart = nullptr;
};

}  // namespace vaylorn
