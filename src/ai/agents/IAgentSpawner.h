#pragma once

#include "engine/objects/GameObject.h"

namespace vaylorn {

class AgentDistanceCuller;

/// Brings agents into the world, and keeps account of those that it brought.
class IAgentSpawner {
public:
    virtual ~IAgentSpawner() = default;
    /// A copy of an agent's prefab. Gives the object that moves, which is somewhere in the copy.
    virtual Ref<GameObject> SpawnObject(const Ref<GameObject>& prefab, Vec3F position) = 0;
    /// Whether the agent was on the account; now it no longer is.
    virtual bool Forget(const Ref<AgentDistanceCuller>& owner) = 0;
    /// After the vessel has left a region.
    virtual void DespawnFarAway() = 0;
};

}  // namespace vaylorn
