#include "engine/physics/PhysicsWorld.h"

namespace vaylorn {

Ref<RigidBody> Collider::AttachedBody() const {
    for (Ref<Transform> level = GetTransform(); level; level = level->Parent()) {
        const Ref<RigidBody> body = level->Object().Get<RigidBody>();
        if (body && body->IsActiveAndEnabled()) return body;
    }
    return nullptr;
}

RectF Collider::Bounds() const {
    std::vector<Hull> hulls;
    AddHulls(GetTransform().ToWorld(), hulls);
    if (hulls.empty()) hulls.push_back(CircleHull(GetTransform().ToWorld(), Offset, 0));
    b2AABB bounds = hulls.front().BoundsAt(worldPlace);
    for (const Hull& hull : hulls) bounds.Combine(hull.BoundsAt(worldPlace));
    return RectF::FromCorners(ToUnits(bounds.lowerBound), ToUnits(bounds.upperBound));
}

bool Collider::OverlapsPoint(Vec2F point) const {
    std::vector<Hull> hulls;
    AddHulls(GetTransform().ToWorld(), hulls);
    const Hull probe = CircleHull({}, point, 0);
    return std::any_of(hulls.begin(), hulls.end(), [&](const Hull& hull) {
        return DistanceBetween(hull, worldPlace, probe, worldPlace) <= 0;
    });
}

bool Collider::IsTouching(const Collider& other) const {
    return PhysicsWorld::Get().AreTouching(*this, other);
}

void Collider::OnEnable() { PhysicsWorld::Get().Add(*this); }
void Collider::OnDisable() { PhysicsWorld::Get().Remove(*this); }

void CircleCollider::AddHulls(const Affine2F& space, std::vector<Hull>& hulls) const {
    hulls.push_back(CircleHull(space, Offset, Radius));
}

void BoxCollider::AddHulls(const Affine2F& space, std::vector<Hull>& hulls) const {
    hulls.push_back(BoxHull(space, Offset, Size));
}

void CapsuleCollider::AddHulls(const Affine2F& space, std::vector<Hull>& hulls) const {
    const Vec2F half{std::abs(Size.X) / 2, std::abs(Size.Y) / 2};
    const float radius = std::min(half.X, half.Y);
    Hull& hull = hulls.emplace_back(CircleHull(space, Offset, radius));
    if (half.X == half.Y) return;
    const Vec2F end = half - Vec2F{radius, radius};
    hull.Points[0] = ToMetres(space.Apply(Offset - end));
    hull.Points[1] = ToMetres(space.Apply(Offset + end));
    hull.Count = 2;
}

Vec2F EdgeCollider::Extent() const {
    if (Points != _known) {
        _known = Points;
        ++_changes;
    }
    return {_changes, 0};
}

void EdgeCollider::AddHulls(const Affine2F& space, std::vector<Hull>& hulls) const {
    for (size_t i = 1; i < Points.size(); ++i) {
        Hull& hull = hulls.emplace_back(CircleHull(space, Offset + Points[i - 1], 0));
        hull.Points[1] = ToMetres(space.Apply(Offset + Points[i]));
        hull.Count = 2;
    }
}

}  // namespace vaylorn
