#pragma once

#include "engine/physics/Collider.h"

namespace vaylorn {

// A level that is seen from the side, and never ends.

/// Runs with the keys for left and right, and jumps from the ground with Space.
class RunnerSampleController final : public Component {
public:
    FIELDS(Component, MoveSpeed, JumpSpeed, GroundCheck)

    float MoveSpeed = 7;
    float JumpSpeed = 5;
    /// What it touches below this is ground.
    Ref<Transform> GroundCheck;

    void Start() override;
    /// With the steps that tell it of the ground: between two of them it could not jump.
    void FixedUpdate() override;
    void Update() override;
    void OnCollisionEnter(const Collision& collision) override { OnCollisionStay(collision); }
    void OnCollisionStay(const Collision& collision) override;

private:
    Ref<RigidBody> _body;
    bool _isGrounded = false;
};

/// Goes a part of the runner's way with it, and comes again ahead when it has fallen behind.
class ParallaxScenery final : public Component {
public:
    FIELDS(Component, Follow, MinFactor, MaxFactor, BaseDepth, LeadDistance)

    Ref<Transform> Follow;
    float MinFactor = 0;
    float MaxFactor = 0;
    float BaseDepth = 50;
    float LeadDistance = 14;

    /// The runner's next move is no move: it was put elsewhere.
    void RequestReset() { _isResetRequested = true; }

    void Start() override;
    void Update() override;

private:
    void AppearAt(float x);

    bool _isResetRequested = false;
    float _factor = 0;
    Vec3F _lastFollowPosition;
};

/// Puts a runner who gets here back to the start, with the scenery around it.
class WrapAroundTrigger final : public Component {
public:
    FIELDS(Component, WarpX, Scenery)

    float WarpX = -12.98f;
    std::vector<Ref<ParallaxScenery>> Scenery;

    void OnTriggerEnter(Collider& other) override;
};

/// Goes to the right, equally far in every frame.
class ConstantMover final : public Component {
public:
    FIELDS(Component, Speed)

    float Speed = 1;

    void Update() override;
};

/// Leaps ahead whenever the watcher has come as far as the marker.
class LeapfrogMover final : public Component {
public:
    FIELDS(Component, Watcher, Marker, Offset)

    Ref<Transform> Watcher;
    Ref<Transform> Marker;
    Vec3F Offset;

    void Update() override;
};

enum class SpinDirection { Forward, Reverse, Random };
ENUM_NAMES(SpinDirection, Forward, Reverse, Random)

enum class SpinAxis { Right, Up, Back, Given };
ENUM_NAMES(SpinAxis, Right, Up, Back, Given)

class AxisSpinner final : public Component {
public:
    FIELDS(Component, Speed, Direction, AxisKind, Axis)

    /// Degrees a second.
    float Speed = 0;
    SpinDirection Direction = SpinDirection::Forward;
    SpinAxis AxisKind = SpinAxis::Up;
    Vec3F Axis;

    void Start() override;
    void Update() override;
};

void RegisterRunnerTypes();

}  // namespace vaylorn
