#include "narrative/viewmodels/StoryletViewModels.h"

#include "content/CategoryCodes.h"
#include "content/entities/Branch.h"
#include "content/entities/ContentGroup.h"
#include "content/entities/QualityMilestone.h"
#include "content/entities/StoryContext.h"
#include "content/entities/Storylet.h"
#include "content/entities/Venture.h"
#include "engine/base/Text.h"
#include "narrative/text/LineTexts.h"
#include "narrative/text/QualityChangeText.h"
#include "narrative/viewmodels/ViewModelTools.h"
#include "rules/session/SessionStateModel.h"

namespace vaylorn {

namespace {

/// Authors begin the names of offers that are made in turns with it.
constexpr std::string_view turnMark = "(turn) ";

std::string WithoutMark(const std::optional<std::string>& name) {
    return ReplaceAll(name.value_or(""), turnMark, "");
}

bool IsChallenge(const BranchRequirement& requirement) {
    return requirement.OptionalNumber1 || !IsBlank(requirement.Text1.value_or(""));
}

/// Challenges of luck stand behind all others.
std::string SortName(const BranchRequirement& requirement, const QualityChangeText& text) {
    return text.IsSpecialChallenge(requirement) ? "\x7F" : requirement.Quality->Name.value_or("");
}

}  // namespace

BranchOptionViewModel::BranchOptionViewModel(const Branch& branch, const SessionStateModel& character,
                                             const QualityChangeText& text)
    : EntityViewModel(&branch),
      Name(text.ProcessText(branch.Name, &character)),
      ImageName(branch.Text1.value_or("")),
      Description(text.ProcessText(branch.Text2, &character)),
      Number1(branch.Number1),
      ActionCost(branch.Number3),
      LabelText(branch.Text4.value_or("")),
      CannotAfford(character.CurrentActionPoints() < branch.Number3),
      SortPriority(branch.Number2),
      IsLocked(!branch.PassesStateGate(&character)) {
    if (LabelText.empty()) LabelText = LineTexts::Get().GoOn;
    if (const Shared<Storylet>& owner = branch.OwnerStorylet) {
        OwnerStoryletId = owner->Id;
        if (!owner->IsTopLevel() && owner->StoryletLink) ContinuationId = owner->StoryletLink->Id;
    }
    std::vector<Shared<BranchRequirement>> challenges;
    if (branch.Requirements) {
        std::copy_if(branch.Requirements.begin(), branch.Requirements.end(), std::back_inserter(challenges),
                     [](const auto& requirement) { return IsChallenge(*requirement); });
    }
    std::stable_sort(challenges.begin(), challenges.end(),
                     [&](const auto& a, const auto& b) { return SortName(*a, text) < SortName(*b, text); });
    for (const Shared<BranchRequirement>& challenge : challenges) {
        Checks.emplace_back(*challenge, character, text, character.FactorFor(branch.Id));
    }
    Requirements = RequirementLines(branch.EffectiveRequirements(), character, text);
}

StoryContextViewModel::StoryContextViewModel(const StoryContext& context)
    : EntityViewModel(&context),
      Name(context.Name.value_or("")),
      Number1(context.Number1),
      Number2(context.Number2),
      Number3(context.Number3),
      Number4(context.Number4) {}

ContentProfileViewModel::ContentProfileViewModel(const ContentProfile& profile)
    : EntityViewModel(&profile),
      Text1(profile.Text1.value_or("")),
      Text2(profile.Text2.value_or("")),
      Text3(profile.Text3.value_or("")),
      Number1(profile.Number1),
      Number2(profile.Number2),
      Number3(profile.Number3),
      Number4(profile.Number4) {}

StoryletViewModel::StoryletViewModel(const Storylet& storylet, const SessionStateModel& character,
                                     const QualityChangeText& text, BranchList list,
                                     const SessionStateModel* otherState)
    : EntityViewModel(&storylet),
      Flag1(storylet.Flag1),
      Name(text.ProcessText(storylet.Name, &character)),
      ImageName(storylet.Text1.value_or("")),
      SceneImage(storylet.Text2.value_or("")),
      Description(text.ProcessText(storylet.Text3, &character)),
      Excerpt(Storylet::FirstSentenceOf(Description)),
      ActionKey(storylet.Text5.value_or("")),
      Number1(storylet.Number1),
      Kind(storylet.Kind1),
      Category(storylet.Number2),
      RootHasCategoryTen(storylet.IsSpecialKind()),
      CanLeave(storylet.Kind1 != Storylet::OpensByItself && storylet.Flag4),
      Requirements(RequirementLines(storylet.Requirements, character, text)),
      IsLocked(!storylet.RequirementsMet(&character)),
      Number7(storylet.Number7) {
    if (const Shared<Branch>& source = storylet.SourceBranch) {
        ParentBranch.emplace(*source, character, text);
        ImageName = source->Text1.value_or("");
        HasContinuation = storylet.StoryletLink != nullptr;
        const Shared<Storylet>& parent = source->OwnerStorylet;
        if (parent && !parent->IsTopLevel()) {
            ParentIsNested = true;
            HasContinuation = HasContinuation || parent->StoryletLink;
        }
    }
    if (storylet.Context2) Context.emplace(*storylet.Context2);
    if (storylet.Profile) Profile.emplace(*storylet.Profile);
    if (storylet.Effects) {
        for (const Shared<StoryletEffect>& effect : storylet.Effects) {
            if (effect->Quality->Category != Categories::Hidden)
                Effects.emplace_back(*effect, character, text);
        }
    }
    if (list == BranchList::None) return;
    Branches.emplace();
    if (!storylet.Branches) return;
    for (const Shared<Branch>& branch : storylet.Branches) {
        const bool isShown =
            otherState ? branch->PassesRequirementTests(*otherState) : branch->MeetsRequirements(character);
        if (isShown) Branches->emplace_back(*branch, character, text);
    }
    std::sort(Branches->begin(), Branches->end(), [](const auto& a, const auto& b) {
        return std::tuple(a.IsLocked, -int64_t{a.SortPriority}, a.Id) <
               std::tuple(b.IsLocked, -int64_t{b.SortPriority}, b.Id);
    });
}

StoryletEntryViewModel::StoryletEntryViewModel(const Storylet& storylet, const SessionStateModel& character,
                                               const QualityChangeText& text)
    : EntityViewModel(&storylet),
      Name(text.ProcessText(storylet.Name, &character)),
      SceneImage(storylet.Text2.value_or("")),
      Excerpt(Storylet::FirstSentenceOf(text.ProcessText(storylet.Text3, &character))),
      Kind(storylet.Kind1),
      ListStyle(text.ListStyle(storylet)),
      IsRegularKind(storylet.Kind1 != Storylet::OpensByItself),
      Requirements(RequirementLines(storylet.Requirements, character, text, true)),
      IsLocked(!storylet.RequirementsMet(&character)),
      IsFree(storylet.ProfileNumber() == ContentProfile::FreeOfCost && storylet.Number3 == 0),
      ProfileNumber(storylet.ProfileNumber()) {}

MilestoneViewModel::MilestoneViewModel(const QualityMilestone& milestone, const SessionStateModel& character,
                                       const QualityChangeText& text)
    : EntityViewModel(&milestone),
      Name(text.ProcessText(WithoutMark(milestone.Name), &character)),
      Text(text.ProcessText(milestone.Text2, &character)),
      RawText(milestone.Text2Excerpt().value_or("")),
      QualityName(milestone.Quality->Name.value_or("")),
      Price(ParseInt(milestone.Text3.value_or("")).value_or(0)),
      Stock(milestone.Number1),
      Requirements(RequirementLines(milestone.Requirements, character, text)),
      IsLocked(!milestone.RequirementsMet(&character)),
      QualityCategory(milestone.Quality->Category) {}

VentureViewModel::VentureViewModel(const Venture& venture, const SessionStateModel& character,
                                   const QualityChangeText& text, int32_t number)
    : EntityViewModel(&venture),
      Name(text.ProcessText(WithoutMark(venture.Name), &character)),
      Text(text.ProcessText(venture.Text2, &character)),
      QualityName(venture.Quality->Name.value_or("")),
      Number(number),
      Price(ParseInt(venture.Text3.value_or("")).value_or(0)),
      Requirements(RequirementLines(venture.Requirements, character, text)),
      IsLocked(!venture.RequirementsMet(&character)),
      QualityCategory(venture.Quality->Category) {}

ContentGroupViewModel::ContentGroupViewModel(const Shared<ContentGroup>& group,
                                             const SessionStateModel& character)
    : EntityViewModel(group.TryGet()) {
    if (!group) return;
    Name = group->Name.value_or("");
    Flag1 = group->Flag1;
    Text1 = group->Text1.value_or("");
    Text2 = group->Text2.value_or("");
    Flag2 = group->Flag2;
    Flag3 = group->Flag3;
    Number1 = group->Number1;
    Number2 = group->Number2;
    IsCurrent = group == character.CurrentGroup;
    if (group->QualityLink && !character.HasQuality(group->QualityLink)) {
        IsLocked = true;
        LockText = "You need " + group->QualityLink->Name.value_or("something") + " to enter " + Name + ".";
    }
    if (group->Flag5 && !character.IsExtended()) {
        IsLocked = true;
        LockText = "There is no room for you in " + Name + ".";
    }
}

}  // namespace vaylorn
