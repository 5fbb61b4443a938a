#include "support/Content.h"
#include "support/GameTest.h"
#include "ui/developer/DeveloperMenuPresenter.h"
#include "ui/developer/DeveloperMenuView.h"

namespace vaylorn {
namespace {

class DeveloperMenuTest : public GameTest {
protected:
    DeveloperMenuTest() {
        StartGame();
        Captain = Services.Resolve<ICharacterProvider>().CreateCharacter("Ada", false, false, false);
    }
    DeveloperMenuPresenter& Menu() { return Services.Resolve<DeveloperMenuPresenter>(); }
    static DeveloperMenuView& View() { return *World::Get().FindFirst<DeveloperMenuView>(); }

    Shared<CharacterEquipmentModel> Captain;
};

TEST_F(DeveloperMenuTest, ListsTheSpecialQualityApartLiftsTheFogAndLeavesTheScreenAsItWas) {
    Captain->SetQualityValue(MakeQuality(DeveloperMenuPresenter::SpecialQualityId, "Apart"), 1);
    Captain->ChartSet = Services.Resolve<IChartDiscoveryService>().BuildChartData();
    int closed = 0;
    for (const bool hadScreen : {true, false}) {
        State().IsScreenOpen.Set(hadScreen);
        Menu().Open([&] { ++closed; });
        EXPECT_TRUE(View().SpecialList->FindChild("Apart"));
        EXPECT_FALSE(View().QualityList->FindChild("Apart"));
        View().RevealButton->Click();
        Menu().Reopen();
        Menu().Close();
        EXPECT_EQ(State().IsScreenOpen.Get(), hadScreen);
    }
    EXPECT_EQ(closed, 2);
    ASSERT_GT(Captain->ChartSet->Charts.Count(), 1u);
    for (const Shared<RegionChart>& chart : Captain->ChartSet->Charts) {
        EXPECT_EQ(std::count(chart->FogCells.begin(), chart->FogCells.end(), 1), 0) << chart->Key;
    }
}

TEST_F(DeveloperMenuTest, SuggestsFromTheThirdLetterAndNarrowsWithoutNewRows) {
    Menu().Open();
    SuggestionListView& list = *View().Search;
    const std::vector<std::string> names = {"Tar", "Tariff", "Start", "Onion"};
    int made = 0;
    list.SetCandidates(names, [&](size_t i) {
        World::Get().Create(names[i], list.Content());
        ++made;
    });
    for (const auto& [query, rows, madeSoFar] : std::vector<std::tuple<std::string, size_t, int>>{
             {"ta", 0, 0}, {"TAR", 3, 3}, {"tari", 1, 3}, {"tarix", 0, 3}, {"tar", 3, 6}}) {
        list.OnQueryChanged(query);
        EXPECT_EQ(list.Content().ChildCount(), rows) << query;
        EXPECT_EQ(list.IsShown(), rows > 0) << query;
        EXPECT_EQ(made, madeSoFar) << query;
    }
    list.Pick("Tariff");
    EXPECT_FALSE(list.IsShown());
}

}  // namespace
}  // namespace vaylorn
