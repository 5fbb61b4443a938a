#include "narrative/text/ChallengeOutcomeText.h"

#include "content/entities/Quality.h"
#include "content/results/RuleEntries.h"
#include "narrative/text/Sentence.h"
#include "narrative/text/TextFormatUtil.h"
#include "narrative/text/Wording.h"

namespace vaylorn {

using namespace wording::challenges;

namespace {

/// This far below its target a level makes a challenge a hard one.
constexpr int64_t hardBelow = -2;

std::string_view HintFor(const RequirementTermEntry& outcome, const Quality& quality, const Hints& hints) {
    if (outcome.TermFlag) return hints.Forced;
    if (!quality.IsCategory1000()) return "";
    const int64_t lead = int64_t{outcome.TermData} - outcome.TermValue;
    if (lead < hardBelow) return hints.Hard;
    return lead >= 0 ? hints.Easy : "";
}

}  // namespace

std::string ChallengeOutcomeText::Describe(const RequirementTermEntry& outcome, const Quality& quality) {
    const bool hasPassed = outcome.IsSecondMode;
    if (quality.Name == LuckName) return std::string(hasPassed ? LuckHeld : LuckFailed);
    const std::string name = TextFormatUtil::MarkedName(quality);
    if (hasPassed) return Sentence(Passed, {name, HintFor(outcome, quality, PassedHints)});
    const std::string_view hint = quality.IsCategory1000() ? HintFor(outcome, quality, FailedHints) : "";
    return Sentence(Failed, {name, hint, outcome.TermValue});
}

std::string ChallengeOutcomeText::LinkedAmountText(const Quality& quality, int32_t amount, bool isMet) {
    return Sentence(isMet ? HaveForIt : NeedForIt, {TextFormatUtil::AmountText(quality, amount)});
}

}  // namespace vaylorn
