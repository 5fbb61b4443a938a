#pragma once

#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "presentation/audio/SoundPlayer.h"

namespace vaylorn {

class IAgent;

/// A creature that somebody disturbs shows it for a while: somebody who comes close, bumps into it or hurts
/// it.
class CalmStateAnimator final : public Component {
public:
    FIELDS(Component, OccupiedDisturbTime, DamageDisturbTime, CueDisturbTime, ContactDisturbTime,
           DisturbedCue, CalmAgainCue, Animator, CalmParameter)
    CALLS(Component, PlayStored, Disturb)

    // Seconds.

    /// From when the player's vessel has left the creature's trigger.
    float OccupiedDisturbTime = 1;
    float DamageDisturbTime = 5;
    float CueDisturbTime = 5;
    float ContactDisturbTime = 0.5f;

    Ref<SoundPlayer> DisturbedCue;
    Ref<SoundPlayer> CalmAgainCue;
    Ref<vaylorn::Animator> Animator;
    /// A switch of the animator.
    std::string CalmParameter = "Calm";

    void Start() override;
    void Update() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;
    void OnCollisionEnter(const Collision& collision) override;

    /// Never shortens what is left.
    void Disturb(float seconds);
    /// An animation says so.
    void PlayStored() { Disturb(CueDisturbTime); }
    bool IsCalm() const { return _isCalm; }

private:
    void SetCalm(bool isCalm);

    bool _isCalm = true;
    float _timeLeft = 0;
    /// Whose health is watched; may be missing.
    Ref<IAgent> _agent;
    float _lastHealth = 0;
    int32_t _occupantCount = 0;
};

}  // namespace vaylorn
