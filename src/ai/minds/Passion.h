#pragma once

#include "ai/minds/AiMeasure.h"
#include "chart/TagAssets.h"

namespace vaylorn {

/// Where a passion leads.
enum class PassionLocus {
    Player,
    /// Somewhere in a part of a chart scene.
    Zone,
    /// To a waypoint of the place where the agent is.
    Node,
    /// Nowhere: the agent stays where it is.
    Hold
};
ENUM_NAMES(PassionLocus, Player, Zone, Node, Hold)

/// Something that an agent may want while it has no target.
class Passion final : public Asset {
public:
    FIELDS(Asset, Title, BaseWeight, Modifiers, Locus, ZoneTags, LocusMeasures, Completion,
           DespawnOnCompletion, NextPassion, Tethered, HomeRadius)

    /// For debug labels.
    std::string Title;
    int32_t BaseWeight = 10;
    std::vector<TacticModifier> Modifiers;
    PassionLocus Locus = PassionLocus::Player;
    /// Of a zone: it must share one. Without tags here or there, any zone will do.
    std::vector<Ref<ZoneTag>> ZoneTags;
    /// Which places the agent likes; without any, chance decides.
    std::vector<AiWeightedMeasure> LocusMeasures;
    /// Ends the passion.
    AiMeasure Completion = AiMeasure::Never();
    /// The agent leaves the world then.
    bool DespawnOnCompletion = false;
    /// What comes after that; empty for a new choice.
    Ref<Passion> NextPassion;
    /// Keeps within `HomeRadius` of the agent's home.
    bool Tethered = false;
    float HomeRadius = 1000;

    int32_t GetWeight(AiMeasureContext& context) const;
    /// How much the agent would like to be at the target point; -1 when that is too far from home.
    float Score(AiMeasureContext& context) const;
};

}  // namespace vaylorn
