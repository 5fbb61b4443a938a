#include "world/shots/ProjectileMotion.h"

#include "ai/movement/AgentMovementBase.h"
#include "chart/IGameConfiguration.h"
#include "engine/objects/World.h"
#include "engine/physics/Physics.h"
#include "presentation/ObjectTags.h"
#include "presentation/effects/ActivateWithSound.h"
#include "presentation/effects/AnimatedDestroy.h"

namespace vaylorn {

namespace {

/// What the owner suffers from its own explosion, if it isn't spared: more than anybody survives.
constexpr float deadlyDamage = 99999;
/// Looking around costs more than flying.
constexpr float searchInterval = 0.1f;

}  // namespace

void Shot::ScaleByDifficulty(const IGameConfiguration& configuration, int32_t level, bool isPlayers) {
    if (!isPlayers) {
        HomingForce *= configuration.EnemyHomingScale(level);
        SearchAngle *= configuration.EnemyHomingScale(level);
    } else if (HomingForce == 0 && IsAimAssistAllowed) {
        HomingForce = configuration.AimAssistForce(level);
        SearchRange = configuration.AimAssistRange(level);
        SearchAngle = configuration.AimAssistAngle(level);
    } else {
        HomingForce *= configuration.PlayerHomingScale(level);
    }
}

DEFINE_FIELDS(ProjectileMotion, Component, ExplosionRadius, ExplosionDamage, ExplosionPush, HitsOwner, Visual,
              Trail, ImpactEffect, ExpiryEffect)

void ProjectileMotion::Awake() { _body = Get<RigidBody>(); }

void ProjectileMotion::Launch(Shot shot) {
    _shot = std::move(shot);
    _start = _body->Position();
    _body->Velocity = GetTransform().Up() * _shot.Speed;
}

void ProjectileMotion::SetTimers(float grace, float lifetime) {
    _grace = grace;
    if (lifetime >= 0) _lifetime = lifetime;
}

bool ProjectileMotion::TrySetFuse(float seconds) {
    if (_grace > 0) return false;
    _fuse = seconds;
    return true;
}

void ProjectileMotion::FixedUpdate() {
    if (_isStopped) return;
    if (Distance(_start, _body->Position()) >= _shot.Range) return EndByExpiry();
    if (_shot.HomingForce > 0) Home();
    CountDown();
}

void ProjectileMotion::Home() {
    _untilSearch -= Time::FixedDelta();
    if (_untilSearch <= 0) {
        _untilSearch = searchInterval;
        _target = _targets->PickFacingTarget(_shot.TargetLayer, _shot.SearchRange, _shot.SearchAngle,
                                             GetTransform());
    }
    if (!_target) return;
    const Vec2F velocity = _body->Velocity;
    const Vec2F wanted = _target->WorldPosition().XY() - _body->Position();
    const Vec2F steering = (wanted - velocity).ClampedTo(_shot.HomingForce * Time::FixedDelta());
    const Vec2F heading = (velocity + steering).Normalized();
    if (heading == Vec2F::Zero) return;
    _body->Velocity = heading * velocity.Length();
    GetTransform().SetWorldAngle(heading.Angle() - 90);
}

void ProjectileMotion::CountDown() {
    const float step = Time::FixedDelta();
    _grace -= step;
    if (_lifetime) *_lifetime -= step;
    if (_fuse) *_fuse -= step;
    if (_lifetime.value_or(1) <= 0 || _fuse.value_or(1) <= 0) EndByHit();
}

void ProjectileMotion::OnTriggerEnter(Collider& other) {
    // The first thing that it hits is also the last.
    if (_isStopped) return;
    const GameObject& object = other.Object();
    if (other.IsTrigger) {
        const Ref<ProjectileMotion> shot = object.Get<ProjectileMotion>();
        if (!_shot.HitsShots || !shot) return;
        shot->Trigger();
        return EndByHit();
    }
    if (object.Tag == tags::Ignored) return;
    const Ref<AgentMovementBase> actor =
        tags::IsActor(object.Tag) ? object.GetInParents<AgentMovementBase>() : nullptr;
    if (actor && !HitActor(*actor)) return;
    if (object.Tag == tags::Destructible) {
        if (const auto destroy = object.Get<AnimatedDestroy>()) destroy->Run();
    }
    EndByHit();
}

bool ProjectileMotion::HitActor(AgentMovementBase& actor) {
    const bool isPlayer = actor.Object().Tag == tags::Player;
    if (_shot.Owner == &actor && (isPlayer || !HitsOwner)) return false;
    actor.TakeDamage(_shot.HitDamage, GetTransform().Up() * _shot.Knockback, _shot.Owner);
    const std::vector<ChanceEffects> effects = std::exchange(_shot.HitEffects, {});
    if (isPlayer && !effects.empty()) actor.ApplyChanceEffects(effects);
    return true;
}

void ProjectileMotion::Explode() {
    const Vec2F centre = GetTransform().WorldPosition().XY();
    // Each actor once, however many colliders it has.
    std::vector<Ref<AgentMovementBase>> hurt;
    for (const Ref<Collider>& collider : Physics::OverlapCircle(centre, ExplosionRadius)) {
        if (!collider) continue;
        const GameObject& object = collider->Object();
        const auto other = object.Get<ProjectileMotion>();
        if (other && other != this) other->Trigger();
        if (!tags::IsActor(object.Tag)) continue;
        const auto actor = object.GetInParents<AgentMovementBase>();
        if (!actor || std::find(hurt.begin(), hurt.end(), actor) != hurt.end()) continue;
        const Vec2F way = object.GetTransform().WorldPosition().XY() - centre;
        const float closeness = 1 - way.Length() / ExplosionRadius;
        if (closeness <= 0) continue;
        hurt.push_back(actor);
        const float strength = closeness * 0.5f + 0.5f;
        const bool isSelf = HitsOwner && _shot.Owner == actor;
        actor->TakeDamage(isSelf ? deadlyDamage : ExplosionDamage * strength,
                          way.Normalized() * (ExplosionPush * strength), _shot.Owner);
    }
}

void ProjectileMotion::Stop() {
    _isStopped = true;
    _body->Velocity = {};
    _body->IsBullet = false;
    if (Visual) Visual->SetActive(false);
    World::Get().Destroy(Trail);
}

void ProjectileMotion::EndByHit() { End(ImpactEffect); }

void ProjectileMotion::EndByExpiry() { End(ExpiryEffect); }

void ProjectileMotion::End(const Ref<ActivateWithSound>& effect) {
    if (_isStopped) return;
    Stop();
    Explode();
    if (!effect) return World::Get().Destroy(Object());
    effect->OnFinished = [self = Ref(Object())] { World::Get().Destroy(self); };
    effect->Activate();
}

}  // namespace vaylorn
