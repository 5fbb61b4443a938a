#include "chart/libraries/SerializedRecords.h"

#include "content/entities/NarrativeRuleEvaluator.h"

namespace vaylorn {

namespace {

constexpr int32_t noBound = -1;

int32_t Magnitude(int32_t level) { return level < 0 ? -std::max(level, -INT32_MAX) : level; }

int32_t StoredBound(std::optional<int32_t> bound) { return bound ? Magnitude(*bound) : noBound; }

std::optional<int32_t> BoundOf(int32_t stored) {
    return stored == noBound ? std::nullopt : std::optional(Magnitude(stored));
}

}  // namespace

SerializedQualityRequirement::SerializedQualityRequirement(int32_t qualityId, std::optional<int32_t> minimum,
                                                           std::optional<int32_t> maximum)
    : QualityId(qualityId), MinLevel(StoredBound(minimum)), MaxLevel(StoredBound(maximum)) {}

Shared<QualityRequirement> SerializedQualityRequirement::ToRuntime() const {
    Shared<QualityRequirement> requirement = MakeShared<QualityRequirement>();
    requirement->Quality = MakeShared<Quality>(QualityId);
    requirement->LowerBound = BoundOf(MinLevel);
    requirement->UpperBound = BoundOf(MaxLevel);
    return requirement;
}

bool SerializedQualityRequirement::IsMetBy(const IQualityState& character) const {
    if (!_runtime) _runtime = ToRuntime();
    return _runtime->IsSatisfied(&character);
}

Shared<QualityEffect> SerializedQualityEffect::ToRuntime(IQualityRepository& qualities) const {
    Shared<QualityEffect> effect = MakeShared<QualityEffect>(qualities.Get(QualityId), 0);
    if (Operation == EffectOperation::SetTo) {
        effect->SetTo = Value;
    } else {
        effect->Amount = Value;
    }
    return effect;
}

Shared<QualityRequirement> SerializedExpressionRequirement::ToRuntime(const IQualityState& character) const {
    Shared<QualityRequirement> requirement = MakeShared<QualityRequirement>();
    requirement->Quality = MakeShared<Quality>(QualityId);
    requirement->LowerBound = NarrativeRuleEvaluator::Evaluate(&character, MinExpression);
    requirement->UpperBound = NarrativeRuleEvaluator::Evaluate(&character, MaxExpression);
    return requirement;
}

bool AreMet(const std::vector<SerializedQualityRequirement>& requirements, const IQualityState& character) {
    return std::all_of(requirements.begin(), requirements.end(),
                       [&](const auto& requirement) { return requirement.IsMetBy(character); });
}

bool AreMet(const std::vector<SerializedExpressionRequirement>& requirements,
            const IQualityState& character) {
    return std::all_of(requirements.begin(), requirements.end(), [&](const auto& requirement) {
        return requirement.ToRuntime(character)->IsSatisfied(&character);
    });
}

}  // namespace vaylorn
