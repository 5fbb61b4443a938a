#include "engine/animation/Animator.h"

#include "engine/animation/Timeline.h"
#include "engine/base/Json.h"
#include "support/EngineTest.h"

namespace vaylorn {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

/// Takes animation events and has fields to animate.
class Actor : public Component {
public:
    FIELDS_HERE(Component, Alpha, Count, Tint, Picture)
    CALLS(Component, Note, Hide, Vanish, PlayLast, Fail)

    float Alpha = 0;
    int32_t Count = 0;
    Colour Tint;
    Ref<Sprite> Picture;
    std::vector<std::string> Heard;
    /// Kept in step with a field.
    float HalfAlpha = 0;

    void OnFieldsAnimated() override { HalfAlpha = Alpha / 2; }
    void Note(const std::string& text) { Heard.push_back(text + " " + ToText(Alpha, 2)); }
    void Hide() { Object().SetActive(false); }
    void Vanish() { World::Get().Destroy(Object()); }
    void PlayLast() { Get<Animator>()->Play("Last"); }
    void Fail() { throw GameError("no more"); }
};

class AnimatorTest : public EngineTest {
protected:
    AnimatorTest() {
        RegisterTextures();
        RegisterAnimationTypes();
    }

    /// An animator with a graph of these layers.
    Animator& Make(const std::string& layers, const std::string& parameters = "") {
        const std::string name = "Graph" + std::to_string(++_graphs);
        WriteAsset(name + ".json",
                   R"({"type": "AnimationGraph", )" + parameters + R"("Layers": [)" + layers + "]}");
        GameObject& object = World::Get().Create("Actor");
        object.SetActive(false);
        object.Add<Actor>();
        Animator& animator = object.Add<Animator>();
        animator.Graph = Assets::Load<AnimationGraph>(name);
        object.SetActive(true);
        return animator;
    }
    static std::vector<std::string> Heard(const Component& component) {
        return std::exchange(component.Get<Actor>()->Heard, {});
    }

private:
    int _graphs = 0;
};

TEST_F(AnimatorTest, RaisesTheSameEventsHoweverLongTheFramesAre) {
    const struct {
        float Frame;
        float Scale;
    } cases[] = {{0.01f, 1}, {1.0f / 60, 1}, {0.1f, 1}, {0.3f, 1}, {0.3f, 4}, {0.3f, 100}};
    for (const auto& [frame, scale] : cases) {
        SCOPED_TRACE(frame * scale);
        Time::SetScale(scale);
        // Three rounds of a loop, a state that takes no time, and one at double speed: one second in all.
        Animator& animator = Make(R"({"States": {
            "Round": {"Length": 0.25, "Loops": true, "Curves": {"Actor.Alpha": [[0, 0, 1, 1], [1, 1, 1, 1]]},
                      "Events": [{"At": 0.25, "Method": "Note", "Text": "end"},
                                 {"At": 0, "Method": "Note", "Text": "start"},
                                 {"At": 0.1, "Method": "Note", "Text": "middle"}],
                      "Transitions": [{"To": "Gate", "After": 3}]},
            "Gate": {"Events": [{"At": 9, "Method": "Note", "Text": "gate"}], "Transitions": [{"To": "Last"}]},
            "Last": {"Length": 0.5, "Speed": 2, "Events": [{"At": 0.5, "Method": "Note", "Text": "last"}]}}})");
        const int frames = static_cast<int>(std::ceil(1 / (frame * scale)));
        RunFrames(frames, frame);
        EXPECT_THAT(Heard(animator), ElementsAre("start 0.00", "middle 0.10", "end 0.25", "start 0.00",
                                                 "middle 0.10", "end 0.25", "start 0.00", "middle 0.10",
                                                 "end 0.25", "gate 0.25", "last 0.25"));
        RunFrames(frames, frame);
        EXPECT_THAT(Heard(animator), IsEmpty());
    }
}

TEST_F(AnimatorTest, AnEventMaySwitchOffDestroyChangeTheStateOrFail) {
    const struct {
        const char* Method;
        std::vector<std::string> Heard;
        bool IsAlive;
    } cases[] = {
        {"Hide", {"first 0.00"}, true},
        {"Vanish", {"first 0.00"}, false},
        {"PlayLast", {"first 0.00", "last 0.00"}, true},
        {"Fail", {"first 0.00", "second 0.00"}, true},
        {"Unknown", {"first 0.00", "second 0.00"}, true},
    };
    for (const auto& [method, heard, isAlive] : cases) {
        SCOPED_TRACE(method);
        const LogCapture log;
        const Ref<Animator> animator = Make(
            R"({"States": {"First": {"Length": 1, "Events": [{"At": 0.05, "Method": "Note", "Text": "first"},
                {"At": 0.1, "Method": ")" +
            std::string(method) + R"("}, {"At": 0.11, "Method": "Note", "Text": "second"}]},
                "Last": {"Events": [{"Method": "Note", "Text": "last"}]}}})");
        const Ref<Actor> actor = animator->Get<Actor>();
        RunFrames(1, 0.01f);
        const std::vector<std::string>& told = actor->Heard;
        RunFrames(1, 0.3f);
        EXPECT_EQ(bool(animator), isAlive);
        if (!isAlive) continue;
        RunFrames(3);
        EXPECT_EQ(told, heard);
        const bool isFault = method == std::string("Fail") || method == std::string("Unknown");
        EXPECT_EQ(log.Lines.size(), isFault ? 1u : 0u);
    }
}

TEST_F(AnimatorTest, ParametersLeadFromStateToState) {
    Animator& animator = Make(R"({"States": {
        "Idle": {"Transitions": [{"To": "Open", "When": ["Open", "Level > 2"]}, {"To": "Low", "When": ["Level < -1"]}]},
        "Open": {"Length": 1, "Transitions": [{"To": "Idle", "When": ["!Open"], "After": 1}]},
        "Low": {"Transitions": [{"To": "Idle", "When": ["Level = 0"]}]},
        "Hit": {"Length": 0.5, "Transitions": [{"To": "Idle"}]}},
        "FromAny": [{"To": "Hit", "When": ["Hit", "Level != 7"]}]})",
                              R"("Parameters": {"Open": 0, "Level": 2}, "Triggers": ["Hit"], )");
    Animator& other = World::Get().Instantiate<Animator>(animator);
    EXPECT_EQ(animator.GetInteger("Level"), 2);
    const auto step = [&](const auto& set, int frames = 1) {
        set();
        RunFrames(frames);
        return std::string(animator.CurrentState());
    };
    const auto nothing = [] {};
    EXPECT_EQ(step([&] { animator.SetBool("Open", true); }), "Idle");
    EXPECT_EQ(step([&] { animator.SetFloat("Level", 2.5f); }), "Open");
    EXPECT_EQ(step([&] { animator.SetBool("Open", false); }, 9), "Open");
    EXPECT_EQ(step(nothing), "Idle");
    EXPECT_EQ(step([&] { animator.SetInteger("Level", -2); }), "Low");
    // A trigger waits for its way to open, and is then used up.
    animator.SetInteger("Level", 7);
    EXPECT_EQ(step([&] { animator.SetTrigger("Hit"); }, 3), "Low");
    EXPECT_EQ(step([&] { animator.SetInteger("Level", 1); }), "Hit");
    EXPECT_EQ(step([&] { animator.SetTrigger("Hit"); }, 3), "Hit");
    EXPECT_EQ(step(nothing, 2), "Hit") << "it began anew with the second trigger";
    EXPECT_EQ(step(nothing), "Idle");
    EXPECT_EQ(step([&] { animator.SetTrigger("Hit"), animator.ResetTrigger("Hit"); }), "Idle");
    EXPECT_EQ(other.CurrentState(), "Idle");
    EXPECT_EQ(other.GetInteger("Level"), 2);
}

TEST_F(AnimatorTest, CurvesAndSpritesWriteFieldsOfTheObjectAndBelowIt) {
    const LogCapture log;
    for (const char* name : {"Left", "Right"}) Assets::Add(name, std::make_unique<Sprite>());
    Animator& animator = Make(R"({"States": {"Move": {"Length": 1, "Curves": {
            "Transform.Position.Y": [[0, 0], [1, 10]], "Row/Actor.Tint.A": [[0, 1, 0, -1], [1, 0, -1, 0]],
            "Actor.Count": [[0, 0, 0, 4], [1, 4, 4, 0]], "Row/active": [[0.6, 1], [0.8, 0]], "Row/Actor.Nothing": []},
            "Sprites": {"Actor.Picture": ["Left", "Right", "Missing"]}},
         "Lean": {"PositionParameter": "Turn", "Curves": {"Actor.Alpha": [[-1, 5, 0, 1], [1, 7, 1, 0]]}}}})",
                              R"("Parameters": {"Turn": 0}, )");
    Actor& own = *animator.Get<Actor>();
    GameObject& row = World::Get().Create("Row", animator.GetTransform());
    Actor& below = row.Add<Actor>();
    RunFrames(1);
    EXPECT_EQ(own.Picture->Path(), "Left");
    RunFrames(4);
    EXPECT_FLOAT_EQ(animator.GetTransform().Position.Y, 5);
    EXPECT_NEAR(below.Tint.A, 0.5f, 1e-5f);
    EXPECT_EQ(own.Count, 2);
    EXPECT_EQ(own.Picture->Path(), "Right");
    EXPECT_TRUE(row.IsActive());
    RunFrames(10);
    EXPECT_FALSE(row.IsActive());
    EXPECT_FLOAT_EQ(animator.GetTransform().Position.Y, 10);
    EXPECT_TRUE(own.Picture && own.Picture->Path() != "Right") << "a stand-in for the missing one";
    EXPECT_THAT(log.Text(), HasSubstr("there is no asset \"Missing\""));
    EXPECT_THAT(log.Text(), HasSubstr("has no \"Row/Actor.Nothing\""));
    EXPECT_EQ(log.Lines.size(), 2u);
    own.Count = 9;
    animator.SetFloat("Turn", 0.5f);
    animator.Play("Lean");
    RunFrames(1);
    EXPECT_FLOAT_EQ(own.Alpha, 6.5f);
    EXPECT_FLOAT_EQ(own.HalfAlpha, 3.25f);
    EXPECT_EQ(own.Count, 9) << "a state that ended leaves its fields to others";
}

TEST_F(AnimatorTest, PlaysAStateFromATimeOnItsLayer) {
    const std::string note = R"("Events": [{"At": 0.2, "Method": "Note"}, {"At": 0.9, "Method": "Note"}])";
    Animator& animator =
        Make(R"({"States": {"Idle": {}}}, {"States": {"None": {}, "Idle": {}, "Show": {"Length": 1, )" +
             note + "}}}");
    animator.Play("Show");
    EXPECT_EQ(animator.CurrentState(1), "Show");
    animator.Speed = 0.5f;
    EXPECT_EQ(animator.CurrentLength(1), 2);
    animator.Speed = 1;
    RunFrames(5);
    animator.Play("Show");
    RunFrames(5);
    EXPECT_EQ(Heard(animator).size(), 2u) << "it went on";
    animator.Play("Show", 1, 0.7f);
    RunFrames(1);
    animator.StopPlayback();
    RunFrames(5);
    EXPECT_EQ(Heard(animator).size(), 0u);
    animator.Play("Show");
    RunFrames(1);
    EXPECT_EQ(Heard(animator).size(), 1u) << "only what lies behind the start";

    const LogCapture log;
    for (int i = 0; i < 3; ++i) {
        animator.Play("Nowhere");
        animator.Play("Show", 0);
        animator.SetTrigger("Nothing");
        EXPECT_EQ(animator.GetFloat("Nothing"), 0);
    }
    EXPECT_EQ(log.Lines.size(), 3u);
    EXPECT_EQ(log.Lines[0].Kind, LogKind::Warning);
    EXPECT_EQ(animator.CurrentState(1), "Show");
    EXPECT_EQ(animator.Graph->Clips().at(0).Name, "Show");
}

TEST_F(AnimatorTest, BeginsAnewWhenItIsEnabledAgain) {
    Animator& animator = Make(
        R"({"States": {"Show": {"Length": 0.3, "Events": [{"At": 0.3, "Method": "Note"}], "Transitions": [{"To": "Done"}]},
            "Done": {}, "Other": {}}})",
        R"("Parameters": {"Level": 1}, )");
    RunFrames(3);
    EXPECT_EQ(animator.CurrentState(), "Done");
    animator.SetInteger("Level", 5);
    animator.Object().SetActive(false);
    animator.Object().SetActive(true);
    EXPECT_EQ(animator.CurrentState(), "Show");
    EXPECT_EQ(animator.GetInteger("Level"), 1);
    RunFrames(3);
    EXPECT_EQ(Heard(animator).size(), 2u);
    // What an inactive one is told counts when it wakes.
    animator.Object().SetActive(false);
    animator.SetInteger("Level", 3);
    animator.Play("Other");
    RunFrames(2);
    animator.Object().SetActive(true);
    RunFrames(1);
    EXPECT_EQ(animator.CurrentState(), "Other");
    EXPECT_EQ(animator.GetInteger("Level"), 3);
}

TEST_F(AnimatorTest, EndlessCirclesEndWithTheFrame) {
    Animator& animator =
        Make(R"({"States": {"A": {"Transitions": [{"To": "B"}]}, "B": {"Transitions": [{"To": "A"}]}}})");
    const LogCapture log;
    RunFrames(3);
    EXPECT_THAT(log.Text(), HasSubstr("goes in circles"));
    EXPECT_TRUE(animator.IsAlive());
}

TEST_F(AnimatorTest, NamesTheFaultOfAGraph) {
    const std::pair<const char*, const char*> cases[] = {
        {R"({})", "a layer has no states"},
        {R"({"States": {"A": {"Transitions": [{"To": "B"}]}}})",
         "A: a transition leads to \"B\", which is no state"},
        {R"({"States": {"A": {"Transitions": [{"To": "A", "When": ["Go"]}]}}})",
         "A: there is no parameter \"Go\""},
        {R"({"States": {"A": {}}, "FromAny": [{"To": "A", "When": ["Level ~ 2"]}]})",
         "\"Level ~ 2\" is no condition"},
    };
    for (const auto& [layer, error] : cases) {
        const LogCapture log;
        try {
            Make(layer, R"("Parameters": {"Level": 0}, )");
            ADD_FAILURE() << layer;
        } catch (const DataError& caught) {
            EXPECT_THAT(caught.what(), HasSubstr(error));
        }
    }
}

class TimelineTest : public AnimatorTest {
protected:
    Timeline& timeline = World::Get().Create("Intro").Add<Timeline>();
    int ends = 0;
    Subscription counting = timeline.Ended().Subscribe([this] { ++ends; });
};

TEST_F(TimelineTest, PlaysOnceAndTellsItsEnd) {
    timeline.Object().Add<Actor>();
    Json::Read(R"({"Length": 0.5, "Events": [{"At": 0.5, "Method": "Note"}]})", timeline.Clip);
    timeline.Clock = ClockKind::Real;
    Time::SetScale(0);
    timeline.Play();
    RunFrames(4);
    EXPECT_TRUE(timeline.IsPlaying());
    RunFrames(1);
    EXPECT_FALSE(timeline.IsPlaying());
    EXPECT_EQ(Heard(timeline).size(), 1u);
    timeline.Play();
    RunFrames(2);
    timeline.Stop();
    RunFrames(9);
    EXPECT_EQ(ends, 1);
}

TEST_F(TimelineTest, OneWithNothingToPlayEndsInTheNextFrame) {
    timeline.PlaysOnEnable = true;
    timeline.SetEnabled(false);
    timeline.SetEnabled(true);
    EXPECT_TRUE(timeline.IsPlaying());
    RunFrames(1);
    EXPECT_FALSE(timeline.IsPlaying());
    EXPECT_EQ(ends, 1);
}

}  // namespace
}  // namespace vaylorn
