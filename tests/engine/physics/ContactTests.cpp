#include "PhysicsTest.h"

namespace vaylorn {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

class ContactTest : public PhysicsTest {};

/// Keeps what it is told about a collision.
class Bumper : public Component {
public:
    std::vector<Collision> Hits;
    int Stays = 0;
    void OnCollisionEnter(const Collision& collision) override { Hits.push_back(collision); }
    void OnCollisionStay(const Collision& collision) override { Stays += collision.Points.empty() ? 0 : 1; }
};

TEST_F(ContactTest, TellsWhatWasHitAndWhere) {
    WriteAsset("materials/Rock.json", R"({"type": "PhysicsMaterial", "Bounce": 1})");
    WriteAsset("prefabs/Wall.json", R"({"name": "wall", "Transform": {"Position": [200, 0, 0]},
        "BoxCollider": {"Size": [40, 400], "Material": "materials/Rock"}})");
    RegisterObjectTypes();
    RegisterPhysicsTypes();
    World::Get().Instantiate(Assets::Load<Prefab>("prefabs/Wall")->Root());
    RigidBody& ship = MakeShip("ship", {}, {500, 0});
    // The bow is on an object of its own; the body's object hears of it too.
    MakeShape("bow", {40, 0}, ship.GetTransform()).Radius = 10;
    ship.Get<Collider>()->SetEnabled(false);
    auto& bumper = ship.Object().Add<Bumper>();
    Steps(20);
    ASSERT_EQ(bumper.Hits.size(), 1u);
    const Collision& hit = bumper.Hits[0];
    EXPECT_EQ(hit.Other->Material->Name(), "Rock");
    EXPECT_FALSE(hit.OtherBody);
    EXPECT_NEAR(hit.Points.at(0).X, 180, 10);
    EXPECT_NEAR(ship.Velocity.X, -500, 1);
    EXPECT_THAT(Heard(), ElementsAre("ship hits wall", "ship parts from wall"));
}

TEST_F(ContactTest, KeepsSolidShapesApart) {
    const auto edge = [] {
        MakeShape<EdgeCollider>("edge", {60, 0}).Points = {{0, -50}, {0, 0}, {0, 0}, {0, 50}};
    };
    const auto capsule = [] {
        auto& shape = MakeShape<CapsuleCollider>("capsule", {110, 0});
        shape.Size = {100, 30};
        shape.GetTransform().Scale = {-1, 1, 1};
    };
    for (const std::function<void()>& makeObstacle :
         {std::function<void()>(edge), std::function<void()>(capsule)}) {
        makeObstacle();
        auto& shape = MakeShape<CapsuleCollider>("ship", {});
        shape.Size = {60, 20};
        RigidBody& ship = shape.Object().Add<RigidBody>();
        ship.Velocity = {400, 0};
        auto& bumper = ship.Object().Add<Bumper>();
        for (int i = 0; i < 60; ++i) {
            Steps();
            ship.AddForce({400, 0});
        }
        EXPECT_NEAR(ship.Position().X, 30, 2);
        EXPECT_EQ(bumper.Hits.size(), 1u);
        EXPECT_GT(bumper.Stays, 40);
        World::Get().Clear();
    }
}

TEST_F(ContactTest, TriggersNoticeBodiesOfEveryKind) {
    const struct {
        BodyType Type;
        bool IsTrigger;
    } cases[] = {{BodyType::Dynamic, false}, {BodyType::Kinematic, false}, {BodyType::Kinematic, true}};
    for (const auto& [type, isTrigger] : cases) {
        MakeCircle("dock", {100, 0}, 30, true).Object().Add<Ear>();
        MakeCircle("pier", {100, 0}, 30);
        RigidBody& ship = MakeShip("ship", {45, 0}, {500, 0});
        ship.Type = type;
        ship.Get<Collider>()->IsTrigger = isTrigger;
        ship.Get<Collider>()->SetEnabled(true);
        Steps();
        EXPECT_THAT(Heard(), testing::Contains("dock enters ship"));
        ship.Sleep();
        Steps(60);
        EXPECT_THAT(Heard(), testing::Contains("dock stays in ship").Times(60));
        ship.GetTransform().Position.X = 300;
        Steps();
        EXPECT_THAT(Heard(), testing::Contains("dock leaves ship"));
        World::Get().Clear();
        Heard();
    }
}

TEST_F(ContactTest, EveryEnterHasItsExit) {
    const struct {
        const char* Case;
        std::function<void(GameObject& dock, GameObject& ship)> End;
        std::vector<std::string> Expected;
    } cases[] = {
        {"a disabled collider",
         [](auto&, auto& ship) { ship.template Get<Collider>()->SetEnabled(false); },
         {"dock leaves ship", "ship leaves dock"}},
        {"a deactivated body",
         [](auto&, auto& ship) { ship.SetActive(false); },
         {"dock leaves ship", "ship leaves dock"}},
        {"a deactivated trigger",
         [](auto& dock, auto&) { dock.SetActive(false); },
         {"dock leaves ship", "ship leaves dock"}},
        {"a destroyed body", [](auto&, auto& ship) { World::Get().Destroy(ship); }, {"dock leaves ship"}},
        {"a destroyed trigger", [](auto& dock, auto&) { World::Get().Destroy(dock); }, {"ship leaves dock"}},
        {"a trigger that becomes solid",
         [](auto& dock, auto&) { dock.template Get<Collider>()->IsTrigger = false; },
         {"dock leaves ship", "ship leaves dock", "dock hits ship", "ship hits dock"}},
    };
    for (const auto& [name, end, expected] : cases) {
        GameObject& dock = MakeCircle("dock", {}, 30, true).Object();
        dock.Add<Ear>();
        GameObject& ship = MakeShip("ship", {30, 0}).Object();
        Steps();
        EXPECT_THAT(Heard(), UnorderedElementsAre("dock enters ship", "ship enters dock")) << name;
        end(dock, ship);
        Steps();
        EXPECT_THAT(Heard(), testing::UnorderedElementsAreArray(expected)) << name;
        World::Get().Clear();
        Heard();
    }
}

TEST_F(ContactTest, CallbacksMayEndWhoeverMeets) {
    MakeShip("first", {});
    MakeShip("second", {15, 0}).Get<Collider>()->IsTrigger = true;
    MakeShip("third", {0, 15});
    for (const char* name : {"first", "second", "third"}) {
        GameObject& self = *World::Get().FindObject(name);
        self.Get<Ear>()->OnEnter = [&](Collider& other) {
            World::Get().Destroy(other.Object());
            self.SetActive(false);
            MakeShip("new", {0, 0});
            Physics::OverlapCircle({}, 100);
            throw GameError("and an error");
        };
    }
    const LogCapture log;
    Steps(3);
    EXPECT_THAT(Heard(), testing::Not(IsEmpty()));
    EXPECT_FALSE(World::Get().FindObject("second"));
}

TEST_F(ContactTest, KnowsWhichCollidersTouch) {
    GameObject& mine = MakeShip("mine", {}).Object();
    Collider& shell = *mine.Get<Collider>();
    auto& sensor = MakeShape("sensor", {}, mine.GetTransform());
    sensor.Radius = 100;
    sensor.IsTrigger = true;
    Collider& near = *MakeShip("near", {70, 0}).Get<Collider>();
    Collider& hitting = *MakeShip("hitting", {0, 39}).Get<Collider>();
    Steps();
    EXPECT_TRUE(near.IsTouching(sensor));
    EXPECT_FALSE(near.IsTouching(shell));
    EXPECT_TRUE(hitting.IsTouching(shell));
    EXPECT_FALSE(sensor.IsTouching(shell));
    near.SetEnabled(false);
    EXPECT_FALSE(near.IsTouching(sensor));
}

}  // namespace
}  // namespace vaylorn
