#pragma once

#include "engine/objects/GameObject.h"

namespace vaylorn {

/// Turns its face, little by little, to another object.
class TargetFacer final : public Component {
public:
    FIELDS(Component, Target, TurnSpeed, IsFrozen)

    Ref<GameObject> Target;
    /// The part of the way that it would go in a second at its first pace.
    float TurnSpeed = 0;
    bool IsFrozen = false;

    void Start() override { Face(1); }
    void Update() override;

private:
    void Face(float part) const;
};

/// Turns by the same angle in every frame, also while the game is paused.
class SteadyZSpinner final : public Component {
public:
    FIELDS(Component, DegreesPerFrame, _angle)

    float DegreesPerFrame = 0;

    void Update() override { GetTransform().SetWorldAngle(_angle += DegreesPerFrame); }

private:
    float _angle = 0;
};

}  // namespace vaylorn
