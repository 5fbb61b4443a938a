#include "narrative/viewmodels/QualityViewModels.h"

#include "content/CategoryCodes.h"
#include "content/entities/Branch.h"
#include "content/entities/NarrativeRuleEvaluator.h"
#include "content/entities/Storylet.h"
#include "narrative/text/QualityChangeFormatter.h"
#include "narrative/text/QualityChangeText.h"
#include "narrative/viewmodels/ViewModelTools.h"
#include "rules/session/SessionStateModel.h"

namespace vaylorn {

RequirementLineViewModel::RequirementLineViewModel(const QualityRequirement& requirement,
                                                   const SessionStateModel& character,
                                                   const QualityChangeText& text)
    : EntityViewModel(&requirement) {
    const Quality& quality = *requirement.Quality;
    const auto* const ofBranch = dynamic_cast<const BranchRequirement*>(&requirement);
    IsUsedUp = ofBranch && ofBranch->Flag2;
    IsUnmet = !requirement.IsSatisfied(&character);
    FailState = IsUnmet ? 1 : 0;
    LowerBound = requirement.LowerBound.value_or(0);
    QualityId = quality.Id;
    QualityName = quality.Name.value_or("");
    QualityImage = text.RequirementImage(requirement);
    LineText = text.StripMarks(text.DescribeRequirement(requirement, character, IsUsedUp));
    IsInOwnWords = QualityChangeFormatter::CustomRequirementText(requirement, !IsUnmet).has_value();
    Note = quality.Text5.value_or("");
    QualityCategory = quality.Category;
    QualityKind = quality.Number7;
}

RequirementCheckViewModel::RequirementCheckViewModel(const BranchRequirement& requirement,
                                                     const SessionStateModel& character,
                                                     const QualityChangeText& text, int32_t linkedAmount)
    : EntityViewModel(&requirement) {
    const Quality& quality = *requirement.Quality;
    QualityName = quality.Name.value_or("");
    QualityImage = quality.Text4.value_or("");
    QualityCategory = quality.Category;
    QualityKind = quality.Number7;
    QualityId = quality.Id;
    Chance = text.ChanceOf(requirement, character);
    IsSpecialChallenge = text.IsSpecialChallenge(requirement);
    const ChanceWords words = text.ChanceDescription(requirement, Chance);
    ChanceTier = words.Tier;
    ChanceText = words.Text;
    HasLinkedQuality = text.HasLinkedQuality(requirement, character);
    if (!HasLinkedQuality) return;
    MeetsLinkedAmount = text.MeetsAtLeast(quality.QualityLink2, character, linkedAmount);
    LinkedAmountText = text.DescribeLinkedAmount(requirement, character, linkedAmount);
}

QualityEffectViewModel::QualityEffectViewModel(const QualityEffect& effect,
                                               const SessionStateModel& character,
                                               const QualityChangeText& text)
    : EntityViewModel(&effect), Amount(effect.Amount) {
    const Quality& quality = *effect.Quality;
    SecondExpressionValue = NarrativeRuleEvaluator::EvaluateAmountExpression(effect, &character);
    FirstExpressionValue = NarrativeRuleEvaluator::EvaluateSetToExpression(effect, &character);
    Amount = FirstExpressionValue.value_or(SecondExpressionValue.value_or(Amount));
    if (effect.Amount == 0 && effect.SetTo) {
        SetsLevel = true;
        Amount = *effect.SetTo;
    }
    QualityId = quality.Id;
    QualityName = quality.Name.value_or("");
    Heading = quality.Text6.value_or("");
    QualityImage = text.EffectImage(effect);
    Description = quality.Text3.value_or("");
    QualityKind = quality.Number7;
    QualityCategory = quality.Category;
}

HeldQualityViewModel::HeldQualityViewModel(const Shared<CharacterQuality>& held, SessionStateModel* character,
                                           const QualityChangeText& text)
    : EntityViewModel(held ? held->Quality.TryGet() : nullptr) {
    if (!held) return;
    const Quality& quality = *held->Quality;
    QualityId = quality.Id;
    Heading = IsBlank(quality.Text6.value_or("")) ? Quality::DefaultHeading : *quality.Text6;
    NameWithLevel = held->NameLabel(true);
    NameText = held->NameLabel(false);
    QualityName = quality.Name.value_or("");
    Level = held->EffectiveAmount();
    LevelIcon = quality.FindLevelIcon(Level).value_or("");
    QualityCategory = quality.Category;
    QualityKind = quality.Number7;
    Description = text.QualityDescriptionText(quality);
    ProgressPercent = text.HeldProgressPercent(*held);
    LevelText = text.LevelWithModifierText(*held);
    LevelName = text.LevelNameText(*held);
    NoteLine = text.QualityNoteLine(*held);
    DisplayMode = text.DisplayModeFor(held->Quality);
    if (quality.Amounts) {
        for (const Shared<QualityAmount>& part : quality.Amounts) Components[part->Quality] += part->Amount;
    }
    OwnershipMode = quality.BelongsToGroup() ? 1 : 0;
    if (character) {
        const std::vector<Shared<Quality>> equipped = character->GetEquippedItems();
        if (std::find(equipped.begin(), equipped.end(), held->Quality) != equipped.end()) OwnershipMode = 2;
    }
    if (quality.StoryletLink) {
        StoryletMode = 2;
        LinkedStoryletId = quality.StoryletLink->Id;
    }
    if (IsJournal(quality) || quality.Category == Categories::Region)
        RefreshMilestoneText(*held, text, character);
}

HeldQualityViewModel HeldQualityViewModel::FromAmount(const QualityAmount& amount,
                                                      SessionStateModel* character,
                                                      const QualityChangeText& text) {
    const auto held = MakeShared<CharacterQuality>();
    held->Quality = amount.Quality;
    held->Amount = amount.Amount;
    return HeldQualityViewModel(held, character, text);
}

void HeldQualityViewModel::RefreshMilestoneText(const CharacterQuality& held, const QualityChangeText& text,
                                                const SessionStateModel* character) {
    const Quality& quality = *held.Quality;
    MilestoneText = text.ProcessText(quality.FindLevelText(held.EffectiveAmount()), character);
    IsFinished = text.IsFinishedEntry(quality, Level);
    if (IsFinished) MilestoneText = text.StripMarks(MilestoneText);
}

}  // namespace vaylorn
