#include <benchmark/benchmark.h>

#include "chart/ChartDealer.h"
#include "chart/IGameConfiguration.h"
#include "chart/IRegionDataLookup.h"
#include "chart/libraries/EquipmentLibrary.h"
#include "content/storage/JsonEntitySerializer.h"
#include "engine/platform/FileStorage.h"
#include "rules/session/SessionStore.h"
#include "support/Content.h"
#include "support/SampleWorld.h"

// A character with 1,000 qualities and all charts, to the disk and back.

namespace vaylorn {
namespace {

struct ManyQualities final : IQualityRepository {
    std::vector<Shared<Quality>> All;
    ManyQualities() {
        for (int32_t id = 0; id < 1000; ++id) All.push_back(MakeQuality(id + 1));
    }
    Shared<Quality> Get(int32_t id) override {
        return id > 0 && id <= 1000 ? All[static_cast<size_t>(id - 1)] : nullptr;
    }
    List<Shared<Quality>> GetAll() override { return List<Shared<Quality>>(All); }
    Shared<Quality> GetByKey(const std::string&) override { return nullptr; }
};

struct NoIndicator final : ISavingIndicator {
    void BeginSaving() override {}
    void EndSaving() override {}
};

class Saved final : public SampleGame {
public:
    Saved() {
        for (const Shared<Quality>& quality : Qualities.All) Character->ChangeQuality(quality, 5);
        Character->ChartSet = Services.Resolve<ChartDealer>().BuildChartData();
        Sessions.SaveSession(*Character, "voyage-1");
    }

    ManyQualities Qualities;
    NoIndicator Indicator;
    JsonEntitySerializer Serializer{Services.Resolve<IFileStorage>()};
    SessionLinker Linker{Services.Resolve<IStoryletRepository>(),
                         Qualities,
                         Services.Resolve<IStoryContextRepository>(),
                         Services.Resolve<IContentGroupRepository>(),
                         Services.Resolve<IStoryletDeckRepository>(),
                         Services.Resolve<IVentureRepository>(),
                         Services.Resolve<IQualityMilestoneRepository>(),
                         Services.Resolve<IContentRootProvider>(),
                         Services.Resolve<IEquipmentCatalog>(),
                         Services.Resolve<IRegionDataLookup>(),
                         Services.Resolve<ChartDealer>(),
                         Services.Resolve<IGameConfiguration>()};
    SessionStore Sessions{
        Services.Resolve<IFileStorage>(),       Serializer, Linker, Services.Resolve<IRegionDataLookup>(),
        Services.Resolve<IGameConfiguration>(), Indicator};
    const Shared<CharacterEquipmentModel> Character = MakeShared<CharacterEquipmentModel>();
};

void Save(benchmark::State& state) {
    Saved saved;
    for (auto _ : state) saved.Sessions.SaveSession(*saved.Character, "voyage-1");
}
BENCHMARK(Save)->Unit(benchmark::kMillisecond);

void Load(benchmark::State& state) {
    Saved saved;
    for (auto _ : state) benchmark::DoNotOptimize(saved.Sessions.LoadSession("voyage-1"));
}
BENCHMARK(Load)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace vaylorn
