#pragma once

#include "engine/base/Random.h"
#include "engine/physics/Collider.h"

namespace vaylorn {

class SwarmMember;

/// Little bodies that flock around a point.
class SwarmSpawner final : public Component {
public:
    FIELDS(Component, Jitter, Count, MemberPrefab, Target)

    /// How much chance there is in their ways.
    float Jitter = 1;
    int32_t Count = 20;
    Ref<SwarmMember> MemberPrefab;
    /// Where they are drawn to; below the swarm's object, as they are.
    Ref<Transform> Target;

    /// Of all members, in the last frame.
    Vec2F Centre;
    Vec2F AverageVelocity;

    /// They begin in the box around the collider of the same object.
    void Start() override;
    void Update() override;

private:
    Service<IRandomSource> _random{this};
    std::vector<Ref<SwarmMember>> _members;
};

class SwarmMember final : public Component {
public:
    FIELDS(Component, MinSpeed, MaxSpeed)

    float MinSpeed = 10;
    float MaxSpeed = 200;

    void Init(SwarmSpawner& swarm) { _swarm = swarm; }
    void Awake() override;
    void Start() override;

    Vec2F Velocity() const { return _body->Velocity; }
    /// Where it would go now: to the others, with them, and to the target.
    Vec2F Steering() const;

private:
    Routine Steer();

    Service<IRandomSource> _random{this};
    Ref<RigidBody> _body;
    Ref<SwarmSpawner> _swarm;
};

}  // namespace vaylorn
