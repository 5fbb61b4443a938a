#include "narrative/QualityChangeReporter.h"

#include "content/CategoryCodes.h"
#include "content/entities/Branch.h"
#include "content/entities/ContentGroup.h"
#include "content/entities/QualityMilestone.h"
#include "content/entities/Venture.h"
#include "content/storage/Repositories.h"
#include "narrative/text/LineTexts.h"
#include "narrative/text/Marks.h"
#include "narrative/text/MilestoneTexts.h"
#include "narrative/viewmodels/LineViewModels.h"
#include "narrative/viewmodels/ViewModelTools.h"
#include "rules/session/SessionStateModel.h"

namespace vaylorn {

namespace {

constexpr const char* newsIcon = "News";
constexpr const char* placeIcon = "Place";
constexpr const char* actionsIcon = "Actions";

const CategoryWatch watches[] = {{{Categories::Skill}, 0},
                                 {{Categories::Habit}, 0},
                                 {{Categories::Experience}, 0},
                                 {{Categories::Errand}, 3},
                                 {{Categories::Rumour}, 2},
                                 {{Categories::Account, Categories::Attention}, 1},
                                 {{Categories::Progress, Categories::Favour}, 3}};

/// Those of choices and of trade: a list of a story's entries would tell there what is yet to come.
bool CanHaveOwnWording(const QualityRequirement& requirement) {
    return dynamic_cast<const BranchRequirement*>(&requirement) ||
           dynamic_cast<const QualityMilestoneRequirement*>(&requirement) ||
           dynamic_cast<const VentureRequirement*>(&requirement);
}

/// What is told in words is told once: "You have lived through it" is no news the second time.
bool WasToldBefore(const Quality& quality, const QualityChangeEntry& change) {
    const bool isUnchanged = change.LevelDelta == 0 && change.PointsDelta == 0;
    return isUnchanged && (change.LevelInfo || quality.FindConditionalText(change.LevelAfter, false));
}

std::string ProxyImage(const Quality& quality) {
    const Quality& shown = quality.QualityLink3 ? *quality.QualityLink3 : quality;
    return shown.Text4.value_or("");
}

}  // namespace

std::span<const TextReplacement> QualityChangeReporter::TextSubstitutions() const {
    return marks::Substitutions;
}
std::span<const ChanceBand> QualityChangeReporter::ChanceBands() const {
    return LineTexts::Get().Challenges.Chances;
}
std::span<const CategoryWatch> QualityChangeReporter::CategoryWatches() const { return watches; }
std::span<const TextReplacement> QualityChangeReporter::MarkupReplacements() const { return marks::Markup; }

std::string QualityChangeReporter::RequirementImage(const QualityRequirement& requirement) const {
    const Quality& quality = *requirement.Quality;
    return quality.Category == Categories::JournalEntry ? ProxyImage(quality) : quality.Text4.value_or("");
}

std::string QualityChangeReporter::EffectImage(const QualityEffect& effect) const {
    return ProxyImage(*effect.Quality);
}

std::string QualityChangeReporter::DescribeRequirement(const QualityRequirement& requirement,
                                                       const SessionStateModel& character,
                                                       bool showPoints) const {
    const Quality& quality = *requirement.Quality;
    if (CanHaveOwnWording(requirement) || !IsJournal(quality) || !quality.QualityLink3) {
        return QualityChangeText::DescribeRequirement(requirement, character, showPoints);
    }
    const auto low = requirement.ResolveLowerBound(&character);
    const auto high = requirement.ResolveUpperBound(&character);
    if (!low && !high) return "";
    const int32_t level = character.GetEffectiveLevel(requirement.Quality);
    return Finish(quality.Category == Categories::Journal
                      ? MilestoneListText::Between(quality, low, high, level)
                      : LinkedMilestoneListText::Between(quality, *quality.QualityLink3, low, high, level));
}

Shared<TextLineViewModel> QualityChangeReporter::VisitText(const RuleEntry& entry) {
    return MakeShared<PlainLine>(entry.Text.value_or(""));
}

Shared<TextLineViewModel> QualityChangeReporter::VisitQualityChange(const QualityChangeEntry& entry) {
    const Shared<Quality> quality = entry.QualityId ? Repository.Get(*entry.QualityId) : nullptr;
    if (!quality || (entry.LevelBefore == 0 && entry.LevelAfter == 0)) return nullptr;
    if (WasToldBefore(*quality, entry)) return nullptr;
    return MakeShared<QualityViewModel>(*quality, entry, *this);
}

Shared<TextLineViewModel> QualityChangeReporter::VisitEntity(const EntityEntry& entry) {
    const Shared<ContentGroup> group = ReferenceLookup.Get(entry.EntityId);
    if (!group) return nullptr;
    const std::string text = group->Text3.value_or("");
    return MakeShared<IconLine>(text, group->Text2.value_or(placeIcon), text);
}

Shared<TextLineViewModel> QualityChangeReporter::VisitCounter(const CounterEntry& entry) {
    return MakeShared<IconLine>(SignedAmountText(entry.Amount), actionsIcon, LineTexts::Get().ActionsNote);
}

Shared<TextLineViewModel> QualityChangeReporter::VisitPlain(const PlainEntry&) {
    return MakeShared<IconLine>(WordSpreadsText(), newsIcon, WordSpreadsText());
}

Shared<TextLineViewModel> QualityChangeReporter::VisitRequirementTerm(const RequirementTermEntry& entry) {
    const Shared<Quality> quality = Repository.Get(entry.TermQualityId);
    return quality ? MakeShared<PairLine>(entry, *quality, *this) : nullptr;
}

Shared<TextLineViewModel> QualityChangeReporter::VisitQualityValue(const QualityValueEntry& entry) {
    const Shared<Quality> quality = Repository.Get(entry.ValueQualityId);
    return quality ? MakeShared<ExchangeLine>(entry, *quality, *this) : nullptr;
}

Shared<TextLineViewModel> QualityChangeReporter::VisitLinked(const LinkedEntry&) {
    return MakeShared<PlainLine>(PlaceOpensText());
}

}  // namespace vaylorn
