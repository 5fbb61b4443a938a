#include "world/things/RadiusTrigger.h"

#include "chart/libraries/FixedIdTables.h"

namespace vaylorn {

void RadiusTrigger::Update() {
    if (_gameState->IsScreenTransitionRunning || _gameState->IsVesselObjectAttached) return;
    const Ref<Transform> vessel = _vessels->VesselTransform();
    if (!vessel || _gameState->IsScreenOpen) return;
    const float distance = Distance(vessel->WorldPosition().XY(), GetTransform().WorldPosition().XY());
    if (distance > _configuration->BoundaryRadius) _events->Interrupt(FixedStorylets::Boundary);
}

}  // namespace vaylorn
