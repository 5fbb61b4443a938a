#include "presentation/runtime/StaggeredActivator.h"

#include "engine/objects/GameObject.h"

namespace vaylorn {

void StaggeredActivator::Activate() { RunRoutine(SwitchOn(*this), this, "switching objects on"); }

Routine StaggeredActivator::SwitchOn(Ref<StaggeredActivator> activator) {
    // Whoever waits must not wait for ever when the region goes first.
    struct Running {
        Running() { ActivationDone = false; }
        ~Running() { ActivationDone = true; }
    } const running;
    const std::vector<Ref<GameObject>> objects = activator->Objects;
    for (const Ref<GameObject>& object : objects) {
        if (!object || object->IsActive()) continue;
        object->SetActive(true);
        if (activator->_activatedCount++ < activator->PerFrame) continue;
        activator->_activatedCount = 0;
        co_yield NextFrame();
    }
}

void StaggeredActivator::Deactivate() {
    for (const Ref<GameObject>& object : Objects) {
        if (object) object->SetActive(false);
    }
}

}  // namespace vaylorn
