#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "content/entities/QualityRecords.h"
#include "content/results/OutcomeValue.h"
#include "content/results/RuleValue.h"

namespace vaylorn {

/// Expressions, requirements and effects as content authors write them. An expression is arithmetic with
/// these placeholders for numbers of the holder's state, each 0 where the quality is not held:
///
///     [held:131137]     level of the quality with that id
///     [level:131137]    level with equipment
///     [points:131137]   change points towards the next level
///     [die:6]           a roll from 1 to 6
///     if(a > b, x, y)   x where the comparison holds, else y; 0 without a y
class NarrativeRuleEvaluator {
public:
    /// Nothing for an absent or empty expression, and for one that fails: that is logged with the entity that
    /// the expression belongs to, and the caller falls back to a fixed number.
    static std::optional<int32_t> Evaluate(const IQualityState* state, const std::optional<std::string>& text,
                                           const IdentifiedEntity* owner = nullptr) {
        return text && !text->empty() ? EvaluateText(state, *text, owner) : std::nullopt;
    }
    /// The value of the expression, or else the fixed number.
    static std::optional<int32_t> Resolve(const IQualityState* state,
                                          const std::optional<std::string>& expression,
                                          const std::optional<int32_t>& fixed,
                                          const IdentifiedEntity* owner) {
        if (!expression || expression->empty()) return fixed;
        const std::optional<int32_t> value = EvaluateText(state, *expression, owner);
        return value ? value : fixed;
    }
    static std::optional<int32_t> EvaluateSetToExpression(const QualityEffect& effect,
                                                          const IQualityState* state) {
        return Evaluate(state, effect.SetToExpression, &effect);
    }
    static std::optional<int32_t> EvaluateAmountExpression(const QualityEffect& effect,
                                                           const IQualityState* state) {
        return Evaluate(state, effect.AmountExpression, &effect);
    }
    /// The expression itself if it has a value.
    static std::optional<std::string> ExpressionIfValid(const std::optional<std::string>& text,
                                                        const IQualityState* state) {
        return Evaluate(state, text) ? text : std::nullopt;
    }
    /// Without placeholders; rounds half to even. Throws the errors of `ExpressionParser`.
    static int32_t EvaluateToInt(std::string_view text);

    static std::string SubstituteHeldLevels(std::string_view text, const IQualityState* state);
    static std::string SubstituteQualityLevels(std::string_view text, const IQualityState* state);
    static std::string SubstituteQualityValues(std::string_view text, const IQualityState* state);
    /// Nothing when a roll fails, which is logged.
    static std::optional<std::string> SubstituteDiceRolls(std::string_view text);

    /// "[link:the harbour|KEY]" becomes a link with the id of the entity that the finder gives for the key. A
    /// link that leads nowhere is logged and left out.
    static std::optional<std::string> SubstituteKeyedLinks(
        const std::optional<std::string>& text,
        const std::function<Shared<NamedEntity>(const std::string& key)>& finder);
    /// "[entity:the harbour|42]" becomes a link with the entity's name.
    static std::optional<std::string> SubstituteIdLinks(
        const std::optional<std::string>& text, const std::function<Shared<NamedEntity>(int32_t id)>& finder);

    /// Success, or a refusal with one message for each bound that is not met.
    template <class Requirements>
    static OutcomeWith<std::vector<std::string>> DescribeRequirementFailures(const Requirements& requirements,
                                                                             const IQualityState& state) {
        std::vector<std::string> messages;
        for (const auto& requirement : requirements) AddFailures(*requirement, state, messages);
        return OutcomeOf(std::move(messages));
    }

    /// The quality belongs to qualities: it lies in containers.
    static bool IsQualityKindTwo(const QualityReference& record);
    /// The effect with numbers in the place of the expressions for its change: dice fall once, for the
    /// question whether it changes anything and for the change.
    static Shared<QualityEffect> WithValues(const QualityEffect& effect, const IQualityState* state);
    /// Whether the effect says any change at all.
    static bool IsEffective(const QualityEffect& effect, const IQualityState* state);
    /// The present level lies within the effect's limits, and the effect changes something.
    static bool CanApply(const QualityEffect& effect, const IQualityState* state) {
        return effect.LimitsHold(state) && IsEffective(effect, state);
    }
    /// What becomes of one effect of a list: it is applied if it is meant for the holder.
    static RuleValue SingleItemResult(IQualityState& state, const QualityEffect& effect);
    /// Applies the effect to the subject and adds what it did to the result.
    static void CollectItem(IQualityState& subject, const QualityEffect& effect, RuleValue& result);

private:
    static std::optional<int32_t> EvaluateText(const IQualityState* state, const std::string& text,
                                               const IdentifiedEntity* owner);
    static void AddFailures(const QualityRequirement& requirement, const IQualityState& state,
                            std::vector<std::string>& messages);
    static OutcomeWith<std::vector<std::string>> OutcomeOf(std::vector<std::string> messages);
};

}  // namespace vaylorn
