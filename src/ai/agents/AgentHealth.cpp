#include "ai/agents/AgentController.h"
#include "ai/agents/AgentDistanceCuller.h"
#include "ai/agents/AnimatorParameterDriver.h"
#include "ai/agents/DockingAnimatorDriver.h"
#include "ai/agents/IAgentSpawner.h"
#include "ai/minds/WrathProvocationManager.h"
#include "ai/weapons/AgentWeapon.h"
#include "ai/weapons/ChargeAttackBehaviour.h"
#include "ai/weapons/CountdownTimer.h"
#include "chart/IGameConfiguration.h"
#include "engine/objects/World.h"
#include "narrative/StoryletIndex.h"
#include "narrative/above/ICharacterProvider.h"
#include "presentation/ObjectTags.h"
#include "presentation/audio/GameSoundEvents.h"
#include "world/things/Discovery.h"

namespace vaylorn {

namespace {

constexpr std::string_view rewardPrefab = "prefabs/agents/Reward";
constexpr float secondsPerMinute = 60;

}  // namespace

void AgentController::Regenerate() {
    if (Health >= MaxHealth) return;
    const float gain = MaxHealth * HealthRegenPerMinute / 100 * Time::Delta() / secondsPerMinute;
    Health = std::clamp(Health + gain, 0.0f, MaxHealth);
    UpdateDamageStage(Health / MaxHealth);
}

void AgentController::UpdateDamageStage(float fraction) {
    if (!AnimatorDriver) return;
    const IGameConfiguration& configuration = Configuration();
    AnimatorDriver->DamageStage = fraction < configuration.AgentBadlyDamagedFraction ? 2
                                  : fraction < configuration.AgentDamagedFraction    ? 1
                                                                                     : 0;
}

int32_t AgentController::GetPercent() const { return TruncateToInt(Health / MaxHealth * 100); }

void AgentController::TakeDamage(float amount, Vec2F impulse, const Ref<Component>& source) {
    const Ref<AgentMovementBase> attacker = source.As<AgentMovementBase>();
    if (attacker) _wrath->ProvokeByDamage(amount, attacker);
    const bool isMishap = attacker == this || _wrath->IsQuarrelInPack(attacker);
    if (attacker && !isMishap) _lastAttacker = attacker;
    AddImpulse(impulse);
    Health = std::max(0.0f, Health - amount);
    UpdateDamageStage(Health / MaxHealth);
    if (Health <= 0) {
        _wrath->OnKilled(attacker);
        return Die();
    }
    if (AnimatorDriver) AnimatorDriver->ShowHit();
    if (SoundEvents) SoundEvents->PlayHurtSound();
}

void AgentController::Die() {
    if (std::exchange(IsDead, true)) return;
    CurrentTactic = nullptr;
    SetEngaged(false);
    if (GetChargeBehaviour().IsActive()) GetChargeBehaviour().End();
    if (DeathAttachment) DeathAttachment->Deploy(*this);
    for (const Ref<AgentWeapon>& weapon : {PrimaryWeapon, SecondaryWeapon}) {
        if (weapon) World::Get().Destroy(weapon->Object());
    }
    // Only who came into the world by itself is worth something, and only to the captain who fought it.
    const bool isCounted = _spawner->Forget(_owner) && RewardStorylet > 0;
    if (isCounted && _lastAttacker && _lastAttacker->Object().Tag == tags::Player) DropReward();
    if (SoundEvents) SoundEvents->PlayDeathSound();
    if (DormancyBehaviour) DormancyBehaviour->SetEnabled(false);
    if (!AnimatorDriver) return Despawn();
    if (NameLabel) NameLabel->Reset();
    AnimatorDriver->SetCallbackAndTrigger([self = Ref<AgentController>(this)] {
        if (self) self->Despawn();
    });
}

void AgentController::DropReward() {
    const Shared<CharacterEquipmentModel> character = _characters->Current();
    if (character) character->ChangeQuality(_qualities->Get(static_cast<int32_t>(RewardKind)), 1);
    const Ref<GameObject> prefab = Assets::Load<GameObject>(rewardPrefab);
    GameObject& reward = World::Get().Instantiate(*prefab);
    reward.GetTransform().SetWorldPosition(GetTransform().WorldPosition());
    reward.Get<Discovery>()->Setup(RewardStorylet);
}

void AgentController::Despawn() {
    LeavePlace();
    // What brought the agent goes with it.
    World::Get().Destroy(_owner ? _owner->Object() : Object());
}

void AgentController::LeavePlace() {
    if (!NavigationGraph) return;
    LeaveNavigationGraph();
    NavigationGraph = nullptr;
}

}  // namespace vaylorn
