#include "ai/AgentTest.h"
#include "ai/agents/AgentDistanceCuller.h"
#include "ai/agents/DockingAnimatorDriver.h"
#include "ai/agents/EffectSpawner.h"
#include "ai/agents/PooledPropSpawner.h"
#include "ai/weapons/CountdownTimer.h"
#include "support/BlankChart.h"
#include "support/NoOutfitting.h"
#include "support/QuietScreens.h"
#include "support/Summons.h"
#include "support/UiTest.h"
#include "world/things/Discovery.h"

namespace vaylorn {

namespace {

/// The agents that the game ships, around the player's vessel.
class SampleAgentTest : public AgentTest {
protected:
    SampleAgentTest() {
        Services.Bind<NoOutfitting>().As<ISecondaryMenu>();
        Services.Bind<NoServices>().As<IDialogService>();
        Services.Bind<Summons>().As<IEventScreen>();
        Services.Bind<BlankChart>().As<IChartPresenter>();
        Services.Bind<QuietScreens>().As<INoticePopup, IVesselCueSink>();
        Player.Tags = {Assets::Load<ActorTag>("data/agents/tags/Player")};
        World::Get().Destroy(Place.GetTransform().Parent()->Object());
        World::Get().Instantiate(*Assets::Load<GameObject>("prefabs/agents/Waypoints"));
        Sail(0.02f);
    }
    AgentController& Spawn(std::string_view kind, Vec2F position) {
        const Ref<GameObject> prefab = Assets::Load<GameObject>("prefabs/agents/" + std::string(kind));
        return *Spawner.SpawnObject(prefab, position)->Get<AgentController>();
    }
    /// Until it happens, or for as long as that.
    template <class Condition>
    static bool WaitFor(float seconds, Condition condition) {
        for (float passed = 0; passed < seconds; passed += 0.5f) {
            if (condition()) return true;
            Sail(0.5f);
        }
        return condition();
    }
    IAgentSpawner& Spawner = Services.Resolve<IAgentSpawner>();
};

TEST_F(SampleAgentTest, AHunterComesForWhoeverIsNear) {
    MovePlayerTo({0, 400});
    AgentController& hunter = Spawn("Hunter", {0, -100});
    EXPECT_TRUE(WaitFor(10, [&] { return hunter.Target == &Vessel.Object; }));
    EXPECT_TRUE(WaitFor(60, [&] { return !Player.Wounds.empty(); }));
}

TEST_F(SampleAgentTest, EveryAgentCarriesItsNameAlong) {
    for (const char* kind : {"Trader", "Smack", "Hunter", "Gunboat", "Sower", "Bull"}) {
        AgentController& agent = Spawn(kind, {0, 900});
        Sail(0.5f);
        EXPECT_LT(Distance(agent.NameLabel->GetTransform().WorldPosition().XY(), PlaceOf(agent)), 100)
            << kind;
        agent.Despawn();
    }
}

TEST_F(SampleAgentTest, AGunboatGoesAroundAShipThatLiesStill) {
    MovePlayerTo({0, 0});
    AgentController& gunboat = Spawn("Gunboat", {0, 500});
    Sail(0.2f);
    Anger(gunboat);
    float longestRest = 0, rest = 0;
    std::set<int32_t> quarters;
    for (float passed = 0; passed < 60; passed += 0.5f) {
        const Vec2F before = PlaceOf(gunboat);
        Sail(0.5f);
        rest = Distance(PlaceOf(gunboat), before) < 10 ? rest + 0.5f : 0;
        longestRest = std::max(longestRest, rest);
        quarters.insert(TruncateToInt(Repeat(PlaceOf(gunboat).Angle(), 360) / 90));
    }
    EXPECT_LT(longestRest, 10);
    EXPECT_GE(quarters.size(), 3u);
    // Its first shots may miss.
    EXPECT_TRUE(WaitFor(240, [&] { return !Player.Wounds.empty(); }));
}

TEST_F(SampleAgentTest, ATraderFightsBackAndFlees) {
    MovePlayerTo({0, 900});
    AgentController& trader = Spawn("Trader", {0, 400});
    Sail(2);
    EXPECT_FALSE(trader.Target);
    trader.TakeDamage(8, {}, Ref<Component>(Player));
    EXPECT_EQ(trader.Target, &Vessel.Object);
    EXPECT_TRUE(WaitFor(40, [&] { return Distance(PlaceOf(trader), {0, 900}) > 1200; }));
}

TEST_F(SampleAgentTest, OnlyWhoSinksAShipIsKnownForItAndFindsWhatIsLeft) {
    CharacterEquipmentModel& character = *Services.Resolve<ICharacterProvider>().Current();
    const Shared<Quality> shipsSunk =
        Services.Resolve<IQualityRepository>().Get(static_cast<int32_t>(AgentRewardKind::Ships));
    const auto sink = [&](const Ref<Component>& first, const Ref<Component>& last) {
        AgentController& trader = Spawn("Trader", {0, 400});
        const Ref<GameObject> ship = trader.GetTransform().Parent()->Object();
        Sail(0.2f);
        trader.TakeDamage(1, {}, first);
        trader.TakeDamage(1000, {}, last);
        EXPECT_TRUE(WaitFor(5, [&] { return !ship; })) << "the wreck stays";
        return character.GetEffectiveLevel(shipsSunk);
    };
    const Ref<Component> captain = Player, hunter = MakeBoat({0, 2000}, tags::Agent);
    EXPECT_EQ(sink(nullptr, nullptr), 0) << "it ran aground";
    EXPECT_EQ(sink(captain, hunter), 0);
    EXPECT_TRUE(World::Get().FindAll<Discovery>().empty());
    EXPECT_EQ(sink(hunter, captain), 1);
    EXPECT_EQ(sink(captain, nullptr), 2) << "it ran aground in the fight";
    const std::vector<Ref<Discovery>> flotsam = World::Get().FindAll<Discovery>();
    ASSERT_EQ(flotsam.size(), 2u);
    EXPECT_EQ(flotsam[0]->EventId, 300730);
}

TEST_F(SampleAgentTest, AWreckSinksHoweverItWasHit) {
    for (const char* kind : {"Trader", "Smack", "Hunter", "Gunboat", "Sower", "Bull"}) {
        AgentController& agent = Spawn(kind, {0, 900});
        const Ref<GameObject> boat = agent.GetTransform().Parent()->Object();
        Sail(0.2f);
        // Two pellets of one shot, and one that comes late.
        for (const float damage : {1.0f, 1000.0f}) agent.TakeDamage(damage, {}, nullptr);
        Sail(0.5f);
        agent.TakeDamage(1, {}, nullptr);
        EXPECT_TRUE(WaitFor(5, [&] { return !boat; })) << kind;
    }
}

TEST_F(SampleAgentTest, FlotsamComesOutOfSightAndCanBeTakenBack) {
    auto& spawner = World::Get().FindFirst<AiNavigationGraph>()->Object().Add<PooledPropSpawner>();
    const Ref<GameObject> crate = Assets::Load<GameObject>("prefabs/things/Crate");
    // Nobody could find the second one.
    GameObject& rock = World::Get().Create("rock");
    rock.Add<CircleCollider>();
    spawner.AgentGroups.emplace_back().Entries = {crate, rock, crate};
    MovePlayerTo({0, 20000});
    spawner.TrySpawn(true);
    Sail(0.5f);
    const std::vector<Ref<Discovery>> flotsam = World::Get().FindAll<Discovery>();
    ASSERT_EQ(flotsam.size(), 2u);
    EXPECT_NE(PlaceOf(*flotsam[0]), PlaceOf(*flotsam[1]));
    spawner.ReleaseAll();
    EXPECT_FALSE(flotsam[0] || flotsam[1]);
}

TEST_F(SampleAgentTest, AgentsAreHiddenAndForgottenWhenTheVesselIsFarAway) {
    AgentController& trader = Spawn("Trader", {0, 0});
    const Ref<GameObject> ship = trader.GetTransform().Parent()->Object();
    const Ref<GameObject> model = trader.GetTransform().FindChild("Model")->Object();
    MovePlayerTo({0, 1900});
    Sail(0.5f);
    EXPECT_TRUE(model->IsActive());
    MovePlayerTo({0, 2300});
    Sail(0.5f);
    EXPECT_FALSE(model->IsActive());
    Spawner.DespawnFarAway();
    EXPECT_TRUE(ship);
    MovePlayerTo({0, 3000});
    Spawner.DespawnFarAway();
    EXPECT_FALSE(ship);
}

TEST_F(SampleAgentTest, KegsGoOffBehindATrader) {
    MovePlayerTo({0, 300});
    AgentController& trader = Spawn("Trader", {0, 0});
    Sail(0.2f);
    Boat& pursuer = MakeBoat({0, 120}, tags::Agent);
    trader.Abilities[0]->Deploy(Ref<Component>(trader));
    AiMeasureContext context;
    EXPECT_FALSE(trader.Abilities[0]->CanActivate(context)) << "it has to fetch the next one";
    Sail(4.2f);
    EXPECT_EQ(pursuer.Wounds, std::vector<float>{3});
    EXPECT_EQ(trader.GetPercent(), 100);

    const Ref<GameObject> drifting =
        World::Get().Instantiate(*Assets::Load<GameObject>("prefabs/agents/Keg"));
    drifting->GetTransform().SetWorldPosition({900, 0, 0});
    const Boat& passer = MakeBoat({900, 100}, tags::Agent);
    Sail(4.2f);
    EXPECT_EQ(passer.Wounds, std::vector<float>{3}) << "nobody laid it";
    Sail(12);
    EXPECT_FALSE(drifting);
}

TEST_F(SampleAgentTest, WhoeverReachesAWaypointIsSeenThere) {
    for (const char* waters : {"Centre", "Sector"}) {
        GameObject& object = World::Get().Instantiate(
            *Assets::Load<GameObject>("prefabs/agents/" + std::string(waters) + "Waypoints"));
        AiNavigationGraph& graph = *object.Get<AiNavigationGraph>();
        for (const Shared<AiNavNode>& node : graph.Nodes) {
            for (float angle = 0; angle < 360; angle += 30) {
                const Vec2F beside = node->GetCachedWorldPosition() + Vec2F::FromAngle(angle, 220);
                ASSERT_EQ(graph.FindNodeInZone(beside)->Index, node->Index) << waters << " at " << angle;
            }
        }
    }
}

TEST_F(SampleAgentTest, NobodySwaysBeforeARock) {
    World::Get().Destroy(World::Get().FindFirst<AiNavigationGraph>()->Object());
    const AiNavigationGraph& lane =
        MakePlace({{.At = {0, -1100}, .Links = {1}}, {.At = {0, 500}, .Links = {0}}});
    MovePlayerTo({1500, -200});
    Passion errand;
    for (const char* kind : {"Smack", "Trader", "Hunter", "Gunboat"}) {
        for (const auto& [radius, aside] : {std::pair(60.0f, 0.0f), {94.0f, 30.0f}, {150.0f, 0.0f}}) {
            GameObject& rock = World::Get().Create("rock");
            rock.GetTransform().Position = {aside, -200};
            rock.Add<CircleCollider>().Radius = radius;
            AgentController& boat = Spawn(kind, {0, -1100});
            boat.Provocations.clear();
            Sail(0.2f);
            boat.CurrentPassion = errand;
            boat.GoalNode = *lane.Nodes[1];
            boat.Destination = {0, 500};
            boat.Heading = AgentController::FaceDestination;
            constexpr float way = 1300, delay = 9;
            EXPECT_TRUE(WaitFor(way / boat.MaxSpeed + delay,
                                [&] {
                                    return Distance(PlaceOf(boat), {0, 500}) < 300;
                                }))
                << kind << " at a rock of " << radius;
            boat.Despawn();
            World::Get().Destroy(rock);
            Sail(0.2f);
        }
    }
}

TEST_F(SampleAgentTest, TheSameDiceMakeTheSameFight) {
    const auto fight = [&] {
        GameRandom::Shared().Seed(7);
        AgentController& hunter = Spawn("Hunter", {-300, 0});
        AgentController& trader = Spawn("Trader", {300, 0});
        Sail(30);
        const std::tuple end(PlaceOf(hunter), PlaceOf(trader), hunter.Health, trader.Health);
        hunter.Despawn();
        trader.Despawn();
        Sail(10);
        return end;
    };
    MovePlayerTo({0, 3000});
    EXPECT_EQ(fight(), fight());
}

}  // namespace

}  // namespace vaylorn
