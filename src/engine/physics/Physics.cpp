#include "engine/physics/Effector.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/time/Time.h"

namespace vaylorn {

uint32_t Physics::LayersNamed(std::initializer_list<std::string_view> names) {
    uint32_t layers = 0;
    for (const std::string_view name : names) {
        const int32_t index = Layers::IndexOf(name);
        if (index >= 0) layers |= 1u << index;
    }
    return layers;
}

Physics::Colliders Physics::OverlapPoint(Vec2F point, uint32_t layers) {
    return OverlapCircle(point, 0, layers);
}

Physics::Colliders Physics::OverlapCircle(Vec2F centre, float radius, uint32_t layers) {
    return PhysicsWorld::Get().Overlap(CircleHull({}, centre, radius), layers);
}

Physics::Colliders Physics::OverlapBox(Vec2F centre, Vec2F size, float angle, uint32_t layers) {
    return PhysicsWorld::Get().Overlap(BoxHull(Affine2F::From(centre, angle, {1, 1}), {}, size), layers);
}

CastHit Physics::Raycast(Vec2F from, Vec2F direction, float distance, uint32_t layers) {
    return CircleCast(from, 0, direction, distance, layers);
}

Scratch<CastHit> Physics::RaycastAll(Vec2F from, Vec2F direction, float distance, uint32_t layers) {
    return CircleCastAll(from, 0, direction, distance, layers);
}

CastHit Physics::CircleCast(Vec2F from, float radius, Vec2F direction, float distance, uint32_t layers,
                            const std::function<bool(const CastHit&)>& counts) {
    for (const CastHit& hit : CircleCastAll(from, radius, direction, distance, layers)) {
        if (!counts || counts(hit)) return hit;
    }
    return {};
}

Scratch<CastHit> Physics::CircleCastAll(Vec2F from, float radius, Vec2F direction, float distance,
                                        uint32_t layers) {
    PhysicsWorld& world = PhysicsWorld::Get();
    if (world.LastUpdateFrame != Time::Frame()) world.UpdateFromObjects();
    return world.Cast(from, radius, direction, distance, layers);
}

Physics::TriggerScope::TriggerScope(bool areFound)
    : _before(std::exchange(PhysicsWorld::Get().DoQueriesFindTriggers, areFound)) {}
Physics::TriggerScope::~TriggerScope() { PhysicsWorld::Get().DoQueriesFindTriggers = _before; }

bool PhysicsWorld::IsWanted(const ShapeState& shape, uint32_t layers) const {
    return (DoQueriesFindTriggers || !shape.IsTrigger()) &&
           (layers >> (shape.Owner.Object().Layer & 31) & 1) != 0;
}

Physics::Colliders PhysicsWorld::Overlap(const Hull& probe, uint32_t layers) {
    UpdateFromObjects();
    ++_query;
    Scratch<const ShapeState*> found;
    const b2AABB area = probe.BoundsAt(worldPlace);
    if (!area.IsValid()) return {};
    VisitPieces(area, [&](const ShapeState::Piece& piece) {
        ShapeState& shape = *piece.Shape;
        if (shape.Query == _query || !IsWanted(shape, layers)) return;
        if (DistanceBetween(piece.Outline, shape.Box2DBody()->GetTransform(), probe, worldPlace) > 0) return;
        shape.Query = _query;
        found.push_back(&shape);
    });
    std::sort(found.begin(), found.end(), [](const auto* a, const auto* b) { return a->Number < b->Number; });
    Physics::Colliders colliders;
    for (const ShapeState* const shape : found) colliders.emplace_back(shape->Owner);
    return colliders;
}

Scratch<CastHit> PhysicsWorld::Cast(Vec2F from, float radius, Vec2F direction, float distance,
                                    uint32_t layers) {
    ++_query;
    const Hull circle = CircleHull({}, from, radius);
    const b2Vec2 start = circle.Points[0];
    const Vec2F unit = direction.Normalized();
    const b2Vec2 way(unit.X, unit.Y);
    const float length = std::min(distance, endOfWorld) / unitsPerMetre;
    const b2AABB startArea = circle.BoundsAt(worldPlace);
    b2AABB area = startArea;
    area.Combine({startArea.lowerBound + length * way, startArea.upperBound + length * way});
    if (!area.IsValid()) return {};

    struct Found {
        const ShapeState* Shape;
        CastHit Hit;
    };
    Scratch<Found> found;
    const auto note = [&](ShapeState& shape, b2Vec2 point, float metres) {
        CastHit hit{shape.Owner, ToUnits(point), metres * unitsPerMetre};
        if (std::exchange(shape.Query, _query) != _query) {
            found.push_back({&shape, std::move(hit)});
            return;
        }
        Found& known =
            *std::find_if(found.begin(), found.end(), [&](const Found& f) { return f.Shape == &shape; });
        if (hit.Distance < known.Hit.Distance) known.Hit = std::move(hit);
    };
    VisitPieces(area, [&](const ShapeState::Piece& piece) {
        ShapeState& shape = *piece.Shape;
        if (!IsWanted(shape, layers)) return;
        const b2Transform& place = shape.Box2DBody()->GetTransform();
        // The box around a slanted way holds much that is far from the way itself.
        const b2AABB bounds = piece.Outline.BoundsAt(place);
        const b2Vec2 extents = bounds.GetExtents();
        const float width = std::abs(way.y) * extents.x + std::abs(way.x) * extents.y + circle.Radius;
        if (std::abs(b2Cross(way, bounds.GetCenter() - start)) > width) return;
        b2Vec2 point;
        if (b2TestOverlap(bounds, startArea) &&
            DistanceBetween(piece.Outline, place, circle, worldPlace, &point) <= 0) {
            return note(shape, point, 0);
        }
        const std::optional<HullHit> hit = CastCircle(piece.Outline, place, start, way, circle.Radius);
        if (!hit || hit->Distance > length) return;
        note(shape, start + hit->Distance * way - circle.Radius * hit->Normal, hit->Distance);
    });
    std::sort(found.begin(), found.end(), [](const Found& a, const Found& b) {
        return std::tie(a.Hit.Distance, a.Shape->Number) < std::tie(b.Hit.Distance, b.Shape->Number);
    });
    Scratch<CastHit> hits;
    for (Found& entry : found) hits.push_back(std::move(entry.Hit));
    return hits;
}

void RegisterPhysicsTypes() {
    Assets::Register<PhysicsMaterial>();
    RegisterComponent<RigidBody>();
    RegisterComponent<CircleCollider>();
    RegisterComponent<BoxCollider>();
    RegisterComponent<CapsuleCollider>();
    RegisterComponent<EdgeCollider>();
    RegisterComponent<PointEffector>();
    RegisterComponent<AreaEffector>();
}

}  // namespace vaylorn
