#pragma once

#include "content/entities/Links.h"
#include "content/storage/Repositories.h"
#include "rules/jobs/BackgroundJob.h"

// The nine content lists, each with what its entities are linked to.

namespace vaylorn {

#define VAYLORN_REPOSITORY(T)                                                \
    Shared<T> Get(int32_t id) override { return BackgroundJob<T>::Get(id); } \
    List<Shared<T>> GetAll() override { return BackgroundJob<T>::GetAll(); }
#define VAYLORN_NAMED_REPOSITORY(T) \
    VAYLORN_REPOSITORY(T)           \
    Shared<T> GetByKey(const std::string& name) override { return BackgroundIndexJob<T>::GetByKey(name); }

class QualityIndex final : public BackgroundIndexJob<Quality>, public IQualityRepository {
public:
    using BackgroundIndexJob::BackgroundIndexJob;
    ~QualityIndex() override { Join(); }
    VAYLORN_NAMED_REPOSITORY(Quality)

    /// The qualities of a list of records; of those that the content lacks, none.
    template <class Record>
    void RelinkAll(const List<Shared<Record>>& records) {
        if (!records) return;
        for (const Shared<Record>& record : records) Relink(record->Quality);
    }

protected:
    void Link(Quality& quality) override;
};

class ContentGroupIndex final : public BackgroundIndexJob<ContentGroup>, public IContentGroupRepository {
public:
    ContentGroupIndex(const IEntityStore& store, LinkQueue& links, QualityIndex& qualities)
        : BackgroundIndexJob(store, links), _qualities(qualities) {}
    ~ContentGroupIndex() override { Join(); }
    VAYLORN_NAMED_REPOSITORY(ContentGroup)

protected:
    void Link(ContentGroup& group) override { _qualities.Relink(group.QualityLink); }

private:
    QualityIndex& _qualities;
};

class StoryletDeckJob final : public BackgroundJob<StoryletDeck>, public IStoryletDeckRepository {
public:
    using BackgroundJob::BackgroundJob;
    ~StoryletDeckJob() override { Join(); }
    VAYLORN_REPOSITORY(StoryletDeck)
};

class MarketLinker final : public BackgroundJob<Market>, public IMarketRepository {
public:
    MarketLinker(const IEntityStore& store, LinkQueue& links, QualityIndex& qualities)
        : BackgroundJob(store, links), _qualities(qualities) {}
    ~MarketLinker() override { Join(); }
    VAYLORN_REPOSITORY(Market)

protected:
    void Link(Market& market) override;

private:
    QualityIndex& _qualities;
};

class StoryContextIndex final : public BackgroundIndexJob<StoryContext>, public IStoryContextRepository {
public:
    StoryContextIndex(const IEntityStore& store, LinkQueue& links, ContentGroupIndex& groups,
                      StoryletDeckJob& decks, MarketLinker& markets)
        : BackgroundIndexJob(store, links), _groups(groups), _decks(decks), _markets(markets) {}
    ~StoryContextIndex() override { Join(); }
    VAYLORN_NAMED_REPOSITORY(StoryContext)

protected:
    void Link(StoryContext& context) override;

private:
    ContentGroupIndex& _groups;
    StoryletDeckJob& _decks;
    MarketLinker& _markets;
};

class StoryContextRuleJob final : public BackgroundJob<StoryContextRule> {
public:
    StoryContextRuleJob(const IEntityStore& store, LinkQueue& links, StoryContextIndex& contexts,
                        QualityIndex& qualities)
        : BackgroundJob(store, links), _contexts(contexts), _qualities(qualities) {}
    ~StoryContextRuleJob() override { Join(); }

protected:
    void Link(StoryContextRule& rule) override;

private:
    StoryContextIndex& _contexts;
    QualityIndex& _qualities;
};

class VentureJob final : public BackgroundJob<Venture>, public IVentureRepository {
public:
    VentureJob(const IEntityStore& store, LinkQueue& links, QualityIndex& qualities,
               StoryContextIndex& contexts)
        : BackgroundJob(store, links), _qualities(qualities), _contexts(contexts) {}
    ~VentureJob() override { Join(); }
    VAYLORN_REPOSITORY(Venture)

protected:
    void Link(Venture& venture) override;

private:
    QualityIndex& _qualities;
    StoryContextIndex& _contexts;
};

class QualityMilestoneJob final : public BackgroundJob<QualityMilestone>, public IQualityMilestoneRepository {
public:
    QualityMilestoneJob(const IEntityStore& store, LinkQueue& links, QualityIndex& qualities)
        : BackgroundJob(store, links), _qualities(qualities) {}
    ~QualityMilestoneJob() override { Join(); }
    VAYLORN_REPOSITORY(QualityMilestone)

protected:
    void Link(QualityMilestone& milestone) override;

private:
    QualityIndex& _qualities;
};

}  // namespace vaylorn
