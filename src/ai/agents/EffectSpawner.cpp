#include "ai/agents/EffectSpawner.h"

#include "ai/agents/AgentController.h"
#include "ai/agents/AgentDistanceCuller.h"
#include "engine/objects/World.h"

namespace vaylorn {

Ref<GameObject> EffectSpawner::SpawnObject(const Ref<GameObject>& prefab, Vec3F position) {
    GameObject& spawned = World::Get().Instantiate(*prefab);
    const Ref<AgentDistanceCuller> owner = spawned.Get<AgentDistanceCuller>();
    const Ref<AgentController> agent = owner ? owner->Agent() : nullptr;
    if (!agent) {
        World::Get().Destroy(spawned);
        throw DataError(prefab->Path() + " is no agent");
    }
    agent->GetTransform().SetWorldPosition(position);
    agent->HomePosition = position;
    std::erase_if(_spawned, [](const Ref<AgentDistanceCuller>& other) { return !other; });
    _spawned.push_back(owner);
    return agent->Object();
}

bool EffectSpawner::Forget(const Ref<AgentDistanceCuller>& owner) { return std::erase(_spawned, owner) > 0; }

Ref<AgentController> EffectSpawner::Find(const GameObject& object) const {
    const Ref<AgentDistanceCuller> owner = object.Get<AgentDistanceCuller>();
    return owner && std::ranges::count(_spawned, owner) > 0 ? owner->Agent() : nullptr;
}

void EffectSpawner::DespawnFarAway() {
    for (const Ref<AgentDistanceCuller>& owner : std::vector(_spawned)) {
        if (owner) owner->DespawnIfFar();
    }
    std::erase_if(_spawned, [](const Ref<AgentDistanceCuller>& owner) { return !owner; });
}

}  // namespace vaylorn
