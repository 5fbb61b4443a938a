#pragma once

#include "ai/movement/AgentMovementBase.h"
#include "chart/libraries/SerializedRecords.h"
#include "engine/base/Random.h"
#include "world/vessel/VesselHeatSupplyTicker.h"

namespace vaylorn {

/// An area of the water that does something to those in it: fog, fumes, a blizzard. Its collider is a
/// trigger.
class ZoneTriggerNotifier final : public Component {
public:
    FIELDS(Component, DamageOverTime, Damage, SuppliesCosumptionChange, ConsumptionMultiplier,
           TerrorStateChange, TerrorState, PeriodicQEffectChance, Chance, PeriodicEffects, EnterEffects,
           ExitEffects)

    /// Hurts the vessel and all agents.
    bool DamageOverTime = false;
    int32_t Damage = 0;
    bool SuppliesCosumptionChange = false;
    float ConsumptionMultiplier = 1;
    bool TerrorStateChange = false;
    int32_t TerrorState = 1;
    /// Now and then, by a chance in percent, the effects below.
    bool PeriodicQEffectChance = false;
    int32_t Chance = 0;
    std::vector<SerializedQualityEffect> PeriodicEffects;
    std::vector<SerializedQualityEffect> EnterEffects;
    std::vector<SerializedQualityEffect> ExitEffects;

    void Start() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;
    void OnDestroy() override;

private:
    /// One of the solid colliders inside.
    struct Visitor {
        Ref<Collider> Part;
        Ref<AgentMovementBase> Actor;
    };

    /// Also when it has been destroyed here.
    bool HasVessel() const { return _vessel.Identity(); }
    void LetVesselIn(const Ref<AgentMovementBase>& vessel);
    void LetVesselOut();
    void SetTerrorState(int32_t state);
    void DamageTick();
    void PeriodicEffectTick();
    void Apply(const std::vector<SerializedQualityEffect>& effects) const;

    Service<ITickSource> _ticks{this};
    Service<IGameState> _gameState{this};
    Service<IGameConfiguration> _configuration{this};
    Service<VesselHeatSupplyTicker> _supplies{this};
    Service<ICharacterProvider> _characters{this};
    Service<IQualityRepository> _qualities{this};
    Service<IRandomSource> _random{this};
    Subscriptions _subscriptions;
    std::vector<Visitor> _visitors;
    Ref<AgentMovementBase> _vessel;
};

}  // namespace vaylorn
