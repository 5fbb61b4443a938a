#include "ai/agents/AnimatorParameterDriver.h"
#include "ai/agents/DockingAnimatorDriver.h"
#include "ai/creatures/CalmStateAnimator.h"
#include "engine/assets/AssetReader.h"
#include "engine/render/SpriteRenderer.h"
#include "presentation/SoundTest.h"
#include "support/LogCapture.h"
#include "support/StubVessel.h"
#include "support/Summons.h"
#include "world/things/sequences/AnimatorTriggerRelay.h"
#include "world/things/sequences/AttachSequenceEvents.h"
#include "world/things/sequences/SoundAnimationEvent.h"
#include "world/vessel/AnimatorStateSetter.h"

namespace vaylorn {
namespace {

constexpr const char* vesselGraph = R"({
    "Parameters": {"Turn": 0, "Thrust": 0, "Lateral": 0, "Engaged": 0},
    "Triggers": ["Overheat", "Cool", "Travel"],
    "Layers": [{"States": {
        "Cold": {"Transitions": [{"To": "Hot", "When": ["Overheat"]}, {"To": "Away", "When": ["Travel"]}]},
        "Hot": {"Transitions": [{"To": "Cold", "When": ["Cool"]}]},
        "Away": {"Length": 1, "Events": [{"At": 1, "Method": "InvokeCallback"}]}}}]})";
constexpr const char* gaugeGraph = R"({
    "Parameters": {"Gauge": 0, "Charging": 0, "WindingDown": 0}, "Triggers": ["Engage"],
    "Layers": [{"States": {"Rest": {"Transitions": [{"To": "Overdrive", "When": ["Engage"]}]}, "Overdrive": {}}}]})";
constexpr const char* propGraph = R"({
    "Triggers": ["Use"],
    "Layers": [{"States": {"Rest": {"Transitions": [{"To": "InUse", "When": ["Use"]}]},
        "InUse": {"Length": 0.6, "Events": [{"At": 0.6, "Method": "InvokeCallback"}],
                  "Transitions": [{"To": "Rest"}]}}}]})";

class ShipRigTest : public SoundTest {
protected:
    ShipRigTest() {
        Given.BindInstance(Vessel).As<IVesselProvider>();
        Given.BindInstance(Stories).As<IEventScreen>();
        Given.BindInstance(State);
        Given.BindInstance(Services.Resolve<IMusicDirector>());
        Given.BindInstance(Services.Resolve<IGameConfiguration>());
        World::Get().SetServices(&Given);
    }
    ~ShipRigTest() override { World::Get().SetServices(nullptr); }

    static Animator& MakeAnimator(const std::string& json) {
        const JsonNode document = ParseJson(json, "test");
        AssetReader reader(document, "test");
        auto graph = std::make_unique<AnimationGraph>();
        graph->Read(reader);
        Animator& animator = World::Get().Create("Rig").Add<Animator>();
        animator.Graph = Assets::Add(json, std::move(graph)).As<AnimationGraph>();
        return animator;
    }
    template <class T>
    static T& MakeRig(const std::string& json) {
        Animator& animator = MakeAnimator(json);
        T& rig = animator.Object().Add<T>();
        if constexpr (requires { rig.Animator; }) rig.Animator = animator;
        return rig;
    }
    static SoundPlayer& MakePlayer() {
        GameObject& object = World::Get().Create("Sound");
        object.Add<AudioSource>();
        SoundPlayer& player = object.Add<SoundPlayer>();
        player.Clips = {MakeClip(10)};
        return player;
    }

    StubVessel Vessel;
    Summons Stories;
    /// What the components get.
    Container Given;
    int Calls = 0;
    const std::function<void()> Count = [this] { ++Calls; };
};

TEST_F(ShipRigTest, TheRigOfTheVesselFollowsItsMotion) {
    AnimatorStateSetter& rig = MakeRig<AnimatorStateSetter>(vesselGraph);
    rig.MainAnimator = rig.Get<Animator>();
    rig.SecondAnimator = MakeAnimator(gaugeGraph);
    rig.Follower = rig.Object().Add<ShipParallax>();
    rig.ShowMotion(0.5f, 0.75f, -1, 0.25f);
    rig.ShowOverdriveChange(true, false);
    RunFrames(1);
    EXPECT_EQ(rig.MainAnimator->GetFloat("Turn"), 0.5f);
    EXPECT_EQ(rig.MainAnimator->GetFloat("Thrust"), 0.75f);
    EXPECT_EQ(rig.SecondAnimator->GetFloat("Gauge"), 0.25f);
    EXPECT_TRUE(rig.SecondAnimator->GetBool("Charging"));
    EXPECT_EQ(rig.Follower->TargetValue, -1.5f);

    rig.ShowOverdrive();
    rig.ShowOverheated(true);
    RunFrames(1);
    EXPECT_FALSE(rig.SecondAnimator->GetBool("Charging"));
    EXPECT_EQ(rig.SecondAnimator->CurrentState(), "Overdrive");
    EXPECT_EQ(rig.MainAnimator->CurrentState(), "Hot");
    rig.ShowOverheated(true);
    EXPECT_FALSE(rig.MainAnimator->GetBool("Overheat")) << "only a change counts";
    rig.ShowOverheated(false);
    rig.SetCallbackAndTrigger(Count);
    Run(1.1f);
    EXPECT_EQ(rig.MainAnimator->CurrentState(), "Away");
    EXPECT_EQ(Calls, 1);
}

TEST_F(ShipRigTest, AnimationsOfAgentsReleaseTheirShots) {
    AnimatorParameterDriver& rig =
        MakeRig<AnimatorParameterDriver>(Assets::ReadFile("animators/world/AgentRig.json"));
    rig.HasTarget = true;
    rig.DamageStage = 2;
    rig.Configure(0, 0.5f, 0);
    RunFrames(1);
    EXPECT_TRUE(rig.Animator->GetBool("Moving"));
    EXPECT_EQ(rig.Animator->GetInteger("Damage"), 2);
    EXPECT_TRUE(rig.IsTargetShown);

    rig.ShowAttackThen(true, Count);
    rig.ShowAttackThen(false, [] { FAIL() << "one shot at a time"; });
    EXPECT_TRUE(rig.HasPendingCallback());
    rig.ShowHit();
    EXPECT_EQ(Calls, 0);
    Run(1);
    EXPECT_EQ(Calls, 1);
    EXPECT_FALSE(rig.HasPendingCallback());

    rig.SetCallbackAndTrigger(Count);
    Run(1.6f);
    EXPECT_EQ(Calls, 2);
    const LogCapture log;
    rig.ShowAttackThen(true, nullptr);
    EXPECT_EQ(log.Lines.size(), 1u);
}

TEST_F(ShipRigTest, AnAnimationCanDisturbACreature) {
    AnimatorParameterDriver& rig =
        MakeRig<AnimatorParameterDriver>(Assets::ReadFile("animators/world/AgentRig.json"));
    CalmStateAnimator& mood = rig.Object().Add<CalmStateAnimator>();
    mood.Animator = rig.Animator;
    RunFrames(1);
    EXPECT_TRUE(mood.IsCalm());
    rig.Call("PlayStoredSound", {});
    EXPECT_FALSE(mood.IsCalm());
}

TEST_F(ShipRigTest, WithoutAnAnimationNobodyWaits) {
    AnimatorParameterDriver& agent = World::Get().Create("Agent").Add<AnimatorParameterDriver>();
    agent.ShowAttackThen(true, Count);
    agent.SetCallbackAndTrigger(Count);
    World::Get().Create("Gate").Add<SoundAnimationEvent>().SetCallbackAndTrigger(Count);
    World::Get().Create("Prop").Add<AnimatorTriggerRelay>().Play([this](auto&, int32_t) { ++Calls; }, nullptr,
                                                                 7);
    EXPECT_EQ(Calls, 4);
}

TEST_F(ShipRigTest, AThingIsUsedWhenItsAnimationSaysSo) {
    AnimatorTriggerRelay& prop = MakeRig<AnimatorTriggerRelay>(propGraph);
    prop.Trigger();
    Run(1);
    int32_t used = 0;
    prop.Play([&](const Ref<Discovery>&, int32_t eventId) { used = eventId; }, nullptr, 7);
    Run(0.3f);
    EXPECT_EQ(used, 0);
    Run(0.4f);
    EXPECT_EQ(used, 7);
}

TEST_F(ShipRigTest, AGateTakesTheVesselInAndLetsItOut) {
    SoundAnimationEvent& gate = MakeRig<SoundAnimationEvent>(Assets::ReadFile("animators/things/Gate.json"));
    World::Get().Create("Light", gate.GetTransform()).Add<SpriteRenderer>();
    gate.EntrySound = MakePlayer();
    gate.ExitSound = MakePlayer();
    gate.SetCallbackAndTrigger(Count);
    Run(0.3f);
    EXPECT_TRUE(gate.EntrySound->IsPlaying());
    State.IsScreenOpen.Set(true);
    EXPECT_FALSE(gate.EntrySound->IsPlaying());
    State.IsScreenOpen.Set(false);
    EXPECT_TRUE(gate.EntrySound->IsPlaying());
    Run(9);
    EXPECT_FALSE(Vessel.IsShipShown);
    EXPECT_EQ(Calls, 1);

    gate.EntrySound->Stop();
    gate.Trigger();
    Run(5);
    EXPECT_TRUE(gate.ExitSound->IsPlaying());
    EXPECT_FALSE(gate.EntrySound->IsPlaying());
    EXPECT_EQ(Calls, 1) << "the way out is no second way in";
}

TEST_F(ShipRigTest, TheSoundsOfAnAttachSequenceRestBelowAScreen) {
    AttachSequenceEvents& dock = World::Get().Create("Dock").Add<AttachSequenceEvents>();
    AudioSource& playing = World::Get().Create("Crane", dock.GetTransform()).Add<AudioSource>();
    AudioSource& silent = World::Get().Create("Bell", dock.GetTransform()).Add<AudioSource>();
    playing.Clip = silent.Clip = MakeClip(5);
    playing.Play();
    RunFrames(1);
    State.IsScreenOpen.Set(true);
    dock.PauseChildAudio();
    EXPECT_FALSE(playing.IsPlaying());
    State.IsScreenOpen.Set(false);
    EXPECT_TRUE(playing.IsPlaying());
    EXPECT_FALSE(silent.IsPlaying());

    dock.Anchor = World::Get().Create("Anchor").GetTransform();
    dock.Anchor->Position = {30, 40};
    dock.Anchor->Angle = 90;
    dock.SnapVesselToAnchor();
    EXPECT_EQ(Vessel.VesselTransform()->WorldPosition(), Vec3F(30, 40));
    EXPECT_NEAR(Vessel.VesselTransform()->WorldAngle(), 90, 0.01f);
}

TEST_F(ShipRigTest, TheLabelOfAnAgentStandsBesideItForAWhile) {
    Transform& agent = World::Get().Create("Agent").GetTransform();
    agent.Position = {1000, 0};
    CircleCollider& shape = agent.Object().Add<CircleCollider>();
    shape.Offset = {5, 6};
    const auto prefab = Assets::Load<DockingAnimatorDriver>("prefabs/world/AgentLabel");
    DockingAnimatorDriver& label = World::Get().Instantiate(prefab);
    label.Target = agent;
    label.ShapeB = shape;
    label.SetLabels("The Grey Widow", "");
    label.ShowBriefly(true);
    Run(1);
    EXPECT_EQ(label.GetTransform().WorldPosition(), Vec3F(1075, 36));
    EXPECT_EQ(label.Animator->CurrentState(), "OneLine");
    EXPECT_EQ(label.TitleLabel->Tint.A, 1);

    label.OutOfRange = true;
    agent.Position = {};
    Run(1);
    EXPECT_EQ(label.GetTransform().WorldPosition(), Vec3F(1075, 36));
    label.SetLabels("The Grey Widow", "out of Far Quay");
    label.ShowBriefly(true);
    EXPECT_EQ(label.Animator->CurrentState(), "TwoLines");
    Run(1);
    label.Reset();
    Run(1);
    EXPECT_EQ(label.Animator->CurrentState(), "Hidden");
    EXPECT_EQ(label.TitleLabel->Tint.A, 0);
}

}  // namespace
}  // namespace vaylorn
