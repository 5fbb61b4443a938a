#include "ai/navigation/AiNavigationGraph.h"

#include "ai/movement/AgentMovementBase.h"
#include "ai/navigation/AiZone.h"
#include "ai/navigation/ClearWays.h"
#include "engine/physics/Physics.h"
#include "engine/render/Gizmos.h"
#include "presentation/ObjectTags.h"

namespace vaylorn {

namespace {

constexpr int sightPasses = 5;
constexpr float gizmoSize = 200;

Ref<AiZone> WithNodes(Ref<AiZone> zone) {
    while (zone && zone->GetAllNodeIndices().empty()) zone = zone->Above();
    return zone;
}

/// The nearest of the nodes that pass the test; of two as near, the first.
template <class Test>
Ref<AiNavNode> FindNearest(const AiNavNodes& nodes, const std::vector<int32_t>& indices, Vec2F point,
                           Test test) {
    Ref<AiNavNode> nearest;
    float best = std::numeric_limits<float>::max();
    for (const int32_t index : indices) {
        AiNavNode& node = *nodes[static_cast<size_t>(index)];
        const float distance = Distance(node.GetCachedWorldPosition(), point);
        if (distance >= best || !test(node, distance)) continue;
        best = distance;
        nearest = node;
    }
    return nearest;
}

}  // namespace

Vec2F AiNavNode::GetCachedWorldPosition() {
    if (_place) return *_place;
    _place = LocalOffset.XY();
    if (Owner) {
        const Transform& transform = Owner->GetTransform();
        _place = _place->Rotated(transform.WorldAngle());
        if (const Ref<Transform> parent = transform.Parent()) *_place += parent->WorldPosition().XY();
    }
    return *_place;
}

Vec3F AiNavNode::RefreshPosition() {
    _place.reset();
    return GetCachedWorldPosition();
}

void AiNavigationGraph::RegisterAgent(AgentMovementBase& agent) { Agents.emplace_back(agent); }

void AiNavigationGraph::UnregisterAgent(AgentMovementBase& agent) {
    const auto found = std::find(Agents.begin(), Agents.end(), Ref<AgentMovementBase>(agent));
    if (found == Agents.end()) {
        return Log::Warning(agent.Object().Path() + " leaves " + Object().Path() + ", where it never was");
    }
    Agents.erase(found);
}

void AiNavigationGraph::DespawnAllAgents() {
    // Each one leaves the list while it goes.
    for (const Ref<AgentMovementBase>& agent : std::vector(Agents)) {
        if (agent) agent->Despawn();
    }
}

bool AiNavigationGraph::IsInsideZone(Vec3F point) { return bool(_zones->FindZoneAt(point)); }

Ref<AiNavNode> AiNavigationGraph::FindNodeInZone(Vec2F point) {
    Ref<AiZone> zone = _zones->FindZoneAt(point);
    if (!zone) zone = Get<AiZone>();
    zone = WithNodes(zone);
    if (!zone) return nullptr;
    return FindNearest(Nodes, zone->GetAllNodeIndices(), point, [](AiNavNode&, float) { return true; });
}

Ref<AiNavNode> AiNavigationGraph::FindNearestNode(Vec2F point) {
    Ref<AiZone> zone = WithNodes(_zones->FindZoneAt(point));
    if (!zone) return nullptr;
    const uint32_t obstacles = Physics::LayersNamed({tags::Obstacle});
    const auto isInSight = [&](AiNavNode& node, float distance) {
        return !Physics::Raycast(point, node.GetCachedWorldPosition() - point, distance, obstacles);
    };
    for (int pass = 0; pass < sightPasses; ++pass) {
        const Ref<AiNavNode> nearest = FindNearest(Nodes, zone->GetAllNodeIndices(), point, isInSight);
        if (nearest || zone->Depth == 0) return nearest;
        zone = zone->Above();
    }
    return nullptr;
}

std::vector<Ref<AiZone>> AiNavigationGraph::FindZonesAround(Vec3F centre, int32_t radius) {
    std::vector<Ref<AiZone>> zones;
    for (const float angle : {0.0f, 90.0f, 180.0f, 270.0f}) {
        const Vec2F point = centre.XY() + Vec2F::FromAngle(angle, static_cast<float>(radius));
        const Ref<AiZone> zone = _zones->FindZoneAt(point);
        if (zone && std::find(zones.begin(), zones.end(), zone) == zones.end()) zones.push_back(zone);
    }
    return zones;
}

AiRoute AiNavigationGraph::CollectNodesBetween(Vec3F a, Vec3F b, int32_t radius) {
    const AiRoute collected = AiRoute::Empty();
    std::vector<char> isSeen(Nodes.Count());
    for (const Vec3F centre : {a, b}) {
        for (Ref<AiZone> zone : FindZonesAround(centre, radius)) {
            for (int level = 0; level < 2 && zone->Depth > 0; ++level) zone = zone->Above();
            for (const int32_t index : zone->GetAllNodeIndices()) {
                const Shared<AiNavNode>& node = Nodes[static_cast<size_t>(index)];
                if (std::exchange(isSeen.at(static_cast<size_t>(index)), true)) continue;
                collected.Add(*node);
            }
        }
    }
    return collected;
}

void AiNavigationGraph::Awake() {
    _zones = Object().GetOrAdd<AiZoneGeometry>();
    // Copies of a prefab share its nodes until here.
    for (size_t i = 0; i < Nodes.Count(); ++i) {
        Nodes[i] = MakeShared<AiNavNode>(*Nodes[i]);
        Nodes[i]->Owner = this;
        Nodes[i]->Index = static_cast<int32_t>(i);
    }
    if (const Ref<Transform> place = GetTransform().Parent())
        ClearWays(Nodes, GetTransform(), *place).CloseOthers();
}

void AiNavigationGraph::Update() {
    if (!Gizmos::AreShown()) return;
    for (const Shared<AiNavNode>& node : Nodes) {
        const Vec3F place = node->RefreshPosition();
        const Colour colour = node->IsMarked ? Colour{1, 0, 0} : Colour{0, 1, 0};
        Gizmos::DrawBox(place, {gizmoSize, gizmoSize, 0}, colour);
        for (const int32_t neighbour : node->Neighbours) {
            Gizmos::DrawLine(place, Nodes[static_cast<size_t>(neighbour)]->GetCachedWorldPosition(),
                             {0, 0, 1});
        }
    }
}

void AiNavigationGraph::OnDestroy() {
    DespawnAllAgents();
    for (const Shared<AiNavNode>& node : Nodes) node->End();
}

}  // namespace vaylorn
