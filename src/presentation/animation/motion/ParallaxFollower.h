#pragma once

#include "engine/objects/GameObject.h"

namespace vaylorn {

/// Its parent follows a target, and the object itself leans to the side to which the player steers.
class ParallaxFollower final : public Component {
public:
    FIELDS(Component, FollowTarget, OffsetDistance, Smoothing)

    Ref<Transform> FollowTarget;
    float OffsetDistance = 6;
    /// The part of the way that it goes in each frame.
    float Smoothing = 0.1f;

    void Start() override;
    void Update() override;

private:
    Vec3F _startPosition;
    Vec3F _targetPosition;
};

}  // namespace vaylorn
