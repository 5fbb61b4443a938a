#include "engine/render/ParticleSystem.h"
#include "support/EngineTest.h"

namespace vaylorn {
namespace {

class ParticleTest : public EngineTest {
protected:
    ParticleTest() : Smoke(World::Get().Create("smoke").Add<ParticleSystem>()) {}
    ParticleSystem& Smoke;
};

TEST_F(ParticleTest, LivesItsTimeAndIsStoppedWhenTheLastIsGone) {
    Smoke.Rate = 20;
    Smoke.Lifetime = {0.5f, 0.5f};
    RunFrames(4, 0.25f);
    EXPECT_EQ(Smoke.LiveCount(), 10u);
    Smoke.RateMultiplier = 0.5f;
    RunFrames(4, 0.25f);
    EXPECT_EQ(Smoke.LiveCount(), 5u);
    Smoke.Stop();
    EXPECT_FALSE(Smoke.IsEmitting());
    EXPECT_FALSE(Smoke.IsStopped());
    RunFrames(2, 0.25f);
    EXPECT_TRUE(Smoke.IsStopped());
}

TEST_F(ParticleTest, EndsByItselfUnlessItLoops) {
    Smoke.Loops = false;
    Smoke.Duration = 0.5f;
    Smoke.Rate = 0;
    Smoke.Burst = 7;
    Smoke.Stop();
    Smoke.Play();
    RunFrames(1, 0.25f);
    EXPECT_EQ(Smoke.LiveCount(), 7u);
    RunFrames(1, 0.25f);
    EXPECT_FALSE(Smoke.IsEmitting());
    Smoke.Clear();
    EXPECT_TRUE(Smoke.IsStopped());
}

TEST_F(ParticleTest, FollowsTheClockItIsGiven) {
    Smoke.Rate = 10;
    auto& child = World::Get().Create("child", Smoke.GetTransform()).Add<ParticleSystem>();
    child.Rate = 10;
    child.RunsOnRealTime = true;
    Time::SetScale(0);
    RunFrames(2, 0.25f);
    EXPECT_EQ(Smoke.LiveCount(), 0u);
    EXPECT_EQ(child.LiveCount(), 5u);
    Smoke.Stop();
    EXPECT_FALSE(child.IsEmitting());
    Smoke.Play(false);
    EXPECT_FALSE(child.IsEmitting());
    Smoke.Simulate(0.5f);
    EXPECT_EQ(Smoke.LiveCount(), 5u);
    Time::SetScale(1);
    RunFrames(1, 0.25f);
    EXPECT_EQ(Smoke.LiveCount(), 5u);
}

TEST_F(ParticleTest, ShowsTheFramesOfItsSheetInTurn) {
    Smoke.Columns = 4;
    Smoke.Rows = 2;
    Particle particle;
    particle.Lifetime = 1;
    const struct {
        float Age;
        int32_t Row;
        RectF Area;
    } cases[] = {{0.3f, -1, {0.5f, 0, 0.25f, 0.5f}},
                 {0.8f, -1, {0.5f, 0.5f, 0.25f, 0.5f}},
                 {0.5f, 1, {0.5f, 0.5f, 0.25f, 0.5f}}};
    for (const auto& [age, row, area] : cases) {
        particle.Age = age;
        Smoke.Row = row;
        EXPECT_EQ(Smoke.TextureAreaOf(particle), area) << age;
    }
}

}  // namespace
}  // namespace vaylorn
