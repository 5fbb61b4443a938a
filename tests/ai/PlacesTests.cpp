#include "ai/AgentTest.h"
#include "ai/agents/EffectSpawner.h"
#include "ai/agents/RouteSpawner.h"
#include "chart/IRegionDataLookup.h"
#include "support/OpenGate.h"
#include "world/things/SceneMarker.h"

namespace vaylorn {

namespace {

/// The region where a new character begins, with places in some of its cells.
class PlacesTest : public AgentTest {
protected:
    PlacesTest() {
        Services.BindInstance(Running).As<IActivationGate>();
        Locations.Initialise();
    }

    OpenGate Running;

    ChartCell& CellAt(int32_t ring, int32_t sector) { return Chart->CellAt({ring, sector}); }
    /// A place whose waypoints lie around the middle of its cell's entry.
    AiNavigationGraph& Settle(ChartCell& cell, Vec2F position) {
        AiNavigationGraph& graph = MakePlace({{.At = {-100, 0}, .Links = {1}},
                                              {.At = {100, 0}, .Links = {0, 2}},
                                              {.At = {300, 0}, .Links = {1}}},
                                             position);
        graph.EntryNodes = {2};
        SceneMarker& marker = graph.GetTransform().Parent()->Object().Add<SceneMarker>();
        marker.Waypoints = graph;
        if (!cell.Entry) cell.Entry = MakeShared<ChartEntryInfo>();
        cell.Entry->Cell = cell;
        cell.Entry->SpawnedContent = marker;
        Locations.RegisterLocation(*cell.Entry);
        return graph;
    }

    AiLocationRegistry& Locations = Services.Resolve<AiLocationRegistry>();
    Shared<RegionChart> Chart = Services.Resolve<ICharacterProvider>().Current()->ChartSet->FindChart();
    Ref<RegionData> Region = Services.Resolve<IRegionDataLookup>().GetRegionData(*Chart);
};

TEST_F(PlacesTest, TellsWhichPlaceLiesWhere) {
    AiNavigationGraph& harbour = Settle(CellAt(0, 0), Region->Centre);
    AiNavigationGraph& wreck = Settle(CellAt(1, 0), Region->Centre + Vec2F(0, 9000));
    EXPECT_EQ(Locations.FindLocationAt(Region->Centre + Vec2F(50, 0)), &harbour);
    EXPECT_EQ(Locations.FindLocationAt(Region->Centre + Vec2F(0, 9100)), &wreck);
    EXPECT_EQ(Locations.FindLocationAt(Region->Centre + Vec2F(0, 4000)), &harbour) << "the cell decides";
    EXPECT_FALSE(Locations.FindLocationAt(Region->Centre - Vec2F(0, 9000)));
    State.IsSceneTransitionActive.Set(true);
    EXPECT_FALSE(Locations.FindLocationAt(Region->Centre));
}

TEST_F(PlacesTest, NeighboursAreLinkedInWhateverOrderTheyCome) {
    AiNavigationGraph& harbour = Settle(CellAt(0, 0), Region->Centre);
    AiNavigationGraph& first = Settle(CellAt(1, 0), Region->Centre + Vec2F(0, 9000));
    AiNavigationGraph& second = Settle(CellAt(1, 1), Region->Centre + Vec2F(-9000, 0));
    const AiRoute route = Locations.GetLocationRoute(first, second);
    ASSERT_GE(route.Count(), 2u);
    EXPECT_EQ(Locations.FindAnchorOf(route[0]), &first);
    EXPECT_EQ(Locations.FindAnchorOf(route[route.Count() - 1]), &second);
    EXPECT_EQ(Locations.GetLocationRoute(harbour, second).Count(), 2u);
}

TEST_F(PlacesTest, WaysLeadThroughTheEntriesOfAPlace) {
    AiNavigationGraph& harbour = Settle(CellAt(0, 0), Region->Centre);
    AiNavigationGraph& wreck = Settle(CellAt(1, 0), Region->Centre + Vec2F(0, 9000));
    const AiRoute out = Locations.GetExitRoute(*harbour.Nodes[0], *wreck.Nodes[0]);
    ASSERT_EQ(out.Count(), 3u);
    EXPECT_EQ(out[2], &*harbour.Nodes[2]);
    EXPECT_TRUE(Locations.GetExitRoute(*harbour.Nodes[0], *wreck.Nodes[1]).IsSameList(out)) << "it is known";
    const AiRoute in = Locations.GetArrivalRoute(*harbour.Nodes[0], *wreck.Nodes[0]);
    ASSERT_EQ(in.Count(), 3u);
    EXPECT_EQ(in[0], &*wreck.Nodes[2]);
    EXPECT_EQ(Locations.GetExitRoute(*harbour.Nodes[0], *harbour.Nodes[1]).Count(), 2u);
    EXPECT_FALSE(Locations.GetExitRoute(*harbour.Nodes[0], nullptr));
}

TEST_F(PlacesTest, WhoeverComesFromTheNextPlaceIsNoticed) {
    Settle(CellAt(0, 0), Region->Centre);
    Settle(CellAt(1, 0), Region->Centre + Vec2F(0, 9000));
    const AgentController& smack = MakeReadyAgent(Region->Centre);
    AgentController& hunter = MakeReadyAgent(Region->Centre + Vec2F(0, 9000));
    ASSERT_NE(smack.GetNavigationGraph(), hunter.GetNavigationGraph());
    hunter.GetTransform().SetWorldPosition(Region->Centre + Vec2F(300, 0));
    EXPECT_EQ(smack.NearestOtherAgent(), &hunter.Object());
    EXPECT_EQ(Locations.GetAgents().size(), 2u);
}

class SpawnerTest : public AgentTest {
protected:
    SpawnerTest() {
        for (const char* name : {"first", "second"}) {
            Prefabs.push_back(&World::Get().Create(name));
            Prefabs.back()->SetActive(false);
        }
    }
    /// Lets things come instead of agents, and keeps account of where.
    class Nursery final : public RouteSpawnerBase {
    public:
        FIELDS_HERE(RouteSpawnerBase)
        std::vector<Ref<GameObject>> Made;
        Vec2F Forbidden = {-1, -1};

    protected:
        bool CanSpawnAt(Vec3F position, const GameObject& entry) const override {
            return RouteSpawnerBase::CanSpawnAt(position, entry) && position.XY() != Forbidden;
        }
        Ref<GameObject> CreateAgent(const Ref<GameObject>& entry, Vec3F position) override {
            GameObject& made = World::Get().Create(entry->Name);
            made.GetTransform().SetWorldPosition(position);
            Made.push_back(made);
            return made;
        }
        void Remove(GameObject& agent) override { World::Get().Destroy(agent); }
    };
    AgentGroup Group(std::vector<size_t> entries, int32_t requiredQuality = 0) {
        AgentGroup group;
        for (const size_t entry : entries) group.Entries.push_back(*Prefabs[entry]);
        if (requiredQuality != 0) group.Requirements.emplace_back(requiredQuality, 1, std::nullopt);
        return group;
    }
    std::vector<std::string> Names() {
        std::vector<std::string> names;
        for (const Ref<GameObject>& made : Spawner.Made) {
            if (made) names.push_back(made->Name);
        }
        return names;
    }
    Shared<Quality> LuckyCoat = Services.Resolve<IQualityRepository>().Get(200034);
    std::vector<GameObject*> Prefabs;
    Nursery& Spawner = Place.Object().Add<Nursery>();
};

TEST_F(SpawnerTest, AGroupComesWhenTheOneBeforeHasGone) {
    Spawner.AgentGroups = {Group({0, 1})};
    MovePlayerTo({0, 9000});
    Spawner.TrySpawn(false);
    Sail(0.2f);
    EXPECT_EQ(Names(), (std::vector<std::string>{"first", "second"}));
    EXPECT_NE(PlaceOf(Spawner.Made[0]->GetTransform()), PlaceOf(Spawner.Made[1]->GetTransform()));
    Spawner.TrySpawn(true);
    Sail(0.2f);
    EXPECT_EQ(Spawner.Made.size(), 2u);
    for (const Ref<GameObject>& made : Spawner.Made) World::Get().Destroy(*made);
    Sail(static_cast<float>(Configuration.SpawnAttemptTicks) + 1);
    EXPECT_EQ(Spawner.Made.size(), 4u);
}

TEST_F(SpawnerTest, ASpawnerThatWasOffGoesOnOnceItIsAsked) {
    Spawner.AgentGroups = {Group({0})};
    Spawner.Object().SetActive(false);
    MovePlayerTo({0, 9000});
    Spawner.TrySpawn(true);
    Sail(0.2f);
    ASSERT_EQ(Spawner.Made.size(), 1u);
    World::Get().Destroy(*Spawner.Made[0]);
    Sail(static_cast<float>(Configuration.SpawnAttemptTicks) + 1);
    EXPECT_EQ(Spawner.Made.size(), 2u);
}

TEST_F(SpawnerTest, NobodyAppearsBeforeThePlayersEyes) {
    Spawner.AgentGroups = {Group({0})};
    MovePlayerTo({500, 500});
    Spawner.TrySpawn(false);
    Sail(0.2f);
    EXPECT_TRUE(Spawner.Made.empty());
    EXPECT_FALSE(RouteSpawnerBase::SpawnInProgress);
}

TEST_F(SpawnerTest, GroupsAskForQualitiesAndLeaveWhenTheyAreGone) {
    AgentGroup guests = Group({1}, LuckyCoat->Id);
    guests.Priority = guests.CleanUp = true;
    Spawner.AgentGroups = {Group({0}), guests};
    CharacterEquipmentModel& character = *Services.Resolve<ICharacterProvider>().Current();
    character.ChangeQuality(LuckyCoat, 1);
    MovePlayerTo({0, 9000});
    Spawner.TrySpawn(false);
    Sail(0.2f);
    EXPECT_EQ(Names(), std::vector<std::string>{"second"});
    character.ChangeQuality(LuckyCoat, -1);
    Sail(95);
    EXPECT_EQ(Names(), std::vector<std::string>{"first"});
}

TEST_F(SpawnerTest, TheGroupAfterOneThatHasDiedIsNotClearedAwayInItsPlace) {
    AgentGroup guests = Group({1}, LuckyCoat->Id);
    guests.Priority = guests.CleanUp = true;
    Spawner.AgentGroups = {Group({0}), guests};
    CharacterEquipmentModel& character = *Services.Resolve<ICharacterProvider>().Current();
    character.ChangeQuality(LuckyCoat, 1);
    MovePlayerTo({0, 9000});
    Spawner.TrySpawn(false);
    Sail(0.2f);
    World::Get().Destroy(*Spawner.Made.at(0));
    character.ChangeQuality(LuckyCoat, -1);
    Spawner.TrySpawn(true);
    Sail(65);
    EXPECT_TRUE(Spawner.Made.at(1));
}

TEST_F(SpawnerTest, ADestroyedSpawnerLetsTheOthersWork) {
    Spawner.AgentGroups = {Group({0, 1})};
    MovePlayerTo({0, 9000});
    Spawner.TrySpawn(false);
    Sail(0.06f);
    ASSERT_TRUE(RouteSpawnerBase::SpawnInProgress);
    World::Get().Destroy(Place.Object());
    Sail(0.04f);
    EXPECT_FALSE(RouteSpawnerBase::SpawnInProgress);
}

}  // namespace

}  // namespace vaylorn
