#include "narrative/text/ChallengeOutcomeText.h"

#include "content/entities/Quality.h"
#include "content/results/RuleEntries.h"
#include "narrative/text/LineTexts.h"
#include "narrative/text/Sentence.h"
#include "narrative/text/TextFormatUtil.h"

namespace vaylorn {

namespace {

/// This far below its target a level makes a challenge a hard one.
constexpr int64_t hardBelow = -2;

std::string HintFor(const RequirementTermEntry& outcome, const Quality& quality,
                    const ChallengeHints& hints) {
    if (outcome.CouldNotFail) return hints.Forced;
    if (!quality.IsSkill()) return "";
    const int64_t lead = int64_t{outcome.TestedLevel} - outcome.TargetLevel;
    if (lead < hardBelow) return hints.Hard;
    return lead >= 0 ? hints.Easy : "";
}

const ChallengeWords& Challenges() { return LineTexts::Get().Challenges; }

}  // namespace

std::string ChallengeOutcomeText::Describe(const RequirementTermEntry& outcome, const Quality& quality) {
    const bool hasPassed = outcome.IsPassed;
    if (quality.Name == Challenges().LuckName)
        return hasPassed ? Challenges().LuckHeld : Challenges().LuckFailed;
    const ChallengeHints& hints = hasPassed ? Challenges().PassedHints : Challenges().FailedHints;
    const std::string hint = HintFor(outcome, quality, hints);
    const std::string& skillPattern = hasPassed ? Challenges().Passed : Challenges().Failed;
    const bool hasAny = outcome.TestedLevel > 0;
    const std::string& otherPattern = hasPassed ? (hasAny ? Challenges().Sufficed : Challenges().Unaided)
                                                : (hasAny ? Challenges().FellShort : Challenges().Missing);
    return Sentence(quality.IsSkill() ? skillPattern : otherPattern,
                    {TextFormatUtil::MarkedName(quality), hint, outcome.TargetLevel});
}

std::string ChallengeOutcomeText::LinkedAmountText(const Quality& quality, int32_t amount, bool isMet) {
    return Sentence(isMet ? Challenges().HaveForIt : Challenges().NeedForIt,
                    {TextFormatUtil::AmountText(quality, amount)});
}

}  // namespace vaylorn
