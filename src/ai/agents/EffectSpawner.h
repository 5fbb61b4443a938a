#pragma once

#include "ai/agents/IAgentSpawner.h"

namespace vaylorn {

/// Brings agents into the world, and keeps account of those that it brought.
class EffectSpawner final : public IAgentSpawner {
public:
    Ref<GameObject> SpawnObject(const Ref<GameObject>& prefab, Vec3F position) override;
    bool Forget(const Ref<AgentDistanceCuller>& owner) override;
    void DespawnFarAway() override;

private:
    std::vector<Ref<AgentDistanceCuller>> _spawned;
};

}  // namespace vaylorn
