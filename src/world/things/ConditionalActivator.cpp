#include "world/things/ConditionalActivator.h"

namespace vaylorn {

namespace {

void SetActive(const std::vector<Ref<GameObject>>& objects, bool isActive) {
    for (const Ref<GameObject>& object : objects) {
        if (object) object->SetActive(isActive);
    }
}

}  // namespace

void ConditionalActivator::Start() {
    _state->IsScreenOpen.Subscribe(*this, [this] { Apply(); });
}

void ConditionalActivator::Apply() {
    if (!_gate->IsOpen()) return;
    const Shared<CharacterEquipmentModel> character = _characters->Current();
    if (!character) return;
    for (const ActivationGroup& group : Groups) {
        if (!AreMet(group.Requirements, *character)) continue;
        SetActive(group.Activate, true);
        SetActive(group.Deactivate, false);
        for (const AgentSpawnEntry& mark : group.Marks) {
            if (mark.Object) _chart->SetMarkerState(mark.Object, mark.State);
        }
        if (StopAtFirst) return;
    }
}

}  // namespace vaylorn
