#pragma once

#include <optional>

#include "engine/objects/GameObject.h"

namespace vaylorn {

namespace physics {
struct BodyState;
}

enum class BodyType { Dynamic, Kinematic };
ENUM_NAMES(BodyType, Dynamic, Kinematic)

/// Moves its object as forces and collisions have it. The colliders on the object and below it are its shape;
/// its weight lies at the object's position. Whoever writes the transform moves the body at once.
class RigidBody final : public Component {
public:
    FIELDS(Component, Type, Mass, Drag, AngularDrag, GravityScale, IsRotationFrozen, IsBullet, IsSmooth)

    /// A kinematic body goes its way whatever it meets, and no force reaches it.
    BodyType Type = BodyType::Dynamic;
    /// 0 and less count as a tiny mass.
    float Mass = 1;
    /// How fast speed fades: by `Drag` times itself a second.
    float Drag = 0;
    float AngularDrag = 0;
    /// Things float unless this says otherwise; 1 falls like on earth.
    float GravityScale = 0;
    bool IsRotationFrozen = false;
    /// So fast that it could jump over another moving body.
    bool IsBullet = false;
    /// Its object moves evenly from picture to picture, a step behind, and not only with the steps.
    bool IsSmooth = false;

    /// Units a second.
    Vec2F Velocity;
    /// Degrees a second, counter-clockwise.
    float AngularVelocity = 0;

    Vec2F Position() const { return GetTransform().WorldPosition().XY(); }
    float Angle() const { return GetTransform().WorldAngle(); }
    /// Goes there in the next step, and pushes what stands in the way.
    void MoveTo(Vec2F position);

    /// Changes the velocity at once, by `impulse` / `Mass`.
    void AddImpulse(Vec2F impulse);
    /// The same along the object's own axes.
    void AddLocalImpulse(Vec2F impulse) { AddImpulse(impulse.Rotated(Angle())); }
    /// Works during the next step.
    void AddForce(Vec2F force) { _force += force; }
    void AddTorque(float torque) { _torque += torque; }

    /// Stands still until something moves it.
    void Sleep();
    void Wake();
    bool IsAwake() const;

    void OnEnable() override;
    void OnDisable() override;

private:
    friend class PhysicsWorld;

    float UsableMass() const;

    std::optional<Vec2F> _target;
    Vec2F _force;
    float _torque = 0;
    /// What the physics keeps of it while it is switched on.
    physics::BodyState* _state = nullptr;
};

}  // namespace vaylorn
