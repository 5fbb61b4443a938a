#pragma once

#include "rules/NarrativeRuleEvaluator.h"

namespace vaylorn {

/// What becomes of whole lists of requirements and effects.
class EnumerableExtensions {
public:
    /// An absent or empty list is met by everybody. All upper bounds are tested before the first lower one.
    template <class Requirement>
    static bool AllMatchOrEmpty(const List<Shared<Requirement>>& requirements, const IQualityState* state) {
        if (!requirements) return true;
        const auto all = [&](auto test) {
            return std::all_of(requirements.begin(), requirements.end(),
                               [&](const auto& requirement) { return ((*requirement).*test)(state); });
        };
        return all(&QualityRequirement::UpperBoundHolds) && all(&QualityRequirement::LowerBoundHolds);
    }

    /// Applies those effects that are meant for this holder, and tells what they did.
    template <class Effect>
    static RuleValue CollectItemResults(const List<Shared<Effect>>& effects, IQualityState& holder) {
        RuleValue result(true);
        if (!effects) return result;
        for (const auto& effect : effects) {
            result.AppendFrom(NarrativeRuleEvaluator::SingleItemResult(holder, *effect));
        }
        return result;
    }

    /// Gives the receiver what the effect says, as far as the other has it. An effect with `EffectFlag` takes
    /// it from the other: the full amount, even if less was there.
    static void ApplyTransferEffect(const QualityEffect& effect, IQualityState& receiver,
                                    IQualityState& other, RuleValue& result);
};

}  // namespace vaylorn
