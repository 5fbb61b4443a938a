#pragma once

#include "engine/physics/PhysicsMaterial.h"
#include "engine/physics/RigidBody.h"

namespace vaylorn {

namespace physics {
struct Hull;
struct ShapeState;
}  // namespace physics

/// The shape of an object, by which it meets others. It belongs to the nearest body on its object or above;
/// without one it stands still, and follows its transform. Its fields can be changed at any time.
class Collider : public Component {
public:
    FIELDS(Component, Offset, IsTrigger, IsUsedByEffector, Material)

    Vec2F Offset;
    /// A trigger notices what enters it and lets it pass.
    bool IsTrigger = false;
    /// The effector on the same object pushes what is in this shape.
    bool IsUsedByEffector = false;
    Ref<PhysicsMaterial> Material;

    Ref<RigidBody> AttachedBody() const;
    /// The upright box around the shape, in the world.
    RectF Bounds() const;
    bool OverlapsPoint(Vec2F point) const;
    /// As the last step found them.
    bool IsTouching(const Collider& other) const;

    void OnEnable() override;
    void OnDisable() override;

protected:
    /// Adds the pieces of the shape; `space` leads from the object's own space to theirs.
    virtual void AddHulls(const Affine2F& space, std::vector<physics::Hull>& hulls) const = 0;
    /// Two numbers that change when the shape's own fields do.
    virtual Vec2F Extent() const = 0;

private:
    friend class PhysicsWorld;

    /// What the physics keeps of it while it is switched on.
    physics::ShapeState* _state = nullptr;
};

class CircleCollider final : public Collider {
public:
    FIELDS(Collider, Radius)
    float Radius = 0.5f;

protected:
    Vec2F Extent() const override { return {Radius, 0}; }
    void AddHulls(const Affine2F& space, std::vector<physics::Hull>& hulls) const override;
};

class BoxCollider final : public Collider {
public:
    FIELDS(Collider, Size)
    Vec2F Size = {1, 1};

protected:
    Vec2F Extent() const override { return Size; }
    void AddHulls(const Affine2F& space, std::vector<physics::Hull>& hulls) const override;
};

/// A bar with round ends, along the longer of its sides.
class CapsuleCollider final : public Collider {
public:
    FIELDS(Collider, Size)
    Vec2F Size = {1, 2};

protected:
    Vec2F Extent() const override { return Size; }
    void AddHulls(const Affine2F& space, std::vector<physics::Hull>& hulls) const override;
};

/// A line without an inside.
class EdgeCollider final : public Collider {
public:
    FIELDS(Collider, Points)
    std::vector<Vec2F> Points;

protected:
    void AddHulls(const Affine2F& space, std::vector<physics::Hull>& hulls) const override;
    Vec2F Extent() const override;

private:
    /// What the points were when they were last asked for, and how often they had changed.
    mutable std::vector<Vec2F> _known;
    mutable float _changes = 0;
};

/// One body's view of a meeting with another.
struct Collision {
    Ref<Collider> Other;
    /// Empty when the other one stands still.
    Ref<RigidBody> OtherBody;
    /// Where they touch; none when they part.
    std::vector<Vec2F> Points;
};

}  // namespace vaylorn
