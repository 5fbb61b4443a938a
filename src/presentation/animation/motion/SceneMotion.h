#pragma once

#include "engine/objects/GameObject.h"

// Small movements of scenery, all on game time.

namespace vaylorn {

/// Rocks around the place where it began.
class TimeBob final : public Component {
public:
    FIELDS(Component, BobX, BobY, Amplitude)

    bool BobX = false;
    bool BobY = false;
    float Amplitude = 1;

    void Start() override { _basePosition = GetTransform().WorldPosition(); }
    void Update() override;

private:
    Vec3F _basePosition;
};

/// Goes from side to side.
class TimeBobOffset final : public Component {
public:
    FIELDS(Component, Amplitude, Frequency)

    float Amplitude = 8;
    float Frequency = 1;

    void Start() override { _basePosition = GetTransform().WorldPosition(); }
    void Update() override;

private:
    Vec3F _basePosition;
};

/// Turns, and all that have it turn alike.
class ConstantSpin final : public Component {
public:
    FIELDS(Component)
    void Update() override;
};

/// Stays upright, whatever its parent does.
class RotationLock final : public Component {
public:
    FIELDS(Component)

    void Start() override { _lockedAngle = GetTransform().WorldAngle(); }
    void LateUpdate() override { GetTransform().SetWorldAngle(_lockedAngle); }

private:
    float _lockedAngle = 0;
};

class SimplePositionFollower final : public Component {
public:
    FIELDS(Component, Target, Offset)

    Ref<Transform> Target;
    Vec3F Offset;

    void LateUpdate() override {
        if (Target) GetTransform().SetWorldPosition(Target->WorldPosition() + Offset);
    }
};

/// Tilts something, but not too far.
class ClampedTilt final : public Component {
public:
    FIELDS(Component, Target, Angle, MinAngle, MaxAngle)

    Ref<GameObject> Target;
    int32_t Angle = 0;
    int32_t MinAngle = -15;
    int32_t MaxAngle = 30;

    void Update() override;
};

}  // namespace vaylorn
