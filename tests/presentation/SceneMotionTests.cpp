#include "engine/time/FrameLoop.h"
#include "presentation/animation/ShipParallax.h"
#include "presentation/animation/motion/IkFollower.h"
#include "presentation/animation/motion/MaterialFrameAnimation.h"
#include "presentation/animation/motion/ParallaxFollower.h"
#include "presentation/animation/motion/RandomisedAnimation.h"
#include "presentation/animation/motion/RotationAnimation.h"
#include "presentation/animation/motion/RotationFollower.h"
#include "presentation/animation/motion/SceneMotion.h"
#include "presentation/animation/motion/SpringBones.h"
#include "presentation/animation/motion/WavingMesh.h"
#include "support/EngineTest.h"
#include "world/things/scouts/ScoutAnimation.h"

namespace vaylorn {
namespace {

class SceneMotionTest : public EngineTest {
protected:
    template <class T>
    static T& Make(Vec3F position = {}) {
        GameObject& object = World::Get().Create(std::string(TypeName<T>()));
        object.GetTransform().Position = position;
        return object.Add<T>();
    }
    static Vec3F PlaceOf(const Component& component) { return component.GetTransform().WorldPosition(); }
    static float AngleOf(const Component& component) { return component.GetTransform().WorldAngle(); }
    static Texture& MakeTexture() {
        static int count = 0;
        return *Assets::Add("frame" + std::to_string(++count), std::make_unique<Texture>()).As<Texture>();
    }
};

TEST_F(SceneMotionTest, ThingsRockAroundTheirPlace) {
    TimeBob& buoy = Make<TimeBob>({10, 20, 1});
    buoy.BobY = true;
    buoy.Amplitude = 2;
    const TimeBob& rock = Make<TimeBob>({5, 5});
    const TimeBobOffset& crab = Make<TimeBobOffset>({0, 1});
    const ConstantSpin& wheel = Make<ConstantSpin>();
    RunFrames(5);
    const float wave = std::sin(0.5f);
    EXPECT_NEAR(PlaceOf(buoy).Y, 20 + 2 * wave, 1e-4f);
    EXPECT_EQ(PlaceOf(buoy).X, 10);
    EXPECT_EQ(PlaceOf(rock), Vec3F(5, 5));
    EXPECT_NEAR(PlaceOf(crab).X, 8 * wave, 1e-4f);
    EXPECT_NEAR(AngleOf(wheel), 45, 1e-3f);
}

TEST_F(SceneMotionTest, ThingsFollowOrStayUpright) {
    GameObject& ship = World::Get().Create("Ship");
    GameObject& flag = World::Get().Create("Flag", ship.GetTransform());
    flag.Add<RotationLock>();
    SimplePositionFollower& gull = Make<SimplePositionFollower>();
    gull.Target = ship.GetTransform();
    gull.Offset = {0, 3};
    ClampedTilt& tilt = Make<ClampedTilt>();
    tilt.Target = World::Get().Create("Hull");
    tilt.Angle = 90;
    RunFrames(1);
    ship.GetTransform().Angle = 70;
    ship.GetTransform().Position = {5, 5};
    RunFrames(1);
    EXPECT_NEAR(flag.GetTransform().WorldAngle(), 0, 1e-3f);
    EXPECT_EQ(PlaceOf(gull), Vec3F(5, 8));
    EXPECT_EQ(tilt.Target->GetTransform().Angle, 30);
}

TEST_F(SceneMotionTest, TheLayersOfAShipShiftToItsLean) {
    ShipParallax& ship = Make<ShipParallax>();
    ship.MinOffset = -4;
    ship.MaxOffset = 8;
    ship.FollowSpeed = 5;
    Transform& deck = World::Get().Create("Deck").GetTransform();
    deck.Position = {9, 1, 2};
    ship.Layers = {deck};
    for (const auto& [lean, offset] : {std::pair(-1.0f, -4.0f), {0.0f, 2.0f}, {1.0f, 8.0f}}) {
        ship.TargetValue = lean;
        RunFrames(60);
        EXPECT_NEAR(deck.Position.X, offset, 1e-3f);
    }
    EXPECT_EQ(deck.Position.Y, 1);
}

TEST_F(SceneMotionTest, WhatNobodySeesDoesNotTurn) {
    RotationAnimation& bare = Make<RotationAnimation>();
    GameObject& object = World::Get().Create("Mill");
    object.Add<MeshRenderer>();
    RotationAnimation& mill = object.Add<RotationAnimation>();
    RotationAnimationNonCulling& always = object.Add<RotationAnimationNonCulling>();
    always.SetEnabled(false);
    bare.Speed = mill.Speed = always.Speed = 100;
    always.Direction = 1;
    RunFrames(1);
    EXPECT_NEAR(AngleOf(bare), -10, 1e-3f);
    EXPECT_EQ(AngleOf(mill), 0);
    always.SetEnabled(true);
    RunFrames(1);
    EXPECT_NEAR(AngleOf(mill), 10, 1e-3f);
}

TEST_F(SceneMotionTest, SurfacesRunThroughTheirFrames) {
    const std::vector<Ref<Texture>> frames = {MakeTexture(), MakeTexture(), MakeTexture()};
    for (const auto& [isPingPong, expected] :
         {std::pair(false, std::vector{0, 1, 2, 0, 1, 2}), {true, std::vector{0, 1, 2, 1, 0, 1}}}) {
        GameObject& object = World::Get().Create("Water");
        object.SetActive(false);
        const MeshRenderer& surface = object.Add<MeshRenderer>();
        MaterialFrameAnimation& animation = object.Add<MaterialFrameAnimation>();
        animation.Frames = frames;
        animation.PingPong = isPingPong;
        object.SetActive(true);
        std::vector<int> shown;
        for (size_t i = 0; i < expected.size(); ++i) {
            const Ref<Texture> texture = surface.Materials[0]->GetTexture(Material::MainTexture);
            shown.push_back(
                static_cast<int>(std::find(frames.begin(), frames.end(), texture) - frames.begin()));
            RunFrames(1, 0.05f);
        }
        EXPECT_EQ(shown, expected);
    }
}

TEST_F(SceneMotionTest, AnAnimationIsPlayedAgainAndAgain) {
    GameObject& object = World::Get().Create("Fish");
    object.SetActive(false);
    Timeline& leap = object.Add<Timeline>();
    leap.Clip.Length = 0.5f;
    RandomisedAnimation& repeat = object.Add<RandomisedAnimation>();
    repeat.MinWait = repeat.MaxWait = 2;
    int leaps = 0;
    const Subscription ends = leap.Ended().Subscribe([&] { ++leaps; });
    object.SetActive(true);
    RunFrames(47);
    EXPECT_EQ(leaps, 3);
}

TEST_F(SceneMotionTest, AMeshSwaysMostInItsMiddle) {
    GameObject& object = World::Get().Create("Flag");
    MeshRenderer& cloth = object.Add<MeshRenderer>();
    cloth.OwnMesh().Vertices = {{0, 0}, {0, 0}, {0, 0}, {0, 0}};
    WavingMesh& wave = object.Add<WavingMesh>();
    wave.UseSineWeight = true;
    RunFrames(3);
    const std::vector<Vec3F>& corners = cloth.OwnMesh().Vertices;
    EXPECT_EQ(corners[0].X, 0);
    EXPECT_NE(corners[2].X, 0);
    EXPECT_NEAR(corners[1].X, corners[2].X * std::sqrt(0.5f), 1e-4f);
    wave.UseSineWeight = false;
    RunFrames(1);
    EXPECT_NEAR(corners[1].X * 3, corners[3].X, 1e-4f);
}

TEST_F(SceneMotionTest, AChainTrailsAfterItsObject) {
    GameObject& fish = World::Get().Create("Fish");
    RotationFollower& tail = fish.Add<RotationFollower>();
    for (int i = 0; i < 2; ++i) {
        const Ref<Transform> above = i == 0 ? Ref<Transform>(fish.GetTransform()) : tail.Segments[0];
        Transform& part = World::Get().Create("Part", above).GetTransform();
        part.Position = {0, -10};
        tail.Segments.push_back(part);
    }
    tail.RotationSpeed = 5;
    RunFrames(1);
    EXPECT_NEAR(tail.Segments[1]->WorldPosition().Y, -20, 0.5f);
    fish.GetTransform().Angle = 90;
    RunFrames(1);
    EXPECT_NEAR(tail.Segments[0]->WorldAngle(), 45, 1);
    EXPECT_NEAR(tail.Segments[0]->WorldPosition().X, 10, 0.01f);
    RunFrames(60);
    EXPECT_NEAR(tail.Segments[0]->WorldAngle(), 90, 0.1f);
    EXPECT_LE(std::abs(DeltaAngle(tail.Segments[1]->WorldAngle(), 90)), 8.1f);

    const Ref<Transform> part = tail.Segments[0];
    fish.SetActive(false);
    EXPECT_FALSE(part->Object().IsActive());
    World::Get().Destroy(fish);
    RunFrames(2);
    EXPECT_FALSE(part);
}

TEST_F(SceneMotionTest, AFollowerTurnsTheShortestWay) {
    IkFollower& hand = Make<IkFollower>();
    hand.Target = World::Get().Create("Oar").GetTransform();
    hand.Target->Position = {3, 4};
    hand.Target->Angle = 20;
    hand.GetTransform().Angle = 340;
    hand.RotationSpeed = 5;
    RunFrames(1);
    EXPECT_EQ(PlaceOf(hand), Vec3F(3, 4));
    EXPECT_NEAR(DeltaAngle(AngleOf(hand), 0), 0, 1e-3f);
}

TEST_F(SceneMotionTest, TheScoutGoesWithTheVesselUntilItIsAway) {
    const auto graph = Assets::Add("scout", std::make_unique<AnimationGraph>()).As<AnimationGraph>();
    graph->Layers.resize(1);
    graph->Layers[0].States["Rest"];
    graph->Layers[0].States["Launch"].Length = 1;
    GameObject& object = World::Get().Create("Scout");
    object.Add<Animator>().Graph = graph;
    GameObject& vessel = World::Get().Create("Vessel");
    const Ref<ScoutAnimation> scout = object.Add<ScoutAnimation>();
    scout->Setup(false, vessel.GetTransform());
    vessel.GetTransform().Position = {7, 7};
    RunFrames(9);
    EXPECT_EQ(PlaceOf(*scout), Vec3F(7, 7));
    RunFrames(4);
    EXPECT_FALSE(scout);
}

TEST_F(SceneMotionTest, ABoneSwingsAfterItsEndAndStaysOutOfCircles) {
    SpringBoneManager& body = Make<SpringBoneManager>();
    BoneAimFollower& bone = World::Get().Create("Bone", body.GetTransform()).Add<BoneAimFollower>();
    bone.Length = 2;
    bone.Gravity = {0, -0.01f};
    body.Bones = {nullptr, bone};
    body.BlendRatio = 0;
    RunFrames(50);
    EXPECT_EQ(AngleOf(bone), 0);
    body.BlendRatio = 1;
    RunFrames(300);
    EXPECT_NEAR(DeltaAngle(0, AngleOf(bone)), -45, 2) << "between its rest and gravity, which pull alike";

    Time::SetScale(0);
    RunFrames(3);
    Time::SetScale(1);
    RunFrames(1);
    EXPECT_FALSE(std::isnan(AngleOf(bone)));

    SpringCollider& ball = Make<SpringCollider>({2, -1});
    ball.Radius = 1;
    bone.Colliders = {ball};
    RunFrames(100);
    const Vec2F end = bone.GetTransform().TransformPoint({2, 0}).XY();
    EXPECT_GE(Distance(end, Vec2F{2, -1}), 0.9f);
}

TEST_F(SceneMotionTest, WithoutSteeringNothingLeans) {
    GameObject& stage = World::Get().Create("Stage");
    ParallaxFollower& layer = World::Get().Create("Layer", stage.GetTransform()).Add<ParallaxFollower>();
    layer.GetTransform().Position = {1, 2};
    layer.FollowTarget = World::Get().Create("Ship").GetTransform();
    layer.FollowTarget->Position = {100, 0};
    RunFrames(1);
    EXPECT_EQ(layer.GetTransform().Position, Vec3F(1, 2));
    EXPECT_NEAR(stage.GetTransform().Position.X, 10, 1e-3f);
}

}  // namespace
}  // namespace vaylorn
