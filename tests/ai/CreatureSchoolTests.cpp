#include "ai/creatures/CreatureSchool.h"
#include "engine/base/Random.h"
#include "presentation/SoundTest.h"
#include "support/StubVessel.h"

namespace vaylorn {
namespace {

class SpriteAnimationTest : public SampleGameTest {
protected:
    SpriteAnimationTest() {
        Time::Reset();
        GameRandom::Shared().Seed(1);
        Given.BindInstance(Vessel).As<IVesselProvider>();
        Given.BindInstance(State);
        World::Get().SetServices(&Given);
    }
    ~SpriteAnimationTest() override {
        World::Get().SetServices(nullptr);
        StopAllRoutines();
        Time::Reset();
    }

    static void RunFrames(int count, float delta = 0.016f) {
        for (int i = 0; i < count; ++i) FrameLoop::Get().RunFrame(delta);
    }
    static SpriteFrameAnimation& MakeSprite(size_t frames) {
        GameObject& object = World::Get().Create("Sprite");
        object.SetActive(false);
        object.Add<SpriteRenderer>();
        SpriteFrameAnimation& animation = object.Add<SpriteFrameAnimation>();
        for (size_t i = 0; i < frames; ++i) {
            animation.Frames.push_back(
                Assets::Add("frame" + std::to_string(i), std::make_unique<Sprite>()).As<Sprite>());
        }
        return animation;
    }
    static ptrdiff_t ShownFrame(const SpriteFrameAnimation& animation) {
        const auto shown = std::find(animation.Frames.begin(), animation.Frames.end(),
                                     animation.Get<SpriteRenderer>()->Sprite);
        return shown - animation.Frames.begin();
    }

    StubVessel Vessel;
    IGameState& State = Services.Resolve<IGameState>();
    /// What the components get.
    Container Given;
};

TEST_F(SpriteAnimationTest, SpritesStepWhenTheirTimeHasCome) {
    SpriteFrameAnimation& sprite = MakeSprite(3);
    sprite.Object().SetActive(true);
    RunFrames(10);
    EXPECT_EQ(ShownFrame(sprite), 3) << "nobody has resumed it";
    EXPECT_TRUE(sprite.SetPaused(false));
    RunFrames(2);
    EXPECT_EQ(ShownFrame(sprite), 3);
    RunFrames(1);
    EXPECT_EQ(ShownFrame(sprite), 1);
    sprite.SetPaused(true);
    RunFrames(10);
    sprite.SetPaused(false);
    RunFrames(1);
    EXPECT_EQ(ShownFrame(sprite), 1) << "32 of 40 milliseconds were left";
    RunFrames(1, 0.12f);
    EXPECT_EQ(ShownFrame(sprite), 1) << "a whole round in one frame";
}

TEST_F(SpriteAnimationTest, FreeSlotsAreUsedFromTheLowest) {
    FrameAnimationManager& manager = FrameAnimationManager::Instance();
    const FrameAnimationManager::Record record;
    for (int32_t i = 0; i < 7; ++i) EXPECT_EQ(manager.Register(record), i);
    for (const int32_t slot : {5, 3, -1, 99}) manager.Unregister(slot);
    for (const int32_t slot : {3, 5, 7}) EXPECT_EQ(manager.Register(record), slot);
}

TEST_F(SpriteAnimationTest, TheRateStaysTheSameHoweverOftenASpriteAppears) {
    SpriteFrameAnimation& sprite = MakeSprite(100);
    sprite.PhysicsRateScaled = true;
    GameObject& starter = World::Get().Create("Starter");
    starter.Add<FrameAnimationStarter>().Animations = {sprite, nullptr};
    for (int i = 0; i < 12; ++i) {
        sprite.Object().SetActive(false);
        sprite.Object().SetActive(true);
    }
    RunFrames(1, 0);
    RunFrames(1, 0.2f);
    EXPECT_EQ(ShownFrame(sprite), 10) << "50 a second";
}

class CreatureSchoolTest : public SpriteAnimationTest {
protected:
    struct Agent final : Component, IAgent {
        bool IsFar = false;
        bool IsAsleep() const override { return IsFar; }
        float CurrentHealth() const override { return 1; }
        const AiMeasureContext* GetLastContext() const override { return nullptr; }
        void FireWhileCharging(const Ref<GameObject>&) override {}
    };

    CreatureSchoolTest() {
        SpriteFrameAnimation& animation = MakeSprite(4);
        SchoolCreature& creature = animation.Object().Add<SchoolCreature>();
        creature.MaxSpeed = 400;
        creature.TurnRate = 10;
        School.Template = animation.Object();
        School.Template->SetActive(true);
        School.Centre = World::Get().Create("Centre").GetTransform();
        School.Centre->Position = {500, 0};
        School.Radius = 50;
        School.Count = 20;
    }
    static std::vector<Vec2F> Places() {
        std::vector<Vec2F> places;
        for (const auto& creature : World::Get().FindAll<SchoolCreature>())
            places.push_back(creature->GetTransform().WorldPosition().XY());
        return places;
    }

    Agent& Owner = World::Get().Create("Whale").Add<Agent>();
    CreatureSchool& School = Owner.Object().Add<CreatureSchool>();
};

TEST_F(CreatureSchoolTest, CreaturesMillAroundTheirCentre) {
    RunFrames(2);
    EXPECT_EQ(Places().size(), 20u) << "the one that they are copies of is gone";
    const std::vector<Vec2F> before = Places();
    RunFrames(200);
    EXPECT_NE(Places(), before);
    for (const Vec2F place : Places()) EXPECT_LT(Distance(place, {500, 0}), 80);
    const Ref<SpriteFrameAnimation> any = World::Get().FindFirst<SpriteFrameAnimation>();
    EXPECT_LT(ShownFrame(*any), 4) << "their sprites move";
}

TEST_F(CreatureSchoolTest, TheyKeepTheirOwnSizeInAScaledSchool) {
    School.Template->Get<SchoolCreature>()->MinScale = School.Template->Get<SchoolCreature>()->MaxScale = 1;
    Owner.GetTransform().Scale = {5, 5, 1};
    RunFrames(100);
    for (const auto& creature : World::Get().FindAll<SchoolCreature>())
        EXPECT_NEAR(creature->GetTransform().WorldScale().X, 1, 0.25f);
}

TEST_F(CreatureSchoolTest, TheyRestBelowAScreenAndFarFromThePlayer) {
    RunFrames(50);
    for (const bool isFar : {true, false}) {
        Owner.IsFar = isFar;
        State.IsScreenOpen.Set(!isFar);
        const std::vector<Vec2F> before = Places();
        RunFrames(50);
        EXPECT_EQ(Places(), before);
    }
}

TEST_F(CreatureSchoolTest, TheirSpritesMoveAgainWhenTheSchoolComesBack) {
    RunFrames(2);
    School.Object().SetActive(false);
    School.Object().SetActive(true);
    const Ref<SpriteFrameAnimation> any = World::Get().FindFirst<SpriteFrameAnimation>();
    RunFrames(2);
    const auto shown = ShownFrame(*any);
    RunFrames(1, 0.05f);
    EXPECT_NE(ShownFrame(*any), shown);
}

TEST_F(CreatureSchoolTest, TheyScatterAndTurnIntoSomethingElse) {
    RunFrames(50);
    School.ScatterAll();
    RunFrames(60);
    const std::vector<Vec2F> places = Places();
    EXPECT_TRUE(std::any_of(places.begin(), places.end(), [](Vec2F place) {
        return Distance(place, {500, 0}) > 80;
    }));
    School.ReplacementTemplate = World::Get().Create("Bone");
    School.ReplaceAll();
    RunFrames(30);
    EXPECT_TRUE(Places().empty());
    EXPECT_EQ(School.GetTransform().ChildCount(), 21u) << "the bones, and what held the creatures";
}

}  // namespace
}  // namespace vaylorn
