#pragma once

#include "content/results/OutcomeValue.h"
#include "content/storage/Repositories.h"
#include "narrative/PendingChanges.h"
#include "narrative/above/ICharacterProvider.h"
#include "narrative/text/QualityChangeText.h"
#include "narrative/viewmodels/StoryletViewModels.h"

namespace vaylorn {

class IRandomSource;

/// Leads the current character through storylets. Every operation either says why not, and changes nothing,
/// or gives what the screen shows next; what the rules did waits in the queue of pending changes.
class BranchOutcomeResolver {
public:
    using Page = OutcomeWith<Shared<StoryletViewModel>>;
    using Lines = IPendingChangeQueue::Lines;

    BranchOutcomeResolver(IStoryletRepository& storylets, ICharacterProvider& characters,
                          IPendingChangeQueue& changes, QualityChangeText& text, IRandomSource& random)
        : _storylets(storylets), _characters(characters), _changes(changes), _text(text), _random(random) {}

    // Moving on.

    Page BeginStorylet(int32_t storyletId);
    /// One of a profile's storylets; absent when none is on offer.
    std::optional<Page> BeginRandomStorylet(int32_t profileId);
    /// The lines about the challenges, and whether the better outcome came.
    OutcomeWith<Lines> ChooseBranch(int32_t branchId);
    /// The storylet that opens by itself now.
    Page DrawNextStorylet() const;
    OutcomeValue HasDrawableStorylet() const;
    /// The page of the current storylet, if its requirements still hold.
    Page ContinueStorylet() const;
    Page ShowCurrentStorylet() const;
    struct OutcomePage {
        Shared<StoryletViewModel> Storylet;
        Lines Changes;
    };
    /// With all that happened since the last one.
    OutcomeWith<OutcomePage> ShowCurrentStoryletWithContext();
    Page PreviewStorylet(int32_t storyletId) const;
    /// Whether another storylet follows.
    OutcomeWith<bool> CompleteStorylet();
    RuleValue CompleteStoryletUnchecked();
    OutcomeValue LeaveStorylet();

    // What the rules did, taken out of the queue.

    IPendingChangeQueue::Entries TakeChanges() { return _changes.TakeAll(); }
    Lines TakeChangeLines();

    // Looking.

    bool IsCurrentNestedWithBranches() const;
    bool IsCurrentTopLevel() const;
    bool IsCurrentStoryletLinkOnly() const;
    int32_t CountListedStorylets(const Shared<StoryContext>& context,
                                 const Shared<ContentGroup>& group) const;
    /// What a port lists, the most urgent first.
    std::vector<StoryletEntryViewModel> ListAvailableStorylets() const;
    std::vector<BranchOptionViewModel> ListChoicesOf(int32_t storyletId) const;
    Shared<Storylet> GetStorylet(int32_t storyletId) const { return _storylets.Get(storyletId); }
    /// Of the current storylet.
    Shared<Branch> FindBranch(int32_t branchId) const;
    /// Where a choice leads, and with `deep` where a second choice leads from there.
    Shared<Storylet> FindOutcome(int32_t storyletId, int32_t branchId, int32_t secondBranchId,
                                 bool deep) const;
    /// Applies the effects of both outcomes.
    RuleValue ApplyOutcomes(int32_t storyletId, int32_t branchId, int32_t secondBranchId);

private:
    /// Throws `NullReference` while nobody is played.
    SessionStateModel& Character() const { return *_characters.Current(); }
    Page PageOf(const Shared<Storylet>& storylet, BranchList list) const;
    void Publish(const RuleValue& result);

    IStoryletRepository& _storylets;
    ICharacterProvider& _characters;
    IPendingChangeQueue& _changes;
    QualityChangeText& _text;
    IRandomSource& _random;
};

}  // namespace vaylorn
