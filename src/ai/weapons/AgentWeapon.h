#pragma once

#include "ai/minds/AiMeasure.h"
#include "ai/weapons/ChanceEffects.h"
#include "ai/weapons/IWeaponItem.h"
#include "chart/IGameConfiguration.h"
#include "chart/libraries/EquipmentItem.h"
#include "engine/base/Random.h"
#include "narrative/above/ICharacterProvider.h"
#include "state/IGameState.h"

namespace vaylorn {

class AgentMovementBase;
class Animator;
class ProjectileMotion;
class SoundPlayer;
class VesselHeatSupplyTicker;
struct Shot;

enum class WeaponKind {
    Projectile,
    /// Hurts what its owner runs into.
    Ram,
    /// The same in a dash.
    Charge,
    /// Fires a projectile that its owner can let go off at will.
    Tethered,
    /// Fires a mine.
    ProximityMine
};
ENUM_NAMES(WeaponKind, Projectile, Ram, Charge, Tethered, ProximityMine)

/// A weapon on the player's vessel or on an agent. It fires volleys and bursts and cools down by itself;
/// those of the contact kinds only hold the settings for whoever carries the attack out.
class AgentWeapon final : public EquipmentItem, public IWeaponItem {
public:
    FIELDS_DECLARED
    CALLS(EquipmentItem, InvokeCallback)

    WeaponKind Kind = WeaponKind::Projectile;
    float Damage = 0;
    /// Seconds, give or take `CooldownJitter` of them (0 to 1).
    float Cooldown = 0;
    float CooldownJitter = 0;
    /// Of one firing, when the player owns the weapon.
    int32_t HeatCost = 0;
    /// Per volley; several spread out.
    int32_t ProjectileCount = 0;
    /// Volleys per firing, and the seconds between them.
    int32_t ShotsPerBurst = 1;
    float BurstInterval = 0;
    /// Push of a whole volley on what it hits, and on the owner.
    float Knockback = 0;
    float Recoil = 0;
    float ProjectileSpeed = 0;
    /// Of that speed; -1 for what the difficulty makes of it.
    float SpeedScale = -1;
    /// How far a shot flies; for the contact kinds, the distance from which to strike.
    int32_t Range = 0;

    /// The cone in which a shot looks for a target: radius and angle; and how strongly it turns there.
    float HomingRadius = 0;
    float HomingAngle = 0;
    float HomingStrength = 0;
    /// Easy difficulties may make the shot home although `HomingStrength` is 0.
    bool Homing = false;

    // A tethered shot and a mine are armed first. Then the one can be let go off, and the other is on watch;
    // both go off when their time is over. The radius is the mine's.

    float ActiveTime = 0;
    float ArmDelay = 0;
    float FuseTime = 0;
    float AlarmRadius = 0;

    std::vector<ChanceEffects> HitEffects;
    Ref<SoundPlayer> Sound;
    Ref<ProjectileMotion> ProjectilePrefab;
    Ref<Component> Muzzle;
    /// The owner's animation releases the shot.
    bool FiresOnAnimation = false;
    /// When an agent's shot may hit.
    std::vector<AiMeasure> Measures;
    /// Points where its holder does, whatever stands between.
    bool FollowParentRotation = false;

    // A charge: which of its animations the agent has, how it moves meanwhile, and what counts as a hit.

    Ref<Component> WindUpMarker;
    Ref<Component> HitMarker;
    Ref<Component> MissMarker;
    float WindUpSeconds = 0;
    float ChargeMaxSpeed = 0;
    float ChargeForwardInput = 0;
    float ChargeAngularThrust = 0;
    float ChargeDuration = 2;
    float ChargeHitHalfAngle = 45;
    /// What a miss costs the agent itself.
    float MissSelfDamage = 0;

    /// Firing or cooling down.
    bool Busy = false;
    /// The shot that can still be let go off.
    Ref<ProjectileMotion> TetheredProjectile;

    void Awake() override;
    void OnEnable() override;
    void LateUpdate() override;

    /// `ownerTag` is the owner's own side; `label`, when not empty, names the layer on which the shots look
    /// for a target. Agents have no heat sink.
    void Fire(const std::string& ownerTag, const std::string& label, VesselHeatSupplyTicker* heatSink,
              const Ref<AgentMovementBase>& owner);
    /// Fires a tethered weapon, or lets its shot go off. A suppressed weapon only does the latter.
    void FireOrDetonate(const std::string& ownerTag, VesselHeatSupplyTicker* heatSink,
                        const Ref<AgentMovementBase>& owner, bool suppress);
    bool CanHit(AiMeasureContext context) const;
    /// Plays the weapon's animation, which calls back.
    void SetCallbackAndTrigger(std::function<void()> callback);
    void InvokeCallback();

    // For the contact kinds.

    void DealHit(AgentMovementBase& receiver);
    void HitAndCooldown(AgentMovementBase& receiver);
    void StartCooldown();
    /// Without making the weapon busy.
    void RestartCooldown();
    /// A weapon that was busy stays so until a cooldown ends.
    void StopAll() { StopRoutines(); }

    WeaponFigures Figures() const override {
        return {RoundToInt(Damage), std::max(ProjectileCount, 1), Cooldown, HeatCost, Range};
    }

private:
    void TryFire();
    /// True for who needs none.
    bool HeatUp();
    void FireSpread();
    void FireShot(float angleOffset, float speedOffset);
    Shot MakeShot(float speedOffset) const;
    Routine FireBurst();
    Routine CoolDown();

    Service<IGameState> _gameState{this};
    Service<IRandomSource> _random{this};
    Service<ICharacterProvider> _characters{this};
    Service<IGameConfiguration> _configuration{this};
    // Of the last firing.
    std::string _ownerTag;
    std::string _label;
    VesselHeatSupplyTicker* _heatSink = nullptr;
    Ref<AgentMovementBase> _owner;

    Ref<Animator> _animator;
    std::function<void()> _fireCallback;
    Ref<AgentMovementBase> _holder;
};

}  // namespace vaylorn
