#pragma once

#include "ai/weapons/ChanceEffects.h"
#include "engine/physics/Collider.h"
#include "world/shots/IFacingTargetPicker.h"

namespace vaylorn {

class ActivateWithSound;
class AgentMovementBase;
class IGameConfiguration;

/// What a weapon gives a projectile on its way.
struct Shot {
    Ref<AgentMovementBase> Owner;
    float Speed = 0;
    /// How far it flies.
    float Range = 0;
    float HitDamage = 0;
    /// Push on what it hits.
    float Knockback = 0;
    /// For the player's vessel.
    std::vector<ChanceEffects> HitEffects;
    /// It and other projectiles set one another off.
    bool HitsShots = false;

    /// Where it looks for a target that it may follow: the layer, and a cone ahead.
    std::string TargetLayer;
    float SearchRange = 400;
    float SearchAngle = 45;
    /// By how much the speed may turn towards the target in a second; 0 flies straight.
    float HomingForce = 0;
    bool IsAimAssistAllowed = false;

    /// Makes it fly better or worse, as the difficulty has it.
    void ScaleByDifficulty(const IGameConfiguration& configuration, int32_t level, bool isPlayers);
};

/// A projectile on its way. It hurts what it hits, but not its owner, and blows up in the end: when it hits,
/// when it has flown its range, or when its time is over. Its collider is a trigger.
class ProjectileMotion : public Component {
public:
    FIELDS_DECLARED

    float ExplosionRadius = 0;
    float ExplosionDamage = 0;
    float ExplosionPush = 0;
    /// The owner isn't spared; its own explosion is its end.
    bool HitsOwner = false;
    /// Hidden when the flight is over.
    Ref<GameObject> Visual;
    /// Destroyed then.
    Ref<GameObject> Trail;
    Ref<ActivateWithSound> ImpactEffect;
    Ref<ActivateWithSound> ExpiryEffect;

    void Awake() override;
    void FixedUpdate() override;
    void OnTriggerEnter(Collider& other) override;

    /// Sends it off in the direction that it points to.
    void Launch(Shot shot);
    /// It ends after `lifetime` seconds; during the first `grace` of them nobody can let it go off.
    void SetTimers(float grace, float lifetime);
    /// Lets it go off in so many seconds; false during its grace.
    bool TrySetFuse(float seconds);
    /// An explosion reached it.
    virtual void Trigger() {}

    bool IsStopped() const { return _isStopped; }
    void EndByHit();
    void EndByExpiry();

private:
    void Home();
    void CountDown();
    bool HitActor(AgentMovementBase& actor);
    void Stop();
    void Explode();
    void End(const Ref<ActivateWithSound>& effect);

    Service<IFacingTargetPicker> _targets{this};
    Ref<RigidBody> _body;
    Shot _shot;
    Vec2F _start;
    Ref<Transform> _target;
    float _untilSearch = 0;
    bool _isStopped = false;
    std::optional<float> _lifetime;
    std::optional<float> _fuse;
    float _grace = 0;
};

}  // namespace vaylorn
