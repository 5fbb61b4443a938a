#include "ai/agents/RouteSpawner.h"

#include "ai/agents/AgentController.h"
#include "ai/agents/IAgentSpawner.h"
#include "chart/IGameConfiguration.h"
#include "engine/base/Scratch.h"
#include "narrative/above/ICharacterProvider.h"
#include "world/TickSource.h"
#include "world/vessel/IVesselProvider.h"

namespace vaylorn {

namespace {

/// Nothing solid is nearer to where something comes.
constexpr float leastRoom = 100;
constexpr size_t ticksBetweenCleanUps = 60;

float Fraction(int32_t percent) { return static_cast<float>(percent) / 100; }

/// Lets the next spawner work, however this one's work ends.
struct Turn {
    Turn() { RouteSpawnerBase::SpawnInProgress = true; }
    Turn(const Turn&) = delete;
    Turn& operator=(const Turn&) = delete;
    ~Turn() { RouteSpawnerBase::SpawnInProgress = false; }
};

}  // namespace

void RouteSpawnerBase::OnEnable() {
    const int32_t interval = TickInterval == -1 ? _configuration->SpawnAttemptTicks : TickInterval;
    _tickSubscription = _ticks->EveryNthTick(static_cast<size_t>(std::max(interval, 0))).Subscribe([this] {
        _isBusy = false;
        TrySpawn(false);
    });
}

void RouteSpawnerBase::OnDisable() {
    _tickSubscription.Dispose();
    _isBusy = false;
}

void RouteSpawnerBase::TrySpawn(bool force) {
    if ((_isBusy && !force) || !Get<AiNavigationGraph>()) return;
    _isBusy = true;
    RemoveDestroyed();
    if (!_spawned.empty() || _work.IsRunning()) return;
    const float roll = Fraction(_random->Percent());
    if (Fraction(SpawnChancePercent) * Fraction(_configuration->SpawnPercent) < roll) return;
    if (const AgentGroup* group = PickGroup()) {
        // One that was off stays on, or nobody would come after these.
        Object().SetActive(true);
        _work = RunRoutine(SpawnGroup(*group), this, "the agents of " + Object().Path());
    }
}

const AgentGroup* RouteSpawnerBase::PickGroup() const {
    Scratch<std::pair<int32_t, const AgentGroup*>> wanted;
    for (const AgentGroup& group : AgentGroups) {
        if (IsWanted(group)) wanted.emplace_back(group.Weight, &group);
    }
    const auto hasPriority = [](const auto& item) { return item.second->Priority; };
    if (std::any_of(wanted.begin(), wanted.end(), hasPriority))
        std::erase_if(wanted, std::not_fn(hasPriority));
    return _random->PickWeighted(wanted).value_or(nullptr);
}

bool RouteSpawnerBase::IsWanted(const AgentGroup& group) const {
    const Shared<CharacterEquipmentModel> character = _characters->Current();
    return character && AreMet(group.Requirements, *character);
}

bool RouteSpawnerBase::CanSpawnAt(Vec3F position, const GameObject&) const {
    const Ref<Transform> vessel = _vessels->VesselTransform();
    const auto outOfSight = static_cast<float>(_configuration->AgentDespawnDistance);
    return vessel && Distance(vessel->WorldPosition(), position) > outOfSight && IsFree(position, leastRoom);
}

bool RouteSpawnerBase::IsFree(Vec3F position, float radius) {
    const Physics::TriggerScope solidOnly(false);
    return Physics::OverlapCircle(position.XY(), radius).empty();
}

Routine RouteSpawnerBase::SpawnGroup(AgentGroup group) {
    // It was for the group before, of which nobody is left.
    _cleanUp.Dispose();
    co_yield NextFrame();
    co_yield Until{[] { return !SpawnInProgress; }};
    const Turn turn;
    const auto nodes = _random->Shuffle(Get<AiNavigationGraph>()->Nodes.Items());
    auto node = nodes.begin();
    size_t missing = 0;
    for (const Ref<GameObject>& entry : group.Entries) {
        bool isPlaced = false;
        for (int attempt = 0; attempt < _configuration->SpawnAttempts; ++attempt) {
            if (isPlaced || node == nodes.end()) break;
            const Vec3F position = (*node++)->GetCachedWorldPosition();
            isPlaced = CanSpawnAt(position, *entry);
            if (isPlaced) _spawned.push_back(CreateAgent(entry, position));
            co_yield NextFrame();
        }
        if (!isPlaced) {
            ++missing;
            Log::Info(Object().Path() + " had no room for " + entry->Name);
        }
        co_yield NextFrame();
    }
    if (missing > 0) {
        Log::Info(Object().Path() + " had no room for " + std::to_string(missing) + " of " +
                  std::to_string(group.Entries.size()) + " agents");
    }
    if (!group.CleanUp) co_return;
    _cleanUp = _ticks->EveryNthTick(ticksBetweenCleanUps).Subscribe([this, group] { CheckDespawn(group); });
}

void RouteSpawnerBase::CheckDespawn(const AgentGroup& group) {
    if (!_characters->Current() || IsWanted(group)) return;
    RemoveDestroyed();
    const Ref<Transform> vessel = _vessels->VesselTransform();
    const auto isNearVessel = [&](const Ref<GameObject>& agent) {
        return vessel && Distance(agent->GetTransform().WorldPosition().XY(), vessel->WorldPosition().XY()) <
                             _configuration->WrathForgetDistance;
    };
    if (std::any_of(_spawned.begin(), _spawned.end(), isNearVessel)) return;
    for (const Ref<GameObject>& agent : std::exchange(_spawned, {})) Remove(*agent);
    _cleanUp.Dispose();
}

void RouteSpawnerBase::ReleaseAll() {
    _work.Stop();
    _cleanUp.Dispose();
    _isBusy = false;
    for (const Ref<GameObject>& spawned : std::exchange(_spawned, {})) {
        if (spawned) Remove(*spawned);
    }
}

void RouteSpawnerBase::RemoveDestroyed() {
    std::erase_if(_spawned, [](const Ref<GameObject>& agent) { return !agent; });
}

Ref<GameObject> RouteSpawner::CreateAgent(const Ref<GameObject>& entry, Vec3F position) {
    return _agents->SpawnObject(entry, position);
}

void RouteSpawner::Remove(GameObject& agent) { agent.Get<AgentController>()->Despawn(); }

}  // namespace vaylorn
