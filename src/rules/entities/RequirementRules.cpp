#include "content/entities/Branch.h"
#include "content/entities/NarrativeRuleEvaluator.h"
#include "content/entities/Quality.h"
#include "engine/base/Text.h"

namespace vaylorn {

namespace {

const IQualityState& Present(const IQualityState* state) {
    if (!state) throw NullReference("an upper bound needs somebody to test");
    return *state;
}

}  // namespace

std::optional<int32_t> QualityRequirement::ResolveUpperBound(const IQualityState* state) const {
    return NarrativeRuleEvaluator::Resolve(state, UpperBoundExpression, UpperBound, this);
}

std::optional<int32_t> QualityRequirement::ResolveLowerBound(const IQualityState* state) const {
    return NarrativeRuleEvaluator::Resolve(state, LowerBoundExpression, LowerBound, this);
}

bool QualityRequirement::UpperBoundHolds(const IQualityState* state) const {
    const std::optional<int32_t> bound = ResolveUpperBound(state);
    return !bound || Present(state).HasAtMost(Quality, *bound);
}

bool QualityRequirement::LowerBoundHolds(const IQualityState* state) const {
    const std::optional<int32_t> bound = ResolveLowerBound(state);
    return !bound || (state && state->HasAtLeast(Quality, *bound));
}

std::optional<int32_t> BranchRequirement::ResolveTarget(const IQualityState* state) const {
    return NarrativeRuleEvaluator::Resolve(state, Text1, OptionalNumber1, this);
}

bool NarrativeRuleEvaluator::IsQualityKindTwo(const QualityReference& record) {
    return record.Quality->Number6 == HolderKinds::Container;
}

void NarrativeRuleEvaluator::AddFailures(const QualityRequirement& requirement, const IQualityState& state,
                                         std::vector<std::string>& messages) {
    const auto add = [&](std::string_view verb, int32_t bound) {
        messages.push_back("You need " + std::string(verb) + " " + std::to_string(bound) + " " +
                           requirement.QualityName().value_or("") + ", and you have " +
                           std::to_string(state.GetLevel(requirement.Quality)) + ".");
    };
    const auto upper = requirement.ResolveUpperBound(&state);
    if (upper && !state.HasAtMost(requirement.Quality, *upper)) add("at most", *upper);
    const auto lower = requirement.ResolveLowerBound(&state);
    if (lower && !state.HasAtLeast(requirement.Quality, *lower)) add("at least", *lower);
}

OutcomeWith<std::vector<std::string>> NarrativeRuleEvaluator::OutcomeOf(std::vector<std::string> messages) {
    using Outcome = OutcomeWith<std::vector<std::string>>;
    if (messages.empty()) return Outcome::Empty();
    std::string reason = Join(messages, "\n");
    return Outcome::FromObjectWithValue(std::move(messages), std::move(reason));
}

}  // namespace vaylorn
