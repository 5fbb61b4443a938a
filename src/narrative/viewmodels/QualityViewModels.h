#pragma once

#include "content/entities/Quality.h"
#include "narrative/viewmodels/EntityViewModel.h"

namespace vaylorn {

class BranchRequirement;

/// One requirement of a storylet, a choice, a bargain or a delivery.
class RequirementLineViewModel : public EntityViewModel {
public:
    RequirementLineViewModel(const QualityRequirement& requirement, const SessionStateModel& character,
                             const QualityChangeText& text);

    int32_t LowerBound = 0;
    int32_t QualityId = 0;
    std::string QualityName;
    /// Image name of the icon.
    std::string QualityImage;
    std::string LineText;
    /// The author's own.
    bool IsInOwnWords = false;
    std::string Note;
    int32_t QualityCategory = 0;
    int32_t QualityKind = 0;
    /// 1: not met.
    int32_t FailState = 0;
    /// By the choice.
    bool IsUsedUp = false;
    bool IsUnmet = false;
};

/// One challenge of a choice.
class RequirementCheckViewModel : public EntityViewModel {
public:
    RequirementCheckViewModel(const BranchRequirement& requirement, const SessionStateModel& character,
                              const QualityChangeText& text, int32_t linkedAmount);

    std::string QualityName;
    std::string QualityImage;
    /// 0 certain to 3 hard.
    int32_t ChanceTier = 0;
    /// In percent.
    int32_t Chance = 0;
    std::string ChanceText;
    int32_t QualityCategory = 0;
    int32_t QualityKind = 0;
    bool IsSpecialChallenge = false;
    /// The attempt takes something.
    bool HasLinkedQuality = false;
    bool MeetsLinkedAmount = false;
    int32_t QualityId = 0;
    std::string LinkedAmountText;
};

class QualityEffectViewModel : public EntityViewModel {
public:
    QualityEffectViewModel(const QualityEffect& effect, const SessionStateModel& character,
                           const QualityChangeText& text);

    /// The amount is the level that the effect sets.
    bool SetsLevel = false;
    int32_t Amount = 0;
    std::optional<int32_t> SecondExpressionValue, FirstExpressionValue;
    int32_t QualityId = 0;
    std::string QualityName;
    /// That the quality stands under.
    std::string Heading;
    std::string QualityImage;
    std::string Description;
    int32_t QualityKind = 0;
    int32_t QualityCategory = 0;
};

/// A quality as the character holds it.
class HeldQualityViewModel : public EntityViewModel {
public:
    /// Without a record, a missing one.
    HeldQualityViewModel(const Shared<CharacterQuality>& held, SessionStateModel* character,
                         const QualityChangeText& text);
    /// Of something that the character need not have.
    static HeldQualityViewModel FromAmount(const QualityAmount& amount, SessionStateModel* character,
                                           const QualityChangeText& text);

    std::string NameWithLevel;
    std::string NameText;
    std::string QualityName;
    /// Image name.
    std::string LevelIcon;
    int32_t QualityCategory = 0;
    int32_t QualityKind = 0;
    int32_t Level = 0;
    /// Of the way to the next level.
    int32_t ProgressPercent = 0;
    std::string LevelText;
    /// "Wounds: a scratch".
    std::string LevelName;
    std::string Description;
    std::string NoteLine;
    /// 2 equipped, 1 belongs to a group, 0 neither.
    int32_t OwnershipMode = 0;
    /// 2 leads to a storylet.
    int32_t StoryletMode = 0;
    int32_t LinkedStoryletId = 0;
    int32_t DisplayMode = 0;
    /// What it adds to others, or contains.
    Dictionary<Shared<Quality>, int32_t> Components;
    int32_t QualityId = 0;
    /// That the quality stands under.
    std::string Heading;
    /// Of journal entries.
    std::string MilestoneText;
    bool IsFinished = false;

    bool IsInUse() const { return OwnershipMode == 2; }
    /// What adds to nothing only lies there: in a slot it would be in the way.
    bool IsUsable() const { return IsInUse() || (OwnershipMode == 1 && !Components.IsEmpty()); }

    void RefreshMilestoneText(const CharacterQuality& held, const QualityChangeText& text,
                              const SessionStateModel* character);
};

}  // namespace vaylorn
