#include "chart/IRegionDataLookup.h"
#include "engine/audio/AudioSource.h"
#include "regions/RegionsTest.h"
#include "regions/RenamedPlaces.h"
#include "regions/SpawnPointPlacer.h"
#include "world/above/IActivationGate.h"

namespace vaylorn {
namespace {

using WorldTest = RegionsTest;

TEST_F(WorldTest, ANewCaptainFindsTheRegionAroundTheVessel) {
    EnterWorld();
    EXPECT_LT(Distance(VesselPosition(), Vec2F{55350, -71000}), 10);
    EXPECT_FALSE(State().IsPaused);
    EXPECT_TRUE(Services.Resolve<IActivationGate>().IsOpen());
    EXPECT_TRUE(World::Get().FindScene("R0"));
    EXPECT_FALSE(World::Get().FindScene("Prologue"));
    EXPECT_EQ(Place("Port")->GetTransform().WorldPosition(), Vec3F(55350, -67700, 0));
    EXPECT_EQ(Place("Port")->Owner->SpawnedContent, Place("Port"));
    // The first ring was dealt its scenes, each turned to its sector.
    for (const char* name : {"Gate", "Wreck"}) {
        const Ref<SceneMarker> place = Place(name);
        EXPECT_NEAR(DeltaAngle(place->GetTransform().WorldAngle(), place->Owner->Cell->GetCentreAngle()), 0,
                    0.01f);
    }
}

TEST_F(WorldTest, MusicBeginsWhileTheFirstRegionLoads) {
    Characters().StartNewCharacter("Ida Harrow", true, "", true);
    Services.Resolve<TitleMenuPresenter>().Dispose();
    State().IsTitleActive = false;
    EnterGame(State());
    const Ref<SceneData> place = Services.Resolve<IRegionDataLookup>().GetSceneData(Charts().GetCell().Entry);
    ASSERT_TRUE(place && place->MusicTrack);
    EXPECT_TRUE(WaitFor([&] {
        return std::ranges::any_of(World::Get().FindAll<AudioSource>(), [&](const Ref<AudioSource>& source) {
            return source->Clip == place->MusicTrack && source->IsPlaying();
        });
    }));
    EXPECT_TRUE(State().IsRegionLoading);
}

TEST_F(WorldTest, OnlyWhatIsNearTheVesselIsThere) {
    EnterWorld();
    RunSeconds(2);
    const Ref<SceneMarker> gate = Place("Gate");
    EXPECT_TRUE(Place("Port")->Object().IsActive());
    EXPECT_FALSE(gate->Object().IsActive());
    EXPECT_FALSE(gate->Owner->Cell->Visited);

    MoveVessel(gate->GetTransform().TransformPoint({0, 5500, 0}).XY());
    EXPECT_EQ(Charts().CurrentCell, ChartCellAddress());
    EXPECT_TRUE(gate->Owner->Cell->Visited) << "its shores can be charted from here, so it must stay";

    MoveVessel(gate->GetTransform().TransformPoint({0, 12000, 0}).XY());
    EXPECT_TRUE(gate->Object().IsActive());
    EXPECT_FALSE(Place("Port")->Object().IsActive());
    EXPECT_EQ(Charts().CurrentCell, gate->Owner->Cell->Address);
    EXPECT_TRUE(gate->Owner->Cell->Visited);
    EXPECT_EQ(World::Get().FindAll<WorldTextPopup>().size(), 1u) << "the place tells of itself";
    RunSeconds(3);
    for (const Ref<GameObject>& object : gate->RevealObjects) EXPECT_TRUE(object->IsActive()) << object->Name;
}

TEST_F(WorldTest, TheChannelOfThePrologueIsLitWhereItsSceneSays) {
    EnterWorld(true);
    SpawnPointPlacer& channel = *World::Get().FindAll<SpawnPointPlacer>().at(0);
    channel.SpawnQueued();
    channel.SpawnQueued();
    ASSERT_EQ(channel.Parent->ChildCount(), 6u);
    EXPECT_LT(Distance(channel.Parent->Child(1).WorldPosition().XY(), Vec2F{55150, -70850}), 10);
}

TEST_F(WorldTest, AMissingDockOrSceneHoldsNothingUp) {
    Characters().StartNewCharacter("Ida Harrow", true, "", false);
    Charts().CurrentSceneName = "a port that was never built";
    EnterGame(State());
    ASSERT_TRUE(WaitForRegion());
    EXPECT_TRUE(Vessels().VesselTransform());

    const LogCapture log;
    EnterScene("a scene that was never made");
    EXPECT_TRUE(WaitFor([] { return bool(World::Get().FindScene(SceneNames::Title)); }));
}

TEST(RenamedPlacesTest, AStoredPlaceIsFoundUnderItsNewName) {
    RenamedPlaces places;
    for (const auto& [region, oldName, newName] :
         {std::array{"R0", "Old Quay", "Port"}, {"R3", "Quay", "FarPort"}}) {
        RenamedPlace& place = places.Places.emplace_back();
        place.Region = region;
        place.OldName = oldName;
        place.NewName = newName;
    }
    const auto repaired = [&](const std::string& region, const std::string& name) {
        ChartRingData charts;
        charts.CurrentRegionKey = region;
        charts.CurrentSceneName = name;
        places.Repair(charts);
        return charts.CurrentSceneName;
    };
    EXPECT_EQ(repaired("R0", "Old Quay"), "Port");
    EXPECT_EQ(repaired("R0", "Quay"), "Quay");
    EXPECT_EQ(repaired("R3", "Quay"), "FarPort");
}

}  // namespace
}  // namespace vaylorn
