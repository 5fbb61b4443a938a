#include "narrative/StoryletIndex.h"

#include "content/entities/Branch.h"
#include "content/entities/ContentGroup.h"
#include "content/entities/Encounter.h"
#include "rules/session/SessionStateModel.h"

namespace vaylorn {

namespace {

/// The storylet can be played where the character is.
bool IsHere(const Storylet& storylet, const Shared<StoryContext>& context,
            const Shared<ContentGroup>& group) {
    return (!storylet.Context2 || storylet.Context2 == context) &&
           (!storylet.Group1 || storylet.Group1 == group);
}

bool IsListed(const Storylet& storylet) {
    return storylet.Profile && storylet.Profile->Number2 == ContentProfile::ListedInPorts;
}

List<Shared<Branch>> OpenTo(const SessionStateModel& state, const List<Shared<Branch>>& branches) {
    std::vector<Shared<Branch>> available;
    if (branches) {
        std::ranges::copy_if(branches, std::back_inserter(available),
                             [&](const auto& branch) { return branch->PassesRequirementTests(state); });
    }
    return List<Shared<Branch>>(std::move(available));
}

}  // namespace

StoryletIndex::StoryletIndex(const IEntityStore& store, LinkQueue& links, QualityIndex& qualities,
                             StoryContextIndex& contexts, ContentGroupIndex& groups, StoryletDeckJob& decks)
    : BackgroundIndexJob(store, links),
      _qualities(qualities),
      _contexts(contexts),
      _groups(groups),
      _decks(decks) {
    _root->Id = 1;
}

void StoryletIndex::Link(Storylet& storylet) {
    // Outcomes lie inside the storylet, at any depth.
    std::vector<Shared<Storylet>> waiting;
    LinkOwn(storylet, storylet.Id, waiting);
    while (!waiting.empty()) {
        const Shared<Storylet> outcome = waiting.back();
        waiting.pop_back();
        LinkOwn(*outcome, storylet.Id, waiting);
    }
}

void StoryletIndex::LinkOwn(Storylet& storylet, int32_t storyletId, std::vector<Shared<Storylet>>& outcomes) {
    storylet.Root = _root;
    _contexts.Relink(storylet.Context2);
    _contexts.Relink(storylet.Context1);
    _decks.Relink(storylet.Deck);
    _groups.Relink(storylet.Group1);
    _groups.Relink(storylet.Group2);
    const auto linkAll = [&](const auto& records) {
        _qualities.RelinkAll(records);
        if (!records) return;
        for (const auto& record : records) record->StoryletId = storyletId;
    };
    linkAll(storylet.Requirements);
    linkAll(storylet.Effects);
    _qualities.Relink(storylet.QualityLink);
    Relink(storylet.StoryletLink);
    if (!storylet.Branches) return;
    for (const Shared<Branch>& branch : storylet.Branches) {
        branch->OwnerStorylet = HandleOf(storylet);
        linkAll(branch->Requirements);
        if (branch->Encounter) LinkEncounter(*branch->Encounter);
        for (const Shared<Storylet>& outcome : branch->AllOutcomes()) {
            outcome->SourceBranch = branch;
            outcomes.push_back(outcome);
        }
    }
}

void StoryletIndex::LinkEncounter(Encounter& encounter) {
    encounter.Root = _root;
    _qualities.RelinkAll(encounter.Requirements);
    _qualities.RelinkAll(encounter.RequirementsB);
    _qualities.RelinkAll(encounter.Effects);
    _qualities.RelinkAll(encounter.OutcomeEffectsA);
    _qualities.RelinkAll(encounter.OutcomeEffectsB);
    _qualities.Relink(encounter.QualityLink1);
    _qualities.Relink(encounter.QualityLink2);
    Relink(encounter.StoryletLink);
}

template <class Test>
List<Shared<Storylet>> StoryletIndex::Filter(Test test) {
    std::vector<Shared<Storylet>> found;
    for (const Shared<Storylet>& storylet : BackgroundJob::GetAll()) {
        if (test(*storylet)) found.push_back(storylet);
    }
    return List<Shared<Storylet>>(std::move(found));
}

List<Shared<Storylet>> StoryletIndex::StoryletsOfProfile(const SessionStateModel& state, int32_t profileId) {
    return Filter([&](const Storylet& storylet) {
        return storylet.Profile && storylet.Profile->Id == profileId &&
               IsHere(storylet, state.CurrentContext, state.CurrentGroup);
    });
}

List<Shared<Storylet>> StoryletIndex::AvailableStorylets(const SessionStateModel& state) {
    return AvailableStoryletsIn(state, state.CurrentContext, state.CurrentGroup);
}

List<Shared<Storylet>> StoryletIndex::AvailableStoryletsIn(const SessionStateModel& state,
                                                           const Shared<StoryContext>& context,
                                                           const Shared<ContentGroup>& group) {
    return Filter([&](const Storylet& storylet) {
        return IsListed(storylet) && IsHere(storylet, context, group) && storylet.RequirementsMet(&state);
    });
}

List<Shared<Storylet>> StoryletIndex::AvailableKeyedStorylets(const SessionStateModel& state) {
    return Filter([&](const Storylet& storylet) {
        return storylet.Kind1 == Storylet::OpensByItself && storylet.Profile &&
               storylet.Profile->Text1 == ProfileKeyText &&
               IsHere(storylet, state.CurrentContext, state.CurrentGroup) && storylet.RequirementsMet(&state);
    });
}

List<Shared<Storylet>> StoryletIndex::StoryletsAffecting(const Quality& quality) {
    return Filter([&](const Storylet& storylet) { return storylet.FindEffect(quality, 0) != nullptr; });
}

List<Shared<Branch>> StoryletIndex::AvailableBranches(int32_t storyletId, const SessionStateModel& state) {
    return OpenTo(state, BranchesOf(storyletId));
}

List<Shared<Branch>> StoryletIndex::AvailableBranchesAfter(int32_t storyletId, int32_t branchId,
                                                           const SessionStateModel& state) {
    return OpenTo(state, BranchesAfter(storyletId, branchId));
}

List<Shared<Branch>> StoryletIndex::BranchesOf(int32_t storyletId) {
    const Shared<Storylet> storylet = Get(storyletId);
    return storylet ? storylet->Branches : List<Shared<Branch>>::Empty();
}

List<Shared<Branch>> StoryletIndex::BranchesAfter(int32_t storyletId, int32_t branchId) {
    for (const Shared<Branch>& branch : BranchesOf(storyletId)) {
        if (branch->Id == branchId && branch->Outcome2) return branch->Outcome2->Branches;
    }
    return List<Shared<Branch>>::Empty();
}

}  // namespace vaylorn
