#include "ai/navigation/AiZone.h"

#include "ai/navigation/AiNavigationGraph.h"
#include "engine/objects/World.h"

namespace vaylorn {

namespace {

/// How far a place reaches beyond its outermost waypoints when nobody has set its bounds.
constexpr float marginAroundNodes = 500;

/// Where two zones meet, the second one has the point.
Ref<AiZone> FindLeaf(Vec2F point, const Ref<AiZone>& zone) {
    const Transform& transform = zone->GetTransform();
    Ref<AiZone> found;
    for (size_t i = 0; i < transform.ChildCount(); ++i) {
        const Ref<AiZone> half = transform.Child(i).Get<AiZone>();
        if (half && half->Contains(point)) found = half;
    }
    if (!found) return zone;
    return found->IsLeaf ? found : FindLeaf(point, found);
}

}  // namespace

const std::vector<int32_t>& AiZone::GetAllNodeIndices() {
    if (!_allNodeIndices) {
        _allNodeIndices.emplace();
        for (const Ref<AiZone>& zone : Object().GetAllInChildren<AiZone>(true)) {
            _allNodeIndices->insert(_allNodeIndices->end(), zone->NodeIndices.begin(),
                                    zone->NodeIndices.end());
        }
    }
    return *_allNodeIndices;
}

bool AiZone::Contains(Vec2F point) const {
    return point.X >= Bounds.X && point.X <= Bounds.XMax() && point.Y >= Bounds.Y && point.Y <= Bounds.YMax();
}

Ref<AiZone> AiZone::Above() const {
    const Ref<Transform> parent = GetTransform().Parent();
    return parent ? parent->Get<AiZone>() : nullptr;
}

Vec2F AiZoneGeometry::InZoneSpace(Vec3F point) const {
    const Ref<Transform> parent = GetTransform().Parent();
    return parent ? parent->InverseTransformPoint(point).XY() : point.XY();
}

Ref<AiZone> AiZoneGeometry::FindZoneAt(Vec3F point) const {
    const Ref<AiZone> zone = FindLeaf(InZoneSpace(point), Get<AiZone>());
    return zone->Depth < 1 ? nullptr : zone;
}

GameObject& AiZoneGeometry::FindCommonZone(Vec3F first, Vec3F second) const {
    Ref<AiZone> zone = FindLeaf(InZoneSpace(first), Get<AiZone>());
    while (zone && !zone->Contains(InZoneSpace(second))) zone = zone->Above();
    return zone ? zone->Object() : Object();
}

void AiZoneGeometry::Flatten() {
    const std::vector<Ref<AiZone>> zones = Object().GetAllInChildren<AiZone>(true);
    for (const Ref<AiZone>& zone : zones) {
        Transform& place = zone->GetTransform();
        while (zone->IsLeaf && place.ChildCount() > 0)
            place.Child(place.ChildCount() - 1).SetParent(GetTransform());
    }
    for (const Ref<AiZone>& zone : zones) {
        if (zone && zone->Depth > 0) World::Get().Destroy(zone->Object());
    }
}

void AiZoneGeometry::Split(AiZone& zone, bool alongX, const AiNavNodes& nodes, int32_t depth) {
    if (zone.NodeIndices.empty()) return;
    const Vec2F centre = zone.Bounds.Center();
    const Vec2F size = zone.Bounds.Size();
    const Vec2F offset = alongX ? Vec2F(size.X / 4, 0) : Vec2F(0, size.Y / 4);
    const Vec2F halfSize = alongX ? Vec2F(size.X / 2, size.Y) : Vec2F(size.X, size.Y / 2);
    AiZone& first = AddHalf(zone, -offset, halfSize, depth);
    AiZone& second = AddHalf(zone, offset, halfSize, depth);
    for (const int32_t index : std::exchange(zone.NodeIndices, {})) {
        const Vec2F place = PlaceOf(*nodes[static_cast<size_t>(index)]) - centre;
        ((alongX ? place.X : place.Y) > 0 ? second : first).NodeIndices.push_back(index);
    }
    if (depth >= MaxDepth) {
        first.IsLeaf = second.IsLeaf = true;
        return;
    }
    Split(first, !alongX, nodes, depth + 1);
    Split(second, !alongX, nodes, depth + 1);
}

void AiZoneGeometry::Awake() {
    const Ref<AiNavigationGraph> graph = Get<AiNavigationGraph>();
    AiZone& outermost = Object().GetOrAdd<AiZone>();
    if (!graph || graph->Nodes.IsEmpty() || Object().GetAllInChildren<AiZone>(true).size() > 1) return;
    Vec2F lower = PlaceOf(*graph->Nodes[0]), upper = lower;
    for (size_t i = 0; i < graph->Nodes.Count(); ++i) {
        outermost.NodeIndices.push_back(static_cast<int32_t>(i));
        lower = Vec2F::Min(lower, PlaceOf(*graph->Nodes[i]));
        upper = Vec2F::Max(upper, PlaceOf(*graph->Nodes[i]));
    }
    if (outermost.Bounds == RectF()) {
        const Vec2F margin(marginAroundNodes, marginAroundNodes);
        outermost.Bounds = RectF::FromCorners(lower - margin, upper + margin);
    }
    Split(outermost, true, graph->Nodes, 1);
}

Vec2F AiZoneGeometry::PlaceOf(const AiNavNode& node) const {
    return node.LocalOffset.XY().Rotated(GetTransform().Angle);
}

AiZone& AiZoneGeometry::AddHalf(AiZone& zone, Vec2F offset, Vec2F size, int32_t depth) {
    AiZone& half = World::Get().Create("Zone", zone.GetTransform()).Add<AiZone>();
    const Vec2F centre = zone.Bounds.Center() + offset;
    half.Bounds = RectF::FromCorners(centre - size / 2, centre + size / 2);
    half.Depth = depth;
    return half;
}

}  // namespace vaylorn
