#include "ai/NavigationTest.h"
#include "ai/navigation/AiRoutePlanner.h"
#include "ai/navigation/AiZone.h"

namespace vaylorn {

namespace {

class NavigationTest : public WaterTest {
protected:
    static std::vector<int32_t> IndicesOf(const AiRoute& route) {
        std::vector<int32_t> indices;
        for (const Ref<AiNavNode>& node : route) indices.push_back(node->Index);
        return indices;
    }
    static std::vector<int32_t> Path(const AiNavigationGraph& graph, size_t from, size_t to) {
        return IndicesOf(AiRoutePlanner::FindPath(graph.Nodes, *graph.Nodes[from], *graph.Nodes[to]));
    }
    /// What the routine calls back with, and after how many frames.
    std::pair<AiRoute, int> WaitForPath(const AiNavigationGraph& graph, Ref<AiNavNode> from,
                                        Ref<AiNavNode> to) {
        std::optional<AiRoute> answer;
        RunRoutine(AiRoutePlanner::FindPathRoutine(graph.Nodes, from, to,
                                                   [&](const AiRoute& route) { answer = route; }));
        int frames = 0;
        while (!answer && ++frames < 100) RunFrames();
        return {answer.value_or(nullptr), frames};
    }
};

TEST_F(NavigationTest, ANodeFollowsItsPlaceUntilItIsFirstAskedFor) {
    AiNavigationGraph& graph = MakePlace({{.At = {100, 0}}}, {1000, 0});
    Transform& place = *graph.GetTransform().Parent();
    place.SetWorldPosition({2000, 500});
    place.SetWorldAngle(90);
    EXPECT_EQ(graph.Nodes[0]->GetCachedWorldPosition(), Vec2F(2000, 600));
    place.SetWorldPosition({0, 0});
    EXPECT_EQ(graph.Nodes[0]->GetCachedWorldPosition(), Vec2F(2000, 600));
}

TEST_F(NavigationTest, CopiesOfAPlaceHaveTheirOwnNodes) {
    AiNavigationGraph& graph = MakePlace({{.At = {100, 0}}});
    GameObject& copy = World::Get().Instantiate(graph.GetTransform().Parent()->Object());
    copy.GetTransform().SetWorldPosition({500, 0});
    EXPECT_EQ(copy.GetInChildren<AiNavigationGraph>()->Nodes[0]->GetCachedWorldPosition(), Vec2F(600, 0));
    EXPECT_EQ(graph.Nodes[0]->GetCachedWorldPosition(), Vec2F(100, 0));
}

TEST_F(NavigationTest, ZonesHalveAPlaceUntilTheyAreSmallEnough) {
    AiNavigationGraph& graph = MakePlace({{.At = {-100, 0}}, {.At = {100, -100}}, {.At = {100, 100}}}, {}, 2);
    const Ref<AiZoneGeometry> zones = graph.Get<AiZoneGeometry>();
    const auto nodesAt = [&](Vec2F point) {
        const Ref<AiZone> zone = zones->FindZoneAt(point);
        return zone ? zone->GetAllNodeIndices() : std::vector<int32_t>{-1};
    };
    using Indices = std::vector<int32_t>;
    EXPECT_EQ(nodesAt({100, -200}), Indices{1});
    EXPECT_EQ(nodesAt({100, 200}), Indices{2});
    EXPECT_EQ(nodesAt({100, 0}), Indices{2}) << "on the line, the second half counts";
    EXPECT_EQ(nodesAt({5000, 0}), Indices{-1}) << "outside";
    EXPECT_EQ(graph.Get<AiZone>()->GetAllNodeIndices().size(), 3u);
    EXPECT_TRUE(zones->FindZoneAt({100, 200})->IsLeaf);
    EXPECT_EQ(zones->FindZoneAt({100, 200})->Depth, 2);
}

TEST_F(NavigationTest, FindsTheNearestNodeAndTheNearestInSight) {
    AiNavigationGraph& graph = MakePlace({{.At = {100, 0}}, {.At = {0, 300}}, {.At = {-100, 0}}}, {}, 0);
    EXPECT_EQ(graph.FindNodeInZone({0, 0})->Index, 0) << "of two as near, the first";
    EXPECT_EQ(graph.FindNearestNode({20, 0})->Index, 0);
    MakeRock({60, 0});
    EXPECT_EQ(graph.FindNearestNode({20, 0})->Index, 2);
    EXPECT_EQ(graph.FindNodeInZone({20, 0})->Index, 0);
    EXPECT_EQ(graph.FindNodeInZone({9000, 0})->Index, 0) << "also from outside";
    EXPECT_FALSE(graph.FindNearestNode({9000, 0}));
}

TEST_F(NavigationTest, AnEmptyZoneLooksFurtherOut) {
    AiNavigationGraph& graph = MakePlace({{.At = {-400, -400}}, {.At = {-400, 400}}}, {}, 3);
    EXPECT_EQ(graph.FindNodeInZone({50, 300})->Index, 1);
    EXPECT_EQ(graph.FindNearestNode({50, 300})->Index, 1);
    EXPECT_EQ(IndicesOf(graph.CollectNodesBetween({0, 0}, {10, 0}, 350)).size(), 2u) << "each node once";
}

TEST_F(NavigationTest, WaysLeadBrisklyToTheGoal) {
    // 0 - 1 - 2 - 5, and the detour 0 - 3 - 4 - 5; 6 is an island.
    const AiNavigationGraph& graph = MakePlace({{.At = {0, 0}, .Links = {3, 1}},
                                                {.At = {100, 0}, .Links = {0, 2}},
                                                {.At = {200, 0}, .Links = {1, 5}},
                                                {.At = {0, 200}, .Links = {0, 4}},
                                                {.At = {100, 300}, .Links = {3, 5}},
                                                {.At = {300, 0}, .Links = {2, 4}},
                                                {.At = {900, 0}}});
    using Indices = std::vector<int32_t>;
    EXPECT_EQ(Path(graph, 0, 5), (Indices{0, 1, 2, 5}));
    EXPECT_EQ(Path(graph, 5, 4), (Indices{5, 4}));
    EXPECT_EQ(Path(graph, 3, 3), (Indices{3}));
    EXPECT_EQ(Path(graph, 0, 6), Indices{});
    EXPECT_FALSE(AiRoutePlanner::FindPath(graph.Nodes, nullptr, *graph.Nodes[0]));
    EXPECT_EQ(IndicesOf(AiRoutePlanner::PathBetweenPositions({0, -9}, {310, 9}, graph.Nodes)),
              (Indices{0, 1, 2, 5}));
}

TEST_F(NavigationTest, AWaySoughtInARoutineTakesSomeFrames) {
    std::vector<Waypoint> chain;
    for (int32_t i = 0; i < 20; ++i)
        chain.push_back({.At = {i * 100.0f, 0}, .Links = {std::max(i - 1, 0), std::min(i + 1, 19)}});
    AiNavigationGraph& graph = MakePlace(chain);
    const auto [route, frames] = WaitForPath(graph, *graph.Nodes[0], *graph.Nodes[19]);
    EXPECT_EQ(route.Count(), 20u);
    // 19 waypoints to look on from: 4 at once, then 5 in each frame.
    EXPECT_EQ(frames, 3);
    EXPECT_EQ(WaitForPath(graph, *graph.Nodes[3], *graph.Nodes[3]).second, 0);
    EXPECT_FALSE(WaitForPath(graph, nullptr, *graph.Nodes[3]).first);
}

TEST_F(NavigationTest, ASearchEndsWithItsPlace) {
    std::vector<Waypoint> chain;
    for (int32_t i = 0; i < 20; ++i) chain.push_back({.At = {i * 100.0f, 0}, .Links = {std::min(i + 1, 19)}});
    AiNavigationGraph& graph = MakePlace(chain);
    bool hasAnswered = false;
    RunRoutine(AiRoutePlanner::FindPathRoutine(graph.Nodes, *graph.Nodes[0], *graph.Nodes[19],
                                               [&](const AiRoute& route) { hasAnswered = !route; }));
    World::Get().Destroy(graph.GetTransform().Parent()->Object());
    RunFrames(3);
    EXPECT_TRUE(hasAnswered);
}

}  // namespace

}  // namespace vaylorn
