#pragma once

#include "engine/physics/RigidBody.h"

namespace vaylorn {

/// A craft that the steering keys push about. It leans into its way, the camera stays on it, and its turret
/// follows the pointer.
class TiltingVehicle2D final : public Component {
public:
    FIELDS(Component, DriveForce, TiltFactor, MaxTilt, Body, CameraTransform, Turret)

    float DriveForce = 10;
    /// Degrees for each unit of speed, and at most.
    float TiltFactor = 0;
    float MaxTilt = 0;
    /// What leans.
    Ref<Transform> Body;
    Ref<Transform> CameraTransform;
    Ref<Transform> Turret;

    void FixedUpdate() override;
    void Update() override;

private:
    float _tiltAngle = 0;
};

/// Marks an object whose first child is the body by which it is led.
class BodyAnchor final : public Component {
public:
    FIELDS(Component)
};

/// Base of those that lead the body of the anchor beside them; without an anchor they do nothing.
class AnchoredBodyMover : public Component {
public:
    FIELDS(Component)

    void Start() override;

protected:
    /// Empty without an anchor.
    Ref<RigidBody> LedBody() const { return _anchor ? _body : nullptr; }

private:
    Ref<BodyAnchor> _anchor;
    Ref<RigidBody> _body;
};

/// Keeps the body at the pointer.
class MouseDragBody2D final : public AnchoredBodyMover {
public:
    FIELDS(AnchoredBodyMover)

    void Update() override;
};

/// Sends the body from side to side.
class SineVelocityBody2D final : public AnchoredBodyMover {
public:
    FIELDS(AnchoredBodyMover)

    void Update() override;

private:
    float _elapsed = 0;
};

/// A body that stays in its place and turns about all three axes, which those of the physics can't.
class TumblingBody final : public Component {
public:
    FIELDS(Component, AngularVelocity)

    /// Along the axis; its length is in radians a second.
    Vec3F AngularVelocity;

    /// Works for one step of the physics.
    void AddTorque(Vec3F torque);

    void Update() override;
};

/// Gives the tumbling body beside it a push by chance, once.
class RandomTorque final : public Component {
public:
    FIELDS(Component, MaxTorque)

    /// About each axis, either way.
    float MaxTorque = 0;

    void Start() override;
};

}  // namespace vaylorn
