#pragma once

#include "ai/agents/RouteSpawner.h"

namespace vaylorn {

/// Brings things that the vessel can find, where they have room.
class PooledPropSpawner final : public RouteSpawnerBase {
public:
    FIELDS(RouteSpawnerBase, TurnsAtRandom)

    /// Otherwise they stand as the spawner does.
    bool TurnsAtRandom = false;

protected:
    bool CanSpawnAt(Vec3F position, const GameObject& entry) const override;
    Ref<GameObject> CreateAgent(const Ref<GameObject>& entry, Vec3F position) override;
    void Remove(GameObject& prop) override;
};

}  // namespace vaylorn
