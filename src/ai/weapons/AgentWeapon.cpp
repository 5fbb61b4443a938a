#include "ai/weapons/AgentWeapon.h"

#include "ai/movement/AgentMovementBase.h"
#include "engine/animation/Animator.h"
#include "engine/base/Log.h"
#include "engine/objects/World.h"
#include "presentation/ObjectTags.h"
#include "presentation/audio/SoundPlayer.h"
#include "world/shots/ProximitySensor.h"
#include "world/vessel/VesselHeatSupplyTicker.h"

namespace vaylorn {

namespace {

constexpr const char* fireTrigger = "Fire";
/// How far the shots of a volley stray from one another: degrees, and units a second.
constexpr float spreadAngle = 20;
constexpr float spreadSpeed = 50;

}  // namespace

DEFINE_FIELDS(AgentWeapon, EquipmentItem, Kind, Damage, Cooldown, CooldownJitter, HeatCost, ProjectileCount,
              ShotsPerBurst, BurstInterval, Knockback, Recoil, ProjectileSpeed, SpeedScale, Range,
              HomingRadius, HomingAngle, HomingStrength, Homing, ActiveTime, ArmDelay, FuseTime, AlarmRadius,
              HitEffects, Sound, ProjectilePrefab, Muzzle, FiresOnAnimation, Measures, FollowParentRotation,
              WindUpMarker, HitMarker, MissMarker, WindUpSeconds, ChargeMaxSpeed, ChargeForwardInput,
              ChargeAngularThrust, ChargeDuration, ChargeHitHalfAngle, MissSelfDamage)

void AgentWeapon::Awake() { _animator = Get<Animator>(); }

void AgentWeapon::OnEnable() {
    // Being switched off ends the routine that would have set it free.
    if (Busy) RestartCooldown();
}

void AgentWeapon::LateUpdate() {
    if (!FollowParentRotation) return;
    if (!_holder) _holder = GetInParents<AgentMovementBase>();
    if (_holder) GetTransform().SetWorldAngle(_holder->GetTransform().WorldAngle());
}

void AgentWeapon::Fire(const std::string& ownerTag, const std::string& label,
                       VesselHeatSupplyTicker* heatSink, const Ref<AgentMovementBase>& owner) {
    _ownerTag = ownerTag;
    _label = label;
    _heatSink = heatSink;
    _owner = owner;
    TryFire();
}

void AgentWeapon::FireOrDetonate(const std::string& ownerTag, VesselHeatSupplyTicker* heatSink,
                                 const Ref<AgentMovementBase>& owner, bool suppress) {
    if (TetheredProjectile && !TetheredProjectile->IsStopped()) {
        if (TetheredProjectile->TrySetFuse(FuseTime)) TetheredProjectile = nullptr;
        return;
    }
    if (Kind == WeaponKind::Tethered && !Busy && !suppress) Fire(ownerTag, _label, heatSink, owner);
}

void AgentWeapon::TryFire() {
    if (!IsAlive() || !HeatUp()) return;
    Busy = true;
    if (ShotsPerBurst != 1) {
        StartRoutine(FireBurst());
    } else {
        FireSpread();
        RestartCooldown();
    }
}

bool AgentWeapon::HeatUp() {
    if (!_heatSink) return true;
    const HeatIntake intake = _heatSink->AddHeat(HeatCost, false);
    if (intake == HeatIntake::Vented) {
        _owner->NotifyHeatVented();
        _owner->NotifyCooling();
    }
    return intake != HeatIntake::Refused;
}

void AgentWeapon::FireSpread() {
    if (Sound) Sound->PlayIfIntervalElapsed();
    _owner->Body->AddLocalImpulse({0, -Recoil});
    if (ProjectileCount <= 1) return FireShot(0, 0);
    for (int32_t i = 0; i < ProjectileCount; ++i) {
        const float angle = _random->Range(-spreadAngle, spreadAngle);
        FireShot(angle, _random->Range(-spreadSpeed, spreadSpeed));
    }
}

void AgentWeapon::FireShot(float angleOffset, float speedOffset) {
    if (!ProjectilePrefab || !Muzzle)
        throw DataError(Describe() + " can't fire: it needs a ProjectilePrefab and a Muzzle");
    ProjectileMotion& projectile = World::Get().Instantiate(ProjectilePrefab);
    Transform& place = projectile.GetTransform();
    place.SetWorldPosition(Muzzle->GetTransform().WorldPosition());
    place.SetWorldAngle(ProjectilePrefab->GetTransform().WorldAngle() + GetTransform().WorldAngle() +
                        angleOffset);
    projectile.Launch(MakeShot(speedOffset));

    if (Kind == WeaponKind::Tethered) {
        projectile.SetTimers(ArmDelay, ActiveTime);
        TetheredProjectile = projectile;
    } else if (Kind == WeaponKind::ProximityMine) {
        if (const auto mine = projectile.Get<ProximitySensor>()) {
            mine->Create(AlarmRadius, ArmDelay, ActiveTime, FuseTime);
        } else {
            Log::Error(Describe() + " lays mines, but its projectile has no sensor");
        }
    }
}

Shot AgentWeapon::MakeShot(float speedOffset) const {
    const bool isPlayers = _ownerTag == tags::Player;
    const Shared<CharacterEquipmentModel> character = _characters->Current();
    const int32_t level = !character ? 0 : isPlayers ? character->PlayerLevel : character->EnemyLevel;
    const float usualScale = isPlayers ? 1 : _configuration->EnemyHomingScale(level);

    Shot shot;
    shot.Owner = _owner;
    shot.Speed = ProjectileSpeed * (SpeedScale == -1 ? usualScale : SpeedScale) + speedOffset;
    shot.Range = static_cast<float>(Range);
    shot.HitDamage = Damage;
    shot.Knockback = Knockback / static_cast<float>(std::max(ProjectileCount, 1));
    shot.HitEffects = HitEffects;
    shot.HitsShots = Kind == WeaponKind::Tethered || Kind == WeaponKind::ProximityMine;
    shot.TargetLayer = !_label.empty() ? _label : std::string(isPlayers ? tags::Agent : tags::Player);
    shot.SearchRange = HomingRadius;
    shot.SearchAngle = HomingAngle;
    shot.HomingForce = HomingStrength;
    shot.IsAimAssistAllowed = Homing;
    shot.ScaleByDifficulty(*_configuration, level, isPlayers);
    return shot;
}

Routine AgentWeapon::FireBurst() {
    int32_t fired = 0;
    float elapsed = 0;
    while (fired < ShotsPerBurst) {
        if (!_gameState->IsPaused) {
            if (elapsed >= BurstInterval) {
                ++fired;
                FireSpread();
                elapsed = 0;
            }
            elapsed += Time::Delta();
        }
        co_yield NextFrame();
    }
    RestartCooldown();
}

void AgentWeapon::StartCooldown() {
    Busy = true;
    RestartCooldown();
}

void AgentWeapon::RestartCooldown() { StartRoutine(CoolDown()); }

Routine AgentWeapon::CoolDown() {
    const float duration = Cooldown * (1 + CooldownJitter * 2 * (_random->Value() - 0.5f));
    float elapsed = 0;
    while (Busy && elapsed < duration) {
        if (!_gameState->IsPaused) elapsed += Time::Delta();
        co_yield NextFrame();
    }
    Busy = false;
}

void AgentWeapon::DealHit(AgentMovementBase& receiver) {
    RestartCooldown();
    receiver.TakeDamage(Damage, {}, nullptr);
}

void AgentWeapon::HitAndCooldown(AgentMovementBase& receiver) {
    StartCooldown();
    receiver.TakeDamage(Damage, {}, nullptr);
}

bool AgentWeapon::CanHit(AiMeasureContext context) const {
    // A shot is aimed from where it leaves.
    const bool isShot = Kind == WeaponKind::Projectile || Kind == WeaponKind::Tethered;
    if (isShot && Muzzle) context.OwnObject = Muzzle->Object();
    return AiMeasure::TestAll(Measures, context);
}

void AgentWeapon::SetCallbackAndTrigger(std::function<void()> callback) {
    _fireCallback = std::move(callback);
    _animator->SetTrigger(fireTrigger);
}

void AgentWeapon::InvokeCallback() {
    if (_fireCallback) _fireCallback();
}

}  // namespace vaylorn
