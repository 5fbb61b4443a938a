#include "ai/creatures/CalmStateAnimator.h"

#include "ai/agents/AnimatorParameterDriver.h"
#include "ai/agents/IAgent.h"
#include "presentation/ObjectTags.h"

namespace vaylorn {

void CalmStateAnimator::Start() {
    _agent = Get<IAgent>();
    if (_agent) _lastHealth = _agent->CurrentHealth();
    if (const auto driver = Animator->Get<AnimatorParameterDriver>()) driver->SoundTriggers = *this;
    SetCalm(_isCalm);
}

void CalmStateAnimator::Update() {
    if (_occupantCount > 0) Disturb(OccupiedDisturbTime);
    if (_agent) {
        const float health = _agent->CurrentHealth();
        if (health < std::exchange(_lastHealth, health)) Disturb(DamageDisturbTime);
    }
    if (_isCalm) return;
    _timeLeft -= Time::Delta();
    if (_timeLeft > 0) return;
    if (CalmAgainCue) CalmAgainCue->PlayIfIntervalElapsed();
    _timeLeft = 0;
    SetCalm(true);
}

void CalmStateAnimator::Disturb(float seconds) {
    if (_isCalm && DisturbedCue) DisturbedCue->PlayIfIntervalElapsed();
    _timeLeft = std::max(_timeLeft, seconds);
    SetCalm(false);
}

void CalmStateAnimator::SetCalm(bool isCalm) {
    _isCalm = isCalm;
    Animator->SetBool(CalmParameter, isCalm);
}

void CalmStateAnimator::OnTriggerEnter(Collider& other) {
    if (other.Object().Tag == tags::Player) ++_occupantCount;
}

void CalmStateAnimator::OnTriggerExit(Collider& other) {
    if (other.Object().Tag == tags::Player) --_occupantCount;
}

void CalmStateAnimator::OnCollisionEnter(const Collision& collision) {
    if (collision.OtherBody && tags::IsActor(collision.OtherBody->Object().Tag)) Disturb(ContactDisturbTime);
}

}  // namespace vaylorn
