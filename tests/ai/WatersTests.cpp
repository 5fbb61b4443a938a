#include "ai/navigation/AiNavigationGraph.h"
#include "ai/navigation/ClearWays.h"
#include "chart/IGameConfiguration.h"
#include "chart/RegionData.h"
#include "engine/objects/ObjectFile.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "support/SampleWorldTest.h"
#include "world/things/SceneMarker.h"

namespace vaylorn {
namespace {

/// Half a boat's beam.
constexpr float beam = 30;
constexpr float step = 25;

/// The scene of a place, asleep, and its waypoints with the ways that the game leaves open.
class Waters {
public:
    explicit Waters(const std::string& scene) {
        const std::string file = "scenes/" + scene + ".json";
        const JsonNode document = ParseJson(Assets::ReadFile(file), file);
        AssetReader reader(document, file);
        ObjectFile(reader, &_scene).Build(document.at("objects"), _roots);
        for (const std::unique_ptr<GameObject>& root : _roots) {
            if (root->Get<SceneMarker>()) Chart(*root);
        }
    }

    AiNavNodes Nodes = AiNavNodes::Empty();

    AiNavNode& Node(int32_t index) const { return *Nodes[static_cast<size_t>(index)]; }
    /// The name of what a boat runs into on its way; empty when it gets there.
    std::string FindObstacle(const AiNavNode& from, const AiNavNode& to) const {
        const Vec2F start = PlaceOf(from), way = PlaceOf(to) - start;
        const Vec2F aside = way.Normalized().Rotated(90) * beam;
        for (const Ref<Collider>& collider : _solid) {
            const RectF bounds = collider->Bounds();
            const float size = bounds.Size().Length() / 2 + beam;
            const Vec2F offset = bounds.Center() - start;
            const float part = Clamp01(Dot(offset, way) / Dot(way, way));
            if (Distance(offset, way * part) > size) continue;
            for (float passed = 0; passed < way.Length(); passed += step) {
                const Vec2F place = start + way.Normalized() * passed;
                for (const Vec2F side : {place, place + aside, place - aside}) {
                    if (collider->OverlapsPoint(side)) return collider->Object().Path();
                }
            }
        }
        return "";
    }
    size_t CountReachable() const {
        std::vector<int32_t> reached = {0};
        for (size_t i = 0; i < reached.size(); ++i) {
            for (const int32_t neighbour : Node(reached[i]).Neighbours) {
                if (std::ranges::find(reached, neighbour) == reached.end()) reached.push_back(neighbour);
            }
        }
        return reached.size();
    }

private:
    void Chart(const GameObject& place) {
        for (const Ref<Collider>& collider : place.GetAllInChildren<Collider>(true)) {
            if (!collider->IsTrigger && !collider->GetInParents<RigidBody>()) _solid.push_back(collider);
        }
        const Ref<Transform> waypoints = place.GetTransform().FindChild("Waypoints");
        _origin = waypoints;
        for (const Shared<AiNavNode>& node : waypoints->Get<AiNavigationGraph>()->Nodes) {
            Nodes.Add(MakeShared<AiNavNode>(*node));
            Nodes[Nodes.Count() - 1]->Index = static_cast<int32_t>(Nodes.Count() - 1);
        }
        ClearWays(Nodes, *waypoints, place.GetTransform()).CloseOthers();
    }
    Vec2F PlaceOf(const AiNavNode& node) const { return _origin->TransformPoint(node.LocalOffset).XY(); }

    Scene _scene;
    std::vector<std::unique_ptr<GameObject>> _roots;
    std::vector<Ref<Collider>> _solid;
    Ref<Transform> _origin;
};

TEST(WatersTest, NothingStopsABoatOnTheWayToTheWaypointAfterNext) {
    const SampleWorld world;
    for (const Ref<RegionData>& region : Assets::Load<IGameConfiguration>("data/Configuration")->Regions) {
        for (const Ref<SceneData>& place : region->AllItems()) {
            if (!place) continue;
            const Waters waters(place->SceneName);
            std::set<std::string> obstacles;
            for (const Shared<AiNavNode>& from : waters.Nodes) {
                for (const int32_t next : from->Neighbours) {
                    obstacles.insert(waters.FindObstacle(*from, waters.Node(next)));
                    for (const int32_t to : waters.Node(next).Neighbours) {
                        if (to > from->Index) obstacles.insert(waters.FindObstacle(*from, waters.Node(to)));
                    }
                }
            }
            EXPECT_EQ(obstacles, std::set<std::string>{""}) << place->SceneName;
            EXPECT_EQ(waters.CountReachable(), waters.Nodes.Count()) << place->SceneName;
        }
    }
}

}  // namespace
}  // namespace vaylorn
