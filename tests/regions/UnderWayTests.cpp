#include "ai/agents/IAgentSpawner.h"
#include "chart/libraries/StoryletDeckLibrary.h"
#include "content/entities/ContentRoot.h"
#include "content/entities/Storylet.h"
#include "presentation/runtime/MaintenanceRegistry.h"
#include "regions/RegionsTest.h"
#include "rules/KnownQualities.h"
#include "ui/above/IOutcomeHooks.h"
#include "world/things/sequences/AttachSequenceEvents.h"

namespace vaylorn {
namespace {

/// What lies between the vessel, the regions and the boats in them.
class UnderWayTest : public RegionsTest {
protected:
    UnderWayTest() {
        EnterWorld();
        EXPECT_TRUE(WaitFor([this] { return !State().IsScreenTransitionRunning && !State().IsBannerShown; }));
    }
    CharacterEquipmentModel& Captain() { return *Characters().Current(); }
};

TEST_F(UnderWayTest, DockingLeavesTheBoatsNearByAlone) {
    const Transform& dock = Place("Port")->DockPoints.at(0)->GetTransform();
    Vessels().VesselTransform()->SetWorldAngle(dock.WorldAngle());
    MoveVessel(dock.TransformPoint({0, -150, 0}).XY());
    const Ref<GameObject> boat = Services.Resolve<IAgentSpawner>().SpawnObject(
        Assets::Load<GameObject>("prefabs/agents/Trader"), dock.TransformPoint({0, -900, 0}));
    MaintenanceRegistry::IsIdle = true;
    Play("frames 5\ntap F\n");
    ASSERT_TRUE(WaitFor([this] { return State().IsVesselDocked.Get(); }));
    RunSeconds(1);
    EXPECT_TRUE(boat);
}

TEST_F(UnderWayTest, AJettyDrawsTheVesselInWhateverIsPressedMeanwhileAndLetsGoWithoutAPort) {
    const Ref<DockPoint> dock = Place("Port")->DockPoints.at(0);
    const auto comeIn = [&] {
        Vessels().VesselTransform()->SetWorldAngle(dock->GetTransform().WorldAngle());
        MoveVessel(dock->GetTransform().TransformPoint({0, -150, 0}).XY());
        Play("frames 5\ntap F\nframes 20\ntap Left Shift\nframes 200\n");
    };
    comeIn();
    ASSERT_TRUE(State().IsVesselDocked);
    EXPECT_FALSE(Vessels().Vessel()->IsCruising());
    Play("frames 60\ntap Escape\nframes 60\ntap F\nframes 30\n");
    ASSERT_FALSE(State().IsVesselDocked);

    for (const std::vector<int32_t>& parts : {std::vector<int32_t>(), {1}}) {
        dock->GroupIds = parts;
        const LogCapture log;
        comeIn();
        EXPECT_THAT(log.Text(), testing::HasSubstr("GroupIds"));
        EXPECT_FALSE(State().IsVesselDocked);
        EXPECT_EQ(Vessels().GetVesselAttachState(), VesselAttachState::Free);
    }
}

TEST_F(UnderWayTest, NoCellIsEnteredInsideAGate) {
    const Vec2F outside = VesselPosition() + Vec2F{0, 14000};
    State().IsVesselObjectAttached.Set(true);
    MoveVessel(outside);
    EXPECT_EQ(Charts().CurrentCell.Ring, 0);
    State().IsVesselObjectAttached.Set(false);
    MoveVessel(outside);
    EXPECT_EQ(Charts().CurrentCell.Ring, 1);
    EXPECT_EQ(Captain().CellName, Charts().GetCell().Entry->ItemName);
}

TEST_F(UnderWayTest, AnArrivalWithASequenceEndsAsAnyOther) {
    const Subscription adding = World::Get().SceneLoaded().Subscribe([](const Ref<Scene>& scene) {
        if (scene->Name == "FarPort") scene->Roots().at(0)->Add<AttachSequenceEvents>();
    });
    auto& hooks = Services.Resolve<IOutcomeHooks>();
    hooks.SetCommand("ThroughGate,R3");
    if (const IOutcomeHooks::Action action = hooks.SecondaryAction()) action();
    ASSERT_TRUE(WaitForRegion());
    RunSeconds(2);
    ASSERT_TRUE(State().IsVesselObjectAttached);
    Place("FarPort")->Get<AttachSequenceEvents>()->ClearVesselAttachFlag();
    RunSeconds(1);
    EXPECT_FALSE(State().IsVesselObjectAttached);
    EXPECT_EQ(Characters().LoadLatestCharacter()->ChartSet->CurrentSceneName, "FarPort");
    EXPECT_TRUE(World::Get().FindObject("GaugeView"));
}

TEST_F(UnderWayTest, FuelBurnsAtTheRateThatTheShipCameWith) {
    LeaveWorld(State());
    const Shared<Quality> rate = Services.Resolve<IKnownQualities>().BurnRate();
    Captain().ChangeQuality(rate, 500 - Captain().GetEffectiveLevel(rate));
    EnterGame(State());
    ASSERT_TRUE(WaitForRegion());
    EXPECT_FLOAT_EQ(Captain().FuelRateFactor, 0.5f);
}

TEST_F(UnderWayTest, SomethingHappensAtSeaWhenItsTimeHasCome) {
    StoryletDeckRange& deck = Services.Resolve<StoryletDeckLibrary>().Entries.at(0);
    deck.Minimum = deck.Maximum = 6;
    // The new vessel counts anew.
    const Vec2F jetty = Place("Port")->DockPoints.at(0)->GetTransform().WorldPosition().XY();
    for (const auto& [way, heading] : {std::pair{150.0f, 90.0f}, {323.0f, 0.0f}}) {
        Vessels().SpawnVessel(jetty - Vec2F{0, way}, heading);
        RunSeconds(15);
        EXPECT_FALSE(Captain().CurrentStorylet)
            << "not beside a jetty, whichever way she lies, nor bow first";
    }
    Vessels().SpawnVessel(jetty - Vec2F{0, 1500}, 0);
    RunSeconds(5);
    EXPECT_FALSE(Captain().CurrentStorylet);
    ASSERT_TRUE(WaitFor([this] { return Captain().HasCurrentStorylet(); }, 4));
    EXPECT_EQ(Captain().CurrentStorylet->Profile->Id, deck.DeckId);
    EXPECT_FALSE(Captain().CurrentStorylet->RequirementsMet(&Captain())) << "it rests as soon as it has come";
}

}  // namespace
}  // namespace vaylorn
