#include "ai/weapons/AgentWeaponMount.h"

#include "ai/agents/IAgent.h"
#include "ai/minds/WrathProvocationManager.h"
#include "ai/weapons/AgentWeapon.h"
#include "ai/weapons/CountdownTimer.h"
#include "engine/objects/World.h"

namespace vaylorn {

namespace {

/// Whoever is ahead by less, and in reach, goes before those who have provoked the agent more.
constexpr float preferredAngle = 20;
constexpr float fullTurn = 360;

}  // namespace

DEFINE_FIELDS(AgentWeaponMount, Component, Weapon, Abilities, Agent, Turret, RestTarget, TurnTime)

void AgentWeaponMount::Start() {
    if (Weapon) {
        Weapon = World::Get().Instantiate(Weapon, Turret);
        Weapon->GetTransform().SetWorldPosition(Turret->WorldPosition());
    }
    const Ref<Transform> place = Weapon ? Ref<Transform>(Weapon->GetTransform()) : Turret;
    for (Ref<CountdownTimer>& ability : Abilities) ability = World::Get().Instantiate(ability, place);
}

void AgentWeaponMount::Update() {
    if (Agent->IsDead) {
        if (Weapon) World::Get().Destroy(Weapon->Object());
        return;
    }
    const IAgent& agent = *Agent.As<IAgent>();
    if (agent.IsAsleep()) return;

    const Scratch<TargetCandidate> candidates = FindCandidates();
    if (candidates.empty()) return TurnTowards((RestTarget ? *RestTarget : GetTransform()).WorldPosition());
    const Ref<GameObject> target = ChooseTarget(candidates);
    if (!target) _targetSide.clear();
    const AiMeasureContext* const situation = agent.GetLastContext();
    if (!target || !situation) return;
    TurnTowards(target->GetTransform().WorldPosition());
    _targetSide = target->Tag;
    AiMeasureContext context = *situation;
    context.OwnObject = Turret->Object();
    context.Target = target;
    TryFire(context);
}

Scratch<AgentWeaponMount::TargetCandidate> AgentWeaponMount::FindCandidates() const {
    Scratch<TargetCandidate> candidates;
    const auto wrath = Weapon ? Agent->Get<WrathProvocationManager>() : nullptr;
    if (!wrath) return candidates;
    for (const auto& [actor, count] : wrath->Provocations()) {
        if (!actor || static_cast<float>(count) < _configuration->WrathThreshold) continue;
        const Transform& place = actor->GetTransform();
        const Vec2F way = (place.WorldPosition() - Turret->WorldPosition()).XY();
        candidates.push_back({actor, count, way.Length(), AngleBetween(Turret->Up(), way)});
    }
    return candidates;
}

Ref<GameObject> AgentWeaponMount::ChooseTarget(const std::vector<TargetCandidate>& candidates) const {
    const auto range = static_cast<float>(Weapon->Range);
    for (const TargetCandidate& candidate : candidates) {
        if (candidate.Distance <= range && candidate.Angle < preferredAngle) return candidate.Target;
    }
    const auto worst = std::max_element(
        candidates.begin(), candidates.end(),
        [](const auto& a, const auto& b) { return a.ProvocationCount < b.ProvocationCount; });
    if (worst->Distance <= range + _configuration->AimFallbackMargin) return worst->Target;
    const auto nearest =
        std::min_element(candidates.begin(), candidates.end(),
                         [](const auto& a, const auto& b) { return a.Distance < b.Distance; });
    return nearest->Distance <= range ? nearest->Target : nullptr;
}

void AgentWeaponMount::TurnTowards(Vec3F point) {
    const Vec2F way = (point - Turret->WorldPosition()).XY();
    if (way.Normalized() == Vec2F::Zero) return;
    const float angle = Turret->WorldAngle();
    // Never beyond the aim, however quickly it turns.
    const float part = Clamp01(fullTurn / TurnTime * Time::Delta());
    Turret->SetWorldAngle(angle + DeltaAngle(angle, way.Angle() - 90) * part);
}

void AgentWeaponMount::FireNow() {
    if (!Weapon || Weapon->Busy) return;
    const auto fire = [weapon = Weapon, agent = Agent, side = _targetSide] {
        if (weapon && agent) weapon->Fire(agent->OwnerTag, side, nullptr, agent);
    };
    if (!Weapon->FiresOnAnimation) return fire();
    Weapon->Busy = true;
    Weapon->SetCallbackAndTrigger(fire);
}

void AgentWeaponMount::TryFire(AiMeasureContext context) {
    if (!Weapon->Busy && !Weapon->TetheredProjectile && Weapon->CanHit(context)) FireNow();
    const Transform& muzzle = Weapon->Muzzle ? Weapon->Muzzle->GetTransform() : *Turret;
    for (const Ref<CountdownTimer>& ability : Abilities) {
        if (ability->CanActivate(context)) ability->Deploy(Agent, muzzle);
    }
}

}  // namespace vaylorn
