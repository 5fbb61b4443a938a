#include "world/vessel/AnimatorStateSetter.h"

#include "presentation/animation/ShipRig.h"

namespace vaylorn {

void AnimatorStateSetter::ShowMotion(float turn, float thrustFraction, float lateral, float gauge) {
    _turn = turn;
    _thrustFraction = thrustFraction;
    _lateral = lateral;
    _gauge = gauge;
}

void AnimatorStateSetter::ShowOverdriveChange(bool isCharging, bool isWindingDown) {
    _isCharging = isCharging;
    _isWindingDown = isWindingDown;
}

void AnimatorStateSetter::ShowOverdrive() { FireOnGauge(ShipRig::Engage); }
void AnimatorStateSetter::ShowOverdriveEnd() { FireOnGauge(ShipRig::Disengage); }

void AnimatorStateSetter::FireOnGauge(const char* trigger) {
    if (SecondAnimator) SecondAnimator->SetTrigger(trigger);
    ShowOverdriveChange(false, false);
}

void AnimatorStateSetter::Update() {
    if (MainAnimator) {
        MainAnimator->SetFloat(ShipRig::Turn, _turn);
        MainAnimator->SetFloat(ShipRig::Thrust, _thrustFraction);
        MainAnimator->SetFloat(ShipRig::Lateral, _lateral);
        MainAnimator->SetBool(ShipRig::Engaged, Engaged);
    }
    if (Follower) {
        Follower->TargetValue = _lateral - _turn;
    } else {
        Log::WarnOnce(Describe() + ": nothing leans with the ship");
    }
    if (SecondAnimator) {
        SecondAnimator->SetFloat(ShipRig::Gauge, _gauge);
        SecondAnimator->SetBool(ShipRig::Charging, _isCharging);
        SecondAnimator->SetBool(ShipRig::WindingDown, _isWindingDown);
    }
}

void AnimatorStateSetter::ShowOverheated(bool isOn) {
    if (std::exchange(_isTriggerOnceFired, isOn) == isOn || !MainAnimator) return;
    MainAnimator->SetTrigger(isOn ? ShipRig::Overheat : ShipRig::Cool);
}

void AnimatorStateSetter::SetCallbackAndTrigger(std::function<void()> callback) {
    _callback = std::move(callback);
    // Without an animation nobody would call back.
    MainAnimator ? MainAnimator->SetTrigger(ShipRig::Travel) : InvokeCallback();
}

void AnimatorStateSetter::InvokeCallback() {
    if (const auto callback = _callback) callback();
}

void AnimatorStateSetter::ShowTravelled() {
    if (MainAnimator) MainAnimator->SetTrigger(ShipRig::Travelled);
}

}  // namespace vaylorn
