#include "ai/navigation/AiRoutePlanner.h"

#include "engine/base/Scratch.h"

namespace vaylorn {

namespace {

constexpr float edgeCostFactor = 0.1f;
/// How many waypoints a routine looks on from before it waits for the next frame.
constexpr int expansionsPerFrame = 4;

size_t Place(int32_t index) { return static_cast<size_t>(index); }

/// One search. The waypoints that it can go on from stand in slots, and a new one takes the slot that was
/// left last: that order decides between equals.
class Search {
public:
    Search(const AiNavNodes& nodes, const Ref<AiNavNode>& start, const Ref<AiNavNode>& goal)
        : _nodes(nodes), _goal(goal) {
        _records.resize(nodes.Count());
        Open(*start, 0, none);
    }

    bool IsExhausted() const { return _openCount == 0; }
    /// Looks on from the most promising waypoint. Gives the way as soon as the goal is next to it.
    AiRoute Expand() {
        const int32_t current = TakeBest();
        AiNavNode& node = *_nodes[Place(current)];
        for (const int32_t index : node.Neighbours) {
            AiNavNode& neighbour = *_nodes[Place(index)];
            if (_goal == &neighbour) return RouteFrom(current);
            Record& record = _records[Place(index)];
            if (record.State == Stage::Closed) continue;
            const float length =
                SquaredDistance(node.GetCachedWorldPosition(), neighbour.GetCachedWorldPosition());
            const float cost = _records[Place(current)].Cost + edgeCostFactor * length;
            if (record.State == Stage::New) {
                Open(neighbour, cost, current);
            } else if (cost < record.Cost) {
                record.Cost = cost;
                record.Previous = current;
            }
        }
        return nullptr;
    }

private:
    static constexpr int32_t none = -1;
    enum class Stage { New, Open, Closed };
    struct Record {
        float Cost = 0;
        float Estimate = 0;
        int32_t Previous = none;
        Stage State = Stage::New;
    };

    void Open(AiNavNode& node, float cost, int32_t previous) {
        // The estimate outweighs the cost, so the search heads for the goal.
        const float estimate =
            SquaredDistance(node.GetCachedWorldPosition(), _goal->GetCachedWorldPosition());
        _records.at(Place(node.Index)) = {cost, estimate, previous, Stage::Open};
        ++_openCount;
        if (_freeSlots.empty()) return _slots.push_back(node.Index);
        _slots[_freeSlots.back()] = node.Index;
        _freeSlots.pop_back();
    }

    int32_t TakeBest() {
        size_t best = _slots.size();
        float lowest = std::numeric_limits<float>::max();
        for (size_t slot = 0; slot < _slots.size(); ++slot) {
            if (_slots[slot] == none) continue;
            const Record& record = _records[Place(_slots[slot])];
            if (best < _slots.size() && !(record.Cost + record.Estimate < lowest)) continue;
            best = slot;
            lowest = std::min(lowest, record.Cost + record.Estimate);
        }
        const int32_t index = std::exchange(_slots[best], none);
        _records[Place(index)].State = Stage::Closed;
        _freeSlots.push_back(best);
        if (--_openCount == 0) {
            _slots.clear();
            _freeSlots.clear();
        }
        return index;
    }

    AiRoute RouteFrom(int32_t last) const {
        std::vector<Ref<AiNavNode>> route = {_goal};
        for (int32_t index = last; index != none; index = _records[Place(index)].Previous) {
            route.emplace_back(*_nodes[Place(index)]);
        }
        std::reverse(route.begin(), route.end());
        return AiRoute(std::move(route));
    }

    const AiNavNodes _nodes;
    const Ref<AiNavNode> _goal;
    Scratch<Record> _records;
    Scratch<int32_t> _slots;
    Scratch<size_t> _freeSlots;
    size_t _openCount = 0;
};

Ref<AiNavNode> NearestTo(Vec2F point, const AiNavNodes& nodes) {
    Ref<AiNavNode> nearest = *nodes[0];
    float best = std::numeric_limits<float>::max();
    for (const Shared<AiNavNode>& node : nodes) {
        const float distance = SquaredDistance(node->GetCachedWorldPosition(), point);
        if (distance >= best) continue;
        best = distance;
        nearest = *node;
    }
    return nearest;
}

}  // namespace

AiRoute AiRoutePlanner::FindPath(const AiNavNodes& nodes, const Ref<AiNavNode>& start,
                                 const Ref<AiNavNode>& goal) {
    if (!start || !goal) return nullptr;
    if (start == goal) return {start};
    Search search(nodes, start, goal);
    while (!search.IsExhausted()) {
        if (const AiRoute route = search.Expand()) return route;
    }
    return AiRoute::Empty();
}

Routine AiRoutePlanner::FindPathRoutine(AiNavNodes nodes, Ref<AiNavNode> start, Ref<AiNavNode> goal,
                                        Callback callback) {
    AiRoute route;
    if (start && start == goal) {
        route = {start};
    } else if (start && goal) {
        Search search(nodes, start, goal);
        for (int expansions = 0; !route && !search.IsExhausted(); ++expansions) {
            if (expansions == expansionsPerFrame) {
                co_yield NextFrame();
                // The place may have gone meanwhile.
                if (!start || !goal) break;
                expansions = -1;
            }
            route = search.Expand();
        }
    }
    callback(route);
}

AiRoute AiRoutePlanner::PathBetweenPositions(Vec2F from, Vec2F to, const AiNavNodes& nodes) {
    return FindPath(nodes, NearestTo(from, nodes), NearestTo(to, nodes));
}

Routine AiRoutePlanner::PathBetweenPositionsRoutine(Vec2F from, Vec2F to, AiNavNodes nodes,
                                                    Callback callback) {
    co_yield FindPathRoutine(nodes, NearestTo(from, nodes), NearestTo(to, nodes), std::move(callback));
}

AiRoute AiRoutePlanner::PathToZoneNode(Vec2F from, Vec2F to, AiNavigationGraph& graph) {
    const AiRoute route = FindPath(graph.Nodes, graph.FindNearestNode(from), graph.FindNodeInZone(to));
    return route ? route : AiRoute::Empty();
}

Routine AiRoutePlanner::PathToZoneNodeRoutine(Vec2F from, Vec2F to, Ref<AiNavigationGraph> graph,
                                              Callback callback) {
    co_yield FindPathRoutine(graph->Nodes, graph->FindNearestNode(from), graph->FindNodeInZone(to),
                             std::move(callback));
}

}  // namespace vaylorn
