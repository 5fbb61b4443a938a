#include "chart/IGameConfiguration.h"
#include "engine/physics/Collider.h"
#include "regions/IVesselPlacer.h"
#include "regions/RegionsTest.h"
#include "ui/above/IOutcomeHooks.h"
#include "world/above/IMainUiView.h"

namespace vaylorn {
namespace {

class TravelTest : public RegionsTest {
protected:
    static constexpr Vec2F Centre{55350, -67700};

    IOutcomeHooks& Hooks() { return Services.Resolve<IOutcomeHooks>(); }
    /// Where a vessel at that offset from the centre is brought back to, and how it is turned.
    std::pair<Vec2F, float> PlaceFrom(Vec2F offset, float distance) {
        Vessels().VesselTransform()->SetWorldPosition(Centre + offset);
        Services.Resolve<IVesselPlacer>().PlaceVesselAtRegionDistance(distance);
        return {VesselPosition() - Centre, Vessels().VesselTransform()->WorldAngle()};
    }
};

TEST_F(TravelTest, TheVesselComesBackOnItsSideAndLooksInwards) {
    EnterWorld();
    for (const auto& [offset, place, angle] : {std::tuple(Vec2F{0, 20000}, Vec2F{0, 12000}, 180.0f),
                                               {Vec2F{-20000, 0}, Vec2F{-12000, 0}, 270.0f},
                                               {Vec2F{}, Vec2F{0, 12000}, 180.0f}}) {
        const auto [found, turned] = PlaceFrom(offset, 12000);
        EXPECT_LT(Distance(found, place), 1) << offset.ToText();
        EXPECT_NEAR(DeltaAngle(turned, angle), 0, 0.1f) << offset.ToText();
    }

    // Something solid is in the way, and something that lets it pass.
    for (const auto& [y, isTrigger] : {std::pair(12000.0f, false), {11800.0f, true}}) {
        GameObject& rock = World::Get().Create("Rock");
        rock.GetTransform().SetWorldPosition(Centre + Vec2F{0, y});
        CircleCollider& shape = rock.Add<CircleCollider>();
        shape.Radius = 150;
        shape.IsTrigger = isTrigger;
    }
    RunFrames(2);
    EXPECT_LT(Distance(PlaceFrom({0, 20000}, 12000).first, Vec2F{0, 11800}), 1);
}

TEST_F(TravelTest, OutcomesSetOnlyTheActionsThatTheyAskFor) {
    EnterWorld();
    Hooks().SetCommand("TurnBack");
    EXPECT_EQ(Hooks().PrimaryActionLabel(), "Sail on");
    EXPECT_FALSE(Hooks().SecondaryAction());
    Hooks().SetCommand("ShipLost");
    Hooks().SetCommand("nothing that is known");
    EXPECT_TRUE(Hooks().PrimaryAction());
    EXPECT_TRUE(Hooks().SecondaryAction());

    State().IsScreenOpen.Set(true);
    MoveVessel(Centre + Vec2F{0, 15400});
    Hooks().PrimaryAction()();
    EXPECT_NEAR(Distance(VesselPosition(), Centre), 15000, 1);
    EXPECT_FALSE(State().IsScreenOpen);
    Hooks().ClearPendingActions();
    EXPECT_FALSE(Hooks().PrimaryAction());
    EXPECT_FALSE(Hooks().SecondaryAction());

    Hooks().SetCommand("ThroughGate");
    EXPECT_FALSE(State().IsVesselObjectAttached) << "it names no region";
    Hooks().SetCommand("ThroughGate,R3");
    EXPECT_TRUE(State().IsVesselObjectAttached);
}

TEST_F(TravelTest, ThePrologueEndsInAWorldThatIsEnteredAnew) {
    EnterWorld(true);
    const Ref<SceneMarker> before = Place("Port");
    MoveVessel(Centre + Vec2F{0, -3000});

    Hooks().SetCommand("EnterWorld");
    Hooks().SecondaryAction()();
    ASSERT_TRUE(WaitFor([&] { return !before; }));
    ASSERT_TRUE(WaitForRegion());
    EXPECT_LT(Distance(VesselPosition(), Centre + Vec2F{0, -3000}), 1);
    MakeCaptain();
    const float range = Services.Resolve<IGameConfiguration>().ArrivalDistance;
    EXPECT_LT(Distance(VesselPosition(), Centre + Vec2F{0, -range}), 1);
}

TEST_F(TravelTest, WhoIsLostInThePrologueBeginsItAgain) {
    EnterWorld(true);
    const Shared<CharacterEquipmentModel> lost = Characters().Current();
    lost->DifficultyIndex = 2;
    Hooks().SetCommand("ShipLost");
    Hooks().SecondaryAction()();
    ASSERT_TRUE(WaitFor([&] { return Characters().Current() != lost; }));
    ASSERT_TRUE(WaitForRegion());
    EXPECT_EQ(Characters().Current()->SessionKey, lost->SessionKey);
    EXPECT_EQ(Characters().Current()->DifficultyIndex, 2);
    EXPECT_TRUE(State().IsPrologue);
    EXPECT_TRUE(World::Get().FindScene("Prologue"));
    EXPECT_FALSE(World::Get().FindScene(SceneNames::FollowOn));
    EXPECT_FALSE(State().IsPaused);
}

}  // namespace
}  // namespace vaylorn
