#include "PhysicsTest.h"

namespace vaylorn {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class QueryTest : public PhysicsTest {
protected:
    static std::vector<std::string> Names(const Physics::Colliders& colliders) {
        std::vector<std::string> names;
        for (const Ref<Collider>& collider : colliders) names.push_back(collider->Object().Name);
        return names;
    }
    static std::vector<std::string> Names(const std::vector<CastHit>& hits) {
        std::vector<std::string> names;
        for (const CastHit& hit : hits) names.push_back(hit.Collider->Object().Name);
        return names;
    }
};

TEST_F(QueryTest, KnowsTheOutlineOfEveryShape) {
    const auto scaled = [](Collider& shape) {
        shape.Offset = {10, 0};
        shape.GetTransform().Angle = 90;
        shape.GetTransform().Scale = {2, -2, 1};
    };
    const struct {
        const char* Case;
        std::function<Collider&()> Make;
        std::vector<Vec2F> Inside;
        std::vector<Vec2F> Outside;
        RectF Bounds;
    } cases[] = {
        {"circle",
         []() -> Collider& {
             return MakeCircle("", {100, 0}, 20);
         },
         {{119, 0}, {114, 14}},
         {{121, 0}, {115, 15}},
         {80, -20, 40, 40}},
        {"box",
         []() -> Collider& {
             return MakeBox("", {100, 0}, {40, 20});
         },
         {{119, 9}, {81, -9}},
         {{121, 0}, {100, 11}},
         {80, -10, 40, 20}},
        {"turned and scaled box",
         [&]() -> Collider& {
             Collider& box = MakeBox("", {100, 0}, {40, 20});
             scaled(box);
             return box;
         },
         {{119, 59}, {81, -19}},
         {{121, 0}, {100, -21}},
         {80, -20, 40, 80}},
        {"capsule",
         []() -> Collider& {
             auto& capsule = MakeShape<CapsuleCollider>("", {100, 0});
             capsule.Size = {60, 20};
             return capsule;
         },
         {{129, 0}, {120, 9}},
         {{131, 0}, {129, 9}},
         {70, -10, 60, 20}},
        {"edge",
         []() -> Collider& {
             auto& edge = MakeShape<EdgeCollider>("", {100, 0});
             edge.Points = {{0, 0}, {50, 0}, {50, 50}};
             return edge;
         },
         {{125, 0}, {150, 25}},
         {{125, 1}, {100, 50}},
         {100, 0, 50, 50}},
    };
    for (const auto& [name, make, inside, outside, bounds] : cases) {
        Collider& shape = make();
        for (const Vec2F point : inside) {
            EXPECT_TRUE(shape.OverlapsPoint(point)) << name << point.X;
            EXPECT_EQ(Physics::OverlapPoint(point).size(), 1u) << name << point.X;
        }
        for (const Vec2F point : outside) {
            EXPECT_FALSE(shape.OverlapsPoint(point)) << name << point.X;
            EXPECT_EQ(Physics::OverlapPoint(point).size(), 0u) << name << point.X;
        }
        const RectF found = shape.Bounds();
        EXPECT_LT(Distance(found.Position(), bounds.Position()) + Distance(found.Size(), bounds.Size()),
                  0.01f)
            << name;
        World::Get().Clear();
    }
}

TEST_F(QueryTest, FindsWhatIsThereNow) {
    CircleCollider& first = MakeCircle("first", {}, 10);
    MakeBox("second", {30, 0}, {20, 20});
    MakeCircle("far", {200, 0}, 10);
    EXPECT_THAT(Names(Physics::OverlapCircle({15, 0}, 6)), ElementsAre("first", "second"));
    EXPECT_THAT(Names(Physics::OverlapCircle({15, 0}, 4)), IsEmpty());
    EXPECT_THAT(Names(Physics::OverlapBox({15, 0}, {2, 60}, 90)), ElementsAre("first", "second"));
    EXPECT_THAT(Names(Physics::OverlapBox({15, 0}, {2, 60})), IsEmpty());
    first.Radius = 250;
    EXPECT_THAT(Names(Physics::OverlapPoint({200, 0})), ElementsAre("first", "far"));
    World::Get().Destroy(first.Object());
    EXPECT_THAT(Names(Physics::OverlapPoint({200, 0})), ElementsAre("far"));
    EXPECT_THAT(Physics::OverlapCircle({NAN, 0}, 10), IsEmpty());
}

TEST_F(QueryTest, FindsABoxAroundTheSamePointFarFromTheOrigin) {
    const Vec2F place{43918.3f, -63985.617f};
    MakeBox("box", place, {401.1f, 104});
    for (float width = 100; width < 500; width += 7.3f) {
        EXPECT_THAT(Names(Physics::OverlapBox(place, {width, 104})), ElementsAre("box")) << width;
    }
}

TEST_F(QueryTest, LeavesOutShapesWithoutExtent) {
    const float sizes[] = {0, 0.01f, NAN, INFINITY, 1e30f};
    for (const float size : sizes) {
        MakeCircle("circle", {}, size);
        MakeBox("box", {}, {size, 50});
        MakeShape<CapsuleCollider>("capsule", {}).Size = {size, size * 1.0001f};
        MakeShape<EdgeCollider>("edge", {}).Points = {{0, 0}, {size, 0}};
        MakeBox("shrunk", {}, {20, 20}).GetTransform().Scale = {size, size, 1};
        MakeCircle("away", {}, 50).Offset.X = size * 1e6f;
    }
    Steps();
    EXPECT_THAT(Names(Physics::OverlapCircle({}, 10)), ElementsAre("away"));
}

TEST_F(QueryTest, AsksByLayerAndForTriggers) {
    WriteAsset("layers.json", R"({"type": "Layers", "Names": {"8": "Agents", "9": "Zones"}})");
    RegisterObjectTypes();
    MakeCircle("agent", {}, 10).Object().Layer = 8;
    MakeCircle("zone", {}, 10, true).Object().Layer = 9;
    MakeCircle("ghost", {}, 10).Object().Layer = Layers::IgnoreRaycast;
    const auto at = [](uint32_t layers) { return Names(Physics::OverlapPoint({}, layers)); };
    EXPECT_THAT(at(Physics::UsualLayers), ElementsAre("agent", "zone"));
    EXPECT_THAT(at(Physics::AllLayers), ElementsAre("agent", "zone", "ghost"));
    EXPECT_THAT(at(Physics::LayersNamed({"Zones", "Nowhere"})), ElementsAre("zone"));
    {
        const Physics::TriggerScope without(false);
        EXPECT_THAT(at(Physics::UsualLayers), ElementsAre("agent"));
        const Physics::TriggerScope with(true);
        EXPECT_THAT(at(Physics::UsualLayers), ElementsAre("agent", "zone"));
    }
    EXPECT_THAT(Names(Physics::RaycastAll({}, {1, 0})), ElementsAre("agent", "zone"));
}

TEST_F(QueryTest, CastsReportTheNearestFirst) {
    MakeBox("far", {500, 0}, {100, 100});
    MakeCircle("near", {200, 0}, 50);
    MakeCircle("around", {0, 0}, 30);
    MakeShape<EdgeCollider>("edge", {300, 0}).Points = {{0, -10}, {0, 10}};
    MakeCircle("beside", {200, 75}, 10);
    MakeCircle("behind", {-100, 0}, 10);

    const std::vector<CastHit> ray = Physics::RaycastAll({}, {2, 0});
    EXPECT_THAT(Names(ray), ElementsAre("around", "near", "edge", "far"));
    const float distances[] = {0, 150, 300, 450};
    for (size_t i = 0; i < ray.size(); ++i) {
        EXPECT_NEAR(ray[i].Distance, distances[i], 0.01f);
        EXPECT_NEAR(ray[i].Point.X, distances[i], 0.01f);
    }
    EXPECT_THAT(Names(Physics::RaycastAll({}, {1, 0}, 299)), ElementsAre("around", "near"));
    EXPECT_THAT(Names(Physics::RaycastAll({}, {0, 0}, 299)), ElementsAre("around"));
    EXPECT_FALSE(Physics::Raycast({0, 40}, {0, 1}));

    const std::vector<CastHit> circle = Physics::CircleCastAll({60, 0}, 70, {1, 0}, 330);
    EXPECT_THAT(Names(circle), ElementsAre("around", "near", "beside", "edge", "far"));
    EXPECT_EQ(circle[0].Distance, 0);
    EXPECT_NEAR(circle[0].Point.X, 30, 0.01f);
    EXPECT_NEAR(circle[1].Distance, 20, 0.01f);
    EXPECT_NEAR(circle[1].Point.X, 150, 0.01f);
    // The circle meets the small one when their centres are 80 apart.
    EXPECT_NEAR(circle[2].Distance, 140 - std::sqrt(80.0f * 80 - 75 * 75), 0.01f);
    EXPECT_NEAR(Distance(circle[2].Point, {200, 75}), 10, 0.01f);
    EXPECT_NEAR(circle[4].Distance, 320, 0.01f);
}

}  // namespace
}  // namespace vaylorn
