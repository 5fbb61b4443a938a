#include "ai/weapons/ChargeAttackBehaviour.h"

#include "ai/agents/AnimatorParameterDriver.h"
#include "ai/agents/IAgent.h"
#include "ai/weapons/AgentWeapon.h"
#include "presentation/ObjectTags.h"
#include "presentation/audio/GameSoundEvents.h"

namespace vaylorn {

namespace {

constexpr const char* windUpTrigger = "WindUp";
constexpr const char* hitTrigger = "Hit";
constexpr const char* missTrigger = "Miss";
/// The agent winds up once it is no faster.
constexpr float calmSpeed = 50;

}  // namespace

void ChargeAttackBehaviour::Init(AgentMovementBase& agent) {
    _agent = agent;
    _sounds = agent.GetInChildren<GameSoundEvents>();
    _animator = agent.GetInChildren<AnimatorParameterDriver>();
}

void ChargeAttackBehaviour::Begin(const Ref<AgentWeapon>& weapon, const Ref<GameObject>& target) {
    if (IsActive()) End();
    if (_sounds) _sounds->SetCharging(true);
    _weapon = weapon;
    _target = target;
    _usual = {_agent->MaxSpeed, _agent->MaxForwardInput, _agent->AngularThrust};
    _state = State::ClosingIn;
}

void ChargeAttackBehaviour::End() {
    if (!IsActive()) return;
    _windUp.Stop();
    _state = State::Idle;
    if (_sounds) _sounds->SetCharging(false);
    Move(_usual);
}

void ChargeAttackBehaviour::Move(const Motion& motion) {
    _agent->MaxSpeed = motion.MaxSpeed;
    _agent->MaxForwardInput = motion.MaxForwardInput;
    _agent->AngularThrust = motion.AngularThrust;
}

void ChargeAttackBehaviour::Tick(float delta) {
    if (!_agent) return;
    if (!_target) return End();
    if (_state == State::ClosingIn && _agent->Body->Velocity.Length() <= calmSpeed) {
        _state = State::WindingUp;
        Animate(_weapon->WindUpMarker, windUpTrigger);
        _windUp = StartRoutine(WindUp(_weapon->WindUpSeconds));
    } else if (_state == State::Charging) {
        Charge(delta);
    }
    _agent->SetInput(HeadingError(), _state == State::Charging ? 2 * _agent->MaxSpeed : 0);
}

Routine ChargeAttackBehaviour::WindUp(float seconds) {
    if (_sounds) _sounds->PlayWindUpSound();
    co_yield Seconds{seconds};
    Move({_weapon->ChargeMaxSpeed, _weapon->ChargeForwardInput, _weapon->ChargeAngularThrust});
    _timeLeft = _weapon->ChargeDuration;
    _state = State::Charging;
}

void ChargeAttackBehaviour::Charge(float delta) {
    if (const auto agent = _agent.As<IAgent>()) agent->FireWhileCharging(_target);
    _timeLeft -= delta;
    if (_timeLeft > 0) return;
    if (_sounds) _sounds->PlayChargeMissSound();
    _weapon->RestartCooldown();
    End();
}

void ChargeAttackBehaviour::OnContact(const Collision& collision) {
    if (!IsActive() || !_target || !collision.OtherBody) return;
    const GameObject& other = collision.OtherBody->Object();
    const auto receiver = tags::IsActor(other.Tag) ? other.GetInParents<AgentMovementBase>() : nullptr;
    if (receiver && std::abs(HeadingError()) < _weapon->ChargeHitHalfAngle) {
        Hit(*receiver);
    } else {
        Miss();
    }
}

void ChargeAttackBehaviour::Hit(AgentMovementBase& receiver) {
    if (_sounds) _sounds->PlayChargeHitSound();
    _weapon->HitAndCooldown(receiver);
    Animate(_weapon->HitMarker, hitTrigger);
    End();
}

void ChargeAttackBehaviour::Miss() {
    Animate(_weapon->MissMarker, missTrigger);
    if (_sounds) _sounds->PlayChargeMissSound();
    // Otherwise it would begin anew while they still touch, and hurt itself again and again.
    _weapon->StartCooldown();
    _agent->TakeDamage(_weapon->MissSelfDamage, {}, nullptr);
    End();
}

float ChargeAttackBehaviour::HeadingError() const {
    const Vec3F way = _target->GetTransform().WorldPosition() - _agent->GetTransform().WorldPosition();
    return DeltaAngle(way.XY().Angle() - 90, _agent->Body->Angle());
}

void ChargeAttackBehaviour::Animate(const Ref<Component>& marker, const char* trigger) const {
    if (marker && _animator) _animator->Animator->SetTrigger(trigger);
}

}  // namespace vaylorn
