#include "engine/objects/Transform.h"

#include "engine/objects/FieldPath.h"
#include "engine/objects/WorldImpl.h"

namespace vaylorn {

Affine2F Affine2F::From(Vec2F position, float angle, Vec2F scale) {
    const Vec2F right = angle == 0 ? Vec2F{1, 0} : Vec2F::FromAngle(angle);
    return {right.X * scale.X, right.Y * scale.X, -right.Y * scale.Y,
            right.X * scale.Y, position.X,        position.Y};
}

Affine2F Affine2F::Inverse() const {
    const float determinant = A * D - B * C;
    if (determinant == 0) return {0, 0, 0, 0, 0, 0};
    const Affine2F turned{D / determinant, -B / determinant, -C / determinant, A / determinant, 0, 0};
    const Vec2F origin = turned.ApplyDirection({X, Y});
    return {turned.A, turned.B, turned.C, turned.D, -origin.X, -origin.Y};
}

Affine2F operator*(const Affine2F& outer, const Affine2F& inner) {
    const Vec2F right = outer.ApplyDirection({inner.A, inner.B});
    const Vec2F up = outer.ApplyDirection({inner.C, inner.D});
    const Vec2F origin = outer.Apply({inner.X, inner.Y});
    return {right.X, right.Y, up.X, up.Y, origin.X, origin.Y};
}

Affine2F Transform::ToWorld() const {
    const Affine2F own = Affine2F::From(Position.XY(), Angle, Scale.XY());
    return _parent ? _parent->ToWorld() * own : own;
}

Vec3F Transform::WorldPosition() const { return _parent ? _parent->TransformPoint(Position) : Position; }

void Transform::SetWorldPosition(Vec3F position) {
    Position = _parent ? _parent->InverseTransformPoint(position) : position;
}

float Transform::WorldAngle() const { return _parent ? _parent->WorldAngle() + Angle : Angle; }

void Transform::SetWorldAngle(float angle) { Angle = _parent ? angle - _parent->WorldAngle() : angle; }

Vec3F Transform::WorldScale() const {
    if (!_parent) return Scale;
    const Vec3F outer = _parent->WorldScale();
    return {outer.X * Scale.X, outer.Y * Scale.Y, outer.Z * Scale.Z};
}

Vec3F Transform::TransformPoint(Vec3F local) const {
    float z = local.Z;
    for (const Transform* level = this; level; level = level->_parent)
        z = z * level->Scale.Z + level->Position.Z;
    return {ToWorld().Apply(local.XY()), z};
}

Vec3F Transform::InverseTransformPoint(Vec3F world) const {
    const float depth = TransformPoint({}).Z;
    const float scale = WorldScale().Z;
    return {ToWorld().Inverse().Apply(world.XY()), scale == 0 ? 0 : (world.Z - depth) / scale};
}

void Transform::SetParent(Ref<Transform> parent, bool keepWorldPlace) {
    if (parent.TryGet() == _parent || !IsAlive()) return;
    if (parent && (&*parent == this || parent->IsBelow(*this))) {
        throw InvalidArgument(Object().Path() + " can't become a child of itself");
    }
    const Vec3F position = WorldPosition();
    const float angle = WorldAngle();
    const Vec3F scale = WorldScale();

    Scene& scene = Object().GetScene() ? *Object().GetScene() : *World::Get()._kept;
    std::vector<std::unique_ptr<GameObject>>& from = Siblings();
    const auto self = from.begin() + static_cast<std::ptrdiff_t>(SiblingIndex());
    std::unique_ptr<GameObject> object = std::move(*self);
    from.erase(self);
    if (_parent) _parent->OnHierarchyChanged();
    _parent = parent.TryGet();
    object->_scene = _parent ? nullptr : &scene;
    Siblings().push_back(std::move(object));

    if (keepWorldPlace) {
        const Vec3F outer = _parent ? _parent->WorldScale() : Vec3F{1, 1, 1};
        const auto part = [](float whole, float by) { return by == 0 ? 0 : whole / by; };
        Scale = {part(scale.X, outer.X), part(scale.Y, outer.Y), part(scale.Z, outer.Z)};
        SetWorldAngle(angle);
        SetWorldPosition(position);
    }
    if (_parent) _parent->OnHierarchyChanged();
    OnHierarchyChanged();
    Object().RefreshActive();
}

Transform& Transform::Root() const {
    const Transform* root = this;
    while (root->_parent) root = root->_parent;
    return *const_cast<Transform*>(root);
}

bool Transform::IsBelow(const Transform& ancestor) const {
    for (const Transform* level = _parent; level; level = level->_parent) {
        if (level == &ancestor) return true;
    }
    return false;
}

size_t Transform::ChildCount() const { return LivingChildren().size(); }

Transform& Transform::Child(size_t index) const {
    const auto& children = LivingChildren();
    if (index >= children.size()) {
        throw IndexOutOfRange(Object().Path() + " has no child " + std::to_string(index));
    }
    return children[index]->GetTransform();
}

std::vector<Ref<Transform>> Transform::Children() const {
    std::vector<Ref<Transform>> children;
    for (const auto& child : LivingChildren()) children.emplace_back(child->GetTransform());
    return children;
}

Ref<Transform> Transform::FindChild(std::string_view path) const {
    const Transform* level = this;
    if (path.empty()) return const_cast<Transform*>(level);
    for (const std::string_view name : SplitInPlace(path, '/')) {
        const auto& children = level->LivingChildren();
        const auto found = std::find_if(children.begin(), children.end(),
                                        [&](const auto& child) { return child->Name == name; });
        if (found == children.end()) return nullptr;
        level = &(*found)->GetTransform();
    }
    return const_cast<Transform*>(level);
}

size_t Transform::SiblingIndex() const {
    const auto& siblings = Siblings();
    const auto self = std::find_if(siblings.begin(), siblings.end(),
                                   [&](const auto& object) { return object.get() == &Object(); });
    return static_cast<size_t>(self - siblings.begin());
}

void Transform::SetSiblingIndex(size_t index) {
    auto& siblings = Siblings();
    const auto from = siblings.begin() + static_cast<std::ptrdiff_t>(SiblingIndex());
    const auto to = siblings.begin() + static_cast<std::ptrdiff_t>(std::min(index, siblings.size() - 1));
    if (from < to) std::rotate(from, from + 1, to + 1);
    if (to < from) std::rotate(to, from, from + 1);
    if (_parent && from != to) _parent->OnHierarchyChanged();
}

std::vector<std::unique_ptr<GameObject>>& Transform::Siblings() const {
    if (_parent) return _parent->LivingChildren();
    if (!Object()._scene)
        throw InvalidArgument(Object().Path() + " is a prefab and has no place among objects");
    return Object()._scene->LivingRoots();
}

void Transform::BuryChildren() const {
    if (std::exchange(_hasDestroyedChildren, false)) World::Get()._impl->Bury(_children);
}

std::vector<std::unique_ptr<GameObject>>& Transform::LivingChildren() const {
    BuryChildren();
    return _children;
}

}  // namespace vaylorn
