#include "world/things/TriggerZone.h"

#include "ai/agents/IRouteSpawner.h"
#include "ai/navigation/AiNavigationGraph.h"
#include "engine/render/Gizmos.h"
#include "presentation/runtime/DebugGizmos.h"
#include "presentation/runtime/StaggeredActivator.h"
#include "world/things/VesselContact.h"
#include "world/things/messages/WorldTextPopup.h"

namespace vaylorn {

namespace {

constexpr float usualTerrorDuration = 30;
constexpr float gizmoSize = 100;
constexpr Colour zoneColour = {0.2f, 0.8f, 0.9f, 0.4f};

}  // namespace

void TriggerZone::Start() { _terrorTimer = TerrorDuration == 0 ? usualTerrorDuration : TerrorDuration; }

void TriggerZone::InitialiseSpawners() {
    for (const Ref<IRouteSpawner>& spawner : Object().GetAll<IRouteSpawner>()) spawner->Initialize();
}

void TriggerZone::Register(bool force) {
    const std::vector<Ref<IRouteSpawner>> spawners = Object().GetAll<IRouteSpawner>();
    if (!spawners.empty()) spawners.back()->TrySpawn(force);
}

void TriggerZone::OnTriggerEnter(Collider& other) {
    if (!IsVessel(other)) return;
    _vessel = other.GetInParents<IPlayerVessel>();
    TellVessel(false);
    StartRoutine(ShowEntranceMessage());
}

void TriggerZone::OnTriggerExit(Collider& other) {
    if (IsVessel(other)) LetGo();
}

void TriggerZone::LetGo() {
    TellVessel(true);
    _vessel = nullptr;
}

void TriggerZone::Update() {
    if (Gizmos::AreShown()) MarkNodes();
    const bool runsOut = TerrorMode == ZoneTerror::Falling || TerrorMode == ZoneTerror::Rising;
    if (!runsOut || !_vessel || _terrorTimer <= 0) return;
    _terrorTimer = std::max(_terrorTimer - Time::Delta(), 0.0f);
    if (_terrorTimer == 0) TellVessel(false);
}

void TriggerZone::MarkNodes() const {
    const Ref<AiNavigationGraph> place = GetInParents<AiNavigationGraph>();
    const Ref<Collider> area = Get<Collider>();
    if (!place || !area) return;
    for (const Shared<AiNavNode>& node : place->Nodes) {
        const Vec2F point = node->GetCachedWorldPosition();
        if (area->OverlapsPoint(point)) DebugGizmos::DrawSquare(point, gizmoSize, zoneColour);
    }
}

void TriggerZone::TellVessel(bool isLeaving) const {
    if (_vessel) _vessel->SetTerrorState(static_cast<int32_t>(TerrorMode), _terrorTimer, isLeaving);
}

Routine TriggerZone::ShowEntranceMessage() {
    co_yield NextFrame();
    // Whom a gate takes away is gone before it lets go of them.
    co_yield Until{[this] { return StaggeredActivator::ActivationDone && !_state->IsVesselObjectAttached; }};
    const Shared<CharacterEquipmentModel> character = _characters->Current();
    // One at a time.
    const bool isStillShown = _shownMessage && _shownMessage->IsActiveAndEnabled();
    if (isStillShown || !character) co_return;
    const MessagePick pick = GameUtilities::PickEntryByKey(EntranceMessages, *_random, *character);
    _shownMessage = _messages->Show(pick.Lines, pick.IsDated);
    if (!_shownMessage) co_return;
    _shownMessage->WhenFinished([zone = Ref<TriggerZone>(*this)] {
        if (zone) zone->_shownMessage = nullptr;
    });
}

}  // namespace vaylorn
