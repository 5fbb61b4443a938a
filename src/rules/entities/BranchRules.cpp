#include "content/entities/Branch.h"
#include "content/entities/ContentRoot.h"
#include "content/entities/Encounter.h"
#include "content/entities/NarrativeRuleEvaluator.h"
#include "content/entities/Quality.h"
#include "content/entities/Storylet.h"
#include "content/holders/QualityLevelMath.h"
#include "content/results/RuleEntries.h"
#include "engine/base/Log.h"
#include "rules/challenges/Challenges.h"
#include "rules/challenges/DiceRoller.h"
#include "rules/session/SessionStateModel.h"

namespace vaylorn {

namespace {

/// The better outcome of a passed challenge comes in two of three cases, and less often the easier it was.
constexpr int32_t bestChance = 66;
constexpr float easeShare = 0.33f;

bool IsChallenge(const BranchRequirement& requirement) {
    return requirement.OptionalNumber1 || (requirement.Text1 && !requirement.Text1->empty());
}

int32_t RollPercent() { return DiceRoller::Instance().Roll(100); }

}  // namespace

List<Shared<QualityRequirement>> Branch::EffectiveRequirements() const {
    if (!Encounter || Encounter->Kind2 != 1) return GetRequirements();
    std::vector<Shared<QualityRequirement>> requirements;
    if (Encounter->RequirementsB) {
        for (const auto& requirement : Encounter->RequirementsB) {
            if (requirement->Kind1 == 2) requirements.push_back(requirement);
        }
    }
    return List<Shared<QualityRequirement>>(std::move(requirements));
}

std::vector<Shared<Storylet>> Branch::AllOutcomes() const {
    std::vector<Shared<Storylet>> outcomes;
    for (const Shared<Storylet>& outcome : {Outcome2, Outcome3, Outcome1, Outcome4}) {
        if (outcome) outcomes.push_back(outcome);
    }
    return outcomes;
}

Shared<ContentRoot> Branch::Root() const { return OwnerStorylet ? OwnerStorylet->Root : nullptr; }

void Branch::SetOwnerStorylet(const Shared<Storylet>& storylet) {
    const bool isOwn = std::any_of(storylet->Branches.begin(), storylet->Branches.end(),
                                   [this](const Shared<Branch>& branch) { return branch.TryGet() == this; });
    if (!isOwn) {
        Log::Error("the branch " + std::to_string(Id) + " is none of the storylet " +
                   std::to_string(storylet->Id));
    } else if (OwnerStorylet) {
        Log::Error("the branch " + std::to_string(Id) + " belongs to the storylet " +
                   std::to_string(OwnerStorylet->Id) + " already");
    } else {
        OwnerStorylet = storylet;
    }
}

bool Branch::SetOutcome(Shared<Storylet>& outcome, const Shared<Storylet>& storylet) {
    if (storylet && storylet->SourceBranch) {
        Log::Error("the storylet " + std::to_string(storylet->Id) + " is the outcome of the branch " +
                   std::to_string(storylet->SourceBranch->Id) + " already");
        return false;
    }
    if (storylet) storylet->SourceBranch = HandleOf(*this);
    outcome = storylet;
    return true;
}

void Branch::SetOutcome3(const Shared<Storylet>& storylet, int32_t chance) {
    if (SetOutcome(Outcome3, storylet)) Chance1 = storylet ? chance : 0;
}

void Branch::SetOutcome4(const Shared<Storylet>& storylet, int32_t chance) {
    if (SetOutcome(Outcome4, storylet)) Chance2 = storylet ? chance : 0;
}

Shared<BranchRequirement> Branch::AddRequirement(const Shared<Quality>& quality,
                                                 std::optional<int32_t> lowerBound,
                                                 std::optional<int32_t> target,
                                                 std::optional<int32_t> upperBound) {
    const Shared<BranchRequirement> requirement = SetRequirement(quality, lowerBound, upperBound);
    requirement->OptionalNumber1 = target;
    requirement->Text1 = std::nullopt;
    requirement->Flag1 = false;
    return requirement;
}

Shared<BranchRequirement> Branch::AddRequirementLike(const BranchRequirement& like) {
    const Shared<BranchRequirement> requirement =
        AddRequirement(like.Quality, like.LowerBound, like.OptionalNumber1, like.UpperBound);
    requirement->Text1 = like.Text1;
    requirement->Flag1 = like.Flag1;
    return requirement;
}

bool Branch::PassesStateGate(const SessionStateModel* state) const {
    if (!state) {
        Log::Error("nobody is there to take the branch " + std::to_string(Id));
        return false;
    }
    if (!PassesRequirementTests(*state)) return false;
    const Shared<ContentRoot> root = Root();
    if (root && root->Flag7) return false;
    return state->CurrentActionPoints() >= Number3 || state->FreePlay;
}

bool Branch::MeetsRequirements(const SessionStateModel& state) const {
    if (IsDisabled) return false;
    return !Requirements ||
           std::all_of(Requirements.begin(), Requirements.end(), [&](const auto& requirement) {
               return requirement->IsSatisfied(&state) || requirement->TargetFlag();
           });
}

bool Branch::IsLockedChoice(const SessionStateModel& state) const {
    return !IsDisabled && !PassesStateGate(&state) && MeetsRequirements(state);
}

bool Branch::PassesRequirementTests(const SessionStateModel& state) const {
    return !IsDisabled && EnumerableExtensions::AllMatchOrEmpty(EffectiveRequirements(), &state);
}

RuleValue Branch::Choose(SessionStateModel& state, const QualityTable* table) {
    RuleValue summary = ChallengeSummary(state);
    // What is paid counts as a success of its own, and must not turn a lost challenge into a won one.
    const bool isWon = summary.Success;
    ConsumeRequirements(state, table, summary);
    bool isBetter = false;
    Shared<Storylet> next;
    if (isWon) {
        isBetter = RollOutcome4(state);
        next = isBetter ? Outcome4 : Outcome1;
    } else {
        next = RollOutcome3() ? Outcome3 : Outcome2;
    }
    if (!next) {
        Log::Error("the branch " + std::to_string(Id) + " leads nowhere");
        summary.Success = false;
        return summary;
    }
    RuleValue result = state.BeginStorylet(next, true);
    result.ChallengePassed = isBetter;
    return result.PrependFrom(summary);
}

void Branch::ConsumeRequirements(SessionStateModel& state, const QualityTable* table,
                                 RuleValue& summary) const {
    if (!Requirements) return;
    for (const Shared<BranchRequirement>& requirement : Requirements.Copy()) {
        if (!requirement->Flag2) continue;
        if (NarrativeRuleEvaluator::IsQualityKindTwo(*requirement)) {
            const auto payer = table ? table->find(requirement->Quality) : QualityTable::const_iterator();
            if (!table || payer == table->end()) {
                Log::Error("nothing pays for the requirement " + std::to_string(requirement->Id) +
                           " of the branch " + std::to_string(Id));
                return;
            }
            NarrativeRuleEvaluator::CollectItem(state, QualityEffect(payer->second, -1), summary);
        } else if (const std::optional<int32_t> price = requirement->ResolveLowerBound(&state)) {
            const Quality& quality = *requirement->Quality;
            const int64_t amount = quality.UsesChangePoints
                                       ? QualityLevelMath::PointsForLevel(*price, quality.PointsCap)
                                       : *price;
            const QualityEffect cost(requirement->Quality, static_cast<int32_t>(-amount));
            NarrativeRuleEvaluator::CollectItem(state, cost, summary);
        }
    }
}

RuleValue Branch::ChallengeSummary(SessionStateModel& state) const {
    RuleValue summary(Outcome1 != nullptr);
    if (!Outcome1 || !Requirements) return summary;
    for (const Shared<BranchRequirement>& requirement : Requirements.Copy()) {
        if (!IsChallenge(*requirement)) continue;
        const Shared<Quality>& quality = requirement->Quality;
        const std::optional<int32_t> target = requirement->ResolveTarget(&state);
        const int32_t chance = ChallengeOdds::ChanceForCharacter(*quality, state, target);
        const bool isPassed = RollPercent() <= chance;
        // As the chance was worked out: what equipment adds isn't tested.
        const int32_t level = state.GetLevel(quality);
        summary.AddItem(
            isPassed ? MakeShared<RequirementTermEntry>(*quality, level, target.value_or(0), chance >= 100)
                     : MakeShared<RequirementTermEntry>(*quality, level, target.value_or(0)));
        ChallengeGainRule::AddGainForChance(state, *requirement, target, isPassed, summary);
        if (!isPassed) summary.Success = false;
    }
    return summary;
}

bool Branch::RollOutcome3() const { return Outcome3 && Chance1 > 0 && Chance1 >= RollPercent(); }

bool Branch::RollOutcome4(const SessionStateModel& state) const {
    if (!Outcome4) return false;
    const int32_t ease = RoundToInt(static_cast<float>(ChallengeValue(state)) * easeShare);
    return bestChance - ease >= RollPercent();
}

int32_t Branch::ChallengeValue(const SessionStateModel& state) const {
    if (!Requirements) return 0;
    for (const Shared<BranchRequirement>& requirement : Requirements) {
        if (IsChallenge(*requirement)) {
            return ChallengeOdds::ChanceForCharacter(*requirement->Quality, state,
                                                     requirement->ResolveTarget(&state));
        }
    }
    return 0;
}

std::vector<Shared<BranchRequirement>> Branch::KindTwoRequirements() const {
    std::vector<Shared<BranchRequirement>> found;
    std::copy_if(
        Requirements.begin(), Requirements.end(), std::back_inserter(found),
        [](const auto& requirement) { return NarrativeRuleEvaluator::IsQualityKindTwo(*requirement); });
    return found;
}

}  // namespace vaylorn
