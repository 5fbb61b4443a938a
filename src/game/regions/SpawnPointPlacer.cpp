#include "game/regions/SpawnPointPlacer.h"

#include "engine/objects/World.h"

namespace vaylorn {

void SpawnPointPlacer::SpawnQueued() {
    for (const Vec3F position : std::exchange(Queue, {})) SpawnAt(position).GetTransform().SetParent(Parent);
}

GameObject& SpawnPointPlacer::SpawnAt(Vec3F position) const {
    GameObject& copy = World::Get().Instantiate(*Prefab);
    copy.GetTransform().SetWorldPosition(position);
    return copy;
}

}  // namespace vaylorn
