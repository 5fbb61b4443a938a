#pragma once

#include "ai/weapons/ChanceEffects.h"
#include "ai/weapons/CountdownTimer.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "presentation/audio/SoundPlayer.h"

namespace vaylorn {

class AgentMovementBase;
class ICharacterProvider;
class IKnownQualities;
class IVesselCueSink;
class VesselHeatSupplyTicker;

/// An explosive whose fuse burns from the start. Its blast hurts the player's vessel if that is within the
/// trigger on the same object.
class TimedVesselCharge : public Component {
public:
    FIELDS(Component, FuseTime, Damage, HullLoss, TerrorGain, PushForce, DeployCue, BlastCue)
    CALLS(Component, PlayDeployCue, PlayBlastCue)

    float FuseTime = 5;
    int32_t Damage = 0;
    /// Beside the damage, and without armour.
    int32_t HullLoss = 0;
    int32_t TerrorGain = 0;
    float PushForce = 0;
    Ref<SoundPlayer> DeployCue;
    Ref<SoundPlayer> BlastCue;

    /// Somebody left it behind.
    void Init(const Ref<Component>& owner, std::vector<ChanceEffects> effects);
    void PlayDeployCue();
    void PlayBlastCue();
    void Update() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

protected:
    virtual void Blast();
    /// Everybody but the one who deployed it.
    void Hurt(AgentMovementBase& actor) const;
    virtual float SecondsUntilGone() const { return 5; }

private:
    void HurtCharacter() const;

    Service<ICharacterProvider> _characters{this};
    Service<VesselHeatSupplyTicker> _vesselState{this};
    Service<IVesselCueSink> _cues{this};
    Service<IKnownQualities> _known{this};
    Ref<Component> _owner;
    /// What the first blast does to the character besides.
    std::vector<ChanceEffects> _effects;
    /// While it is within the trigger.
    Ref<AgentMovementBase> _vessel;
    float _elapsed = 0;
    bool _isArmed = true;
};

/// Hurts the agents around it too.
class TimedAreaCharge final : public TimedVesselCharge {
public:
    FIELDS(TimedVesselCharge, Animator)

    Ref<vaylorn::Animator> Animator;

    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

protected:
    void Blast() override;
    float SecondsUntilGone() const override { return 11; }

private:
    std::vector<Ref<AgentMovementBase>> _occupants;
};

/// An agent's ability to leave charges behind.
class TimedChargeDeployer final : public CountdownTimer {
public:
    FIELDS(CountdownTimer, ChargePrefab, ExtraDelay, Effects, AttachToSpawnPoint)

    Ref<TimedVesselCharge> ChargePrefab;
    /// Between the blast and the next charge.
    float ExtraDelay = 0;
    std::vector<ChanceEffects> Effects;
    /// The charge moves along.
    bool AttachToSpawnPoint = false;

    void Prepare() override;
    void Deploy(const Ref<Component>& owner) override { Deploy(owner, owner->GetTransform()); }
    void Deploy(const Ref<Component>& owner, const Transform& spawnPoint) override;
};

}  // namespace vaylorn
