#include "ai/ActorTest.h"
#include "engine/physics/Effector.h"
#include "state/IGameState.h"

namespace vaylorn {
namespace {

class MovementTest : public ActorTest {
protected:
    static float Speed(const Boat& boat) { return boat.Body->Velocity.Length(); }

    template <class Field>
    static Field& MakeCurrent(Vec2F position, float radius, float force) {
        GameObject& object = World::Get().Create("current");
        object.GetTransform().Position = position;
        auto& area = object.Add<CircleCollider>();
        area.Radius = radius;
        area.IsTrigger = area.IsUsedByEffector = true;
        Field& field = object.Add<Field>();
        field.ForceMagnitude = force;
        return field;
    }
};

TEST_F(MovementTest, ThrustDrivesABoatAheadUpToItsGreatestSpeed) {
    Boat& boat = MakeBoat();
    boat.ForwardInput = 5;
    Sail(1);
    EXPECT_NEAR(Speed(boat), 100, 1);
    EXPECT_NEAR(boat.ForwardSpeed, 100, 5);
    EXPECT_GT(boat.Body->Position().Y, 50);
    EXPECT_NEAR(boat.Body->Position().X, 0, 0.01f);

    // It slows down sooner without thrust.
    boat.Drag = 1;
    boat.ForwardInput = 0.2f;
    Sail(0.1f);
    EXPECT_FLOAT_EQ(boat.Body->Drag, 2);
    boat.ForwardInput = 0.21f;
    Sail(0.1f);
    EXPECT_FLOAT_EQ(boat.Body->Drag, 1);
}

TEST_F(MovementTest, TurnsClockwiseAndLeastAtFullThrust) {
    const auto turnAfter = [](float turn, float forward) {
        Boat& boat = MakeBoat({forward * 1000, turn * 1000});
        boat.SetInput(turn, forward);
        Sail(0.2f);
        return boat.Body->AngularVelocity;
    };
    const float idle = turnAfter(1, 0);
    EXPECT_LT(idle, 0);
    EXPECT_NEAR(turnAfter(-1, 0), -idle, 0.01f);
    EXPECT_NEAR(turnAfter(1, 100), idle / 2, 0.01f);
    EXPECT_NEAR(turnAfter(1, -20), idle, 0.01f);
    EXPECT_EQ(turnAfter(0.99f, 0), 0) << "only a full deflection turns";
}

TEST_F(MovementTest, AnAgentAdriftStillThrustsButTheVesselDoesNot) {
    for (const bool isAgent : {true, false}) {
        Boat& boat = MakeBoat({isAgent ? 0.0f : 500.0f, 0});
        boat.AiSteered = isAgent;
        boat.SpeedClampBlend = 0;
        boat.Body->Velocity = {150, 0};
        boat.ForwardInput = 5;
        Sail(0.02f);
        EXPECT_EQ(boat.Body->Velocity.Y > 0, isAgent);
    }
}

TEST_F(MovementTest, StrafingHeatsTheThrustersUntilTheyLock) {
    Boat& agent = MakeBoat({0, 0}, tags::Agent);
    agent.AiSteered = true;
    const auto strafe = [&](float seconds) {
        for (float time = 0; time < seconds; time += Time::FixedDelta()) {
            agent.StrafeRight = true;
            Sail(Time::FixedDelta());
        }
    };
    strafe(0.5f);
    EXPECT_GT(agent.Body->Velocity.X, 100) << "an agent may strafe faster than it sails";
    EXPECT_FALSE(agent.LateralLocked);
    strafe(0.6f);
    EXPECT_TRUE(agent.LateralLocked);
    EXPECT_FALSE(agent.StrafeRight);
    strafe(1.8f);
    EXPECT_TRUE(agent.LateralLocked);
    strafe(0.3f);
    EXPECT_FALSE(agent.LateralLocked);
}

TEST_F(MovementTest, TheVesselStrafesOneWayAtATimeAndKeepsItsHeat) {
    Boat& boat = MakeBoat();
    boat.StrafeLeft = boat.StrafeRight = true;
    Sail(0.2f);
    EXPECT_EQ(boat.Body->Velocity, Vec2F::Zero);
    EXPECT_NEAR(boat.LateralGauge, 0.2f, 0.001f);
    boat.StrafeRight = false;
    Sail(0.5f);
    EXPECT_NEAR(boat.Body->Velocity.X, -100, 0.1f);
    boat.StrafeLeft = false;
    Sail(1);
    EXPECT_NEAR(boat.LateralGauge, 0.7f, 0.001f);
}

TEST_F(MovementTest, CurrentsCarryBoatsAndHoldThemUp) {
    Boat& with = MakeBoat({0, 0});
    Boat& against = MakeBoat({1000, 0});
    MakeCurrent<AreaEffector>({0, 0}, 400, 50).ForceAngle = 90;
    MakeCurrent<AreaEffector>({1000, 0}, 400, 50).ForceAngle = -90;
    Boat& calm = MakeBoat({2000, 0});
    for (Boat* const boat : {&with, &against, &calm}) boat->ForwardInput = 5;
    Sail(2);
    EXPECT_NEAR(Speed(calm), 100, 1);
    EXPECT_GT(Speed(with), Speed(calm) + 0.3f);
    EXPECT_LT(Speed(against), Speed(calm) - 0.1f);
    EXPECT_EQ(with.EffectorContacts.size(), 1u);
    Sail(5);
    EXPECT_TRUE(with.EffectorContacts.empty()) << "it has left the current";
    EXPECT_NEAR(Speed(with), 100, 1);
}

TEST_F(MovementTest, TellsWhereThingsAre) {
    Boat& boat = MakeBoat();
    EXPECT_NEAR(boat.AngleTo(MakeBoat({50, 50}).GetTransform()), 45, 0.01f);
    EXPECT_EQ(boat.SideOf({1, 5}), 1);
    EXPECT_EQ(boat.SideOf({-1, 0}), -1);
    EXPECT_EQ(boat.SideOf({0, 1}), 0);
}

}  // namespace
}  // namespace vaylorn
