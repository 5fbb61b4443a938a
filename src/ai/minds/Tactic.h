#pragma once

#include "ai/minds/AiMeasure.h"
#include "engine/assets/Assets.h"
#include "engine/base/Random.h"
#include "engine/base/Scratch.h"

namespace vaylorn {

/// A way of fighting. It goes on until its requirement holds or its time is up, and may lead to another one.
class Tactic final : public Asset {
public:
    FIELDS(Asset, BaseWeight, Modifiers, Measures, Requirement, Next, Limit, FollowUp, FaceTarget,
           UseAbilities, UsePrimaryWeapon, UseSecondaryWeapon, ContactAttack)

    int32_t BaseWeight = 10;
    std::vector<TacticModifier> Modifiers;
    /// Which waypoints the agent likes; without any it stays on its way.
    std::vector<AiWeightedMeasure> Measures;
    /// Ends the tactic.
    AiMeasure Requirement = AiMeasure::Never();
    /// What comes after that; empty for a new choice.
    Ref<Tactic> Next;
    /// Seconds; -1 for no limit.
    float Limit = -1;
    /// What comes when the time is up.
    Ref<Tactic> FollowUp;
    /// The agent points at its target instead of where it goes.
    bool FaceTarget = false;
    bool UseAbilities = false;
    bool UsePrimaryWeapon = false;
    bool UseSecondaryWeapon = false;
    /// Straight at the target, to ram it.
    bool ContactAttack = false;

    int32_t Score(AiMeasureContext& context) const;
    /// How much the agent would like to be where the context says. Not a number without measures.
    float GetMeasureScore(AiMeasureContext& context) const;
};

class TacticSelector {
public:
    explicit TacticSelector(IRandomSource& random) : _random(random) {}

    using Scores = Scratch<std::pair<int32_t, Ref<Tactic>>>;
    static Scores ScoreAll(const std::vector<Ref<Tactic>>& tactics, AiMeasureContext& context);
    /// By chance, in proportion to the scores; empty when none scores.
    Ref<Tactic> Pick(const std::vector<Ref<Tactic>>& tactics, AiMeasureContext& context);

private:
    IRandomSource& _random;
};

}  // namespace vaylorn
