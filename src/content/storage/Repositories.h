#pragma once

#include "content/entities/ContentGroup.h"
#include "content/entities/ContentRoot.h"
#include "content/entities/Market.h"
#include "content/entities/Quality.h"
#include "content/entities/QualityMilestone.h"
#include "content/entities/StoryContext.h"
#include "content/entities/Storylet.h"
#include "content/entities/Venture.h"

namespace vaylorn {

/// Finds the entities of one content list. Waits for a list that is still being loaded, and throws
/// `ContentError` for one that can't be.
template <class T>
class IRepository {
public:
    virtual ~IRepository() = default;
    /// Absent for an unknown id.
    virtual Shared<T> Get(int32_t id) = 0;
    virtual List<Shared<T>> GetAll() = 0;
};

template <class T>
class INamedRepository : public IRepository<T> {
public:
    /// By the entity's name.
    virtual Shared<T> GetByKey(const std::string& name) = 0;
};

class IQualityRepository : public INamedRepository<Quality> {};
class IContentGroupRepository : public INamedRepository<ContentGroup> {};
class IStoryContextRepository : public INamedRepository<StoryContext> {};
class IStoryletDeckRepository : public IRepository<StoryletDeck> {};
class IMarketRepository : public IRepository<Market> {};
class IVentureRepository : public IRepository<Venture> {};
class IQualityMilestoneRepository : public IRepository<QualityMilestone> {};

/// Storylets, and which of them a character could play now. Lists come in the order of the content.
class IStoryletRepository : public INamedRepository<Storylet> {
public:
    /// The text of a profile whose storylets can open by themselves.
    static constexpr std::string_view ProfileKeyText = "drawn";

    virtual List<Shared<Storylet>> StoryletsOfProfile(const SessionStateModel& state, int32_t profileId) = 0;
    /// What a port lists.
    virtual List<Shared<Storylet>> AvailableStorylets(const SessionStateModel& state) = 0;
    virtual List<Shared<Storylet>> AvailableStoryletsIn(const SessionStateModel& state,
                                                        const Shared<StoryContext>& context,
                                                        const Shared<ContentGroup>& group) = 0;
    /// What opens by itself.
    virtual List<Shared<Storylet>> AvailableKeyedStorylets(const SessionStateModel& state) = 0;
    virtual List<Shared<Storylet>> StoryletsAffecting(const Quality& quality) = 0;
    virtual List<Shared<Branch>> AvailableBranches(int32_t storyletId, const SessionStateModel& state) = 0;
    /// The storylet's own list.
    virtual List<Shared<Branch>> BranchesOf(int32_t storyletId) = 0;
    /// The branches of the storylet that a branch leads to.
    virtual List<Shared<Branch>> BranchesAfter(int32_t storyletId, int32_t branchId) = 0;
    /// Those of them whose requirements the character meets.
    virtual List<Shared<Branch>> AvailableBranchesAfter(int32_t storyletId, int32_t branchId,
                                                        const SessionStateModel& state) = 0;
};

/// The one root of the content.
class IContentRootProvider {
public:
    virtual ~IContentRootProvider() = default;
    virtual Shared<ContentRoot> CurrentRoot() = 0;
};

}  // namespace vaylorn
