#pragma once

#include "engine/objects/GameObject.h"
#include "presentation/runtime/MaintenanceRegistry.h"

namespace vaylorn {

class AgentController;
class IGameConfiguration;

/// The outermost part of an agent's prefab. Hides what is to be seen of the agent when it is far from the
/// reference point, and takes it out of the world when nobody needs it any more.
class AgentDistanceCuller final : public Component, public IMaintained {
public:
    FIELDS(Component, Visuals)

    std::vector<Ref<GameObject>> Visuals;

    void Awake() override;
    void Start() override;

    const Ref<AgentController>& Agent() const { return _agent; }
    void DespawnIfFar();
    /// Asks to be taken away at the next tidying, unless the agent has a target: false then.
    bool RequestWhenIdle();
    std::string MaintenanceName() const override { return Object().Name; }
    void Finish() override;

private:
    void Cull();
    float DistanceToReference() const;

    Service<IGameConfiguration> _configuration{this};
    Ref<AgentController> _agent;
    Subscription _checks;
};

}  // namespace vaylorn
