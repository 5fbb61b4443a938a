#include "support/EngineTest.h"

namespace vaylorn {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

std::vector<std::string> events;

struct IAnswer {
    virtual ~IAnswer() = default;
    virtual int Answer() const = 0;
};

class Noter : public Component, public IAnswer {
public:
    FIELDS_HERE(Component, Label, Number, Other, Others, Numbers)
    std::string Label;
    int32_t Number = 0;
    Ref<Noter> Other;
    std::vector<Ref<Noter>> Others;
    List<int32_t> Numbers;
    std::function<void()> OnUpdate;

    int Answer() const override { return Number; }
    void Awake() override { Note("awake"); }
    void OnEnable() override { Note("enable"); }
    void Start() override { Note("start"); }
    void Update() override {
        Note("update");
        if (OnUpdate) OnUpdate();
    }
    void OnDisable() override { Note("disable"); }
    void OnDestroy() override { Note("destroy"); }

private:
    void Note(const std::string& what) { events.push_back(Object().Name + " " + what); }
};

class Late : public Component {
public:
    static constexpr int UpdateOrder = 10;
    void Update() override { events.push_back("late"); }
};

class Sleeper : public Component {
public:
    FIELDS_HERE(Component)
    Service<IAnswer> Answer{this};
    void Awake() override { events.push_back("awake, answer " + std::to_string(Answer->Answer())); }
};

Routine Count(int& counter, int steps) {
    struct Guard {
        ~Guard() { events.push_back("unwound"); }
    } guard;
    for (int i = 0; i < steps; ++i) {
        ++counter;
        co_yield NextFrame();
    }
}

Routine CountTwice(int& counter) {
    co_yield Count(counter, 2);
    co_yield Seconds{0.25};
    counter += 10;
    co_yield Until{[&counter] { return counter > 100; }};
    throw GameError("the end");
}

class ObjectTest : public EngineTest {
protected:
    ObjectTest() { events.clear(); }
    static std::vector<std::string> Events() { return std::exchange(events, {}); }
    World& world = World::Get();
};

TEST_F(ObjectTest, CallsBackInTheOrderOfALife) {
    GameObject& object = world.Create("a");
    object.Add<Late>();
    object.Add<Noter>();
    EXPECT_THAT(Events(), ElementsAre("a awake", "a enable"));
    RunFrames();
    EXPECT_THAT(Events(), ElementsAre("a start", "a update", "late"));
    object.SetActive(false);
    RunFrames();
    object.SetActive(true);
    object.SetActive(true);
    RunFrames();
    EXPECT_THAT(Events(), ElementsAre("a disable", "a enable", "a update", "late"));
    const Ref<Noter> noter = object.Get<Noter>();
    world.Destroy(object);
    EXPECT_FALSE(noter);
    EXPECT_EQ(noter->Number, 0);
    RunFrames();
    EXPECT_THAT(Events(), ElementsAre("a disable", "a destroy"));
    EXPECT_THROW(noter->Number, NullReference);
}

TEST_F(ObjectTest, AnInactiveTreeWakesWhenItIsFirstActivated) {
    GameObject& parent = world.Create("parent");
    parent.SetActive(false);
    GameObject& child = world.Create("child", parent.GetTransform());
    child.Add<Noter>();
    parent.Add<Noter>();
    RunFrames();
    EXPECT_THAT(Events(), IsEmpty());
    parent.SetActive(true);
    EXPECT_THAT(Events(), ElementsAre("parent awake", "child awake", "parent enable", "child enable"));
}

TEST_F(ObjectTest, AnUpdateCanDestroyItsObjectAndMakeOthers) {
    GameObject& object = world.Create("a");
    Noter& noter = object.Add<Noter>();
    noter.OnUpdate = [&] {
        world.Create("b").Add<Noter>();
        world.Destroy(object);
        noter.Number = 5;
        throw GameError("after its end");
    };
    const LogCapture log;
    RunFrames();
    EXPECT_THAT(log.Text(), HasSubstr("after its end [a (Noter)]"));
    EXPECT_THAT(Events(), ElementsAre("a awake", "a enable", "a start", "a update", "b awake", "b enable",
                                      "a disable", "a destroy"));
    EXPECT_FALSE(world.FindObject("a"));
    EXPECT_TRUE(world.FindObject("b"));
}

TEST_F(ObjectTest, WhatIsAddedToADestroyedObjectEndsWithIt) {
    GameObject& object = world.Create("a");
    Noter& noter = object.Add<Noter>();
    noter.OnUpdate = [&] {
        world.Destroy(object);
        EXPECT_FALSE(Ref<Noter>(object.Add<Noter>()));
    };
    RunFrames(3);
    EXPECT_THAT(Events(),
                ElementsAre("a awake", "a enable", "a start", "a update", "a disable", "a destroy"));
}

TEST_F(ObjectTest, DestroyedChildrenAreLeftOutAtOnce) {
    GameObject& parent = world.Create("parent");
    for (const char* name : {"a", "b", "c"}) world.Create(name, parent.GetTransform());
    Transform& transform = parent.GetTransform();
    world.Destroy(transform.Child(0).Object());
    EXPECT_EQ(transform.ChildCount(), 2u);
    EXPECT_EQ(transform.Child(0).Object().Name, "b");
    transform.Child(1).SetSiblingIndex(0);
    EXPECT_EQ(transform.Child(0).Object().Name, "c");
    for (const Ref<Transform>& child : transform.Children()) world.Destroy(child->Object());
    world.Destroy(parent);
    RunFrames();
    EXPECT_THAT(world.ActiveScene()->Roots(), IsEmpty());
}

TEST_F(ObjectTest, ChildrenFollowTheirParentAndKeepTheirPlaceWhenTheyMove) {
    Transform& parent = world.Create("parent").GetTransform();
    Transform& child = world.Create("child", parent).GetTransform();
    parent.Position = {10, 20, 1};
    parent.Angle = 90;
    parent.Scale = {2, 2, 2};
    child.Position = {3, 0, 1};
    EXPECT_TRUE(Approximately(child.WorldPosition(), Vec3F(10, 26, 3)));
    const Vec3F place = child.WorldPosition();
    child.SetParent(nullptr);
    EXPECT_TRUE(Approximately(child.Position, place));
    EXPECT_FLOAT_EQ(child.Scale.X, 2);
    child.SetParent(parent);
    EXPECT_TRUE(Approximately(child.Position, Vec3F(3, 0, 1)));
    EXPECT_THROW(parent.SetParent(child), InvalidArgument);
}

TEST_F(ObjectTest, CopiesPointInsideThemselvesAndShareNoLists) {
    GameObject& original = world.Create("original");
    GameObject& child = world.Create("child", original.GetTransform());
    GameObject& outside = world.Create("outside");
    Noter& noter = original.Add<Noter>();
    noter.Other = child.Add<Noter>();
    noter.Other->Other = outside.Add<Noter>();
    noter.Numbers = {1, 2};
    Noter& copy = world.Instantiate<Noter>(noter);
    copy.Numbers.Add(3);
    EXPECT_EQ(noter.Numbers.Count(), 2u);
    EXPECT_EQ(&copy.Other->Object(), &copy.GetTransform().Child(0).Object());
    EXPECT_EQ(&copy.Other->Other->Object(), &outside);
    EXPECT_EQ(copy.GetInChildren<IAnswer>()->Answer(), 0);
}

TEST_F(ObjectTest, AnErrorNamesTheFieldThatWasLeftOut) {
    const LogCapture log;
    GameObject& panel = world.Create("panel");
    Noter& noter = world.Create("label", panel.GetTransform()).Add<Noter>();
    Subject<> news;
    news.Subscribe(noter, [&] { noter.Other->Answer(); });
    const Subscription loose = news.Subscribe([&] { noter.Others[1]->Answer(); });
    noter.Others = {noter, world.Create("guest").Add<Noter>()};
    world.Destroy(noter.Others[1]->Object());
    RunFrames();
    news.Send();
    EXPECT_THAT(log.Text(), HasSubstr("use of an empty reference to Noter, the Other of panel/label (Noter) "
                                      "[panel/label (Noter), ObjectTests.cpp:"));
    EXPECT_THAT(log.Text(), HasSubstr("use of a destroyed Noter, the Others of panel/label (Noter) "
                                      "[ObjectTests.cpp:"));
}

TEST_F(ObjectTest, ComponentsHaveTheirServicesBeforeTheyWake) {
    Noter answer;
    answer.Number = 42;
    Container services;
    services.BindInstance<IAnswer>(answer);
    world.SetServices(&services);
    world.Create("a").Add<Sleeper>();
    EXPECT_THAT(Events(), ElementsAre("awake, answer 42"));
}

TEST_F(ObjectTest, RoutinesRunAtOnceAndThenOncePerFrame) {
    int counter = 0;
    RoutineHandle run = world.Create("a").Add<Noter>().StartRoutine(CountTwice(counter));
    EXPECT_EQ(counter, 1);
    RunFrames(2);
    EXPECT_EQ(counter, 2);
    RunFrames(4);
    EXPECT_EQ(counter, 12);
    counter = 200;
    const LogCapture log;
    RunFrames();
    EXPECT_FALSE(run.IsRunning());
    EXPECT_THAT(log.Text(), HasSubstr("the end [a (Noter)]"));
}

/// Ends the one that waits for it, before its own first wait.
Routine StopFirst(std::function<void()> stop) {
    stop();
    co_yield NextFrame();
    events.push_back("too late");
}

Routine WaitForStop(std::function<void()> stop) {
    co_yield NextFrame();
    co_yield StopFirst(std::move(stop));
    events.push_back("too late");
}

TEST_F(ObjectTest, ARoutineEndsWithTheOneThatWaitsForIt) {
    Noter& noter = world.Create("a").Add<Noter>();
    int counter = 0;
    noter.StartRoutine(CountTwice(counter));
    noter.StopRoutines();
    EXPECT_EQ(Events().back(), "unwound");

    const RoutineHandle run = noter.StartRoutine(WaitForStop([&] { noter.StopRoutines(); }));
    RunFrames(3);
    EXPECT_FALSE(run.IsRunning());
    EXPECT_EQ(counter, 1);
    EXPECT_THAT(Events(), testing::Not(testing::Contains("too late")));
}

TEST_F(ObjectTest, RoutinesUnwindWhenTheirObjectIsSwitchedOff) {
    int counter = 0;
    GameObject& object = world.Create("a");
    Noter& noter = object.Add<Noter>();
    noter.StartRoutine(Count(counter, 100));
    noter.SetEnabled(false);
    RunFrames(3);
    EXPECT_EQ(counter, 4);
    Events();
    object.SetActive(false);
    EXPECT_THAT(Events(), ElementsAre("unwound"));
}

TEST_F(ObjectTest, RepeatingCallsRestWhileTheObjectIsInactive) {
    int calls = 0;
    GameObject& object = world.Create("a");
    const Subscription repeat = object.Add<Noter>().Repeat(0.1, 0.1, [&] { ++calls; });
    RunFrames(2, 0.125f);
    object.SetActive(false);
    RunFrames(4, 0.125f);
    EXPECT_EQ(calls, 2);
    object.SetActive(true);
    RunFrames(1, 0.125f);
    EXPECT_EQ(calls, 3);
}

}  // namespace
}  // namespace vaylorn
