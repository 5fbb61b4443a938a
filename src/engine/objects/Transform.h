#pragma once

#include <memory>
#include <vector>

#include "engine/objects/Component.h"

namespace vaylorn {

class Scene;

/// Scales, turns and moves points of the plane.
struct Affine2F {
    float A = 1, B = 0, C = 0, D = 1;
    float X = 0, Y = 0;

    static Affine2F From(Vec2F position, float angle, Vec2F scale);
    Vec2F Apply(Vec2F p) const { return {A * p.X + C * p.Y + X, B * p.X + D * p.Y + Y}; }
    Vec2F ApplyDirection(Vec2F v) const { return {A * v.X + C * v.Y, B * v.X + D * v.Y}; }
    /// Of a flat one, the zero point.
    Affine2F Inverse() const;
    friend Affine2F operator*(const Affine2F& outer, const Affine2F& inner);
    bool operator==(const Affine2F&) const = default;
};

/// Where an object is, relative to its parent, and its place in the tree. Children follow their parent and
/// end with it. Children that were destroyed are left out at once.
class Transform : public Component {
public:
    FIELDS(Component, Position, Angle, Scale)

    Vec3F Position;
    /// Degrees, counter-clockwise.
    float Angle = 0;
    Vec3F Scale = {1, 1, 1};

    Vec3F WorldPosition() const;
    virtual void SetWorldPosition(Vec3F position);
    float WorldAngle() const;
    void SetWorldAngle(float angle);
    Vec3F WorldScale() const;
    /// From the object's own space to the world.
    Affine2F ToWorld() const;
    Vec3F TransformPoint(Vec3F local) const;
    Vec3F InverseTransformPoint(Vec3F world) const;
    /// The directions of the object's own axes in the world.
    Vec2F Right() const { return Vec2F::FromAngle(WorldAngle()); }
    Vec2F Up() const { return Vec2F::FromAngle(WorldAngle() + 90); }
    /// Turns the object so that its x axis points that way.
    void SetRight(Vec2F direction) { SetWorldAngle(direction.Angle()); }

    Ref<Transform> Parent() const { return _parent; }
    /// An empty parent makes a root of the object's scene. Keeps the place in the world unless told
    /// otherwise.
    void SetParent(Ref<Transform> parent, bool keepWorldPlace = true);
    Transform& Root() const;
    bool IsBelow(const Transform& ancestor) const;

    size_t ChildCount() const;
    Transform& Child(size_t index) const;
    /// A copy, for loops that destroy or move children.
    std::vector<Ref<Transform>> Children() const;
    /// "Panel/List" below this one, "" for itself; empty when there is none. Inactive objects are found too.
    Ref<Transform> FindChild(std::string_view path) const;
    size_t SiblingIndex() const;
    /// Clamped to the places there are.
    void SetSiblingIndex(size_t index);
    void MoveToFront() { SetSiblingIndex(0); }
    void MoveToBack() { SetSiblingIndex(SIZE_MAX); }

protected:
    /// After the object got another parent, or a child came, went or moved.
    virtual void OnHierarchyChanged() {}
    /// The parent, or null: for work on many objects, where references would cost too much.
    Transform* Above() const { return _parent; }

private:
    friend class GameObject;
    friend class ObjectFile;
    friend class Scene;
    friend class World;

    /// The children, or the roots of the scene, among which this object is.
    std::vector<std::unique_ptr<GameObject>>& Siblings() const;
    std::vector<std::unique_ptr<GameObject>>& LivingChildren() const;
    /// Takes those out that are destroyed.
    void BuryChildren() const;

    Transform* _parent = nullptr;
    mutable std::vector<std::unique_ptr<GameObject>> _children;
    mutable bool _hasDestroyedChildren = false;
};

}  // namespace vaylorn
