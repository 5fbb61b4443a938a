#pragma once

#include "engine/objects/GameObject.h"
#include "regions/SpawnRecords.h"

namespace vaylorn {

/// Puts copies of a prefab at places that a scene lists, all at once when it is told to.
class SpawnPointPlacer final : public Component {
public:
    FIELDS(Component, Prefab, Parent, Queue)
    CALLS(Component, SpawnQueued)

    Ref<GameObject> Prefab;
    Ref<Transform> Parent;
    /// Places in the world that have no copy yet.
    std::vector<SpawnRecord> Queue;

    void SpawnQueued();
    /// One more, outside of the parent. None while the prefab's own x is 0, which marks one that isn't ready.
    Ref<GameObject> SpawnAt(Vec3F position) const;

private:
    GameObject& CopyAt(Vec3F position) const;
};

}  // namespace vaylorn
