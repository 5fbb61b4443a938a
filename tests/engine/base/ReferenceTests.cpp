#include "engine/base/Fields.h"

namespace vaylorn {
namespace {

struct Listener {
    virtual ~Listener() = default;
    virtual int Answer() = 0;
};

struct Thing : Tracked, Listener {
    int Number = 7;
    int Answer() override { return Number; }
    using Tracked::MarkDestroyed;
};

TEST(RefTest, TestsFalseOnceDestroyedButReachesTheMemoryUntilItIsFreed) {
    auto thing = std::make_unique<Thing>();
    const Ref<Thing> ref = *thing;
    const Ref<Listener> listener = ref;
    const Ref<Listener> fromInterface = static_cast<Listener&>(*thing);
    EXPECT_TRUE(listener == ref && fromInterface == ref);
    thing->MarkDestroyed();
    EXPECT_FALSE(ref);
    EXPECT_TRUE(listener == nullptr);
    EXPECT_EQ(listener->Answer(), 7);
    thing.reset();
    EXPECT_THROW(listener->Answer(), NullReference);
}

TEST(RefTest, KeepsItsIdentityAsAMapKey) {
    auto first = std::make_unique<Thing>();
    Thing second;
    std::unordered_map<Ref<Thing>, int> numbers{{*first, 1}, {second, 2}};
    const Ref<Thing> key = *first;
    first.reset();
    EXPECT_EQ(numbers.at(key), 1);
    EXPECT_FALSE(key == Ref<Thing>(second));
}

TEST(ListTest, SharesItsItemsAndTellsAbsentFromEmpty) {
    List<int> absent;
    EXPECT_FALSE(absent);
    EXPECT_THROW(absent.Count(), NullReference);
    const List<int> first{1, 2};
    const List<int> same = first;
    const List<int> copy = first.Copy();
    same.Add(3);
    EXPECT_EQ(first.Count(), 3u);
    EXPECT_EQ(copy.Count(), 2u);
    EXPECT_THROW(copy[2], IndexOutOfRange);
}

}  // namespace
}  // namespace vaylorn
