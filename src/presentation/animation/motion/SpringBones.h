#pragma once

#include "engine/objects/GameObject.h"

// Bones that swing after the animated body: hair, ropes, fins.

namespace vaylorn {

class SpringBoneManager;

/// A circle that the ends of bones stay out of.
class SpringCollider final : public Component {
public:
    FIELDS(Component, Radius)
    float Radius = 0.5f;
};

/// A bone, along its x axis, that points at where its end swings to.
class BoneAimFollower final : public Component {
public:
    FIELDS(Component, Length, Radius, Stiffness, Drag, Gravity, Colliders, Threshold, KeepRotation)

    float Length = 1;
    /// Of the end, where it meets colliders.
    float Radius = 0.05f;
    /// Pulls it back to where the bone rests.
    float Stiffness = 0.01f;
    float Drag = 0.4f;
    Vec2F Gravity = {0, -0.0001f};
    std::vector<Ref<SpringCollider>> Colliders;
    /// It swings only while the manager's blend ratio is above this.
    float Threshold = 0.01f;
    /// It swings around its animated angle instead of that of its rest.
    bool KeepRotation = false;

    void Awake() override;
    void Start() override;
    /// One step, told by the manager.
    void UpdateSpring(float blendRatio);

private:
    Vec2F Root() const { return GetTransform().WorldPosition().XY(); }
    /// The point in that direction at which the bone can end.
    Vec2F AtFullLength(Vec2F tip) const { return Root() + (tip - Root()).Normalized() * _springLength; }
    void LeaveColliders();

    float _restAngle = 0;
    float _springLength = 0;
    Vec2F _tip;
    Vec2F _previousTip;
};

/// Moves bones after the animation has placed the body.
class SpringBoneManager final : public Component {
public:
    FIELDS(Component, BlendRatio, Bones)

    /// 0 for the animation alone, 1 for the swinging alone.
    float BlendRatio = 1;
    std::vector<Ref<BoneAimFollower>> Bones;

    void LateUpdate() override;
};

}  // namespace vaylorn
