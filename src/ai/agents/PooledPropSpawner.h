#pragma once

#include "ai/agents/RouteSpawner.h"

namespace vaylorn {

/// Brings things that the vessel can find, where they have room.
class PooledPropSpawner final : public RouteSpawnerBase {
public:
    FIELDS(RouteSpawnerBase)

protected:
    bool CanSpawnAt(Vec3F position, const GameObject& entry) const override;
    Ref<GameObject> CreateAgent(const Ref<GameObject>& entry, Vec3F position) override;
    void Remove(GameObject& prop) override;
};

}  // namespace vaylorn
