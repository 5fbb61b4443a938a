#include "engine/reactive/ReactiveProperty.h"

namespace vaylorn {
namespace {

using testing::ElementsAre;

struct Owner : Tracked {};

TEST(SubjectTest, DeliversInOrderWhileHandlersSubscribeUnsubscribeAndFail) {
    Log::SetPrinting(false);
    Subject<int> subject;
    std::vector<std::string> heard;
    Subscription second;
    Subscription late;
    const Subscription first = subject.Subscribe([&](int value) {
        heard.push_back("first " + std::to_string(value));
        second.Dispose();
        if (!late) late = subject.Subscribe([&] { heard.push_back("late"); });
        throw GameError("a handler fails");
    });
    second = subject.Subscribe([&] { heard.push_back("second"); });
    const Subscription third = subject.Subscribe([&] { heard.push_back("third"); });
    subject.Send(1);
    EXPECT_THAT(heard, ElementsAre("first 1", "third"));
    subject.Send(2);
    EXPECT_THAT(heard, ElementsAre("first 1", "third", "first 2", "third", "late"));
    Log::SetPrinting(true);
}

TEST(SubjectTest, EndsWithTheOwnerAndSurvivesItsOwnDestruction) {
    auto subject = std::make_unique<Subject<>>();
    auto owner = std::make_unique<Owner>();
    int calls = 0;
    subject->Subscribe(*owner, [&] { ++calls; });
    subject->Send();
    owner.reset();
    subject->Send();
    EXPECT_EQ(calls, 1);
    EXPECT_FALSE(subject->HasListeners());
    const Subscription closing = subject->Subscribe([&] { subject.reset(); });
    subject->Send();
    EXPECT_FALSE(subject);
}

TEST(SubjectTest, TellsLateSubscribersOfItsEnd) {
    Subject<int> subject;
    int ends = 0;
    const Subscription early = subject.Where([](int) { return true; }).Subscribe([] {}, [&] { ++ends; });
    subject.Complete();
    const Subscription late = subject.Subscribe([] {}, [&] { ++ends; });
    EXPECT_EQ(ends, 2);
}

TEST(StreamTest, FiltersAndChangesValues) {
    Subject<int> subject;
    std::vector<int> heard;
    Subscription subscription = subject.Where([](int value) { return value % 2 == 0; })
                                    .Select([](int value) { return value * 10; })
                                    .Subscribe([&](int value) { heard.push_back(value); });
    for (int i = 1; i <= 5; ++i) subject.Send(i);
    EXPECT_THAT(heard, ElementsAre(20, 40));
    subscription.Dispose();
    subject.Send(12);
    EXPECT_FALSE(subject.HasListeners());
}

TEST(ReactivePropertyTest, GivesItsValueAtOnceAndTellsChangesOnly) {
    ReactiveProperty<bool> flag(true);
    std::vector<bool> heard;
    const Subscription subscription = flag.Subscribe([&](bool value) { heard.push_back(value); });
    flag.Set(true);
    flag.Set(false);
    flag.SetAndNotify(false);
    EXPECT_THAT(heard, ElementsAre(true, false, false));
}

TEST(ReactivePropertyTest, EverySubscriberSeesNestedChangesInTheirOrder) {
    ReactiveProperty<int> number(0);
    std::vector<int> second;
    std::vector<int> late;
    Subscription lateSubscription;
    const Subscription first = number.Subscribe([&](int value) {
        if (value == 1) {
            number.Set(2);
            lateSubscription = number.Subscribe([&](int seen) { late.push_back(seen); });
        }
    });
    const Subscription other = number.Subscribe([&](int value) { second.push_back(value); });
    number.Set(1);
    EXPECT_THAT(second, ElementsAre(0, 1, 2));
    EXPECT_THAT(late, ElementsAre(2));
    number.Complete();
    number.Set(3);
    EXPECT_EQ(number.Get(), 3);
    EXPECT_THAT(second, ElementsAre(0, 1, 2));
}

}  // namespace
}  // namespace vaylorn
