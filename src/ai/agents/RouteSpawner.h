#pragma once

#include "ai/agents/IRouteSpawner.h"
#include "ai/navigation/AiNavigationGraph.h"
#include "chart/libraries/SerializedRecords.h"

namespace vaylorn {

class IAgentSpawner;
class ICharacterProvider;
class IGameConfiguration;
class IRandomSource;
class ITickSource;
class IVesselProvider;

/// Agents that come together, when the character meets the requirements.
struct AgentGroup : Described {
    FIELDS(Described, Weight, Entries, Requirements, CleanUp, Priority)
    int32_t Weight = 1;
    /// Prefabs.
    std::vector<Ref<GameObject>> Entries;
    std::vector<SerializedQualityRequirement> Requirements;
    /// They leave when the requirements are no longer met and nobody is near.
    bool CleanUp = false;
    /// Goes before all groups that have none.
    bool Priority = false;
};

/// Populates the waypoints on its object: now and then, when all that came before are gone, a group comes.
/// One waypoint is tried in a frame, and one spawner is at work at a time.
class RouteSpawnerBase : public Component, public IRouteSpawner {
public:
    FIELDS(Component, TickInterval, SpawnChancePercent, AgentGroups)

    /// -1 for the usual one.
    int32_t TickInterval = -1;
    int32_t SpawnChancePercent = 100;
    std::vector<AgentGroup> AgentGroups;

    /// One is at work.
    static inline bool SpawnInProgress = false;

    void Initialize() override { TrySpawn(false); }
    void TrySpawn(bool force) override;
    /// Takes away all that it has brought, near or far, and begins anew.
    void ReleaseAll();
    void OnEnable() override;
    void OnDisable() override;

protected:
    /// Out of the player's sight, and with some room.
    virtual bool CanSpawnAt(Vec3F position, const GameObject& entry) const;
    static bool IsFree(Vec3F position, float radius);
    virtual Ref<GameObject> CreateAgent(const Ref<GameObject>& entry, Vec3F position) = 0;
    virtual void Remove(GameObject& agent) = 0;

    IRandomSource& Random() const { return *_random; }

private:
    const AgentGroup* PickGroup() const;
    bool IsWanted(const AgentGroup& group) const;
    Routine SpawnGroup(AgentGroup group);
    void CheckDespawn(const AgentGroup& group);
    void RemoveDestroyed();

    Service<IRandomSource> _random{this};
    Service<ITickSource> _ticks{this};
    Service<ICharacterProvider> _characters{this};
    Service<IGameConfiguration> _configuration{this};
    Service<IVesselProvider> _vessels{this};

    std::vector<Ref<GameObject>> _spawned;
    /// Has tried since the last tick.
    bool _isBusy = false;
    Subscription _tickSubscription;
    Subscription _cleanUp;
    RoutineHandle _work;
};

/// Brings agents.
class RouteSpawner final : public RouteSpawnerBase {
public:
    FIELDS(RouteSpawnerBase)

protected:
    Ref<GameObject> CreateAgent(const Ref<GameObject>& entry, Vec3F position) override;
    void Remove(GameObject& agent) override;

private:
    Service<IAgentSpawner> _agents{this};
};

}  // namespace vaylorn
