#include "ai/navigation/AiLocationRegistry.h"

#include "chart/IRegionDataLookup.h"
#include "engine/reactive/RxHelpers.h"
#include "narrative/above/ICharacterProvider.h"
#include "state/IGameState.h"
#include "world/things/SceneMarker.h"
#include "world/things/TriggerZone.h"

namespace vaylorn {

namespace {

/// Squared: a route is still good when its ends have moved no more than that.
constexpr float routeTolerance = 0.01f;

Ref<AiNavigationGraph> GraphOf(const ChartEntryInfo& entry) {
    return entry.SpawnedContent ? entry.SpawnedContent->Waypoints : nullptr;
}

}  // namespace

void AiLocationRegistry::Initialise() {
    if (!_subscriptions.IsEmpty()) return;
    _subscriptions.Add(RxHelpers::WhereSelect(
        _state.IsSceneTransitionActive, [this] { Clear(); }, true));
}

void AiLocationRegistry::RegisterLocation(ChartEntryInfo& entry) {
    if (!_entries.insert(entry).second) return;
    const Ref<AiNavigationGraph> location = GraphOf(entry);
    if (!location) return Log::Warning(entry.ItemName + " has no waypoints for agents");

    const Shared<AiNavNode> node = MakeShared<AiNavNode>();
    node->LocalOffset = location->GetTransform().WorldPosition();
    node->Index = static_cast<int32_t>(_locationNodes.Count());
    _locations.Add(location, *node);
    _locationNodes.Add(node);
    LinkNeighbours(*entry.Cell, *node);

    if (_cellAnchors.Contains(entry.Cell)) {
        Log::Warning(entry.ItemName + " lies in a cell that belongs to another place");
    } else {
        _cellAnchors.Add(entry.Cell, location);
    }
    for (const Ref<TriggerZone>& zone : entry.SpawnedContent->Zones) {
        if (zone) {
            zone->Register(false);
        } else {
            Log::Warning("An area is missing in " + entry.ItemName);
        }
    }
}

void AiLocationRegistry::LinkNeighbours(ChartCell& cell, AiNavNode& node) {
    const Ref<RegionData> region = _regions.GetRegionData(*cell.Chart);
    if (!region) return;
    const auto isBeside = [&](const ChartCell& a, const ChartCell& b) {
        const std::vector<ChartCellAddress> around = ChartGeometry::GetNeighbourCells(a.Address, *region);
        return std::find(around.begin(), around.end(), b.Address) != around.end();
    };
    for (const auto& [other, location] : _cellAnchors) {
        // Cells don't count those outwards of them as their neighbours.
        if (other->Chart != cell.Chart || (!isBeside(cell, *other) && !isBeside(*other, cell))) continue;
        AiNavNode& neighbour = *_locations.At(location);
        node.Neighbours.push_back(neighbour.Index);
        neighbour.Neighbours.push_back(node.Index);
    }
}

void AiLocationRegistry::Clear() {
    _locations.Clear();
    _entries.clear();
    _cellAnchors.Clear();
}

Ref<AiNavigationGraph> AiLocationRegistry::FindLocationAt(Vec2F position) {
    Ref<AiNavigationGraph> found;
    float best = std::numeric_limits<float>::max();
    for (const auto& [location, node] : _locations) {
        if (!location || !location->IsInsideZone(position)) continue;
        const Ref<AiNavNode> nearest = location->FindNodeInZone(position);
        if (!nearest) continue;
        const float distance = SquaredDistance(position, nearest->GetCachedWorldPosition());
        if (distance >= best) continue;
        best = distance;
        found = location;
    }
    return found ? found : FindLocationOfCell(position);
}

Ref<AiNavigationGraph> AiLocationRegistry::FindLocationOfCell(Vec2F position) {
    const Shared<CharacterEquipmentModel> character = _characters.Current();
    const Shared<RegionChart> chart = character ? character->ChartSet->FindChart() : nullptr;
    const Ref<RegionData> region =
        chart && !_cellAnchors.IsEmpty() ? _regions.GetRegionData(*chart) : nullptr;
    if (!region) return nullptr;
    const auto* location = _cellAnchors.Find(chart->CellAt(ChartGeometry::GetCellAt(position, *region)));
    return location && *location ? *location : nullptr;
}

Ref<AiNavNode> AiLocationRegistry::GetLocationNode(const Ref<AiNavigationGraph>& location) const {
    const Ref<AiNavNode>* const node = _locations.Find(location);
    return node ? *node : nullptr;
}

std::vector<Ref<AiNavNode>> AiLocationRegistry::GetLocations() const {
    std::vector<Ref<AiNavNode>> nodes;
    for (const auto& [location, node] : _locations) nodes.push_back(node);
    return nodes;
}

Ref<AiNavigationGraph> AiLocationRegistry::FindAnchorOf(const Ref<AiNavNode>& locationNode) const {
    for (const auto& [location, node] : _locations) {
        if (node == locationNode) return location;
    }
    return nullptr;
}

Scratch<Ref<AgentMovementBase>> AiLocationRegistry::GetAgents(const Ref<AiNavigationGraph>& first) const {
    Scratch<Ref<AgentMovementBase>> agents;
    if (first) std::ranges::copy(first->Agents, std::back_inserter(agents));
    for (const auto& [location, node] : _locations) {
        if (location && location != first) std::ranges::copy(location->Agents, std::back_inserter(agents));
    }
    return agents;
}

AiRoute AiLocationRegistry::GetLocationRoute(const Ref<AiNavigationGraph>& from,
                                             const Ref<AiNavigationGraph>& to) const {
    return AiRoutePlanner::FindPath(_locationNodes, _locations.At(from), _locations.At(to));
}

Ref<AiNavNode> AiLocationRegistry::NearestEntry(Vec3F position, AiNavigationGraph& location) {
    Ref<AiNavNode> nearest;
    float best = std::numeric_limits<float>::max();
    for (const int32_t index : location.EntryNodes) {
        AiNavNode& entry = *location.Nodes[static_cast<size_t>(index)];
        const float distance = Distance(entry.GetCachedWorldPosition(), position.XY());
        if (distance >= best) continue;
        best = distance;
        nearest = entry;
    }
    return nearest;
}

Ref<AiNavNode> AiLocationRegistry::FindExit(const Ref<AiNavNode>& from, const Ref<AiNavNode>& to) {
    if (!from || !to) return nullptr;
    return from->Owner == to->Owner ? to : NearestEntry(from->GetCachedWorldPosition(), *from->Owner);
}

AiRoute AiLocationRegistry::GetExitRoute(const Ref<AiNavNode>& from, const Ref<AiNavNode>& to) {
    return RouteBetween(from, FindExit(from, to), _exit);
}

Routine AiLocationRegistry::GetExitRouteRoutine(Ref<AiNavNode> from, Ref<AiNavNode> to,
                                                AiRoutePlanner::Callback callback) {
    const Ref<AiNavNode> goal = FindExit(from, to);
    if (!goal) {
        callback(nullptr);
        co_return;
    }
    co_yield AiRoutePlanner::PathBetweenPositionsRoutine(from->GetCachedWorldPosition(),
                                                         goal->GetCachedWorldPosition(), from->Owner->Nodes,
                                                         std::move(callback));
}

AiRoute AiLocationRegistry::GetArrivalRoute(const Ref<AiNavNode>& from, const Ref<AiNavNode>& to) {
    // Entries of a place are ways in as well as out.
    return RouteBetween(FindExit(to, from), to, _arrival);
}

AiRoute AiLocationRegistry::RouteBetween(const Ref<AiNavNode>& from, const Ref<AiNavNode>& to,
                                         KnownRoute& known) {
    if (!from || !to) return nullptr;
    const Vec2F start = from->GetCachedWorldPosition();
    const Vec2F end = to->GetCachedWorldPosition();
    const bool isKnown = known.Route && known.Location == from->Owner &&
                         SquaredDistance(start, known.Start) < routeTolerance &&
                         SquaredDistance(end, known.End) < routeTolerance;
    if (!isKnown) {
        known = {AiRoutePlanner::PathBetweenPositions(start, end, from->Owner->Nodes), from->Owner, start,
                 end};
    }
    return known.Route;
}

}  // namespace vaylorn
