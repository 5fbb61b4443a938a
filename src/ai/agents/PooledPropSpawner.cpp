#include "ai/agents/PooledPropSpawner.h"

#include "engine/objects/World.h"
#include "engine/physics/Physics.h"
#include "world/things/Discovery.h"

namespace vaylorn {

bool PooledPropSpawner::CanSpawnAt(Vec3F position, const GameObject& entry) const {
    const Ref<CircleCollider> room = entry.Get<CircleCollider>();
    return room && entry.Get<Discovery>() && RouteSpawnerBase::CanSpawnAt(position, entry) &&
           IsFree(position, room->Radius);
}

Ref<GameObject> PooledPropSpawner::CreateAgent(const Ref<GameObject>& entry, Vec3F position) {
    GameObject& prop = World::Get().Instantiate(*entry);
    Transform& transform = prop.GetTransform();
    transform.SetWorldPosition(position);
    const Ref<Discovery> discovery = prop.Get<Discovery>();
    transform.SetWorldAngle(discovery->TurnsAtRandom ? Random().Value() * 360
                                                     : transform.Angle + GetTransform().WorldAngle());
    discovery->Setup(-1);
    return prop;
}

void PooledPropSpawner::Remove(GameObject& prop) { prop.Get<Discovery>()->Despawn(); }

}  // namespace vaylorn
