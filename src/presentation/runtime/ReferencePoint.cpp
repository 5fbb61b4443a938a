#include "presentation/runtime/ReferencePoint.h"

#include "engine/objects/World.h"

namespace vaylorn {

void ReferencePoint::Awake() {
    // One is enough to outlive its scene, which may be loaded again and again.
    static Ref<ReferencePoint> kept;
    if (kept) return;
    kept = *this;
    World::Get().KeepAcrossScenes(Object());
}

void ReferencePoint::Update() {
    if (Target) {
        Position = Target->WorldPosition();
    } else {
        FindTarget();
    }
}

void ReferencePoint::FindTarget() {
    if (Target) return;
    const Ref<GameObject> found = World::Get().FindObject(TargetName);
    if (found) Target = found->GetTransform();
}

}  // namespace vaylorn
