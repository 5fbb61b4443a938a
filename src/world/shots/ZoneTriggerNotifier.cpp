#include "world/shots/ZoneTriggerNotifier.h"

#include "presentation/ObjectTags.h"
#include "world/vessel/IPlayerVessel.h"

namespace vaylorn {

namespace {

constexpr int32_t usualTerrorState = 1;

}  // namespace

void ZoneTriggerNotifier::Start() {
    const auto repeat = [&](int32_t ticks, void (ZoneTriggerNotifier::*action)()) {
        _subscriptions.Add(_ticks->EveryNthTick(std::max(ticks, 1)).Subscribe([=, this] {
            if (!_gameState->IsSceneTransitionActive) (this->*action)();
        }));
    };
    if (DamageOverTime) repeat(_configuration->ZoneDamageTicks, &ZoneTriggerNotifier::DamageTick);
    if (PeriodicQEffectChance)
        repeat(_configuration->ZoneEffectTicks, &ZoneTriggerNotifier::PeriodicEffectTick);
}

void ZoneTriggerNotifier::OnDestroy() {
    _subscriptions.Dispose();
    if (HasVessel()) LetVesselOut();
}

void ZoneTriggerNotifier::OnTriggerEnter(Collider& other) {
    if (other.IsTrigger || !tags::IsActor(other.Object().Tag)) return;
    const auto actor = other.GetInParents<AgentMovementBase>();
    if (!actor) return;
    _visitors.push_back({other, actor});
    if (!HasVessel() && other.Object().Tag == tags::Player) LetVesselIn(actor);
}

void ZoneTriggerNotifier::OnTriggerExit(Collider& other) {
    std::erase_if(_visitors, [&](const Visitor& visitor) { return visitor.Part == &other; });
    const bool isVesselThere = std::any_of(_visitors.begin(), _visitors.end(),
                                           [&](const Visitor& visitor) { return visitor.Actor == _vessel; });
    if (HasVessel() && !isVesselThere) LetVesselOut();
}

void ZoneTriggerNotifier::LetVesselIn(const Ref<AgentMovementBase>& vessel) {
    _vessel = vessel;
    if (SuppliesCosumptionChange) _supplies->SetConsumptionMultiplier(ConsumptionMultiplier);
    if (TerrorStateChange) SetTerrorState(TerrorState);
    Apply(EnterEffects);
}

void ZoneTriggerNotifier::LetVesselOut() {
    if (SuppliesCosumptionChange) _supplies->SetConsumptionMultiplier(1);
    if (TerrorStateChange) SetTerrorState(usualTerrorState);
    _vessel = nullptr;
    Apply(ExitEffects);
}

void ZoneTriggerNotifier::SetTerrorState(int32_t state) {
    if (const auto vessel = _vessel.As<IPlayerVessel>()) vessel->SetTerrorState(state);
}

void ZoneTriggerNotifier::DamageTick() {
    std::vector<Ref<AgentMovementBase>> actors;
    for (const Visitor& visitor : _visitors) {
        if (std::find(actors.begin(), actors.end(), visitor.Actor) == actors.end())
            actors.push_back(visitor.Actor);
    }
    for (const Ref<AgentMovementBase>& actor : actors) {
        if (actor) actor->TakeDamage(static_cast<float>(Damage), {}, nullptr);
    }
}

void ZoneTriggerNotifier::PeriodicEffectTick() {
    if (_vessel && _random->Percent() < Chance) Apply(PeriodicEffects);
}

void ZoneTriggerNotifier::Apply(const std::vector<SerializedQualityEffect>& effects) const {
    const auto character = _characters->Current();
    if (!character) return;
    for (const SerializedQualityEffect& effect : effects) {
        if (const auto change = effect.ToRuntime(*_qualities)) character->ApplyEffect(*change);
    }
}

}  // namespace vaylorn
