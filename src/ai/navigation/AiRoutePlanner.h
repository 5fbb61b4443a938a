#pragma once

#include "ai/navigation/AiNavigationGraph.h"
#include "engine/objects/Routine.h"

namespace vaylorn {

/// Finds ways along waypoints: at once, or as a routine that spreads the search over several frames. The ways
/// lead briskly towards the goal; they need not be the shortest.
class AiRoutePlanner {
public:
    /// Gets the way once, absent when there is none.
    using Callback = std::function<void(const AiRoute&)>;

    /// Absent without start or goal, empty when no way leads there.
    static AiRoute FindPath(const AiNavNodes& nodes, const Ref<AiNavNode>& start, const Ref<AiNavNode>& goal);
    static Routine FindPathRoutine(AiNavNodes nodes, Ref<AiNavNode> start, Ref<AiNavNode> goal,
                                   Callback callback);

    /// Between the waypoints nearest to two points.
    static AiRoute PathBetweenPositions(Vec2F from, Vec2F to, const AiNavNodes& nodes);
    static Routine PathBetweenPositionsRoutine(Vec2F from, Vec2F to, AiNavNodes nodes, Callback callback);

    /// From the nearest waypoint in sight to the one nearest to the goal.
    static AiRoute PathToZoneNode(Vec2F from, Vec2F to, AiNavigationGraph& graph);
    static Routine PathToZoneNodeRoutine(Vec2F from, Vec2F to, Ref<AiNavigationGraph> graph,
                                         Callback callback);
};

}  // namespace vaylorn
