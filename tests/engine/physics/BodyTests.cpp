#include "PhysicsTest.h"

namespace vaylorn {
namespace {

using testing::HasSubstr;

class BodyTest : public PhysicsTest {};

TEST_F(BodyTest, FollowsItsTransformAndMovesIt) {
    Transform& sea = World::Get().Create("sea").GetTransform();
    sea.Position = {1000, 0, 5};
    sea.Angle = 90;
    sea.Scale = {2, 2, 1};
    RigidBody& ship = MakeShip("ship", {100, 0}, {600, 0});
    ship.GetTransform().SetParent(sea);
    ship.AngularVelocity = 90;
    Steps(50);
    EXPECT_NEAR(ship.Position().X, 700, 0.05f);
    EXPECT_NEAR(ship.Angle(), 90, 0.01f);
    EXPECT_NEAR(ship.GetTransform().Position.Y, 150, 0.05f);

    ship.GetTransform().SetWorldPosition({-50, 20, 3});
    EXPECT_EQ(Physics::OverlapPoint({-50, 35}).size(), 1u);
    EXPECT_TRUE(Physics::OverlapPoint({700, 0}).empty());
    Steps();
    EXPECT_NEAR(ship.Position().X, -38, 0.01f);
    EXPECT_EQ(ship.GetTransform().WorldPosition().Z, 3);
    sea.Position.X += 10;
    EXPECT_EQ(Physics::OverlapPoint({-28 + 19, 20}).size(), 1u);
}

TEST_F(BodyTest, IsShownBetweenTheStepsWhenItIsSmooth) {
    RigidBody& ship = MakeShip("ship", {}, {500, 0});
    ship.IsSmooth = true;
    std::vector<float> shown;
    const Subscription eye = FrameLoop::Get().During(FramePhase::Draw).Subscribe([&] {
        shown.push_back(ship.Position().X);
        // Whoever asks doesn't move it.
        EXPECT_EQ(Physics::OverlapPoint(ship.Position()).size(), 1u);
    });
    RunFrames(60, 1.0f / 60);
    for (size_t i = 10; i < shown.size(); ++i) EXPECT_NEAR(shown[i] - shown[i - 1], 500.0f / 60, 0.05f) << i;
    EXPECT_NEAR(ship.Position().X, 500, 0.05f) << "the steps know nothing of it";

    const Subscription hand = FrameLoop::Get().During(FramePhase::Update).Subscribe([&] {
        ship.GetTransform().SetWorldPosition({-70, 0});
    });
    RunFrames(1, 1.0f / 60);
    EXPECT_EQ(ship.Position().X, -70);
}

TEST_F(BodyTest, StaysWhereItWasPutWhileTimeStandsStill) {
    RigidBody& ship = MakeShip("ship", {}, {500, 0});
    ship.IsSmooth = true;
    RunFrames(3, 1.0f / 60);
    Time::SetScale(0);
    ship.GetTransform().SetWorldPosition({9000, 0});
    EXPECT_EQ(Physics::OverlapPoint({9000, 0}).size(), 1u);
    float shown = 0;
    const Subscription eye =
        FrameLoop::Get().During(FramePhase::Draw).Subscribe([&] { shown = ship.Position().X; });
    RunFrames(2, 1.0f / 60);
    EXPECT_EQ(shown, 9000);
}

TEST_F(BodyTest, ObeysForces) {
    const struct {
        const char* Case;
        std::function<void(RigidBody&)> Push;
        Vec2F Velocity;
        float Spin;
    } cases[] = {
        {"an impulse counts by the mass",
         [](auto& body) {
             body.AddImpulse({40, 0});
         },
         {20, 0},
         0},
        {"along the own axes",
         [](auto& body) {
             body.AddLocalImpulse({0, 40});
         },
         {-20, 0},
         0},
        {"a force lasts a step",
         [](auto& body) {
             body.AddForce({0, 4000});
         },
         {0, 40},
         0},
        // A disc of radius 20 and mass 2: 400 around its centre.
        {"a torque", [](auto& body) { body.AddTorque(20000); }, {0, 0}, RadiansToDegrees},
        {"a frozen rotation", [](auto& body) { body.IsRotationFrozen = true, body.AddTorque(20000); }, {}, 0},
        {"drag",
         [](auto& body) {
             body.Velocity = {102, 0}, body.Drag = 1;
         },
         {100, 0},
         0},
        {"gravity", [](auto& body) { body.GravityScale = 1; }, {0, -9.81f * 64 / 50}, 0},
        {"no mass is a tiny mass",
         [](auto& body) {
             body.Mass = 0, body.AddImpulse({0.01f, 0});
         },
         {100, 0},
         0},
        {"a kinematic body",
         [](auto& body) {
             body.Type = BodyType::Kinematic;
             body.AddImpulse({40, 0});
             body.AddForce({40, 0});
             body.AddTorque(400);
         },
         {0, 0},
         0},
    };
    for (const auto& [name, push, velocity, spin] : cases) {
        RigidBody& body = MakeShip("ship", {});
        body.Mass = 2;
        body.GetTransform().Angle = 90;
        push(body);
        Steps();
        EXPECT_NEAR(body.Velocity.X, velocity.X, 0.01f) << name;
        EXPECT_NEAR(body.Velocity.Y, velocity.Y, 0.01f) << name;
        EXPECT_NEAR(body.AngularVelocity, spin, 0.01f) << name;
        World::Get().Clear();
    }
}

TEST_F(BodyTest, SleepsWithoutDriftingOnUntilItIsPushed) {
    RigidBody& ship = MakeShip("ship", {}, {300, 0});
    Steps();
    ship.Sleep();
    ship.Type = BodyType::Kinematic;
    const Vec2F place = ship.Position();
    Steps(40);
    EXPECT_EQ(ship.Position(), place);
    EXPECT_FALSE(ship.IsAwake());
    ship.Type = BodyType::Dynamic;
    ship.AddImpulse({10, 0});
    Steps();
    EXPECT_TRUE(ship.IsAwake());
    EXPECT_GT(ship.Position().X, place.X);
}

TEST_F(BodyTest, MovesToAPlaceAndKeepsItsVelocity) {
    RigidBody& ship = MakeShip("ship", {}, {0, 50});
    for (const Vec2F target : {Vec2F{60, 5}, Vec2F{5000, -700}}) {
        ship.MoveTo(target);
        Steps();
        EXPECT_LT(Distance(ship.Position(), target), 0.01f);
    }
    Steps();
    EXPECT_NEAR(ship.Position().Y, -699, 0.01f);
    EXPECT_THROW(ship.MoveTo({NAN, 0}), InvalidArgument);
}

TEST_F(BodyTest, SparesThePhysicsWhatIsNoNumber) {
    RigidBody& ship = MakeShip("ship", {7, 0});
    const CircleCollider& rock = MakeCircle("rock", {100, 0}, 5);
    Steps();
    const LogCapture log;
    ship.AddImpulse({NAN, 0});
    Steps();
    ship.GetTransform().Position.X = INFINITY;
    rock.GetTransform().Position.X = NAN;
    Steps(3);
    EXPECT_EQ(ship.Position(), (Vec2F{7, 0}));
    EXPECT_EQ(log.Lines.size(), 3u);
    EXPECT_THAT(log.Text(), HasSubstr("velocity is not a number [ship"));
    EXPECT_THAT(log.Text(), HasSubstr("place is not in the world [rock"));
}

TEST_F(BodyTest, OwnsTheCollidersBelowItWheneverTheyCome) {
    GameObject& hull = World::Get().Create("hull");
    auto& gun = MakeShape("gun", {50, 0}, hull.GetTransform());
    gun.Radius = 10;
    EXPECT_FALSE(gun.AttachedBody());
    Steps();
    RigidBody& body = hull.Add<RigidBody>();
    EXPECT_TRUE(gun.AttachedBody() == &body);
    body.AngularVelocity = 4500;
    hull.GetTransform().Scale = {2, 2, 1};
    Steps();
    EXPECT_EQ(Physics::OverlapPoint({0, 119}).size(), 1u);
    body.AngularVelocity = 0;

    // Left behind, it stands still.
    gun.GetTransform().SetParent(nullptr);
    body.Velocity = {500, 0};
    Steps(10);
    EXPECT_EQ(Physics::OverlapPoint({0, 100}).size(), 1u);
    gun.GetTransform().SetParent(hull.GetTransform());
    Steps(10);
    EXPECT_EQ(Physics::OverlapPoint({100, 100}).size(), 1u);
    World::Get().Destroy(body);
    Steps(2);
    EXPECT_EQ(Physics::OverlapPoint({100, 100}).size(), 1u);
    EXPECT_FALSE(gun.AttachedBody());
}

TEST_F(BodyTest, IsPushedByFieldsOfForce) {
    const auto speedIn = [&](auto setUp) {
        GameObject& field = MakeCircle("field", {100, 0}, 500, true).Object();
        field.Get<Collider>()->IsUsedByEffector = true;
        field.GetTransform().Angle = 30;
        setUp(field);
        RigidBody& ship = MakeShip("ship", {300, 0});
        MakeShape("second part", {5, 0}, ship.GetTransform()).Radius = 5;
        RigidBody& sensor = MakeShip("sensor", {0, 300});
        sensor.Get<Collider>()->IsTrigger = true;
        Steps(2);
        EXPECT_EQ(sensor.Velocity, Vec2F());
        const Vec2F velocity = ship.Velocity;
        World::Get().Clear();
        return velocity;
    };
    const auto point = [](ForceMode mode, float magnitude) {
        return [=](GameObject& field) {
            auto& effector = field.Add<PointEffector>();
            effector.Mode = mode;
            effector.ForceMagnitude = magnitude;
        };
    };
    EXPECT_NEAR(speedIn(point(ForceMode::Constant, 5000)).X, 100, 0.01f);
    EXPECT_NEAR(speedIn(point(ForceMode::InverseLinear, -1e6f)).X, -100, 0.01f);
    EXPECT_NEAR(speedIn(point(ForceMode::InverseSquared, 2e8f)).X, 100, 0.01f);
    const Vec2F current = speedIn([](GameObject& field) {
        auto& effector = field.Add<AreaEffector>();
        effector.ForceAngle = 60;
        effector.ForceMagnitude = 5000;
    });
    EXPECT_NEAR(current.X, 0, 0.01f);
    EXPECT_NEAR(current.Y, 100, 0.01f);
}

}  // namespace
}  // namespace vaylorn
