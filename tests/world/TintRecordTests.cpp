#include "support/EngineTest.h"
#include "world/TintRecords.h"

namespace vaylorn {
namespace {

using TintRecordTest = EngineTest;

TEST_F(TintRecordTest, KeepsTheColourOfTheRendererThatShows) {
    auto& first = World::Get().Create("First").Add<SpriteRenderer>();
    auto& second = World::Get().Create("Second").Add<SpriteRenderer>();
    first.Tint = {1, 0, 0, 1};
    second.Tint = {0, 0.25f, 0.5f, 0.75f};
    EXPECT_EQ(CreatePlainRecordFrom(first, first, second).Tint, first.Tint);
    first.SetEnabled(false);
    EXPECT_EQ(CreatePlainRecordFrom(first, first, second).Tint, second.Tint);
    EXPECT_EQ(CreateTaggedRecord(first, 0, 0.25f, 0.5f, 0.75f).Tint, second.Tint);
}

}  // namespace
}  // namespace vaylorn
