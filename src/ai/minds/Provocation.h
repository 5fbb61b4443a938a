#pragma once

#include "ai/minds/AiMeasure.h"
#include "chart/TagAssets.h"
#include "presentation/GameUtilities.h"

namespace vaylorn {

class SessionStateModel;

enum class ProvocationKind {
    /// Being near, judged now and then.
    Presence,
    /// Counts once for each point of damage.
    Damage,
    /// Being met by the other one.
    ContactFrom,
    Contact,
    Collision
};
ENUM_NAMES(ProvocationKind, Presence, Damage, ContactFrom, Contact, Collision)

/// Something that an agent holds against others, or with a negative amount, that calms it.
class Provocation final : public Asset {
public:
    FIELDS(Asset, Kind, Conditions, Thresholds, Amount, Range, Cap, IgnoreMatchingTags, TargetTags)

    ProvocationKind Kind = ProvocationKind::Presence;
    /// On the player's character, whoever provokes.
    std::vector<QualityCondition> Conditions;
    std::vector<AiMeasure> Thresholds;
    int32_t Amount = 0;
    /// Of presence: how near is too near, and for whom.
    float Range = 0;
    std::vector<Ref<ActorTag>> TargetTags;
    /// What has come so far rises no further.
    int32_t Cap = 100;
    /// Nothing comes from actors that have all of the agent's own tags.
    bool IgnoreMatchingTags = false;

    bool AllConditionsMet(IQualityRepository& qualities, const SessionStateModel& character) const;
    bool AllThresholdsMet(AiMeasureContext& context) const { return AiMeasure::TestAll(Thresholds, context); }
};

}  // namespace vaylorn
