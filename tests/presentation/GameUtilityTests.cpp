#include "engine/objects/World.h"
#include "presentation/GameUtilities.h"
#include "support/Content.h"
#include "support/EngineTest.h"

namespace vaylorn {
namespace {

using testing::ElementsAre;

TEST(GameUtilityTest, TheCalendarBeginsInMarch) {
    EXPECT_EQ(GameUtilities::FormatGameDate(0, true), "14th of March 1905");
    EXPECT_EQ(GameUtilities::FormatGameDate(18, true), "1st of April 1905");
    EXPECT_EQ(GameUtilities::FormatGameDate(358, false), "7th of March");
    EXPECT_EQ(GameUtilities::FormatGameDateWith("rain", 8), "On the 22nd of March: rain");
    EXPECT_FLOAT_EQ(GameUtilities::TruncateToDecimals(-2.789f, 2), -2.78f);
    EXPECT_FLOAT_EQ(GameUtilities::TruncateToDecimals(1234.5f, -2), 1200);
}

TEST(GameUtilityTest, MessagesFitTheCharacter) {
    const auto say = [](const char* line, int32_t nerve, bool isPreferred) {
        MessageEntry entry;
        entry.Requirements.emplace_back(7, nerve, std::nullopt);
        entry.Variants.emplace_back();
        entry.Variants[0].Lines = {line};
        entry.IsPreferred = isPreferred;
        return entry;
    };
    const std::vector<MessageEntry> table = {say("dark", 0, false), say("calm", 3, true),
                                             say("bold", 9, true)};
    GameRandom random(1);
    const auto nerve = MakeQuality(7, "Nerve");
    Character ida;
    Hold(ida, nerve, 5);
    EXPECT_THAT(GameUtilities::PickEntryByKey(table, random, ida).Lines, ElementsAre("calm"));
    EXPECT_TRUE(GameUtilities::PickEntry(table, random, ida, *MakeQuality(8)).Lines.empty());
    EXPECT_FALSE(GameUtilities::PickEntry(table, random, ida, *nerve).Lines.empty());
}

}  // namespace
}  // namespace vaylorn
