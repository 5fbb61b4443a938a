#pragma once

#include "narrative/viewmodels/QualityViewModels.h"

namespace vaylorn {

class Branch;
class ContentGroup;
class ContentProfile;
class QualityMilestone;
class StoryContext;
class Storylet;
class Venture;

/// One choice.
class BranchOptionViewModel : public EntityViewModel {
public:
    BranchOptionViewModel(const Branch& branch, const SessionStateModel& character,
                          const QualityChangeText& text);

    std::string Name;
    std::string ImageName;
    std::string Description;
    int32_t Number1 = 0;
    int32_t ActionCost = 0;
    /// Of the button.
    std::string LabelText;
    std::vector<RequirementCheckViewModel> Checks;
    std::vector<RequirementLineViewModel> Requirements;
    bool CannotAfford = false;
    int32_t SortPriority = 0;
    bool IsLocked = false;
    /// The storylet that follows; 0 for none.
    int32_t ContinuationId = 0;
    int32_t OwnerStoryletId = 0;
};

class StoryContextViewModel : public EntityViewModel {
public:
    explicit StoryContextViewModel(const StoryContext& context);
    std::string Name;
    int32_t Number1 = 0, Number2 = 0, Number3 = 0, Number4 = 0;
};

class ContentProfileViewModel : public EntityViewModel {
public:
    explicit ContentProfileViewModel(const ContentProfile& profile);
    std::string Text1, Text2, Text3;
    int32_t Number1 = 0, Number2 = 0, Number3 = 0, Number4 = 0;
};

/// Which of a storylet's choices a view model lists.
enum class BranchList { None, Visible };

/// A page of the story: a storylet with its choices, or an outcome with its effects.
class StoryletViewModel : public EntityViewModel {
public:
    /// `otherState` lists the choices whose requirements that character meets, in place of the visible ones.
    StoryletViewModel(const Storylet& storylet, const SessionStateModel& character,
                      const QualityChangeText& text, BranchList list,
                      const SessionStateModel* otherState = nullptr);

    bool HasContinuation = false;
    bool Flag1 = false;
    /// The choice that led here.
    std::optional<BranchOptionViewModel> ParentBranch;
    std::string Name;
    std::string ImageName;
    std::string SceneImage;
    std::string Description;
    /// Its first sentence.
    std::string Excerpt;
    /// What the game is to do when the page is left.
    std::string ActionKey;
    int32_t Number1 = 0;
    int32_t Kind = 0;
    int32_t Category = 0;
    bool RootHasCategoryTen = false;
    bool CanLeave = false;
    /// Those that can be taken come first. Absent unless they were asked for.
    std::optional<std::vector<BranchOptionViewModel>> Branches;
    std::vector<RequirementLineViewModel> Requirements;
    std::vector<QualityEffectViewModel> Effects;
    bool IsLocked = false;
    bool ParentIsNested = false;
    std::optional<ContentProfileViewModel> Profile;
    int32_t Number7 = 0;
    std::optional<StoryContextViewModel> Context;
};

/// A storylet in a list of those on offer.
class StoryletEntryViewModel : public EntityViewModel {
public:
    StoryletEntryViewModel(const Storylet& storylet, const SessionStateModel& character,
                           const QualityChangeText& text);

    std::string Name;
    std::string SceneImage;
    std::string Excerpt;
    int32_t Kind = 0;
    int32_t ListStyle = 0;
    bool IsRegularKind = true;
    /// Also those on hidden qualities.
    std::vector<RequirementLineViewModel> Requirements;
    bool IsLocked = false;
    bool IsFree = false;
    int32_t ProfileNumber = 0;
};

/// A bargain.
class MilestoneViewModel : public EntityViewModel {
public:
    MilestoneViewModel(const QualityMilestone& milestone, const SessionStateModel& character,
                       const QualityChangeText& text);

    std::string Name;
    std::string Text;
    /// Its first sentence, as written.
    std::string RawText;
    std::string QualityName;
    int32_t Price = 0;
    int32_t Stock = 0;
    /// Room for a remark of the screen's own.
    std::string Extra;
    std::vector<RequirementLineViewModel> Requirements;
    bool IsLocked = false;
    int32_t QualityCategory = 0;
};

/// A delivery.
class VentureViewModel : public EntityViewModel {
public:
    VentureViewModel(const Venture& venture, const SessionStateModel& character,
                     const QualityChangeText& text, int32_t number);

    std::string Name;
    std::string Text;
    std::string QualityName;
    int32_t Number = 0;
    int32_t Price = 0;
    /// Room for a remark of the screen's own.
    std::string Extra;
    std::vector<RequirementLineViewModel> Requirements;
    bool IsLocked = false;
    int32_t QualityCategory = 0;
};

/// Surroundings that the character is or could be in.
class ContentGroupViewModel : public EntityViewModel {
public:
    ContentGroupViewModel(const Shared<ContentGroup>& group, const SessionStateModel& character);

    std::string Name;
    bool Flag1 = false;
    std::string Text1, Text2;
    bool Flag2 = false, Flag3 = false;
    bool IsLocked = false;
    std::string LockText;
    bool IsCurrent = false;
    int32_t Number1 = 0, Number2 = 0;
};

}  // namespace vaylorn
