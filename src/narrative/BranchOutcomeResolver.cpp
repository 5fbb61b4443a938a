#include "narrative/BranchOutcomeResolver.h"

#include "content/entities/Branch.h"
#include "content/entities/Storylet.h"
#include "content/text/RuleTexts.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"

namespace vaylorn {

namespace {

const StoryRefusals& Refusals() { return RuleTexts::Get().Stories; }

bool IsMoreUrgent(const Shared<Storylet>& a, const Shared<Storylet>& b) {
    return std::pair(a->Number1, a->Id) > std::pair(b->Number1, b->Id);
}

Shared<Storylet> OutcomeOf(const Shared<Storylet>& storylet, int32_t branchId) {
    if (!storylet || !storylet->Branches) return nullptr;
    for (const Shared<Branch>& branch : storylet->Branches) {
        if (branch->Id == branchId) return branch->Outcome2;
    }
    return nullptr;
}

}  // namespace

BranchOutcomeResolver::Page BranchOutcomeResolver::PageOf(const Shared<Storylet>& storylet,
                                                          BranchList list) const {
    if (!storylet) return Page::FromObject(Refusals().NothingBegun);
    return Page::FromValue(MakeShared<StoryletViewModel>(*storylet, Character(), _text, list));
}

void BranchOutcomeResolver::Publish(const RuleValue& result) {
    for (const Shared<RuleEntry>& entry : result.Items) _changes.Add(entry);
}

BranchOutcomeResolver::Page BranchOutcomeResolver::BeginStorylet(int32_t storyletId) {
    SessionStateModel& character = Character();
    const Shared<Storylet> storylet = _storylets.Get(storyletId);
    if (!storylet) return Page::FromObject(Refusals().NotHere);
    const bool isFollowUp = character.CurrentStorylet && character.CurrentStorylet->StoryletLink;
    if (!isFollowUp && !storylet->RequirementsMet(&character)) return Page::FromObject(Refusals().NotMet);
    const RuleValue result = character.TryBeginStorylet(storylet, character.Factors);
    if (!result.Success) return Page::FromObject(Refusals().NotHere);
    Publish(result);
    return PageOf(character.CurrentStorylet, BranchList::Visible);
}

std::optional<BranchOutcomeResolver::Page> BranchOutcomeResolver::BeginRandomStorylet(int32_t profileId) {
    const List<Shared<Storylet>> offers = _storylets.StoryletsOfProfile(Character(), profileId);
    if (offers.IsEmpty()) return std::nullopt;
    const int32_t pick = _random.Range(0, static_cast<int32_t>(offers.Count()));
    return BeginStorylet(offers[static_cast<size_t>(pick)]->Id);
}

OutcomeWith<BranchOutcomeResolver::Lines> BranchOutcomeResolver::ChooseBranch(int32_t branchId) {
    using Result = OutcomeWith<Lines>;
    SessionStateModel& character = Character();
    const Shared<Branch> branch = FindBranch(branchId);
    if (!character.CanChooseBranch(branch).Success) return Result::FromObject(Refusals().NoChoice);
    const RuleValue outcome = branch->Choose(character);
    Publish(outcome);
    if (!outcome.Success) return Result::FromObject(Refusals().NoChoice);
    Result result = Result::FromValue(_changes.TakeChallengeLines(_text));
    result.ChallengePassed = outcome.ChallengePassed;
    return result;
}

BranchOutcomeResolver::Page BranchOutcomeResolver::DrawNextStorylet() const {
    const Shared<Storylet>& current = Character().CurrentStorylet;
    if (current && (!current->IsTopLevel() || current->Kind1 == Storylet::OpensByItself)) {
        return Page::FromObject(Refusals().InTheMiddle);
    }
    const List<Shared<Storylet>> drawable = _storylets.AvailableKeyedStorylets(Character());
    if (drawable.IsEmpty()) return Page::FromObject(Refusals().NothingNew);
    return PageOf(*std::min_element(drawable.begin(), drawable.end(), IsMoreUrgent), BranchList::Visible);
}

OutcomeValue BranchOutcomeResolver::HasDrawableStorylet() const {
    return _storylets.AvailableKeyedStorylets(Character()).IsEmpty()
               ? OutcomeValue::FromObject(Refusals().NothingNew)
               : OutcomeValue::Empty();
}

BranchOutcomeResolver::Page BranchOutcomeResolver::ContinueStorylet() const {
    const Shared<Storylet>& current = Character().CurrentStorylet;
    if (current && !current->RequirementsMet(&Character())) return Page::FromObject(Refusals().NoLongerMet);
    return PageOf(current, BranchList::Visible);
}

BranchOutcomeResolver::Page BranchOutcomeResolver::ShowCurrentStorylet() const {
    return PageOf(Character().CurrentStorylet, BranchList::Visible);
}

OutcomeWith<BranchOutcomeResolver::OutcomePage> BranchOutcomeResolver::ShowCurrentStoryletWithContext() {
    using Result = OutcomeWith<OutcomePage>;
    const Page page = PageOf(Character().CurrentStorylet, BranchList::None);
    if (!page.IsSuccess()) return Result::FromObject(Refusals().NothingBegun);
    return Result::FromValue({page.Value, TakeChangeLines()});
}

BranchOutcomeResolver::Lines BranchOutcomeResolver::TakeChangeLines() {
    Lines lines = _changes.CreateViewModelsAndClear(_text);
    // What a quality says to its levels may depend on the character.
    for (const auto& line : lines) line->Text = _text.ProcessText(line->Text, &Character());
    return lines;
}

BranchOutcomeResolver::Page BranchOutcomeResolver::PreviewStorylet(int32_t storyletId) const {
    return PageOf(_storylets.Get(storyletId), BranchList::Visible);
}

OutcomeWith<bool> BranchOutcomeResolver::CompleteStorylet() {
    const Shared<Storylet> current = Character().CurrentStorylet;
    if (!current) return OutcomeWith<bool>::FromObject(Refusals().NothingBegun);
    Publish(Character().CompleteStorylet());
    return OutcomeWith<bool>::FromValue(current->StoryletLink != nullptr);
}

RuleValue BranchOutcomeResolver::CompleteStoryletUnchecked() { return Character().CompleteStorylet(); }

OutcomeValue BranchOutcomeResolver::LeaveStorylet() {
    const Shared<Storylet>& current = Character().CurrentStorylet;
    if (!current) return OutcomeValue::FromObject(Refusals().NothingBegun);
    if (!current->Flag4) return OutcomeValue::FromObject(Refusals().InTheMiddle);
    if (current->Kind1 == Storylet::OpensByItself) return OutcomeValue::FromObject(Refusals().NoWayOut);
    Character().LeaveStorylet();
    return OutcomeValue::Empty();
}

bool BranchOutcomeResolver::IsCurrentNestedWithBranches() const {
    const Storylet& current = *Character().CurrentStorylet;
    return !current.HasNoBranches() && !current.IsTopLevel();
}

bool BranchOutcomeResolver::IsCurrentTopLevel() const {
    const Shared<Storylet>& current = Character().CurrentStorylet;
    return current && current->IsTopLevel();
}

bool BranchOutcomeResolver::IsCurrentStoryletLinkOnly() const {
    return Character().CurrentStorylet->IsLinkOnly();
}

int32_t BranchOutcomeResolver::CountListedStorylets(const Shared<StoryContext>& context,
                                                    const Shared<ContentGroup>& group) const {
    const List<Shared<Storylet>> offers = _storylets.AvailableStoryletsIn(Character(), context, group);
    return static_cast<int32_t>(std::count_if(offers.begin(), offers.end(), [](const auto& storylet) {
        return storylet->Kind1 != Storylet::OpensByItself;
    }));
}

std::vector<StoryletEntryViewModel> BranchOutcomeResolver::ListAvailableStorylets() const {
    const List<Shared<Storylet>> offers = _storylets.AvailableStorylets(Character());
    std::sort(offers.begin(), offers.end(), IsMoreUrgent);
    std::vector<StoryletEntryViewModel> entries;
    for (const Shared<Storylet>& storylet : offers) {
        if (storylet->Kind1 != Storylet::OpensByItself) entries.emplace_back(*storylet, Character(), _text);
    }
    return entries;
}

std::vector<BranchOptionViewModel> BranchOutcomeResolver::ListChoicesOf(int32_t storyletId) const {
    std::vector<BranchOptionViewModel> options;
    for (const Shared<Branch>& branch : _storylets.BranchesOf(storyletId)) {
        options.emplace_back(*branch, Character(), _text);
    }
    return options;
}

Shared<Branch> BranchOutcomeResolver::FindBranch(int32_t branchId) const {
    const Shared<Storylet>& current = Character().CurrentStorylet;
    if (!current || current->HasNoBranches()) {
        Log::Error("the choice " + std::to_string(branchId) + " was made where there is none to make");
        return nullptr;
    }
    const auto found = std::find_if(current->Branches.begin(), current->Branches.end(),
                                    [&](const Shared<Branch>& branch) { return branch->Id == branchId; });
    return found == current->Branches.end() ? nullptr : *found;
}

Shared<Storylet> BranchOutcomeResolver::FindOutcome(int32_t storyletId, int32_t branchId,
                                                    int32_t secondBranchId, bool deep) const {
    const Shared<Storylet> outcome = OutcomeOf(_storylets.Get(storyletId), branchId);
    return deep ? OutcomeOf(outcome, secondBranchId) : outcome;
}

RuleValue BranchOutcomeResolver::ApplyOutcomes(int32_t storyletId, int32_t branchId, int32_t secondBranchId) {
    const Shared<Storylet> first = FindOutcome(storyletId, branchId, 0, false);
    const Shared<Storylet> second = FindOutcome(storyletId, branchId, secondBranchId, true);
    if (!first || !second) return RuleValue(false);
    first->CollectEffectResults(Character());
    return second->CollectEffectResults(Character());
}

}  // namespace vaylorn
