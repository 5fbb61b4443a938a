#include "ai/ActorTest.h"
#include "ai/agents/IAgent.h"
#include "ai/creatures/CalmStateAnimator.h"
#include "ai/creatures/RandomAnimationPlayer.h"
#include "ai/creatures/RangeGatedIkSolver.h"
#include "ai/creatures/SoundCues.h"
#include "ai/creatures/Swarm.h"
#include "support/StubVessel.h"
#include "support/Summons.h"
#include "world/things/RadiusTrigger.h"
#include "world/vessel/QualityGainPopup.h"

namespace vaylorn {
namespace {

/// Whose health a test sets.
class Patient final : public Component, public IAgent {
public:
    FIELDS_HERE(Component)
    float Health = 100;

    float CurrentHealth() const override { return Health; }
    bool IsAsleep() const override { return false; }
    const AiMeasureContext* GetLastContext() const override { return nullptr; }
    void FireWhileCharging(const Ref<GameObject>&) override {}
};

class CreatureTest : public ActorTest {
protected:
    /// An animator with these states, each a second long.
    static Animator& Animate(GameObject& object, std::initializer_list<const char*> states) {
        auto graph = std::make_unique<AnimationGraph>();
        graph->Parameters["Calm"] = 0;
        auto& layer = graph->Layers.emplace_back();
        for (const char* const name : states) layer.States[name].Length = 1;
        auto& animator = object.Add<Animator>();
        animator.Graph = Assets::Add("creature", std::move(graph)).As<AnimationGraph>();
        return animator;
    }
};

TEST_F(CreatureTest, ASwarmFollowsItsTarget) {
    GameObject& shoal = World::Get().Create("shoal");
    shoal.Add<CircleCollider>().Radius = 100;
    GameObject& bait = World::Get().Create("bait", shoal.GetTransform());
    GameObject& fish = World::Get().Create("fish");
    fish.Add<RigidBody>();
    auto& swarm = shoal.Add<SwarmSpawner>();
    swarm.MemberPrefab = fish.Add<SwarmMember>();
    swarm.Target = bait.GetTransform();
    Sail(0.1f);
    EXPECT_EQ(shoal.GetAllInChildren<SwarmMember>().size(), 20u);
    EXPECT_LT(swarm.Centre.Length(), 60);
    bait.GetTransform().Position = {2000, 0};
    Sail(60);
    EXPECT_GT(swarm.Centre.X, 1000);
    for (const auto& member : shoal.GetAllInChildren<SwarmMember>()) {
        EXPECT_LE(member->Velocity().Length(), 200.1f);
        EXPECT_GE(member->Velocity().Length(), 9.9f);
        World::Get().Destroy(member->Object());
    }
    Sail(0.1f);
    EXPECT_TRUE(std::isfinite(swarm.Centre.X));
}

TEST_F(CreatureTest, PlaysOneAnimationAfterAnother) {
    GameObject& eel = World::Get().Create("eel");
    Animator& animator = Animate(eel, {"Rest", "Dive", "Leap"});
    auto& player = eel.Add<RandomAnimationPlayer>();
    player.States = {"Dive", "Leap"};
    Sail(0.1f);
    EXPECT_EQ(animator.CurrentState(), "Rest");

    player.IsPlaying = true;
    std::set<std::string_view> seen;
    for (int i = 0; i < 30; ++i) {
        Sail(1);
        seen.insert(animator.CurrentState());
    }
    EXPECT_THAT(seen, testing::ElementsAre("Dive", "Leap"));
    player.IsPlaying = false;
    Sail(0.1f);
    const std::string_view last = animator.CurrentState();
    Sail(20);
    EXPECT_EQ(animator.CurrentState(), last);
}

TEST_F(CreatureTest, GainsRiseOneAfterAnotherAndVanish) {
    GameObject& object = World::Get().Create("gain");
    GameObject& look = World::Get().Create("look", object.GetTransform());
    auto& popup = object.Add<QualityGainPopup>();
    popup.Icon = World::Get().Create("icon", look.GetTransform()).Add<SpriteRenderer>();
    popup.Frame = look.Add<SpriteRenderer>();
    popup.AmountText = World::Get().Create("amount", look.GetTransform()).Add<WorldText>();
    Quality fish;
    fish.Number7 = 2;
    popup.Show(fish, 3, 2);
    EXPECT_EQ(popup.AmountText->Text, "+3");
    Sail(1.9f);
    EXPECT_EQ(popup.Icon->Tint.A, 0);
    Sail(0.6f);
    EXPECT_EQ(popup.Icon->Tint.A, 1);
    EXPECT_GT(look.GetTransform().Position.Y, 50);
    Sail(0.6f);
    EXPECT_FALSE(World::Get().FindObject("gain"));
}

TEST_F(CreatureTest, IsDisturbedByWhoComesCloseAndWhoHurtsIt) {
    GameObject& whale = World::Get().Create("whale");
    auto& reach = whale.Add<CircleCollider>();
    reach.Radius = 100;
    reach.IsTrigger = true;
    Animator& animator = Animate(whale, {"Rest"});
    auto& patient = whale.Add<Patient>();
    auto& mood = whale.Add<CalmStateAnimator>();
    mood.Animator = animator;
    const auto isCalm = [&] {
        EXPECT_EQ(animator.GetBool("Calm"), mood.IsCalm());
        return mood.IsCalm();
    };
    Sail(0.1f);
    EXPECT_TRUE(isCalm());

    Boat& boat = MakeBoat({90, 0});
    Sail(3);
    EXPECT_FALSE(isCalm());
    boat.GetTransform().Position = {500, 0};
    Sail(0.9f);
    EXPECT_FALSE(isCalm());
    Sail(0.2f);
    EXPECT_TRUE(isCalm());

    patient.Health = 99.5f;
    Sail(0.1f);
    mood.Disturb(0.5f);
    Sail(4.7f);
    EXPECT_FALSE(isCalm()) << "a shorter disturbance changes nothing";
    Sail(0.3f);
    EXPECT_TRUE(isCalm());
}

/// Components that look where the player's vessel is.
class NearVesselTest : public CreatureTest {
protected:
    NearVesselTest() {
        Given.BindInstance(Vessel).As<IVesselProvider>();
        Given.BindInstance(Events).As<IEventScreen>();
        Given.BindInstance(State);
        Given.BindInstance(Configuration);
        World::Get().SetServices(&Given);
    }
    void PutVessel(Vec3F position) { Vessel.Object.GetTransform().Position = position; }

    StubVessel Vessel;
    Summons Events;
    IGameState& State = Services.Resolve<IGameState>();
    IGameConfiguration& Configuration = Services.Resolve<IGameConfiguration>();
    Container Given;
};

TEST_F(NearVesselTest, ALongBodyIsHeardFromItsNearestPoint) {
    GameObject& eel = World::Get().Create("eel");
    eel.GetTransform().Position = {100, 0};
    eel.Add<CapsuleCollider>().Size = {240, 40};
    GameObject& voice = World::Get().Create("voice", eel.GetTransform());
    voice.Add<CapsuleProximityPoint>();
    const auto heardFrom = [&](Vec2F vessel) {
        PutVessel(vessel);
        Sail(0.1f);
        return voice.GetTransform().WorldPosition().XY();
    };
    EXPECT_EQ(heardFrom({130, 700}), Vec2F(130, 0));
    EXPECT_EQ(heardFrom({-500, 3}), Vec2F(0, 0));
    EXPECT_EQ(heardFrom({900, -9}), Vec2F(200, 0));
}

TEST_F(NearVesselTest, ALimbReachesForItsTargetWhileSomebodyCanSeeIt) {
    GameObject& shoulder = World::Get().Create("shoulder");
    GameObject& elbow = World::Get().Create("elbow", shoulder.GetTransform());
    GameObject& hand = World::Get().Create("hand", elbow.GetTransform());
    GameObject& fish = World::Get().Create("fish");
    elbow.GetTransform().Position = hand.GetTransform().Position = {100, 0};
    fish.GetTransform().Position = {40, 120};
    auto& limb = shoulder.Add<RangeGatedIkSolver>();
    limb.Bones = {shoulder.GetTransform(), elbow.GetTransform()};
    limb.Tip = hand.GetTransform();
    limb.Target = fish.GetTransform();
    const auto gap = [&] {
        Sail(0.5f);
        return Distance(hand.GetTransform().WorldPosition(), fish.GetTransform().WorldPosition());
    };
    PutVessel({Configuration.WrathForgetDistance + 10, 0});
    EXPECT_GT(gap(), 100);
    PutVessel({Configuration.WrathForgetDistance - 10, 0});
    EXPECT_LT(gap(), 1);
}

TEST_F(NearVesselTest, TheWatersOfThePrologueEndWithAnEvent) {
    Configuration.BoundaryRadius = 500;
    World::Get().Create("lighthouse").Add<RadiusTrigger>();
    PutVessel({0, 500});
    Sail(0.1f);
    EXPECT_TRUE(Events.Opened.empty());
    PutVessel({0, 501});
    State.IsScreenTransitionRunning = true;
    Sail(0.1f);
    EXPECT_TRUE(Events.Opened.empty());
    State.IsScreenTransitionRunning = false;
    Sail(Time::FixedDelta());
    EXPECT_EQ(Events.Opened, std::vector{305676});
    State.IsScreenOpen.Set(true);
    Sail(0.1f);
    EXPECT_EQ(Events.Opened.size(), 1u);
    State.IsScreenOpen.Set(false);
}

}  // namespace
}  // namespace vaylorn
