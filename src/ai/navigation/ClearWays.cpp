#include "ai/navigation/ClearWays.h"

#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"

namespace vaylorn {

namespace {

/// What a boat needs on each side.
constexpr float room = 50;
/// Islands and quays are larger. Their waypoints are laid around them by hand.
constexpr float largestRock = 800;

float DistanceToLine(Vec2F point, Vec2F from, Vec2F to) {
    const Vec2F way = to - from;
    const float part = Clamp01(Dot(point - from, way) / std::max(Dot(way, way), 1.0f));
    return Distance(point, from + way * part);
}

}  // namespace

ClearWays::ClearWays(AiNavNodes nodes, const Transform& origin, const Transform& place)
    : _nodes(std::move(nodes)) {
    for (const Shared<AiNavNode>& node : _nodes)
        _places.push_back(origin.TransformPoint(node->LocalOffset).XY());
    for (const Ref<Collider>& collider : place.Object().GetAllInChildren<Collider>(true)) {
        const RectF bounds = collider->Bounds();
        const float width = std::max(bounds.Width, bounds.Height);
        if (collider->IsTrigger || width > largestRock || collider->GetInParents<RigidBody>()) continue;
        _rocks.push_back({bounds.Center(), width / 2});
    }
}

void ClearWays::CloseOthers() {
    if (_rocks.empty()) return;
    for (const Shared<AiNavNode>& node : _nodes) CloseWays(*node);
    for (const Shared<AiNavNode>& node : _nodes) {
        while (CloseDetour(*node)) {
        }
    }
}

const ClearWays::Rock* ClearWays::FindRockBetween(int32_t from, int32_t to) const {
    const auto isInTheWay = [&](const Rock& rock) {
        return DistanceToLine(rock.Centre, PlaceOf(from), PlaceOf(to)) < rock.Radius + room;
    };
    const auto rock = std::ranges::find_if(_rocks, isInTheWay);
    return rock == _rocks.end() ? nullptr : &*rock;
}

void ClearWays::CloseWays(AiNavNode& node) {
    for (const int32_t neighbour : std::vector(node.Neighbours)) {
        const bool isLast = node.Neighbours.size() == 1 || Node(neighbour).Neighbours.size() == 1;
        if (!isLast && FindRockBetween(node.Index, neighbour)) Close(node, neighbour);
    }
}

bool ClearWays::CloseDetour(AiNavNode& node) {
    for (const int32_t from : node.Neighbours) {
        for (const int32_t to : node.Neighbours) {
            const Rock* const rock = from < to ? FindRockBetween(from, to) : nullptr;
            if (!rock) continue;
            const auto distanceOf = [&](int32_t neighbour) {
                return Distance(rock->Centre, (PlaceOf(neighbour) + PlaceOf(node.Index)) / 2);
            };
            const bool isFromNearer = distanceOf(from) <= distanceOf(to);
            const int32_t nearer = isFromNearer ? from : to, other = isFromNearer ? to : from;
            Close(node, Node(nearer).Neighbours.size() == 1 ? other : nearer);
            return true;
        }
    }
    return false;
}

void ClearWays::Close(AiNavNode& node, int32_t neighbour) {
    std::erase(Node(neighbour).Neighbours, node.Index);
    std::erase(node.Neighbours, neighbour);
}

}  // namespace vaylorn
