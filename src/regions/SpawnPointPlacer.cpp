#include "regions/SpawnPointPlacer.h"

#include "engine/objects/World.h"

namespace vaylorn {

void SpawnPointPlacer::SpawnQueued() {
    for (const SpawnRecord& record : std::exchange(Queue, {}))
        CopyAt(record.Position).GetTransform().SetParent(Parent);
}

Ref<GameObject> SpawnPointPlacer::SpawnAt(Vec3F position) const {
    if (Prefab->GetTransform().Position.X == 0) return nullptr;
    return CopyAt(position);
}

GameObject& SpawnPointPlacer::CopyAt(Vec3F position) const {
    GameObject& copy = World::Get().Instantiate(*Prefab);
    copy.GetTransform().SetWorldPosition(position);
    return copy;
}

}  // namespace vaylorn
