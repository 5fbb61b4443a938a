#pragma once

#include "narrative/text/QualityChangeText.h"

namespace vaylorn {

/// The text service with the tables of this game; it also makes the lines for what rules did.
class QualityChangeReporter final : public QualityChangeText {
public:
    using QualityChangeText::QualityChangeText;

    std::string RequirementImage(const QualityRequirement& requirement) const override;
    std::string EffectImage(const QualityEffect& effect) const override;
    std::string DescribeRequirement(const QualityRequirement& requirement, const SessionStateModel& character,
                                    bool showPoints) const override;

    Shared<TextLineViewModel> VisitText(const RuleEntry& entry) override;
    Shared<TextLineViewModel> VisitQualityChange(const QualityChangeEntry& entry) override;
    Shared<TextLineViewModel> VisitEntity(const EntityEntry& entry) override;
    Shared<TextLineViewModel> VisitCounter(const CounterEntry& entry) override;
    Shared<TextLineViewModel> VisitPlain(const PlainEntry& entry) override;
    Shared<TextLineViewModel> VisitRequirementTerm(const RequirementTermEntry& entry) override;
    Shared<TextLineViewModel> VisitCost(const RuleEntry& entry) override { return VisitText(entry); }
    Shared<TextLineViewModel> VisitQualityValue(const QualityValueEntry& entry) override;
    Shared<TextLineViewModel> VisitLinked(const LinkedEntry& entry) override;

protected:
    std::span<const TextReplacement> TextSubstitutions() const override;
    std::span<const ChanceBand> ChanceBands() const override;
    std::span<const CategoryWatch> CategoryWatches() const override;
    std::span<const TextReplacement> MarkupReplacements() const override;
};

}  // namespace vaylorn
