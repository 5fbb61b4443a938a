#pragma once

#include "ai/navigation/AiNavNode.h"
#include "engine/objects/Component.h"

namespace vaylorn {

/// A box with some of a place's waypoints in it. Zones lie inside one another as their objects do.
class AiZone final : public Component {
public:
    FIELDS(Component, Bounds, IsLeaf, Depth, NodeIndices)

    /// In the space of the object above the outermost zone.
    RectF Bounds;
    bool IsLeaf = false;
    /// 0 for the outermost.
    int32_t Depth = 0;
    /// The waypoints that are in this zone and in none inside it.
    std::vector<int32_t> NodeIndices;

    /// With those of all zones inside it, as they were when this was first asked.
    const std::vector<int32_t>& GetAllNodeIndices();
    /// The edges belong to it.
    bool Contains(Vec2F point) const;
    /// Empty for the outermost.
    Ref<AiZone> Above() const;

private:
    std::optional<std::vector<int32_t>> _allNodeIndices;
};

/// Divides the waypoints of the graph on the same object into zones, halving them again and again, and tells
/// in which zone a point lies.
class AiZoneGeometry final : public Component {
public:
    FIELDS(Component, MaxDepth)

    /// Of the smallest zones.
    int32_t MaxDepth = 10;

    /// The innermost zone around the point; empty where there is only the outermost.
    Ref<AiZone> FindZoneAt(Vec3F point) const;
    /// The object of the innermost zone that has both points.
    GameObject& FindCommonZone(Vec3F first, Vec3F second) const;
    /// Undoes the halving; what lay in the smallest zones stays where it is.
    void Flatten();
    void Split(AiZone& zone, bool alongX, const AiNavNodes& nodes, int32_t depth);

    void Awake() override;

private:
    Vec2F InZoneSpace(Vec3F point) const;
    /// In the space of the zones, also before the place stands where it belongs.
    Vec2F PlaceOf(const AiNavNode& node) const;
    AiZone& AddHalf(AiZone& zone, Vec2F offset, Vec2F size, int32_t depth);
};

}  // namespace vaylorn
