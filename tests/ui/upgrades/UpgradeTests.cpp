#include "content/entities/Branch.h"
#include "engine/ui/Interface.h"
#include "ui/flow/ScreensTest.h"
#include "ui/upgrades/GrantingBranchPresenter.h"
#include "ui/upgrades/PromotionNotifier.h"
#include "ui/upgrades/UpgradeMainPanelView.h"
#include "ui/upgrades/UpgradeTypes.h"
#include "world/vessel/QualityThresholdWatcher.h"

namespace vaylorn {
namespace {

class UpgradeScreenTest : public ScreensTest {
protected:
    UpgradeScreenTest() {
        RegisterInterfaceTypes();
        Services.Resolve<ICharacterProvider>().StartNewCharacter("Ida Harrow", true, "", false);
        BindUpgradeServices(Services);
        Services.Resolve<IProgressionService>().Initialise();
    }
    CharacterEquipmentModel& Captain() { return *Services.Resolve<ICharacterProvider>().Current(); }
    IKnownQualities& Words() { return Services.Resolve<IKnownQualities>(); }
    IUpgradeScreenService& Upgrades() { return Services.Resolve<IUpgradeScreenService>(); }
    void Earn(int32_t experience) { Captain().SetQualityValue(Words().Experience(), experience); }
    void TakeFacet() {
        const Shared<Branch> facet = Upgrades().Items().at(0);
        Upgrades().ApplyOption(*facet, *Upgrades().OptionsOf(*facet).at(0));
    }
    void Open() {
        Upgrades().Open();
        RunFrames(4);
    }
};

TEST_F(UpgradeScreenTest, TheFacetsLastUntilTheHighestRankAndEachIsFoundAgain) {
    TakeFacet();
    EXPECT_TRUE(Upgrades().Facets().empty()) << "nothing was earned";
    Earn(190000);
    for (int i = 0; i < 19; ++i) {
        ASSERT_FALSE(Upgrades().AreStatsForSale());
        TakeFacet();
    }
    EXPECT_TRUE(Upgrades().AreStatsForSale());
    ASSERT_EQ(Upgrades().Facets().size(), 19u);
    for (const HeldQualityViewModel& slot : Upgrades().Facets()) {
        const auto [facet, option] = Upgrades().FindGrantingPair(slot);
        ASSERT_TRUE(facet && option) << slot.QualityName;
        EXPECT_EQ(option, facet->Outcome2->Branches[0]);
        EXPECT_EQ(Upgrades().FindMainStat(slot), facet->Outcome2->Effects[0]->Quality);
    }
}

TEST_F(UpgradeScreenTest, ChangesOfFacetAndOptionAreAddedUpAndSorted) {
    constexpr int32_t gunnersDrill = 300301;
    const auto branches = Services.Resolve<IStoryletRepository>().BranchesOf(271312);
    const auto facet =
        std::ranges::find(branches, gunnersDrill, [](const auto& branch) { return branch->Id; });
    std::vector<std::string> told;
    for (const auto& changes : Upgrades().BuildComparisons(**facet)) {
        for (const QualityEffectViewModel& change : changes)
            told.push_back(change.QualityName + std::to_string(change.Amount));
    }
    EXPECT_EQ(told, (std::vector<std::string>{"Gunnery8", "Gunnery5", "Learning3"}));
}

TEST_F(UpgradeScreenTest, TheSelectionGoesThroughRowsOfFive) {
    Earn(70000);
    for (int i = 0; i < 7; ++i) TakeFacet();
    UseGamepad();
    Open();
    const auto slots = Upgrades().Facets();
    const std::pair<std::string, std::string> steps[] = {{"Right", slots[1].QualityName},
                                                         {"Down", slots[6].QualityName},
                                                         {"Right", "Close"},
                                                         {"Right", "Close"},
                                                         {"Left", slots[6].QualityName}};
    for (const auto& [key, selected] : steps) {
        Play("tap " + key + "\nframes 3\n");
        EXPECT_EQ(UiSelection::GetSelected()->Name, selected) << key;
    }
}

TEST_F(UpgradeScreenTest, TheFirstFacetIsTheChosenOneAlsoAfterAnotherWasTaken) {
    Earn(25000);
    TakeFacet();
    Open();
    Play(
        "click Take up a promotion\nframes 100\nclick StoryletEntryView\nframes 5\nclick Continue\nframes 5\n"
        "click BranchOptionView\nframes 5\nclick So be it\nframes 5\n");
    ASSERT_EQ(Upgrades().Facets().size(), 2u);
    const auto slots = Flow().ScreenRoot().Object().GetAllInChildren<UpgradeEntryView>();
    EXPECT_TRUE(slots.at(0)->IsChosen());
    EXPECT_FALSE(slots.at(1)->IsChosen());
}

TEST_F(UpgradeScreenTest, WithTheGamepadOptionsTellWhatTheyBringWhenAsked) {
    const ITooltipBinder& tooltips = Services.Resolve<ITooltipBinder>();
    Earn(10000);
    Play("connect\n");
    UseGamepad();
    Open();
    RunSeconds(0.5f);
    Play(
        "tap X Button\nwait 10 selected StoryletEntryView\nframes 80\ntap A Button\nframes 20\ntap A Button\n"
        "wait 10 selected BranchOptionView\nframes 12\n");
    EXPECT_FALSE(tooltips.IsTooltipShown());
    Play("set Left Trigger 1\nframes 2\nset Left Trigger 0\n");
    EXPECT_TRUE(tooltips.IsTooltipShown());
    Play("tap B Button\n");
    EXPECT_FALSE(tooltips.IsTooltipShown());
}

TEST_F(UpgradeScreenTest, LeavesThingsAsItFoundThem) {
    for (const bool wasStopped : {false, true}) {
        int backs = 0;
        Services.Resolve<IInputDeviceManager>().BackAction = [&] { ++backs; };
        State().IsScreenOpen.Set(wasStopped);
        Upgrades().Open();
        Open();
        EXPECT_TRUE(State().IsUpgradeScreenOpen && State().IsScreenOpen);
        EXPECT_EQ(Flow().ScreenRoot().ChildCount(), 1u);
        Upgrades().Close();
        RunFrames(3);
        EXPECT_FALSE(State().IsUpgradeScreenOpen);
        EXPECT_EQ(State().IsScreenOpen.Get(), wasStopped);
        EXPECT_TRUE(Flow().HudElement().Object().IsActive());
        EXPECT_FALSE(World::Get().FindScene("Upgrade"));
        RunSeconds(2);
        Play("tap Backspace\n");
        EXPECT_EQ(backs, 1);
    }
}

TEST_F(UpgradeScreenTest, WithNothingToLearnThePromotionKeepsAndTheWatcherLetsGo) {
    for (const Shared<Branch>& facet : Services.Resolve<IStoryletRepository>().BranchesOf(271312)) {
        Captain().SetQualityValue(facet->Requirements[0]->Quality, 1);
    }
    World::Get().Create("Watcher").Add<QualityThresholdWatcher>();
    RunFrames(5);
    EXPECT_FALSE(State().IsUpgradeScreenOpen);
    Earn(10000);
    Play(
        "wait 10 object Take up a promotion\nframes 12\nclick Take up a promotion\n"
        "wait 5 text Nothing is left\nframes 12\ntap Backspace\nframes 12\ntap Backspace\nframes 10\n");
    EXPECT_FALSE(State().IsUpgradeScreenOpen || State().IsScreenOpen);
    EXPECT_TRUE(Upgrades().CanTakeFacet());
}

TEST_F(UpgradeScreenTest, PromotionsThatArePutOffOpenOnceInPortAndOnceAtSea) {
    State().IsVesselDocked.Set(true);
    World::Get().Create("Watcher").Add<QualityThresholdWatcher>();
    Earn(10000);
    for (const bool isDocked : {true, false}) {
        State().IsVesselDocked.Set(isDocked);
        RunFrames(5);
        EXPECT_TRUE(State().IsUpgradeScreenOpen) << isDocked;
        Upgrades().Close();
        RunSeconds(25);
        EXPECT_FALSE(State().IsUpgradeScreenOpen) << isDocked;
    }
}

TEST_F(UpgradeScreenTest, FacetsNameTheCaptain) {
    Earn(10000);
    const Shared<Branch> facet = Upgrades().Items().at(0);
    facet->Name = "{captain} goes on";
    TakeFacet();
    Open();
    Play("wait 5 text Ida Harrow goes on\n");
}

TEST_F(UpgradeScreenTest, PromotionsAreNotAnnouncedInThePrologue) {
    Services.Resolve<PromotionNotifier>().Initialise();
    Captain().SetQualityValue(Words().PrologueRuns(), 1);
    Earn(10000);
    EXPECT_EQ(Flow().NoticesRoot().ChildCount(), 0u);
    Captain().SetQualityValue(Words().PrologueRuns(), 0);
    Earn(20000);
    EXPECT_EQ(Flow().NoticesRoot().ChildCount(), 1u);
}

}  // namespace
}  // namespace vaylorn
