#include "engine/wiring/Container.h"
#include "game/store/PlatformSdkManager.h"
#include "support/EngineTest.h"

namespace vaylorn {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

struct StoreClientFake : IStoreClient {
    bool TestRecords() override { return HasGoodRecords; }
    bool Start() override {
        Calls.push_back("start");
        if (IsMissing) throw GameError("no such library");
        return CanStart;
    }
    void Shutdown() override { Calls.push_back("shutdown"); }
    void RunCallbacks() override { ++Pumps; }
    void SetWarningHook(WarningHook hook) override { Hook = std::move(hook); }
    bool RequestStatistics() override {
        Calls.push_back("statistics");
        return true;
    }
    std::optional<int32_t> GetStatistic(const std::string&) override { return 0; }
    bool SetStatistic(const std::string&, int32_t) override { return true; }
    bool SetAchievement(const std::string&) override { return true; }
    bool IndicateProgress(const std::string&, int32_t, int32_t) override { return true; }
    bool StoreStatistics() override { return true; }

    bool HasGoodRecords = true;
    bool CanStart = true;
    bool IsMissing = false;
    int Pumps = 0;
    std::vector<std::string> Calls;
    WarningHook Hook;
};

class StoreManagerTest : public EngineTest {
protected:
    StoreManagerTest() {
        services.BindInstance(client).As<IStoreClient>();
        World::Get().SetServices(&services);
        PlatformSdkManager::Reset();
    }
    ~StoreManagerTest() override { World::Get().Clear(); }

    StoreClientFake client;
    Container services;
};

TEST_F(StoreManagerTest, StartsTheClientWhenFirstAskedAndEndsItWithTheGame) {
    EXPECT_TRUE(PlatformSdkManager::Initialized() && PlatformSdkManager::Initialized());
    EXPECT_EQ(World::Get().FindAll<PlatformSdkManager>().size(), 1u);
    RunFrames(3);
    EXPECT_EQ(client.Pumps, 3);
    {
        const LogCapture log;
        client.Hook(1, "out of stamps");
        ASSERT_EQ(log.Lines.size(), 1u);
        EXPECT_EQ(log.Lines[0].Text, "out of stamps");
        EXPECT_EQ(log.Lines[0].Kind, LogKind::Warning);
    }
    World::Get().Create("Another").Add<PlatformSdkManager>();
    RunFrames();
    EXPECT_FALSE(World::Get().FindObject("Another"));
    World::Get().Clear();
    EXPECT_THAT(client.Calls, ElementsAre("start", "statistics", "shutdown"));

    const LogCapture log;
    EXPECT_FALSE(PlatformSdkManager::Initialized());
    EXPECT_THAT(log.Text(), HasSubstr("can't be started again"));
}

TEST_F(StoreManagerTest, WithoutTheClientTheGameGoesOn) {
    for (const bool isMissing : {false, true}) {
        client = StoreClientFake();
        client.HasGoodRecords = client.CanStart = false;
        client.IsMissing = isMissing;
        const LogCapture log;
        EXPECT_FALSE(PlatformSdkManager::Initialized());
        EXPECT_THAT(log.Text(), HasSubstr("the game runs without it"));
        RunFrames();
        World::Get().Clear();
        EXPECT_EQ(client.Pumps, 0);
        EXPECT_THAT(client.Calls, ElementsAre("start"));
    }
}

}  // namespace
}  // namespace vaylorn
