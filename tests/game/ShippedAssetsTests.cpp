#include <fstream>
#include <set>
#include <sstream>

#include "chart/ChartGeometry.h"
#include "chart/RegionData.h"
#include "engine/objects/ObjectFile.h"
#include "engine/physics/Collider.h"
#include "support/LogCapture.h"
#include "support/SampleWorldTest.h"
#include "world/shots/CollisionDamageHandler.h"

namespace vaylorn {
namespace {

/// Builds the scene's objects without waking them.
void CheckScene(const std::string& file) {
    const JsonNode document = ParseJson(Assets::ReadFile(file), file);
    AssetReader reader(document, file);
    Scene scene;
    std::vector<std::unique_ptr<GameObject>> roots;
    ObjectFile(reader, &scene).Build(document.at("objects"), roots);
}

void Check(const std::string& file) {
    if (file.starts_with("scenes/") || file.starts_with("demos/scenes/")) return CheckScene(file);
    Assets::Load(file.substr(0, file.rfind('.')));
}

/// What a ship would run into, as circles around the middle of the region.
struct Obstacle {
    Vec2F Place;
    float Radius;
    std::string Name;
};

/// The scene of a place, as if that was dealt to the first sector of its ring.
struct Waters {
    bool IsInMiddle;
    std::vector<Obstacle> Obstacles;
    /// How far the pairs of buoys lead out, ahead or astern, and how wide apart they lie.
    Vec2F LaneEnd;
};

Waters Survey(const SceneData& place, bool isInMiddle) {
    const std::string file = "scenes/" + place.SceneName + ".json";
    const JsonNode document = ParseJson(Assets::ReadFile(file), file);
    AssetReader reader(document, file);
    Scene scene;
    std::vector<std::unique_ptr<GameObject>> roots;
    ObjectFile(reader, &scene).Build(document.at("objects"), roots);
    Waters waters = {isInMiddle, {}, {}};
    std::vector<Vec2F> buoys;
    for (const auto& root : roots) {
        for (const Ref<Collider>& collider : root->GetAllInChildren<Collider>(true)) {
            if (collider->IsTrigger) continue;
            const RectF area = collider->Bounds();
            // Nobody is hurt by a buoy.
            if (collider->Get<ImpactIgnoreMarker>()) {
                buoys.push_back(area.Center());
            } else {
                const float radius = std::max(area.Width, area.Height) / 2;
                waters.Obstacles.push_back({area.Center(), radius, collider->Object().Name});
            }
        }
    }
    for (const Vec2F buoy : buoys) {
        const bool hasPartner = std::ranges::any_of(buoys, [&](Vec2F other) {
            return Distance(other, {-buoy.X, buoy.Y}) < 1;
        });
        if (hasPartner && std::abs(buoy.Y) > std::abs(waters.LaneEnd.Y))
            waters.LaneEnd = {std::abs(buoy.X), buoy.Y};
    }
    return waters;
}

/// The names of all members, at any depth; those that begin with a capital are components or fields.
void CollectKeys(const JsonNode& node, std::set<std::string>& keys) {
    if (!node.is_structured()) return;
    for (const auto& [key, value] : node.items()) {
        keys.insert(key.substr(0, key.find(':')));
        CollectKeys(value, keys);
    }
}

std::string SourcesBelow(const std::filesystem::path& folder) {
    std::ostringstream text;
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        if (file.is_regular_file()) text << std::ifstream(file.path()).rdbuf();
    }
    return text.str();
}

/// As `Add<Name>()` and its like do, or by being the base of another class.
bool IsUsedByCode(const std::string& name, const std::string& code) {
    for (const std::string& use :
         {"Add<" + name + ">", "Instance<" + name + ">(", "public " + name + " ", "public " + name + ","}) {
        if (code.find(use) != std::string::npos) return true;
    }
    return false;
}

TEST_F(SampleWorldTest, EveryComponentOfTheGameStandsInAShippedFileOrIsAddedByCode) {
    std::set<std::string> placed;
    for (const std::string& file : Assets::Files()) {
        if (!file.ends_with(".json") || file.starts_with("content/")) continue;
        const JsonNode document = ParseJson(Assets::ReadFile(file), file);
        // Data assets have a type; scenes and prefabs have none.
        if (!document.contains("type")) CollectKeys(document, placed);
    }
    const std::string engine = SourcesBelow("src/engine");
    const std::string code = SourcesBelow("src");
    std::set<std::string> homeless;
    for (const std::string_view known : ComponentNames()) {
        const std::string name(known);
        // The engine may offer more than this game needs, and other tests register classes of their own.
        const std::string definition = "class " + name + " ";
        if (placed.contains(name) || engine.find(definition) != std::string::npos) continue;
        if (code.find(definition) != std::string::npos && !IsUsedByCode(name, code)) homeless.insert(name);
    }
    EXPECT_EQ(Join(std::vector(homeless.begin(), homeless.end()), " "), "") << "these stand nowhere";
}

TEST_F(SampleWorldTest, NothingStandsInABuoyedLaneWhereverItsPlaceIsDealtTo) {
    // From there the harbour in the middle says where to go.
    constexpr float shelter = 1400;
    int32_t lanes = 0;
    for (const std::string& file : Assets::Files()) {
        if (!file.starts_with("data/regions/")) continue;
        const Ref<RegionData> region = Assets::Load<RegionData>(file.substr(0, file.rfind('.')));
        std::vector<Waters> places = {Survey(*region->CentreItem, true)};
        for (const Ref<SceneData>& place : region->FirstRingItems) places.push_back(Survey(*place, false));
        const float sector = places.size() > 1 ? ChartRingTables::GetSectorAngle(region->Kind, 1) : 360;
        for (const Waters& lane : places) {
            const auto [width, end] = lane.LaneEnd;
            if (width == 0) continue;
            ++lanes;
            for (const Waters& other : places) {
                for (float turn = 0; turn < 360; turn += sector) {
                    // Two places of the ring never share a sector.
                    const bool isPossible =
                        &lane == &other ? turn == 0 : lane.IsInMiddle || other.IsInMiddle || turn != 0;
                    if (!isPossible) continue;
                    for (const Obstacle& obstacle : other.Obstacles) {
                        const Vec2F place = obstacle.Place.Rotated(turn);
                        const float way = end > 0 ? place.Y : -place.Y;
                        EXPECT_FALSE(std::abs(place.X) < width + obstacle.Radius && way > shelter &&
                                     way < std::abs(end))
                            << file << ": " << obstacle.Name << " at " << obstacle.Place.X << ", "
                            << obstacle.Place.Y;
                    }
                }
            }
        }
    }
    EXPECT_GE(lanes, 7);
}

TEST_F(SampleWorldTest, EveryShippedFileCanBeLoaded) {
    for (const std::string& file : Assets::Files()) {
        // The content lists have a form and tests of their own.
        if (!file.ends_with(".json") || file.starts_with("content/")) continue;
        SCOPED_TRACE(file);
        const LogCapture log;
        try {
            Check(file);
        } catch (const std::exception& error) {
            ADD_FAILURE() << error.what();
        }
        EXPECT_EQ(log.Text(), "") << "something that it refers to is missing";
    }
}

}  // namespace
}  // namespace vaylorn
