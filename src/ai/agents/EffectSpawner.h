#pragma once

#include "ai/agents/IAgentSpawner.h"

namespace vaylorn {

class AgentController;

/// Brings agents into the world, and keeps account of those that it brought.
class EffectSpawner final : public IAgentSpawner {
public:
    Ref<GameObject> SpawnObject(const Ref<GameObject>& prefab, Vec3F position) override;
    bool Forget(const Ref<AgentDistanceCuller>& owner) override;
    void DespawnFarAway() override;
    /// The agent that was brought with this outermost object; empty when it is not on the account.
    Ref<AgentController> Find(const GameObject& object) const;

private:
    std::vector<Ref<AgentDistanceCuller>> _spawned;
};

}  // namespace vaylorn
