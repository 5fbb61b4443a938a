#include "narrative/text/QualityChangeText.h"

#include "content/CategoryCodes.h"
#include "content/entities/Branch.h"
#include "content/entities/ContentGroup.h"
#include "content/entities/Storylet.h"
#include "content/results/QualityChange.h"
#include "content/text/CharacterTextWords.h"
#include "engine/base/Text.h"
#include "engine/base/Values.h"
#include "narrative/text/ChallengeOutcomeText.h"
#include "narrative/text/LineTexts.h"
#include "narrative/text/Marks.h"
#include "narrative/text/QualityChangeFormatter.h"
#include "narrative/text/Sentence.h"
#include "narrative/text/TemplateTokens.h"
#include "narrative/text/TextFormatUtil.h"
#include "rules/KnownQualities.h"
#include "rules/challenges/Challenges.h"
#include "rules/session/SessionStateModel.h"

namespace vaylorn {

namespace {

std::string ReplaceEach(std::string text, std::span<const TextReplacement> replacements) {
    for (const TextReplacement& each : replacements) {
        if (text.find(each.Text) == std::string::npos) continue;
        text = ReplaceAll(text, each.Text, each.Replacement);
    }
    return text;
}

/// Puts in the character's name, and the words that fit what a captain chose to be called.
std::string WithCharacter(const std::string& text, const SessionStateModel& character,
                          IQualityRepository& qualities) {
    std::optional<int32_t> kind;
    std::string address;
    if (character.CharacterRecord) kind = character.CharacterRecord->Kind2;
    if (const Shared<Quality> form = qualities.Get(IKnownQualities::NamePartsId)) {
        const int32_t chosen = character.GetEffectiveLevel(form);
        if (const auto its = ParseInt(form->FindEntryValue("kind", chosen))) kind = its;
        address = form->FindLevelText(chosen).value_or("");
    }
    return CharacterTextWords::ApplyToTemplate(text, kind, character.Name.value_or(""), address);
}

}  // namespace

std::string QualityChangeText::ApplyFilters(std::string text) const {
    return ReplaceEach(std::move(text), TextSubstitutions());
}

std::string QualityChangeText::ApplyReplacements(std::string text) const {
    return ReplaceEach(std::move(text), MarkupReplacements());
}

std::string QualityChangeText::RequirementImage(const QualityRequirement& requirement) const {
    return requirement.Quality->Text4.value_or("");
}

std::string QualityChangeText::EffectImage(const QualityEffect& effect) const {
    return effect.Quality->Text4.value_or("");
}

std::string QualityChangeText::DescribeRequirement(const QualityRequirement& requirement,
                                                   const SessionStateModel& character,
                                                   bool showPoints) const {
    const int32_t level = character.GetEffectiveLevel(requirement.Quality);
    return ProcessText(
        ApplyFilters(QualityChangeFormatter::RequirementText(requirement, level, character, showPoints)),
        &character);
}

int32_t QualityChangeText::ChanceOf(const QualityRequirement& challenge,
                                    const SessionStateModel& character) const {
    const auto* branch = dynamic_cast<const BranchRequirement*>(&challenge);
    if (!branch) return 0;
    return ChallengeOdds::ChanceForCharacter(*branch->Quality, character, branch->ResolveTarget(&character));
}

bool QualityChangeText::IsSpecialChallenge(const QualityRequirement& challenge) const {
    return challenge.Quality->Name == LineTexts::Get().Challenges.LuckName;
}

ChanceWords QualityChangeText::ChanceDescription(const QualityRequirement& challenge, int32_t chance) const {
    const ChallengeWords& words = LineTexts::Get().Challenges;
    const std::span<const ChanceBand> bands = ChanceBands();
    const auto band = std::find_if(bands.begin(), bands.end(), [chance](const ChanceBand& each) {
        return each.Min <= chance && chance <= each.Max;
    });
    if (band == bands.end() || !dynamic_cast<const BranchRequirement*>(&challenge)) {
        return {1, words.NoChance};
    }
    if (IsSpecialChallenge(challenge)) {
        return {band->Tier, Sentence(words.LuckChance, {band->SpecialText})};
    }
    return {band->Tier, Sentence(words.Chance, {band->Text})};
}

bool QualityChangeText::HasLinkedQuality(const QualityRequirement& challenge,
                                         const SessionStateModel& character) const {
    return !character.FreePlay && challenge.Quality->QualityLink2;
}

bool QualityChangeText::MeetsAtLeast(const Shared<Quality>& quality, const SessionStateModel& character,
                                     int32_t amount) const {
    return character.HasAtLeast(quality, amount);
}

std::string QualityChangeText::DescribeLinkedAmount(const QualityRequirement& challenge,
                                                    const SessionStateModel& character,
                                                    int32_t amount) const {
    const Shared<Quality>& linked = challenge.Quality->QualityLink2;
    const bool isMet = character.HasAtLeast(linked, amount);
    return Finish(ChallengeOutcomeText::LinkedAmountText(*linked, amount, isMet));
}

std::string QualityChangeText::ProcessText(const std::optional<std::string>& text,
                                           const SessionStateModel* character) const {
    if (!text) return "";
    if (!character) return ApplyReplacements(*text);
    return ApplyReplacements(PostProcessor.Process(WithCharacter(*text, *character, Repository), character));
}

std::string QualityChangeText::PostProcess(const std::optional<std::string>& text,
                                           const SessionStateModel* character) const {
    return PostProcessor.Process(text.value_or(""), character);
}

bool QualityChangeText::IsFinishedEntry(const Quality& quality, int32_t level) const {
    return ToLower(quality.FindLevelText(level).value_or("")).starts_with(marks::Finished);
}

std::string QualityChangeText::StripMarks(std::string_view text) const {
    return ReplaceAll(ReplaceAll(text, marks::Finished, ""), marks::MainStory, "");
}

std::string QualityChangeText::LevelWithModifierText(const CharacterQuality& held) const {
    if (held.Bonus == 0) return std::to_string(held.Amount);
    const HeldWords& words = LineTexts::Get().Held;
    return Finish(Sentence(held.Bonus > 0 ? words.Raised : words.Lowered, {held.Amount, held.Bonus}));
}

std::string QualityChangeText::LevelNameText(const CharacterQuality& held) const {
    const Quality& quality = *held.Quality;
    const int32_t level = held.EffectiveAmount();
    const std::string name = quality.Name.value_or("");
    const std::string text = quality.FindLevelText(level).value_or("");
    const HeldWords& words = LineTexts::Get().Held;
    if (CategoryCodes::HasNumberedLevels(quality.Category))
        return Finish(Sentence(text.empty() ? words.NameAndNumber : words.NameAndLevel, {name, level}));
    return Finish(text.empty() ? name : Sentence(words.NameAndText, {name, StripMarks(text)}));
}

int32_t QualityChangeText::HeldProgressPercent(const CharacterQuality& held) const {
    return RoundToInt(
        QualityChangeFormatter::ProgressPercent(*held.Quality, held.Amount, held.Amount, held.Number1));
}

std::string QualityChangeText::QualityDescriptionText(const Quality& quality) const {
    std::string text = quality.Text3.value_or("");
    const std::string contents = quality.Text10.value_or("");
    if (!text.empty() && !contents.empty()) text += ' ';
    return Finish(text + contents);
}

std::string QualityChangeText::QualityNoteLine(const CharacterQuality& held) const {
    const std::string note = held.Quality->Text5.value_or("");
    return note.empty() ? "" : note + "\n";
}

int32_t QualityChangeText::DisplayModeFor(const Shared<Quality>& quality) const {
    if (!quality) return 0;
    for (const CategoryWatch& watch : CategoryWatches()) {
        const auto& categories = watch.Categories;
        if (std::find(categories.begin(), categories.end(), quality->Category) != categories.end())
            return watch.DisplayMode;
    }
    return 0;
}

std::string QualityChangeText::DescribeChange(const QualityChangeEntry& change,
                                              const Quality& quality) const {
    return Finish(QualityChangeFormatter::ChangeText(change, quality));
}

std::string QualityChangeText::DescribeProgress(const QualityChangeEntry& change,
                                                const Quality& quality) const {
    if (!quality.UsesChangePoints || TextFormatUtil::IsCountable(quality))
        return QualityDescriptionText(quality);
    return Finish(QualityChangeFormatter::ProgressLine(quality, change.LevelAfter,
                                                       change.PointsBefore + change.PointsDelta));
}

double QualityChangeText::ProgressPercentBefore(const QualityChangeEntry& change,
                                                const Quality& quality) const {
    return QualityChangeFormatter::ProgressPercent(quality, change.LevelBefore, change.LevelAfter,
                                                   change.PointsBefore);
}

double QualityChangeText::ProgressPercentAfter(const QualityChangeEntry& change,
                                               const Quality& quality) const {
    return QualityChangeFormatter::ProgressPercent(quality, change.LevelBefore, change.LevelAfter,
                                                   int64_t{change.PointsBefore} + change.PointsDelta);
}

std::string QualityChangeText::DescribeChallenge(const RequirementTermEntry& outcome,
                                                 const Quality& quality) const {
    return Finish(ChallengeOutcomeText::Describe(outcome, quality));
}

std::string QualityChangeText::ExchangeText(const Quality& quality, const Quality& counterpart, bool isGift,
                                            int32_t amount) const {
    return Finish(QualityChangeFormatter::ExchangeText(quality, counterpart, isGift, amount));
}

std::string QualityChangeText::SignedAmountText(int32_t amount) const {
    return Finish(QualityChangeFormatter::SignedAmount(amount));
}

std::string QualityChangeText::WordSpreadsText() const { return LineTexts::Get().WordSpreads; }
std::string QualityChangeText::PlaceOpensText() const { return LineTexts::Get().PlaceOpens; }

int32_t QualityChangeText::ListStyle(const Storylet& storylet) const {
    if (storylet.ProfileNumber() == ContentProfile::FreeOfCost && storylet.Number7 == 1) return 6;
    switch (storylet.Number2) {
        case 1:
        case 2:
        case 3:
            return 3;
        case 4:
        case 6:
            return 2;
        case 8:
            return 1;
        case 9:
            return 4;
        default:
            return 0;
    }
}

std::string QualityChangeText::NameOf(const NamedEntity& entity) const { return entity.Name.value_or(""); }

}  // namespace vaylorn
