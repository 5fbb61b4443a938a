#include "support/SampleWorldTest.h"
#include "world/captain/AchievementService.h"

namespace vaylorn {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// A store that remembers what it was told.
struct Shop final : IStoreClient {
    std::map<std::string, int32_t> Statistics;
    std::vector<std::string> Unlocked;

    bool TestRecords() override { return true; }
    bool Start() override { return true; }
    void Shutdown() override {}
    void RunCallbacks() override {}
    void SetWarningHook(WarningHook) override {}
    bool RequestStatistics() override { return true; }
    std::optional<int32_t> GetStatistic(const std::string& name) override { return Statistics[name]; }
    bool SetStatistic(const std::string& name, int32_t value) override {
        Statistics[name] = value;
        return true;
    }
    bool SetAchievement(const std::string& name) override {
        Unlocked.push_back(name);
        return true;
    }
    bool IndicateProgress(const std::string&, int32_t, int32_t) override { return true; }
    bool StoreStatistics() override { return true; }
};

class AchievementTest : public SampleGameTest {
protected:
    AchievementTest() {
        Characters.StartNewCharacter("Ida Harrow", true, "", false);
        State.IsPlatformClientReady = true;
    }
    void Set(const Shared<Quality>& quality, int32_t level) {
        Characters.Current()->SetQualityValue(quality, level);
    }

    ICharacterProvider& Characters = Services.Resolve<ICharacterProvider>();
    IKnownQualities& Known = Services.Resolve<IKnownQualities>();
    IGameState& State = Services.Resolve<IGameState>();
    Shop Store;
    AchievementService Achievements{Services.Resolve<IQualityChangeSource>(), Characters, State, Known,
                                    Store};
};

TEST_F(AchievementTest, WhatIsWatchedCountsAtOnce) {
    Achievements.SubscribeAll();
    Achievements.SubscribeAll();
    Set(Known.AdmiraltyStanding(), 2);
    EXPECT_THAT(Store.Unlocked, IsEmpty());
    Set(Known.AdmiraltyStanding(), 3);
    EXPECT_THAT(Store.Unlocked, ElementsAre("ADMIRALTY")) << "once, however often it was started";
    Achievements.DisposeAll();
    Set(Known.AdmiraltyStanding(), 1);
    EXPECT_EQ(Store.Unlocked.size(), 1u);
}

TEST_F(AchievementTest, DocksAreCountedByTheirWatersAndStatisticsOnlyRise) {
    Store.Statistics["QUAYS_VISITED"] = 5;
    Characters.Current()->VisitedDocks = {{"PORT", 1}, {"FarPort", 1}, {"Elsewhere", 1}};
    Achievements.SubscribeAll();
    EXPECT_EQ(Characters.Current()->GetEffectiveLevel(Known.QuaysVisited()), 1);
    EXPECT_EQ(Store.Statistics["QUAYS_VISITED"], 5);
    EXPECT_EQ(Store.Statistics["FAR_QUAYS_VISITED"], 1);
}

TEST_F(AchievementTest, ASetHasToBeWhole) {
    Set(Known.LetterFromNorth(), 20);
    Set(Known.LetterFromSouth(), 20);
    Set(Known.LetterFromHome(), 19);
    Achievements.CheckAll();
    EXPECT_THAT(Store.Unlocked, IsEmpty());
    Set(Known.LetterFromHome(), 20);
    State.IsPlatformClientReady = false;
    Achievements.CheckAll();
    EXPECT_THAT(Store.Unlocked, IsEmpty()) << "without a store nothing is told";
    State.IsPlatformClientReady = true;
    Achievements.CheckAll();
    EXPECT_THAT(Store.Unlocked, ElementsAre("LETTERS"));
}

}  // namespace
}  // namespace vaylorn
