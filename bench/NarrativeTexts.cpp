#include "support/NarrativeTexts.h"

#include <benchmark/benchmark.h>

#include "chart/IRegionDataLookup.h"
#include "content/entities/Branch.h"
#include "content/entities/Storylet.h"
#include "rules/session/SessionStateModel.h"

// A storylet is described anew whenever its screen refreshes: with its choices that must take far less than a
// frame.

namespace vaylorn {
namespace {

constexpr int32_t branchCount = 10;
constexpr int32_t requirementsEach = 3;
constexpr int32_t heldCount = 300;
constexpr std::string_view prose =
    "The harbour master does not look up. \"{They} want a berth,\" she says to nobody, and turns a page. "
    "Outside, "
    "the lamps are lit along the quay; the {ship: name} pulls at her lines. Your Nerve is {level: Nerve 7}.";

struct World {
    World() {
        Assets::Register<LineTexts>();
        for (int32_t id = 1; id <= heldCount; ++id) {
            const Shared<Quality> quality = MakeQuality(id, "Nerve " + std::to_string(id));
            if (id % 3 == 0) quality->Number7 = 2;
            if (id % 3 == 1) quality->UsesChangePoints = true;
            Qualities.Entities.Add(quality);
            const auto held = NewForQuality<CharacterQuality>(quality);
            held->Amount = id % 7;
            Ida.Qualities.Add(held);
        }
        Ida.Name = "Ida";
        for (int32_t i = 0; i < branchCount; ++i) {
            const auto branch = MakeShared<Branch>();
            branch->Name = "Ask for a berth";
            branch->Text2 = std::string(prose);
            branch->Requirements = List<Shared<BranchRequirement>>::Empty();
            for (int32_t j = 0; j < requirementsEach; ++j) {
                const auto requirement = NewForQuality<BranchRequirement>(Qualities.Entities[i * 20 + j]);
                requirement->LowerBound = 3;
                if (j == 0) requirement->OptionalNumber1 = 5;
                branch->Requirements.Add(requirement);
            }
            Branches.push_back(branch);
        }
    }

    QualityTable Qualities;
    GroupTable Groups;
    KnownQualities Known{Qualities};
    struct NoRegions : IRegionDataLookup {
        const std::vector<Ref<RegionData>>& GetAllRegionData() override { return Regions; }
        Ref<RegionData> GetRegionData(const RegionChart&) override { return nullptr; }
        Ref<SceneData> GetSceneData(const Shared<ChartEntryInfo>&) override { return nullptr; }
        std::string GetRegionLabel(const std::string&) override { return ""; }
        int32_t GetSizeMeasure(const RegionChart&) override { return 0; }
        int32_t GetSpanA(const RegionChart&) override { return 0; }
        int32_t GetSpanB(const RegionChart&) override { return 0; }
        std::vector<Ref<RegionData>> Regions;
    } Regions;
    QualityChangeTextB Tokens{Qualities, Known, Regions};
    PlainTexts Texts{Qualities, Groups, Tokens};
    SessionStateModel Ida;
    std::vector<Shared<Branch>> Branches;
};

void DescribeStorylet(benchmark::State& state) {
    World world;
    for (auto _ : state) {
        size_t length = 0;
        for (const Shared<Branch>& branch : world.Branches) {
            length += world.Texts.ProcessText(branch->Name, &world.Ida).size();
            length += world.Texts.ProcessText(branch->Text2, &world.Ida).size();
            for (const Shared<BranchRequirement>& requirement : branch->Requirements) {
                length += world.Texts.DescribeRequirement(*requirement, world.Ida, false).size();
                if (!requirement->OptionalNumber1) continue;
                const int32_t chance = world.Texts.ChanceOf(*requirement, world.Ida);
                length += world.Texts.ChanceDescription(*requirement, chance).Text.size();
            }
        }
        benchmark::DoNotOptimize(length);
    }
}
BENCHMARK(DescribeStorylet)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace vaylorn
