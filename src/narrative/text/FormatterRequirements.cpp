
#include "content/entities/Branch.h"
#include "content/entities/Encounter.h"
#include "content/entities/QualityMilestone.h"
#include "content/entities/Venture.h"
#include "engine/base/Log.h"
#include "narrative/text/LineTexts.h"
#include "narrative/text/MilestoneTexts.h"
#include "narrative/text/QualityChangeFormatter.h"
#include "narrative/text/Sentence.h"
#include "narrative/text/TextFormatUtil.h"

namespace vaylorn {

namespace {

const RequirementWords& Requirements() { return LineTexts::Get().Requirements; }

/// What is asked of a character, and what it has. One of the bounds is there.
struct Demand {
    const vaylorn::Quality& Quality;
    std::optional<int32_t> Lower, Upper;
    int32_t Level;
    bool IsUsedUp;

    bool HasRange() const { return Lower && Upper; }
    std::string Name() const { return TextFormatUtil::MarkedName(Quality); }
    std::string Amount(int32_t amount) const { return TextFormatUtil::AmountText(Quality, amount); }
    /// Any amount will do, so levels go without a number.
    std::string One() const { return TextFormatUtil::IsCountable(Quality) ? Amount(1) : Name(); }
    std::string Range() const { return TextFormatUtil::RangeText(*Lower, *Upper); }
};

std::string Aside(std::string_view pattern, const SentencePart& part) {
    return TextFormatUtil::Aside(Sentence(pattern, {part}));
}

/// Silent about nothing.
std::string LevelNote(std::string_view pattern, int32_t level) {
    return level < 1 ? "" : Aside(pattern, level);
}

std::string CostLine(const Demand& demand) {
    return Sentence(Requirements().Costs,
                    {TextFormatUtil::AmountOrPointsText(demand.Quality, *demand.Lower)});
}

std::string UnmetLine(const Demand& demand) {
    const std::string note = LevelNote(Requirements().YouHave, demand.Level);
    if (demand.HasRange()) {
        return Sentence(
            Requirements().Need,
            {TextFormatUtil::QualityRangeText(demand.Quality, *demand.Lower, *demand.Upper), note});
    }
    if (demand.Upper == 0) return Sentence(Requirements().NeedNone, {demand.Amount(0)});
    if (demand.Upper)
        return Sentence(Requirements().NeedAtMost,
                        {TextFormatUtil::NumberText(demand.Quality, *demand.Upper), note});
    if (demand.IsUsedUp) return CostLine(demand);
    if (demand.Lower == 1) return Sentence(Requirements().Need, {demand.One(), ""});
    return Sentence(Requirements().Need, {demand.Amount(*demand.Lower), note});
}

std::string MetLine(const Demand& demand) {
    if (demand.HasRange()) {
        return Sentence(Requirements().Have,
                        {demand.Amount(demand.Level), Aside(Requirements().Needed, demand.Range())});
    }
    if (demand.Upper == 0) return Sentence(Requirements().Have, {demand.Amount(0), ""});
    if (demand.Upper && demand.Level == 0 && !TextFormatUtil::IsCountable(demand.Quality)) {
        return Sentence(Requirements().NotBeyond, {demand.Name(), *demand.Upper});
    }
    if (demand.Upper)
        return Sentence(Requirements().Have,
                        {demand.Amount(demand.Level), Aside(Requirements().AtMost, *demand.Upper)});
    if (demand.IsUsedUp) return CostLine(demand);
    if (demand.Lower == 1)
        return Sentence(Requirements().Need, {demand.One(), Aside(Requirements().AndHave, demand.Level)});
    return Sentence(Requirements().Have,
                    {demand.Amount(demand.Level), Aside(Requirements().Needed, *demand.Lower)});
}

std::string UnmetStatusLine(const Demand& demand) {
    const std::string note = LevelNote(Requirements().YoursIs, demand.Level);
    if (demand.HasRange())
        return Sentence(Requirements().NeedStatusRange, {demand.Name(), demand.Range(), note});
    if (demand.Upper == 0) return Sentence(Requirements().NeedNoStatus, {demand.Name()});
    if (demand.Upper) return Sentence(Requirements().NeedStatusAtMost, {demand.Name(), *demand.Upper});
    return Sentence(Requirements().NeedStatus, {demand.Amount(*demand.Lower), demand.Lower == 1 ? "" : note});
}

std::string MetStatusLine(const Demand& demand) {
    if (demand.HasRange()) {
        return Sentence(demand.Level < 1 ? Requirements().HaveNoStatus : Requirements().HaveStatus,
                        {demand.Amount(demand.Level), Aside(Requirements().Needed, demand.Range())});
    }
    if (demand.Upper == 0) return Sentence(Requirements().HaveNoStatus, {demand.Name(), ""});
    if (demand.Upper) return Sentence(Requirements().HaveStatusAtMost, {demand.Name(), *demand.Upper});
    if (demand.Lower == 1) return Sentence(Requirements().HaveStatus, {demand.Name(), ""});
    return Sentence(Requirements().HaveStatus,
                    {demand.Amount(demand.Level), Aside(Requirements().Needed, *demand.Lower)});
}

}  // namespace

std::string QualityChangeFormatter::RequirementText(const QualityRequirement& requirement, int32_t level,
                                                    const IQualityState& character, bool showPoints) {
    const bool isMet = requirement.IsSatisfied(&character);
    if (std::optional<std::string> text = CustomRequirementText(requirement, isMet)) return *text;

    const Quality& quality = *requirement.Quality;
    const Demand demand = {quality, requirement.ResolveLowerBound(&character),
                           requirement.ResolveUpperBound(&character), level, showPoints};
    if (!demand.Lower && !demand.Upper) {
        Log::Error("requirement " + std::to_string(requirement.Id) + " on " + quality.Name.value_or("") +
                   " has no bounds");
        return "";
    }
    if (quality.Flag1) return isMet ? MetStatusLine(demand) : UnmetStatusLine(demand);
    if (TextFormatUtil::HasMilestones(quality)) {
        return MilestoneRangeText::Between(quality, demand.Lower, demand.Upper, level);
    }
    return isMet ? MetLine(demand) : UnmetLine(demand);
}

std::optional<std::string> QualityChangeFormatter::CustomRequirementText(
    const QualityRequirement& requirement, bool isMet) {
    std::optional<std::string> text;
    if (const auto* branch = dynamic_cast<const BranchRequirement*>(&requirement)) {
        text = isMet ? branch->Text3 : branch->Text2;
    } else if (const auto* milestone = dynamic_cast<const QualityMilestoneRequirement*>(&requirement)) {
        text = isMet ? milestone->RequirementText2 : milestone->RequirementText1;
    } else if (const auto* venture = dynamic_cast<const VentureRequirement*>(&requirement)) {
        text = isMet ? venture->Text2 : venture->Text1;
    }
    return text && text->empty() ? std::nullopt : text;
}

std::string QualityChangeFormatter::StatusStateWord(const QualityRequirement& requirement) {
    const auto* status = dynamic_cast<const EncounterRequirement*>(&requirement);
    if (!status || !requirement.Quality->Flag1) return "";
    if (status->Number1 == 0) return Requirements().StatusEnds;
    return status->Number1 == 1 ? Requirements().StatusHolds : "";
}

}  // namespace vaylorn
