#pragma once

#include "chart/libraries/EquipmentSlot.h"
#include "chart/libraries/RequirementHolder.h"

namespace vaylorn {

/// Something that a vessel can carry in one of its slots. Whoever holds its quality owns it.
class EquipmentItem : public RequirementHolder, public IEquippableItem {
public:
    FIELDS(RequirementHolder, QualityId)

    int32_t QualityId = 0;
    /// Set by the catalogue.
    Shared<vaylorn::Quality> Quality;

    /// The kind of slot that it fits: 70004 to 70010.
    int32_t Category() const { return Quality->Category; }
    const Shared<vaylorn::Quality>& ItemQuality() const override { return Quality; }
    bool CanBeUsedBy(const IQualityState& character) const override {
        return RequirementHolder::CanBeUsedBy(character);
    }
};

/// What the item in the slot of kind 70010 does for the engine: always, and while overdrive is engaged. Heat
/// is in points, fuel in barrels.
class BoostProfile final : public EquipmentItem {
public:
    FIELDS(EquipmentItem, PassiveMaxSpeedMultiplier, PassiveFuelConsumptionMultiplier, HasActiveBoost,
           HeatRequired, EngageRate, EngageLossRate, EngageLossOnDamage, DisengageRate, DisengageLossRate,
           ActiveMaxSpeedMultiplier, AngularSpeedModifier, ActiveFuelConsumptionMultiplier,
           EngagementFuelCost, MinFuelToStartChargingEngage, ChargeCutoffFuelAmount, DisableLateralThrusters)

    float PassiveMaxSpeedMultiplier = 1;
    float PassiveFuelConsumptionMultiplier = 1;

    /// Overdrive can be engaged; the rest is about nothing else.
    bool HasActiveBoost = false;
    float HeatRequired = 70;
    /// Heat a second while it is being engaged and disengaged, and what is lost when that is broken off.
    float EngageRate = 1;
    float EngageLossRate = 1;
    float EngageLossOnDamage = 10;
    float DisengageRate = 1;
    float DisengageLossRate = 1;
    float ActiveMaxSpeedMultiplier = 1;
    /// Takes the place of the vessel's own.
    float AngularSpeedModifier = 0.3f;
    float ActiveFuelConsumptionMultiplier = 1;
    float EngagementFuelCost = 0.25f;
    float MinFuelToStartChargingEngage = 1.25f;
    /// With less, engaging breaks off.
    float ChargeCutoffFuelAmount = 1;
    bool DisableLateralThrusters = true;
};

}  // namespace vaylorn
