#pragma once

#include "ai/navigation/AiNavigationGraph.h"
#include "ai/navigation/AiZone.h"
#include "engine/objects/Prefab.h"
#include "engine/physics/Physics.h"
#include "presentation/ObjectTags.h"
#include "support/EngineTest.h"

namespace vaylorn {

struct Waypoint {
    Vec2F At;
    std::vector<int32_t> Links = {};
};

/// A place with waypoints, as a scene has it: the root stands somewhere, the graph lies below.
inline AiNavigationGraph& MakePlace(const std::vector<Waypoint>& waypoints, Vec2F position = {},
                                    int32_t zoneDepth = 3) {
    GameObject& place = World::Get().Create("place");
    place.SetActive(false);
    GameObject& object = World::Get().Create("graph", place.GetTransform());
    AiNavigationGraph& graph = object.Add<AiNavigationGraph>();
    for (const Waypoint& waypoint : waypoints) {
        const Shared<AiNavNode> node = MakeShared<AiNavNode>();
        node->LocalOffset = waypoint.At;
        node->Neighbours = waypoint.Links;
        graph.Nodes.Add(node);
    }
    object.Add<AiZoneGeometry>().MaxDepth = zoneDepth;
    place.SetActive(true);
    place.GetTransform().SetWorldPosition(position);
    return graph;
}

/// Nobody sees through it.
inline void MakeRock(Vec2F position) {
    GameObject& rock = World::Get().Create("rock");
    rock.Layer = Layers::IndexOf(tags::Obstacle);
    rock.GetTransform().Position = position;
    rock.Add<CircleCollider>().Radius = 20;
}

/// An engine of its own, with the game's layers.
class WaterTest : public EngineTest {
protected:
    WaterTest() {
        RegisterObjectTypes();
        WriteAsset("layers.json", R"({"type": "Layers", "Names": {"9": "Agent", "10": "Obstacle"}})");
    }
};

}  // namespace vaylorn
