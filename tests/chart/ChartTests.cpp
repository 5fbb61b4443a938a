#include "chart/ChartDealer.h"
#include "chart/GameConfiguration.h"
#include "chart/RegionRecordFinder.h"
#include "engine/assets/AssetReader.h"
#include "engine/base/Json.h"
#include "support/EngineTest.h"
#include "support/SampleWorldTest.h"

namespace vaylorn {
namespace {

using testing::ElementsAre;
using testing::UnorderedElementsAre;

MATCHER_P2(IsCell, ring, sector, "") { return arg.Ring == ring && arg.Sector == sector; }

RegionData Region(int32_t kind, Vec2F centre = {}) {
    RegionData region;
    region.Kind = kind;
    region.Centre = centre;
    region.Key = "R" + std::to_string(kind);
    region.SizeMeasure = 1025;
    region.DivisorA = 100;
    region.DivisorB = 3;
    return region;
}

TEST(ChartGeometryTest, FindsTheCellOfAPosition) {
    const struct {
        int32_t Kind;
        Vec2F Position;
        int32_t Ring, Sector;
    } cases[] = {
        {0, {0, 100}, 0, 0},        {0, {0, 6399.9f}, 0, 0},  {0, {0, 6400}, 1, 0},
        {0, {0, 30000}, 1, 0},      {0, {-6000, 8000}, 1, 1}, {0, {-10000, 3000}, 1, 1},
        {0, {-10000, -5000}, 1, 2}, {0, {8000, 6000}, 1, 4},  {1, {0, 10000}, 1, 0},
        {1, {-10000, 0}, 1, 1},     {1, {0, -10000}, 1, 2},   {1, {10000, 0}, 1, 3},
        {3, {50000, 0}, 0, 0},
    };
    for (const auto& [kind, position, ring, sector] : cases) {
        const Vec2F centre = {500, -700};
        EXPECT_THAT(ChartGeometry::GetCellAt(position + centre, Region(kind, centre)), IsCell(ring, sector))
            << kind << position.ToText();
    }
}

TEST(ChartGeometryTest, KnowsTheCellsAround) {
    const RegionData region = Region(0);
    EXPECT_THAT(ChartGeometry::GetNeighbourCells({1, 0}, region),
                UnorderedElementsAre(IsCell(1, 1), IsCell(1, 4), IsCell(0, 0)));
    EXPECT_TRUE(ChartGeometry::GetNeighbourCells({0, 0}, region).empty());
    EXPECT_THAT(ChartGeometry::GetCellsAround({0, 10000}, region, 0), ElementsAre(IsCell(1, 0)));
    EXPECT_TRUE(ChartRingTables::IsWellInsideCell(0, 1, 100, 5, {1000, 12000}));
    EXPECT_FALSE(ChartRingTables::IsWellInsideCell(0, 1, 100, 5, {10000, 12000}));
}

class ChartDataTest : public EngineTest {
protected:
    ChartDataTest() {
        configuration.ChartFogCellSize = 500;
        for (int i = 0; i < 4; ++i) {
            SceneData& scene = scenes.emplace_back();
            scene.Key = "S" + std::to_string(i);
            scene.ChartMarkers.emplace_back().Target = scene.Key;
        }
        regions.push_back(Region(0));
        regions.push_back(Region(3));
        regions[0].CentreItem = scenes[0];
        for (int i = 1; i < 4; ++i) regions[0].FirstRingItems.emplace_back(scenes[static_cast<size_t>(i)]);
        for (RegionData& region : regions) configuration.Regions.emplace_back(region);
    }

    struct State : IGameState {
        bool IsAnythingBlocking() const override { return false; }
        void Pause() override {}
        void Resume() override {}
    } state;
    IGameConfiguration configuration;
    std::deque<SceneData> scenes;
    std::deque<RegionData> regions;
    RegionRecordFinder finder{configuration, state};
    GameRandom random{1};
    ChartDealer dealer{finder, configuration, random};
};

TEST_F(ChartDataTest, BuildsAChartForEveryRegion) {
    const Shared<ChartRingData> data = dealer.BuildChartData();
    const RegionChart& chart = *data->FindChart();
    EXPECT_EQ(chart.Key, "R0");
    EXPECT_EQ(chart.GetAllCells().size(), 6u);
    EXPECT_EQ(chart.GridSize, 60);
    EXPECT_EQ(chart.FogCells.Count(), 3600u);
    EXPECT_EQ(chart.SpanA, 5);
    EXPECT_EQ(chart.SpanB, 170);
    EXPECT_TRUE(data->GetCell().Visited);
    EXPECT_EQ(data->GetCell().Entry->ItemKey, "S0");
    EXPECT_EQ(data->FindChartByKey("R3")->GetAllCells().size(), 1u);
    EXPECT_FALSE(data->FindChartByKey("R9"));
    regions[0].DivisorA = 0;
    EXPECT_THROW(dealer.BuildChartData(), InvalidArgument);
}

TEST_F(ChartDataTest, DealsEachSceneOnceAndLeavesVisitedCellsAlone) {
    const Shared<ChartRingData> data = dealer.BuildChartData();
    RegionChart& chart = *data->FindChart();
    dealer.ReassignUnvisitedCells(chart);
    const auto keysOf = [&] {
        std::vector<std::string> keys;
        for (const Shared<ChartCell>& cell : chart.GetRing(1)) {
            if (cell->Entry) keys.push_back(cell->Entry->ItemKey);
        }
        return keys;
    };
    EXPECT_THAT(keysOf(), UnorderedElementsAre("S1", "S2", "S3"));
    data->EnterCell(chart.CellAt({1, 1}));
    const Shared<ChartEntryInfo> kept = data->GetCell().Entry;
    for (int i = 0; i < 10; ++i) dealer.ReassignUnvisitedCells(chart);
    EXPECT_EQ(chart.CellAt({1, 1}).Entry, kept);
    EXPECT_THAT(keysOf(), UnorderedElementsAre("S1", "S2", "S3"));
}

TEST_F(ChartDataTest, SurvivesBeingStored) {
    const Shared<ChartRingData> data = dealer.BuildChartData();
    data->ResetPlaces();
    const std::string text = Json::Write(*data);
    ChartRingData copy;
    Json::Read(text, copy);
    for (const Shared<RegionChart>& chart : copy.Charts) chart->Relink();
    EXPECT_EQ(Json::Write(copy), text);
    EXPECT_EQ(finder.GetSceneData(copy.GetCell().Entry), Ref(scenes[0]));
    EXPECT_EQ(copy.GetCell().Entry->CellRefs[0]->Target, "S0");
}

TEST_F(ChartDataTest, FindsRecordsByTheirKeys) {
    EXPECT_EQ(finder.FindRegionContaining("S2"), Ref(regions[0]));
    EXPECT_FALSE(finder.FindRegionContaining("S9"));
    WriteAsset("texts/Rules.json", R"({"type": "RuleTexts", "UnknownRegion": "Elsewhere"})");
    EXPECT_EQ(finder.GetRegionLabel("R9"), "Elsewhere");
    RegionData region = Region(0);
    region.SizeMeasure = -7;
    region.DivisorA = 2;
    EXPECT_EQ(region.SpanA(), -2);
}

TEST_F(SampleWorldTest, ARegionHoldsNoMorePlacesThanItHasSectors) {
    JsonNode document = ParseJson(Assets::ReadFile("data/regions/R0.json"), "R0");
    document["FirstRingItems"].push_back("data/places/The Toll");
    AssetReader reader(document, "R0");
    EXPECT_THAT([&] { RegionData().Read(reader); },
                testing::ThrowsMessage<DataError>(testing::HasSubstr("R0 has 6 places for the 5 sectors")));
}

/// What the code divides by, indexes and looks up must be there.
TEST_F(SampleWorldTest, KeepsWhatTheChartsNeed) {
    const Ref<GameConfiguration> configuration = Assets::Load<GameConfiguration>("data/Configuration");
    ASSERT_EQ(configuration->Regions.size(), 4u);
    for (int32_t kind = 0; kind < 4; ++kind) {
        const RegionData& region = *configuration->Regions[static_cast<size_t>(kind)];
        EXPECT_EQ(region.Kind, kind);
        EXPECT_NE(region.Title.find(ChartRingTables::KindName(kind)), std::string::npos);
        EXPECT_NO_THROW(RegionChart(region, *configuration)) << region.Key;
        std::set<std::string> scenes;
        for (const Ref<SceneData>& item : region.AllItems()) {
            if (!item) continue;
            EXPECT_TRUE(!item->Key.empty() && scenes.insert(item->SceneName).second) << item->Path();
            EXPECT_EQ(item->Kind, kind) << item->Path();
            EXPECT_THAT(item->GetRingIndexOptions(), testing::Contains(item->RingIndex)) << item->Path();
        }
    }
    EXPECT_EQ(configuration->Regions[0]->Key, ChartRingData::DefaultRegionKey);
    EXPECT_TRUE(configuration->Regions[0]->IsShown);
    for (const float divisor :
         {configuration->CoolingStepsPerSecond, configuration->CoolingPeriod,
          configuration->TerrorPeriodFalling, configuration->TerrorPeriodSlow,
          configuration->TerrorPeriodMedium, configuration->TerrorPeriodFast, configuration->CameraBaseSize,
          configuration->ChartZoomMax, configuration->WrathThreshold, configuration->DifficultyDivisor(0)}) {
        EXPECT_GT(divisor, 0);
    }
    EXPECT_GE(configuration->SpawnAttemptTicks, 1);
    EXPECT_GE(configuration->WrathEvaluationInterval, 1);
    EXPECT_LT(configuration->ChartRevealRadius, 6400);
}

}  // namespace
}  // namespace vaylorn
