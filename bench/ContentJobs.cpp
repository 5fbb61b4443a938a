#include <benchmark/benchmark.h>

#include "content/entities/Branch.h"
#include "content/storage/EntityStores.h"
#include "narrative/StoryletIndex.h"
#include "rules/session/SessionStateModel.h"
#include "support/Content.h"
#include "support/TemporaryFolder.h"

// All content from the disk, ready to be played, and what of it can be played now.

namespace vaylorn {
namespace {

constexpr int32_t storyletCount = 20'000, qualityCount = 2'000;

Shared<Storylet> MakeStorylet(int32_t id) {
    const std::string prose = "The lamps of the harbour burn low, and nobody says a word about the cargo. ";
    const auto storylet = MakeShared<Storylet>();
    storylet->Id = id;
    storylet->Name = "A night in port";
    storylet->Text3 = prose + prose + prose;
    storylet->Profile = MakeShared<ContentProfile>();
    storylet->Profile->Id = 1;
    storylet->Profile->Number2 = 10;
    storylet->SetRequirement(MakeQuality(id % qualityCount + 1), 1, std::nullopt);
    for (int32_t i = 0; i < 3; ++i) {
        const auto branch = MakeShared<Branch>();
        branch->Id = id * 10 + i;
        branch->Text2 = prose;
        branch->Outcome2 = MakeShared<Storylet>();
        branch->Outcome2->Id = id * 10 + i;
        branch->Outcome2->Text3 = prose + prose;
        branch->Outcome2->AddEffect(MakeQuality(i + 1), 1);
        storylet->Branches.Add(branch);
    }
    return storylet;
}

struct Lists {
    explicit Lists(int32_t storylets) {
        std::vector<Shared<Storylet>> stories;
        for (int32_t id = 1; id <= storylets; ++id) stories.push_back(MakeStorylet(id));
        Store.Save("Storylet", List<Shared<Storylet>>(stories));
        std::vector<Shared<Quality>> qualities;
        for (int32_t id = 1; id <= qualityCount; ++id) qualities.push_back(MakeQuality(id));
        Store.Save("Quality", List<Shared<Quality>>(qualities));
        Store.Save("ContentGroup", List<Shared<ContentGroup>>(std::vector<Shared<ContentGroup>>()));
        Store.Save("StoryletDeck", List<Shared<StoryletDeck>>(std::vector<Shared<StoryletDeck>>()));
        Store.Save("Market", List<Shared<Market>>(std::vector<Shared<Market>>()));
        Store.Save("StoryContext", List<Shared<StoryContext>>(std::vector<Shared<StoryContext>>()));
    }

    TemporaryFolder Folder;
    StorageFolders Folders{.Persistent = Folder.Path, .Storage = "storage", .Content = "content"};
    FileStorage Files{Folders};
    BinaryEntityStore Store{Files, Folders};
};

struct Jobs {
    explicit Jobs(Lists& lists) : From(lists) {}
    std::array<IDataStore*, 6> All() {
        return {&Storylets, &Qualities, &Groups, &Decks, &Markets, &Contexts};
    }

    Lists& From;
    LinkQueue Links;
    QualityIndex Qualities{From.Store, Links};
    ContentGroupIndex Groups{From.Store, Links, Qualities};
    StoryletDeckJob Decks{From.Store, Links};
    MarketLinker Markets{From.Store, Links, Qualities};
    StoryContextIndex Contexts{From.Store, Links, Groups, Decks, Markets};
    StoryletIndex Storylets{From.Store, Links, Qualities, Contexts, Groups, Decks};
};

void LoadEverything(benchmark::State& state) {
    static Lists lists(storyletCount);
    const bool isParallel = state.range(0) != 0;
    for (auto _ : state) {
        auto jobs = std::make_unique<Jobs>(lists);
        for (IDataStore* job : jobs->All()) {
            job->Start();
            while (!isParallel && !job->IsDone()) std::this_thread::yield();
        }
        benchmark::DoNotOptimize(jobs->Storylets.GetAll().Count());
        state.PauseTiming();
        jobs.reset();
        state.ResumeTiming();
    }
}
BENCHMARK(LoadEverything)->ArgName("parallel")->Arg(0)->Arg(1)->UseRealTime()->Unit(benchmark::kMillisecond);

void ListAvailable(benchmark::State& state) {
    static Lists lists(10'000);
    static Jobs jobs(lists);
    SessionStateModel character;
    for (int32_t id = 1; id <= 200; ++id) character.ChangeQuality(jobs.Qualities.Get(id), 3);
    for (auto _ : state) benchmark::DoNotOptimize(jobs.Storylets.AvailableStorylets(character).Count());
}
BENCHMARK(ListAvailable)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace vaylorn
