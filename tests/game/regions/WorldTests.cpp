#include "game/regions/RenamedPlaces.h"
#include "game/regions/WorldServices.h"
#include "game/regions/RegionsTest.h"

namespace vaylorn {
namespace {

using WorldTest = RegionsTest;

TEST_F(WorldTest, ANewCaptainFindsTheRegionAroundTheVessel) {
    EnterWorld();
    EXPECT_EQ(Ship.VesselTransform()->WorldPosition(), Vec3F(55350, -69200, 0));
    EXPECT_EQ(Place("Port")->GetTransform().WorldPosition(), Vec3F(55350, -67700, 0));
    EXPECT_EQ(Place("Port")->Owner->SpawnedContent, Place("Port"));
    EXPECT_TRUE(World::Get().FindScene("R0"));
    EXPECT_FALSE(World::Get().FindScene("Prologue"));
    EXPECT_FALSE(State().IsPaused);
    EXPECT_TRUE(Services.Resolve<IActivationGate>().IsOpen());
    // The first ring was dealt its two scenes, each turned to its sector.
    const Ref<SceneMarker> gate = Place("Gate");
    EXPECT_NEAR(gate->GetTransform().WorldAngle(), gate->Owner->Cell->GetCentreAngle(), 0.01f);
}

TEST_F(WorldTest, WhatIsFarFromTheVesselIsHidden) {
    EnterWorld();
    RunSeconds(2);
    const Ref<SceneMarker> gate = Place("Gate");
    EXPECT_TRUE(Place("Port")->Object().IsActive());
    EXPECT_FALSE(gate->Object().IsActive());

    MoveVessel(gate->GetTransform().TransformPoint({0, 12000, 0}).XY());
    EXPECT_TRUE(gate->Object().IsActive());
    EXPECT_FALSE(Place("Port")->Object().IsActive());
    EXPECT_EQ(Charts().CurrentCell, gate->Owner->Cell->Address);
    EXPECT_TRUE(gate->Owner->Cell->Visited);
    EXPECT_EQ(World::Get().FindAll<WorldTextPopup>().size(), 1u) << "the place tells of itself";
    RunSeconds(3);
    for (const Ref<GameObject>& object : gate->RevealObjects) EXPECT_TRUE(object->IsActive()) << object->Name;
}

TEST_F(WorldTest, AStoredCaptainComesBackToItsDock) {
    EnterWorld();
    Ref<DockPoint> dock = Place("Port")->DockPoints.at(0);
    Docks().PlayAttached(dock, true);
    EXPECT_TRUE(State().IsVesselDocked);
    EXPECT_EQ(Ship.OffersMade, 1);
    EXPECT_EQ(Charts().SecondSceneName, "Port");
    EXPECT_EQ(Characters().Current()->CurrentContext->Id, 107259);

    // As the pause menu leaves the game, and the title goes on with it.
    const std::string key = Characters().Current()->SessionKey;
    State().IsSceneTransitionActive.SetAndNotify(true);
    EXPECT_FALSE(State().IsVesselDocked);
    EXPECT_FALSE(Services.Resolve<IActivationGate>().IsOpen());
    ASSERT_TRUE(Characters().LoadSession(key, false));
    EnterGame(State());
    ASSERT_TRUE(WaitForRegion());
    dock = Place("Port")->DockPoints.at(0);
    EXPECT_EQ(Ship.VesselTransform()->WorldPosition(), dock->GetTransform().WorldPosition());
    EXPECT_FALSE(Characters().Current()->ResumeAtMarker);

    Docks().Undock(dock);
    EXPECT_FALSE(State().IsVesselDocked);
    EXPECT_EQ(Ship.State, VesselAttachState::Free);
    EXPECT_EQ(Characters().Current()->CurrentContext->Id, 106858);
}

TEST_F(WorldTest, AMissingDockOrSceneHoldsNothingUp) {
    Characters().StartNewCharacter("Ida Harrow", true, "", false);
    Charts().CurrentSceneName = "a port that was never built";
    const LogCapture log;
    EnterGame(State());
    ASSERT_TRUE(WaitForRegion());
    EXPECT_TRUE(Ship.VesselTransform());

    EnterScene("a scene that was never made");
    EXPECT_TRUE(WaitFor([] { return bool(World::Get().FindScene(SceneNames::Title)); }));
}

TEST(RenamedPlacesTest, AStoredPlaceIsFoundUnderItsNewName) {
    RenamedPlaces places;
    for (const auto& [region, oldName, newName] : {std::array{"R0", "Old Quay", "Port"}, {"R3", "Quay", "FarPort"}}) {
        RenamedPlace place;
        place.Region = region;
        place.OldName = oldName;
        place.NewName = newName;
        places.Places.push_back(place);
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
