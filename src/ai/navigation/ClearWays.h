#pragma once

#include "ai/navigation/AiNavNode.h"
#include "engine/objects/Transform.h"

namespace vaylorn {

/// Closes the ways between waypoints where something solid would stop a boat. Boats steer for the waypoint
/// after next, so the straight line to that has to be clear as well: the ways then lead around a rock at a
/// distance. No waypoint loses its last way.
class ClearWays {
public:
    /// `origin` is what the waypoints' offsets count from; what is solid lies below `place`.
    ClearWays(AiNavNodes nodes, const Transform& origin, const Transform& place);
    void CloseOthers();

private:
    struct Rock {
        Vec2F Centre;
        float Radius;
    };

    AiNavNode& Node(int32_t index) const { return *_nodes[static_cast<size_t>(index)]; }
    Vec2F PlaceOf(int32_t index) const { return _places[static_cast<size_t>(index)]; }
    const Rock* FindRockBetween(int32_t from, int32_t to) const;
    void CloseWays(AiNavNode& node);
    /// One of two ways that together lead past a rock; false when there are none.
    bool CloseDetour(AiNavNode& node);
    void Close(AiNavNode& node, int32_t neighbour);

    AiNavNodes _nodes;
    std::vector<Vec2F> _places;
    std::vector<Rock> _rocks;
};

}  // namespace vaylorn
