#pragma once

#include "engine/base/Fields.h"

namespace vaylorn {

class AiNavigationGraph;

/// A waypoint. Its place in the world is settled when somebody first asks for it.
class AiNavNode final : public Tracked, public Described {
public:
    FIELDS(Described, LocalOffset, IsMarked, Neighbours)

    /// From the owner's place, before the owner's turn; without an owner the place in the world.
    Vec3F LocalOffset;
    /// Shown in another colour to those who build the game.
    bool IsMarked = false;
    /// Where ways lead from here, by their places in the list of nodes.
    std::vector<int32_t> Neighbours;
    Ref<AiNavigationGraph> Owner;
    /// The node's own place in the list.
    int32_t Index = 0;

    Vec2F GetCachedWorldPosition();
    /// Settles the place anew.
    Vec3F RefreshPosition();
    /// From here on every reference to the node tests false, also while somebody keeps the list.
    void End() { MarkDestroyed(); }

private:
    std::optional<Vec2F> _place;
};

/// All waypoints among which ways are sought.
using AiNavNodes = List<Shared<AiNavNode>>;
/// Waypoints from the start to the goal, both included. Absent and empty both mean that there is no way.
using AiRoute = List<Ref<AiNavNode>>;

}  // namespace vaylorn
