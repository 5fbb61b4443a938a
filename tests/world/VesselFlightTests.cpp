#include "ai/weapons/AgentWeapon.h"
#include "presentation/audio/GameSoundEvents.h"
#include "world/VesselTest.h"

namespace vaylorn {
namespace {

class VesselFlightTest : public VesselTest {
protected:
    float MostSpeed() { return Vessel().MaxSpeed; }
    float Fuel() { return Captain().FuelFraction + static_cast<float>(Level(Known.Fuel())); }
    int32_t Heat() { return Captain().Heat(); }
    /// Whether something was refused aloud, a moment ago.
    bool Clanked() { return Vessel().GetInChildren<GameSoundEvents>()->ThrusterRefusalSound->IsPlaying(); }
    bool IsInOverdrive() { return State().IsOverdriveMode; }
};

TEST_F(VesselFlightTest, SailsWhereThePlayerSteers) {
    const Vec2F start = Position();
    const float fuel = Fuel();
    Play("down W\nframes 300\n");
    EXPECT_NEAR(Speed(), MostSpeed(), 2);
    EXPECT_GT(Position().Y, start.Y + 500);
    EXPECT_NEAR(Position().X, start.X, 1);
    EXPECT_LT(Fuel(), fuel);
    EXPECT_EQ(Vessel().SpeedBand(), VesselSpeedBand::Fast);
    Play("down D\nframes 60\nup D\nup W\n");
    EXPECT_LT(Angle(), -15) << "to the right";
    Play("frames 400\n");
    EXPECT_LT(Speed(), MostSpeed() / 10) << "the water stops it";
    Play("down S\nframes 90\nup S\n");
    EXPECT_LT(Vessel().ForwardSpeed, -20);

    Play("connect\nset Left Stick Y 1\nframes 60\nset Left Stick Y 0\nset Left Stick X -1\nframes 30\n");
    EXPECT_GT(Vessel().ForwardSpeed, 10);
    EXPECT_GT(Vessel().Body->AngularVelocity, 5);
}

TEST_F(VesselFlightTest, HearsNothingUnderAScreenAndHoldsOnToNothing) {
    Play("down W\ndown D\nframes 20\n");
    State().IsScreenOpen.Set(true);
    Play("up W\nup D\nframes 5\n");
    State().IsScreenOpen.Set(false);
    RunFrames(5);
    EXPECT_EQ(Vessel().TurnInput, 0);
    EXPECT_EQ(Vessel().ForwardInput, 0);

    // A stick that is still pushed from before must rest first.
    UseGamepad();
    State().IsScreenOpen.Set(true);
    Play("connect\nset Left Stick Y 1\nframes 5\n");
    State().IsScreenOpen.Set(false);
    RunFrames(10);
    EXPECT_EQ(Vessel().ForwardInput, 0);
    Play("set Left Stick Y 0\nframes 5\nset Left Stick Y 1\nframes 5\n");
    EXPECT_GT(Vessel().ForwardInput, 0);
}

TEST_F(VesselFlightTest, CruisesUntilItIsToldOtherwise) {
    Play("tap Left Shift\nframes 60\n");
    EXPECT_EQ(Vessel().ForwardInput, Vessel().MaxForwardInput);
    Play("tap Left Shift\nframes 5\n");
    EXPECT_EQ(Vessel().ForwardInput, 0);
    Play("tap Left Shift\nframes 5\ndown S\nframes 30\nup S\nframes 30\n");
    EXPECT_EQ(Vessel().ForwardInput, 0) << "steering takes over";
}

TEST_F(VesselFlightTest, SlidesSidewaysAsLongAsTheBoilerBearsIt) {
    RunSeconds(2);
    const float fuel = Fuel();
    Play("down Q\nframes 60\n");
    EXPECT_LT(Vessel().Body->Velocity.X, -50);
    EXPECT_GT(Heat(), 3);
    EXPECT_NEAR(Fuel(), fuel - Vessel().LateralPuffFuelCost, 0.01f) << "one puff, however long it is held";
    Play("up Q\ntap Q\n");
    EXPECT_NEAR(Fuel(), fuel - Vessel().LateralPuffFuelCost, 0.01f) << "the next one takes a while";

    Overheat();
    Play("frames 5\ndown Q\nframes 5\n");
    EXPECT_FALSE(Vessel().StrafeLeft);
}

TEST_F(VesselFlightTest, AThrusterThatIsHeldWorksWheneverItCan) {
    State().IsBannerShown = true;
    Play("down Q\nframes 30\n");
    EXPECT_FALSE(Vessel().StrafeLeft) << "a picture hides the sea";
    State().IsBannerShown = false;
    RunFrames(5);
    EXPECT_TRUE(Vessel().StrafeLeft);
    RunSeconds(3);
    EXPECT_FALSE(Vessel().StrafeLeft) << "they are too hot";
    EXPECT_TRUE(Clanked());
    const float fuel = Fuel();
    RunSeconds(2);
    EXPECT_TRUE(Vessel().StrafeLeft);
    EXPECT_EQ(Fuel(), fuel) << "the push was paid for";

    // Near the limit of the boiler they wait for more than a moment of it.
    Ticker().AddHeat(98 - Heat(), false);
    int32_t starts = 0;
    for (int32_t i = 0; i < 120; ++i) {
        const bool wasSliding = Vessel().StrafeLeft;
        RunFrames();
        starts += Vessel().StrafeLeft && !wasSliding;
    }
    EXPECT_EQ(starts, 0);
    EXPECT_FALSE(Ticker().IsOverheated());
    RunSeconds(6);
    EXPECT_LT(Heat(), 99);
    Play("up Q\n");
}

TEST_F(VesselFlightTest, ABoilerThatCoolsDownRefusesShotsAloudAndThenFiresWhatIsHeld) {
    ASSERT_TRUE(Vessel().PrimaryWeapon);
    Overheat();
    RunSeconds(Configuration.OverheatDuration + 0.1f);
    ASSERT_TRUE(Ticker().IsCooling());
    EXPECT_FALSE(Clanked());
    Play("down Space\nframes 3\n");
    EXPECT_TRUE(Clanked());
    EXPECT_FALSE(Vessel().PrimaryWeapon->Busy);
    RunSeconds(2);
    EXPECT_FALSE(Clanked()) << "once for a press";
    RunSeconds(Configuration.CoolingPeriod);
    EXPECT_TRUE(Vessel().PrimaryWeapon->Busy);
    Play("up Space\n");
}

TEST_F(VesselFlightTest, MadeFastItBurnsNothing) {
    GameObject& pier = World::Get().Create("Pier");
    pier.GetTransform().SetWorldPosition(Position());
    Play("down W\ndown Q\nframes 30\n");
    Vessel().DockAtObject(nullptr, nullptr, pier, nullptr);
    RunSeconds(Configuration.DockDuration + 0.1f);
    const float fuel = Fuel();
    const int32_t heat = Heat();
    RunSeconds(3);
    EXPECT_EQ(Fuel(), fuel);
    EXPECT_LE(Heat(), heat);
    Vessel().Detach(nullptr);
    RunSeconds(1);
    EXPECT_GT(Vessel().ForwardSpeed, 50) << "what is held is read as held";
    EXPECT_LT(Fuel(), fuel);
    Play("up W\nup Q\n");
}

TEST_F(VesselFlightTest, TheCrewStopsSayingWhatIsNoLongerSo) {
    Set(Known.OutOfFuel(), 1);
    RunSeconds(2);
    ASSERT_THAT(Said(), testing::HasSubstr("furnace is out"));
    State().IsScreenOpen.Set(true);
    State().Pause();
    RunSeconds(1);
    Set(Known.OutOfFuel(), 0);
    RunSeconds(1);
    State().Resume();
    State().IsScreenOpen.Set(false);
    RunFrames(3);
    EXPECT_THAT(Said(), testing::Not(testing::HasSubstr("furnace is out")));
}

TEST_F(VesselFlightTest, OpensTheNextBarrelAndStopsAfterTheLast) {
    Set(Known.Fuel(), 1);
    Captain().FuelFraction = 0.01f;
    Play("tap Left Shift\nframes 120\n");
    EXPECT_EQ(Level(Known.Fuel()), 0);
    EXPECT_GT(Captain().FuelFraction, 0.5f);
    Captain().FuelFraction = 0;
    Play("frames 400\n");
    EXPECT_LT(Speed(), MostSpeed()) << "nothing drives it any more";
    const float angle = Angle();
    Play("down D\nframes 60\nup D\n");
    EXPECT_NEAR(Angle(), angle, 1);
}

TEST_F(VesselFlightTest, OverdriveIsChargedAndWoundDown) {
    const float fuel = Fuel();
    Play("down Left Shift\nframes 80\n");
    EXPECT_FALSE(IsInOverdrive());
    Play("up Left Shift\nframes 120\n");
    Play("down Left Shift\nframes 160\n");
    EXPECT_TRUE(IsInOverdrive()) << "half a charge was lost again";
    EXPECT_LT(Fuel(), fuel - 0.25f);
    EXPECT_EQ(Level(Known.OverdriveRuns()), 1);
    Play("frames 240\nup Left Shift\n");
    EXPECT_GT(Speed(), 1.5f * MostSpeed());

    Play("down S\nframes 90\n");
    EXPECT_TRUE(IsInOverdrive());
    Play("frames 60\nup S\n");
    EXPECT_FALSE(IsInOverdrive());
    EXPECT_EQ(Level(Known.OverdriveRuns()), 0);
    Play("down Left Shift\nframes 200\n");
    EXPECT_FALSE(IsInOverdrive()) << "the furnace needs five seconds";
    Play("frames 300\nup Left Shift\n");
    EXPECT_TRUE(IsInOverdrive());

    Vessel().TakeDamage(1, {}, nullptr);
    EXPECT_FALSE(IsInOverdrive());
    EXPECT_TRUE(Ticker().IsOverheated());
}

TEST_F(VesselFlightTest, SaysWhyOverdriveDoesNotCharge) {
    Set(Known.Fuel(), 0);
    Captain().FuelFraction = 0.5f;
    Play("down Left Shift\nframes 60\nup Left Shift\n");
    EXPECT_THAT(Said(), testing::HasSubstr("peat"));
    EXPECT_FALSE(IsInOverdrive());
}

TEST_F(VesselFlightTest, ChokedFluesRefuseOverdriveAndCostNothing) {
    const float fuel = Fuel();
    Set(Known.SmotheredFurnace(), 1);
    Play("down Left Shift\nframes 260\nup Left Shift\n");
    EXPECT_THAT(Said(), testing::HasSubstr("flues"));
    EXPECT_FLOAT_EQ(Fuel(), fuel);
    EXPECT_FALSE(Ticker().IsOverheated());
}

TEST_F(VesselFlightTest, TheLampsKeepTerrorDownAndDrawAttention) {
    Play("tap G\n");
    EXPECT_TRUE(State().AreShipObjectsOff);
    RunFrames();
    EXPECT_EQ(Ticker().TerrorBand(), 2);
    Play("tap G\n");
    EXPECT_FALSE(State().AreShipObjectsOff);
    EXPECT_EQ(Ticker().TerrorBand(), 1);
}

TEST_F(VesselFlightTest, TheCameraStepsBackForSpeedAndStaysBehindAtADock) {
    const Ref<Camera> camera = Camera::Main();
    EXPECT_EQ(camera->OrthographicSize, Configuration.CameraBaseSize);
    Play("tap Left Shift\nframes 500\n");
    EXPECT_NEAR(camera->OrthographicSize,
                Configuration.CameraBaseSize * (1 + Configuration.CameraZoomOutFactor), 10);
    EXPECT_NEAR(Distance(camera->GetTransform().WorldPosition().XY(), Position()), 0, 20);

    GameObject& pier = World::Get().Create("Pier");
    pier.GetTransform().SetWorldPosition(Position() + Vec2F{0, 200});
    Vessel().DockAtObject(nullptr, nullptr, pier, nullptr);
    Play("frames 60\n");
    EXPECT_FALSE(camera->GetTransform().Parent());
    Provider().DestroyVessel();
    RunFrames(3);
    EXPECT_FALSE(camera);
}

}  // namespace
}  // namespace vaylorn
