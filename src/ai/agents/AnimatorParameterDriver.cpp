#include "ai/agents/AnimatorParameterDriver.h"

#include "ai/creatures/CalmStateAnimator.h"
#include "presentation/animation/ShipRig.h"

namespace vaylorn {

void AnimatorParameterDriver::Configure(float turn, float thrust, float lateral) {
    _turn = turn;
    _thrust = thrust;
    _lateral = lateral;
}

void AnimatorParameterDriver::Update() {
    if (Animator) {
        Animator->SetFloat(ShipRig::Turn, _turn);
        Animator->SetFloat(ShipRig::Thrust, _thrust);
        Animator->SetBool(ShipRig::HasTarget, HasTarget);
        Animator->SetInteger(ShipRig::Damage, DamageStage);
        Animator->SetBool(ShipRig::Moving, _thrust != 0);
    }
    if (Follower) Follower->TargetValue = _lateral - _turn;
    IsTargetShown = HasTarget;
}

void AnimatorParameterDriver::Fire(const char* trigger) {
    if (Animator) Animator->SetTrigger(trigger);
}

void AnimatorParameterDriver::ShowHit() { Fire(ShipRig::Hit); }

void AnimatorParameterDriver::SetCallbackAndTrigger(std::function<void()> callback) {
    _callback = std::move(callback);
    Fire(ShipRig::Die);
    // Without an animation nobody would call back.
    if (!Animator) InvokeCallback();
}

void AnimatorParameterDriver::ShowAttack(bool isPrimary) {
    Fire(isPrimary ? ShipRig::AttackPrimary : ShipRig::AttackSecondary);
}

void AnimatorParameterDriver::ShowAttackThen(bool isPrimary, std::function<void()> callback) {
    if (!callback) {
        Log::Write({LogKind::Error, "an attack needs somebody to call back", Describe()});
        return;
    }
    if (_pendingCallback) return;
    _pendingCallback = std::move(callback);
    ShowAttack(isPrimary);
    if (!Animator) InvokePendingCallback();
}

void AnimatorParameterDriver::InvokeCallback() {
    if (const auto callback = _callback) callback();
}

void AnimatorParameterDriver::InvokePendingCallback() {
    if (const auto callback = std::exchange(_pendingCallback, nullptr)) callback();
}

void AnimatorParameterDriver::PlayStoredSound() {
    if (SoundTriggers) SoundTriggers->PlayStored();
}

void AnimatorParameterDriver::SetFloat(float value) {
    if (Animator) Animator->SetFloat(ShipRig::Special, value);
}

}  // namespace vaylorn
