#pragma once

#include "ai/navigation/AiNavNode.h"
#include "engine/objects/Component.h"

namespace vaylorn {

class AgentMovementBase;
class AiZone;
class AiZoneGeometry;

/// The waypoints of one place in the world, and who moves among them. Zones tell which of them are near a
/// point: those of an `AiZoneGeometry` on the same object, made when there is none.
class AiNavigationGraph final : public Component {
public:
    FIELDS(Component, Nodes, EntryNodes)

    AiNavNodes Nodes = AiNavNodes::Empty();
    /// The waypoints through which agents come and go, by their places in the list.
    std::vector<int32_t> EntryNodes;
    std::vector<Ref<AgentMovementBase>> Agents;

    void RegisterAgent(AgentMovementBase& agent);
    void UnregisterAgent(AgentMovementBase& agent);
    void DespawnAllAgents();

    bool IsInsideZone(Vec3F point);
    /// The nearest waypoint of the zone around the point; empty when the place has none.
    Ref<AiNavNode> FindNodeInZone(Vec2F point);
    /// The nearest one in sight, searched for in ever larger zones; empty outside of all zones.
    Ref<AiNavNode> FindNearestNode(Vec2F point);
    /// Those under four points around the centre.
    std::vector<Ref<AiZone>> FindZonesAround(Vec3F centre, int32_t radius);
    /// The waypoints around both points, each once.
    AiRoute CollectNodesBetween(Vec3F a, Vec3F b, int32_t radius);

    void Awake() override;
    void Update() override;
    void OnDestroy() override;

private:
    Ref<AiZoneGeometry> _zones;
};

}  // namespace vaylorn
