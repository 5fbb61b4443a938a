#pragma once

#include "rules/jobs/LinkerJobs.h"

namespace vaylorn {

class Encounter;

/// The storylets, and which of them can be played.
class StoryletIndex final : public BackgroundIndexJob<Storylet>,
                            public IStoryletRepository,
                            public IContentRootProvider {
public:
    StoryletIndex(const IEntityStore& store, LinkQueue& links, QualityIndex& qualities,
                  StoryContextIndex& contexts, ContentGroupIndex& groups, StoryletDeckJob& decks);
    ~StoryletIndex() override { Join(); }
    VAYLORN_NAMED_REPOSITORY(Storylet)

    List<Shared<Storylet>> StoryletsOfProfile(const SessionStateModel& state, int32_t profileId) override;
    List<Shared<Storylet>> AvailableStorylets(const SessionStateModel& state) override;
    List<Shared<Storylet>> AvailableStoryletsIn(const SessionStateModel& state,
                                                const Shared<StoryContext>& context,
                                                const Shared<ContentGroup>& group) override;
    List<Shared<Storylet>> AvailableKeyedStorylets(const SessionStateModel& state) override;
    List<Shared<Storylet>> StoryletsAffecting(const Quality& quality) override;
    List<Shared<Branch>> AvailableBranches(int32_t storyletId, const SessionStateModel& state) override;
    List<Shared<Branch>> BranchesOf(int32_t storyletId) override;
    List<Shared<Branch>> BranchesAfter(int32_t storyletId, int32_t branchId) override;
    List<Shared<Branch>> AvailableBranchesAfter(int32_t storyletId, int32_t branchId,
                                                const SessionStateModel& state) override;

    Shared<ContentRoot> CurrentRoot() override { return _root; }

protected:
    void Link(Storylet& storylet) override;

private:
    template <class Test>
    List<Shared<Storylet>> Filter(Test test);
    /// Of a storylet, or of an outcome that lies inside the one with that id.
    void LinkOwn(Storylet& storylet, int32_t storyletId, std::vector<Shared<Storylet>>& outcomes);
    void LinkEncounter(Encounter& encounter);

    QualityIndex& _qualities;
    StoryContextIndex& _contexts;
    ContentGroupIndex& _groups;
    StoryletDeckJob& _decks;
    Shared<ContentRoot> _root = MakeShared<ContentRoot>();
};

}  // namespace vaylorn
