#include "ai/ActorTest.h"
#include "ai/creatures/RandomAnimationPlayer.h"
#include "ai/creatures/Swarm.h"
#include "world/vessel/QualityGainPopup.h"

namespace vaylorn {
namespace {

class CreatureTest : public ActorTest {};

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
    auto graph = std::make_unique<AnimationGraph>();
    auto& states = graph->Layers.emplace_back().States;
    for (const char* const name : {"Rest", "Dive", "Leap"}) states[name].Length = 1;
    GameObject& eel = World::Get().Create("eel");
    auto& animator = eel.Add<Animator>();
    animator.Graph = Assets::Add("eel", std::move(graph)).As<AnimationGraph>();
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

}  // namespace
}  // namespace vaylorn
