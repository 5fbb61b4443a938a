#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "content/results/RuleEntry.h"

namespace vaylorn {

class CharacterQuality;
class IContentGroupRepository;
class IQualityRepository;
class ITextPostProcessor;
class NamedEntity;
class QualityEffect;
class QualityRequirement;
class SessionStateModel;
class Storylet;
struct ChanceBand;

/// How screens show changes of these categories.
struct CategoryWatch {
    std::vector<int32_t> Categories;
    int32_t DisplayMode;
};

struct TextReplacement {
    std::string_view Text, Replacement;
};

struct ChanceWords {
    int32_t Tier;
    std::string Text;
};

/// **The text service**: every narrative line and text that the player reads comes from here, with its
/// markup. Its concrete class, which has the tables, also makes the view models of lines
/// (`IRuleEntryVisitor`).
class QualityChangeText : public IRuleEntryVisitor {
public:
    QualityChangeText(IQualityRepository& qualities, IContentGroupRepository& groups,
                      ITextPostProcessor& postProcessor)
        : Repository(qualities), ReferenceLookup(groups), PostProcessor(postProcessor) {}

    // Requirements and effects.

    /// Image name of the icon.
    virtual std::string RequirementImage(const QualityRequirement& requirement) const;
    virtual std::string EffectImage(const QualityEffect& effect) const;
    /// `showPoints` says that the choice uses the quality up.
    virtual std::string DescribeRequirement(const QualityRequirement& requirement,
                                            const SessionStateModel& character, bool showPoints) const;

    // Challenges.

    /// In percent; 0 for a requirement that is no challenge.
    int32_t ChanceOf(const QualityRequirement& challenge, const SessionStateModel& character) const;
    /// A challenge of luck has words of its own.
    bool IsSpecialChallenge(const QualityRequirement& challenge) const;
    ChanceWords ChanceDescription(const QualityRequirement& challenge, int32_t chance) const;
    /// The challenge takes something of another quality.
    bool HasLinkedQuality(const QualityRequirement& challenge, const SessionStateModel& character) const;
    bool MeetsAtLeast(const Shared<Quality>& quality, const SessionStateModel& character,
                      int32_t amount) const;
    std::string DescribeLinkedAmount(const QualityRequirement& challenge, const SessionStateModel& character,
                                     int32_t amount) const;

    // Texts that writers wrote.

    /// Words for the character, tokens and markup: every narrative text passes through here.
    std::string ProcessText(const std::optional<std::string>& text, const SessionStateModel* character) const;
    /// Tokens only. One that names a place puts that on the chart.
    std::string PostProcess(const std::optional<std::string>& text, const SessionStateModel* character) const;
    /// The text begins with the mark of a finished journal entry.
    bool IsFinishedEntry(const Quality& quality, int32_t level) const;
    /// Takes the marks out that only the game reads.
    std::string StripMarks(std::string_view text) const;

    // Held qualities.

    /// "4 (+1)", with what equipment adds.
    std::string LevelWithModifierText(const CharacterQuality& held) const;
    /// "Nerve 4", or "The Lost Lighthouse: You have seen its light." where a level says it all, or nothing
    /// but the name.
    std::string LevelNameText(const CharacterQuality& held) const;
    int32_t HeldProgressPercent(const CharacterQuality& held) const;
    std::string QualityDescriptionText(const Quality& quality) const;
    std::string QualityNoteLine(const CharacterQuality& held) const;
    /// 0 to 3; 0 without a quality.
    int32_t DisplayModeFor(const Shared<Quality>& quality) const;

    // Changes.

    std::string DescribeChange(const QualityChangeEntry& change, const Quality& quality) const;
    std::string DescribeProgress(const QualityChangeEntry& change, const Quality& quality) const;
    double ProgressPercentBefore(const QualityChangeEntry& change, const Quality& quality) const;
    double ProgressPercentAfter(const QualityChangeEntry& change, const Quality& quality) const;
    /// What became of a challenge.
    std::string DescribeChallenge(const RequirementTermEntry& outcome, const Quality& quality) const;
    std::string ExchangeText(const Quality& quality, const Quality& counterpart, bool isGift,
                             int32_t amount) const;
    std::string SignedAmountText(int32_t amount) const;
    /// Lines that always say the same: of a `PlainEntry` and of a `LinkedEntry`.
    std::string WordSpreadsText() const;
    std::string PlaceOpensText() const;

    /// How a list shows the storylet, 0 to 6.
    int32_t ListStyle(const Storylet& storylet) const;
    std::string NameOf(const NamedEntity& entity) const;

protected:
    // The tables of the game; what they say stands in `LineTexts`.
    virtual std::span<const TextReplacement> TextSubstitutions() const = 0;
    virtual std::span<const ChanceBand> ChanceBands() const = 0;
    virtual std::span<const CategoryWatch> CategoryWatches() const = 0;
    virtual std::span<const TextReplacement> MarkupReplacements() const = 0;

    /// The substitutions.
    std::string ApplyFilters(std::string text) const;
    /// The markup.
    std::string ApplyReplacements(std::string text) const;
    /// Both; every composed line ends here, or the player would see its marks.
    std::string Finish(std::string line) const { return ApplyFilters(ApplyReplacements(std::move(line))); }

    IQualityRepository& Repository;
    IContentGroupRepository& ReferenceLookup;
    ITextPostProcessor& PostProcessor;
};

}  // namespace vaylorn
