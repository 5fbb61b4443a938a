#include "engine/time/FrameLoop.h"
#include "engine/time/Timers.h"
#include "engine/time/Tween.h"

namespace vaylorn {
namespace {

using testing::ElementsAre;

struct Owner : Tracked {};

class TimeTest : public testing::Test {
protected:
    ~TimeTest() override {
        ResetTimers();
        Time::Reset();
    }
    static void RunFrames(int count, float delta = 0.1f) {
        for (int i = 0; i < count; ++i) FrameLoop::Get().RunFrame(delta);
    }
    Owner owner;
};

TEST_F(TimeTest, RunsFixedStepsForTheGameTimeThatPassed) {
    int steps = 0;
    const Subscription subscription = FrameLoop::Get().During(FramePhase::FixedUpdate).Subscribe([&] {
        ++steps;
        EXPECT_EQ(Time::Delta(), Time::FixedDelta());
    });
    RunFrames(60, 1.0f / 60);
    EXPECT_EQ(steps, 50);
    Time::SetScale(0);
    RunFrames(10);
    EXPECT_EQ(steps, 50);
    EXPECT_EQ(Time::Delta(), 0);
}

TEST_F(TimeTest, TimersFollowTheirClock) {
    std::vector<std::string> heard;
    const auto note = [&](std::string text) { return [&heard, text] { heard.push_back(text); }; };
    After(0.25).Subscribe(owner, note("game"), note("end"));
    After(0.25, ClockKind::Real).Subscribe(owner, note("real"));
    AfterFrames(2).Subscribe(owner, note("frame"));
    Time::SetScale(0);
    RunFrames(3);
    EXPECT_THAT(heard, ElementsAre("frame", "real"));
    Time::SetScale(1);
    RunFrames(3);
    EXPECT_THAT(heard, ElementsAre("frame", "real", "game", "end"));
}

TEST_F(TimeTest, RepeatsWithoutLosingTimeUntilItsOwnerGoes) {
    int calls = 0;
    auto brief = std::make_unique<Owner>();
    Every(0.05, 0.05).Subscribe(*brief, [&] { ++calls; });
    RunFrames(5, 0.125f);
    EXPECT_EQ(calls, 12);
    brief.reset();
    RunFrames(5);
    EXPECT_EQ(calls, 12);
}

TEST_F(TimeTest, GroupsValuesBySpansOfTime) {
    Subject<int> subject;
    std::vector<std::vector<int>> groups;
    BufferByTime(subject.AsStream(), 1, ClockKind::Real).Subscribe(owner, [&](const std::vector<int>& group) {
        groups.push_back(group);
    });
    subject.Send(1);
    subject.Send(2);
    RunFrames(25);
    subject.Send(3);
    RunFrames(10);
    EXPECT_THAT(groups, ElementsAre(ElementsAre(1, 2), ElementsAre(3)));
}

TEST_F(TimeTest, TweensPlayTheirPartsInTurn) {
    float x = 0;
    float y = 10;
    const auto tweenOf = [](float& value, float target, float seconds) {
        return Tween::To<float>([&] { return value; }, [&](float v) { value = v; }, target, seconds,
                                Easing::Linear);
    };
    Tween::Handle run =
        Tween::Wait(0.5f).Append(tweenOf(x, 1, 1)).Join(tweenOf(y, 20, 0.5f)).Play(owner, ClockKind::Game);
    RunFrames(10);
    EXPECT_NEAR(x, 0.5f, 1e-4f);
    EXPECT_NEAR(y, 20, 1e-4f);
    EXPECT_NEAR(run.Progress(), 2.0f / 3, 1e-4f);
    run.Complete();
    EXPECT_EQ(x, 1);
    EXPECT_FALSE(run.IsPlaying());

    tweenOf(x, 5, 0).Play(owner);
    EXPECT_EQ(x, 5);
    Tween::Handle killed = tweenOf(x, 6, 1).Play(owner);
    RunFrames(5);
    killed.Kill();
    RunFrames(10);
    EXPECT_NEAR(x, 5.5f, 1e-4f);
}

TEST_F(TimeTest, EasingsStartAtZeroAndEndAtOne) {
    for (int i = 0; i <= static_cast<int>(Easing::InOutBounce); ++i) {
        const auto easing = static_cast<Easing>(i);
        EXPECT_NEAR(Ease(easing, 0), 0, 1e-3f) << i;
        EXPECT_NEAR(Ease(easing, 1), 1, 1e-3f) << i;
    }
    EXPECT_NEAR(Ease(Easing::OutQuad, 0.5f), 0.75f, 1e-6f);
}

}  // namespace
}  // namespace vaylorn
