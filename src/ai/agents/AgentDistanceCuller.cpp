#include "ai/agents/AgentDistanceCuller.h"

#include "ai/agents/AgentController.h"
#include "chart/IGameConfiguration.h"
#include "presentation/runtime/ReferencePoint.h"

namespace vaylorn {

namespace {

constexpr float visibleDistance = 2000;
constexpr float secondsBetweenChecks = 0.25f;

}  // namespace

void AgentDistanceCuller::Awake() {
    _agent = GetInChildren<AgentController>(true);
    if (_agent) _agent->SetOwner(*this);
}

void AgentDistanceCuller::Start() {
    if (_agent && !Visuals.empty()) _checks = Repeat(0, secondsBetweenChecks, [this] { Cull(); });
}

void AgentDistanceCuller::Cull() {
    const bool isNear = DistanceToReference() <= visibleDistance;
    for (const Ref<GameObject>& visual : Visuals) {
        if (visual && visual->IsActiveSelf() != isNear) visual->SetActive(isNear);
    }
}

float AgentDistanceCuller::DistanceToReference() const {
    return Distance(_agent->GetTransform().WorldPosition().XY(), ReferencePoint::Position.XY());
}

void AgentDistanceCuller::DespawnIfFar() {
    if (_agent && DistanceToReference() > static_cast<float>(_configuration->AgentDespawnDistance)) Finish();
}

bool AgentDistanceCuller::RequestWhenIdle() {
    if (_agent->Target) return false;
    MaintenanceRegistry::Register(Ref<AgentDistanceCuller>(this));
    return true;
}

void AgentDistanceCuller::Finish() {
    if (_agent) _agent->Despawn();
}

}  // namespace vaylorn
