#include "engine/base/Random.h"
#include "rules/challenges/DiceRoller.h"

namespace vaylorn {
namespace {

TEST(DiceRollerTest, RollsFromOneToTheNumberOfSides) {
    GameRandom::Shared().Seed(1);
    std::map<int, int> results;
    for (int i = 0; i < 300; ++i) ++results[DiceRoller::Instance().Roll(3)];
    EXPECT_EQ(results.size(), 3u);
    EXPECT_TRUE(results.contains(1) && results.contains(3));
    EXPECT_EQ(DiceRoller::Instance().Roll(0), 1);
    EXPECT_THROW(DiceRoller::Instance().Roll(-1), InvalidArgument);
}

TEST(DiceRollerTest, GivesAForcedResultWhateverTheSides) {
    DiceRoller dice;
    dice.SetDice([](int32_t sides) { return sides - 1; });
    EXPECT_EQ(dice.Roll(20), 19);
    EXPECT_EQ(dice.SetForcedResult(7).Roll(6), 7);
    EXPECT_EQ(dice.ClearForcedResult().Roll(20), 19);
}

}  // namespace
}  // namespace vaylorn
