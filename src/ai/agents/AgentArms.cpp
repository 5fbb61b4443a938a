#include "ai/agents/AgentController.h"
#include "ai/agents/AnimatorParameterDriver.h"
#include "ai/minds/WrathProvocationManager.h"
#include "ai/weapons/AgentWeapon.h"
#include "ai/weapons/ChargeAttackBehaviour.h"
#include "engine/objects/World.h"
#include "presentation/ObjectTags.h"
#include "presentation/audio/GameSoundEvents.h"

namespace vaylorn {

namespace {

bool IsOfKind(const Ref<AgentWeapon>& weapon, WeaponKind kind) { return weapon && weapon->Kind == kind; }

}  // namespace

void AgentController::MountWeapon(bool isPrimary) {
    Ref<AgentWeapon>& weapon = isPrimary ? PrimaryWeapon : SecondaryWeapon;
    if (!weapon) return;
    Transform& mount = !AnimatorDriver ? GetTransform()
                       : isPrimary     ? *AnimatorDriver->PrimaryMountPoint
                                       : *AnimatorDriver->SecondaryMountPoint;
    weapon = World::Get().Instantiate(weapon, mount);
    weapon->GetTransform().SetWorldPosition(mount.WorldPosition());
}

void AgentController::UseWeapons(AiMeasureContext& context) {
    // The animator shows first that the agent has seen its target.
    if (InRamTactic || _isAboutToRam || (AnimatorDriver && !AnimatorDriver->IsTargetShown)) return;
    if (CurrentTactic->UsePrimaryWeapon) TryFire(true, context);
    if (CurrentTactic->UseSecondaryWeapon) TryFire(false, context);
}

void AgentController::TryFire(bool isPrimary, AiMeasureContext& context) {
    const Ref<AgentWeapon>& weapon = WeaponOf(isPrimary);
    if (!IsOfKind(weapon, WeaponKind::Projectile) && !IsOfKind(weapon, WeaponKind::Charge)) return;
    if (!weapon->CanHit(context) || (AnimatorDriver && AnimatorDriver->HasPendingCallback())) return;
    Fire(isPrimary);
}

void AgentController::Fire(bool isPrimary) {
    const Ref<AgentWeapon>& weapon = WeaponOf(isPrimary);
    if (IsDead || !weapon || weapon->Busy) return;
    if (weapon->Kind == WeaponKind::Charge) {
        ChargeAttackBehaviour& charge = GetChargeBehaviour();
        if (Target && !charge.IsActive()) charge.Begin(weapon, Target);
        return;
    }
    const auto fire = [self = Ref<AgentController>(this), isPrimary] {
        if (self && !self->IsDead) isPrimary ? self->FirePrimary() : self->FireSecondary();
    };
    if (weapon->FiresOnAnimation && AnimatorDriver) {
        if (!AnimatorDriver->HasPendingCallback()) {
            weapon->Busy = true;
            AnimatorDriver->ShowAttackThen(isPrimary, fire);
        }
    } else {
        fire();
    }
    if (SoundEvents)
        isPrimary ? SoundEvents->PlayFirstMountFireSound() : SoundEvents->PlaySecondMountFireSound();
}

void AgentController::FireWhileCharging(const Ref<GameObject>& target) {
    if (!CurrentTactic) return;
    AiMeasureContext context = Situation(target);
    context.WithoutRam = context.WithoutCharge = 1;
    UseWeapons(context);
}

void AgentController::PrepareToRam(Vec2F target) {
    for (const bool isPrimary : {true, false}) {
        const Ref<AgentWeapon>& weapon = WeaponOf(isPrimary);
        if (!IsOfKind(weapon, WeaponKind::Ram) || weapon->Busy) continue;
        weapon->StartCooldown();
        const bool isNear =
            Distance(GetTransform().WorldPosition().XY(), target) <= static_cast<float>(weapon->Range);
        if (isNear && AnimatorDriver) AnimatorDriver->ShowAttack(isPrimary);
        if (isNear && SoundEvents) SoundEvents->PlayImpactSound();
        return;
    }
}

void AgentController::OnContact(Collider& other) {
    if (!CurrentTactic || !CurrentTactic->ContactAttack || _hasRammed) return;
    const bool isPrimary = IsOfKind(PrimaryWeapon, WeaponKind::Ram);
    if (!isPrimary && !IsOfKind(SecondaryWeapon, WeaponKind::Ram)) return;
    _hasRammed = true;
    if (const Ref<AgentMovementBase> receiver = other.GetInParents<AgentMovementBase>()) {
        WeaponOf(isPrimary)->DealHit(*receiver);
    }
}

void AgentController::OnCollisionEnter(const Collision& collision) {
    if (!collision.Other) return;
    ChargeAttackBehaviour& charge = GetChargeBehaviour();
    if (charge.IsActive()) charge.OnContact(collision);
    if (!tags::IsActor(collision.Other->Object().Tag)) return;
    GetConfiguredCompanion().ProvokeByCollision(collision.Other->GetInParents<AgentMovementBase>());
}

float AgentController::IsWithout(WeaponKind kind) const {
    const bool isPrimary = IsOfKind(PrimaryWeapon, kind);
    const bool isSecondary = IsOfKind(SecondaryWeapon, kind);
    const bool hasNone = PrimaryWeapon && !isPrimary && !isSecondary;
    const bool isOneBusy = (isPrimary && PrimaryWeapon->Busy) || (isSecondary && SecondaryWeapon->Busy);
    return hasNone || isOneBusy ? 1.0f : 0.0f;
}

AiMeasureContext AgentController::SituationWithWeapons(const Ref<GameObject>& target) const {
    AiMeasureContext context = Situation(target);
    context.WithoutRam = IsWithout(WeaponKind::Ram);
    context.WithoutCharge = IsWithout(WeaponKind::Charge);
    return context;
}

}  // namespace vaylorn
