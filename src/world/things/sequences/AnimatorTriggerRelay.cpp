#include "world/things/sequences/AnimatorTriggerRelay.h"

namespace vaylorn {

void AnimatorTriggerRelay::Play(Callback callback, const Ref<Discovery>& prop, int32_t eventId) {
    _callback = std::move(callback);
    _prop = prop;
    _eventId = eventId;
    // Without an animation nobody would call back.
    Animator ? Animator->SetTrigger(FirstTrigger) : InvokeCallback();
}

void AnimatorTriggerRelay::InvokeCallback() {
    if (const Callback callback = _callback) callback(_prop, _eventId);
}

void AnimatorTriggerRelay::ResetAndFireSecond() {
    if (Animator) Animator->ResetTrigger(FirstTrigger);
    FireSecond();
}

void AnimatorTriggerRelay::FireSecond() {
    if (Animator) Animator->SetTrigger(SecondTrigger);
}

}  // namespace vaylorn
