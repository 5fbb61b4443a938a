#include "content/entities/EnumerableExtensions.h"
#include "content/entities/Storylet.h"
#include "content/holders/QualityLevelMath.h"
#include "content/results/QualityChange.h"
#include "rules/challenges/DiceRoller.h"
#include "support/Content.h"
#include "support/LogCapture.h"

namespace vaylorn {
namespace {

struct EffectTest : testing::Test {
    Shared<QualityChangeEntry> Change(int32_t amount) {
        return Ida->ApplyEffect(QualityEffect(Nerve, amount));
    }
    Shared<QualityChangeEntry> Set(int32_t level) {
        QualityEffect effect(Nerve, 0);
        effect.SetTo = level;
        return Ida->ApplyEffect(effect);
    }
    int32_t Level() const { return Ida->GetLevel(Nerve); }
    int32_t Points() const { return Ida->GetPointsByKey(Nerve->Id); }

    const Shared<Quality> Nerve = MakeQuality(7, "Nerve");
    const Shared<Character> Ida = MakeShared<Character>();
    LogCapture Logged;
};

TEST_F(EffectTest, LevelsStayBetweenZeroAndTheHighest) {
    Nerve->MaxLevel = 10;
    const auto gain = Change(3);
    EXPECT_EQ(Level(), 3);
    EXPECT_EQ(gain->LevelBefore, 0);
    EXPECT_EQ(gain->LevelAfter, 3);
    EXPECT_EQ(gain->QualityId, 7);
    EXPECT_TRUE(gain.As<LevelChangeEntry>() && gain->Change.IsLevelGain() && !gain->IsDecrease);
    Change(std::numeric_limits<int32_t>::max());
    EXPECT_EQ(Level(), 10);
    const auto stopped = Change(1);
    EXPECT_TRUE(stopped.As<AtMaximumEntry>() && stopped->Change.IsUnchanged());
    EXPECT_TRUE(Change(-50)->IsDecrease);
    EXPECT_EQ(Level(), 0);
    EXPECT_EQ(Ida->Qualities.Count(), 1u);
}

TEST_F(EffectTest, SettingALevelDropsItsPoints) {
    Nerve->MaxLevel = 5;
    EXPECT_TRUE(Set(0)->IsSetTo);
    EXPECT_EQ(Ida->Qualities.Count(), 0u);
    Set(7);
    EXPECT_EQ(Level(), 5);
    Ida->Qualities[0]->Number1 = 3;
    Set(-2);
    EXPECT_EQ(Level(), 0);
    EXPECT_EQ(Points(), 0);
}

TEST_F(EffectTest, ExpressionsOverrideAmountsAndHighestLevels) {
    QualityEffect effect(Nerve, 5);
    effect.AmountExpression = "0";
    EXPECT_FALSE(NarrativeRuleEvaluator::IsEffective(effect, Ida.TryGet()));
    effect.AmountExpression = "2+2";
    Ida->ApplyEffect(effect);
    EXPECT_EQ(Level(), 4);
    effect.SetTo = 1;
    effect.SetToExpression = "[held:7]*3";
    Nerve->Text7 = "[held:7]+2";
    Ida->ApplyEffect(effect);
    EXPECT_EQ(Level(), 6);
    Nerve->Text7 = "nonsense";  // leaves the last limit in force
    Set(9);
    EXPECT_EQ(Level(), 6);
    EXPECT_EQ(Logged.Lines.size(), 1u);
}

TEST_F(EffectTest, DiceFallOnceForAnEffect) {
    int32_t rolls = 0;
    DiceRoller::Instance().SetDice([&](int32_t) { return ++rolls; });
    const auto effect = NewForQuality<StoryletEffect>(Nerve);
    Nerve->Number6 = 6;
    effect->AmountExpression = "[die:6] - 1";
    const auto apply = [&] { EnumerableExtensions::CollectItemResults(List{effect}, *Ida); };
    apply();
    EXPECT_EQ(Ida->Qualities.Count(), 0u) << "nothing changed";
    apply();
    DiceRoller::Instance().SetDice({});
    EXPECT_EQ(Level(), 1);
}

TEST_F(EffectTest, PossessionsComeAndGoWithTheirQuality) {
    const Shared<Quality> sword = MakeQuality(8), weight = MakeQuality(9);
    for (const auto& [quality, amount] : {std::pair(sword, 2), std::pair(weight, -1)}) {
        const auto possession = NewForQuality<QualityNestedPossession>(quality);
        possession->Amount = amount;
        Nerve->Possessions.Add(possession);
    }
    Nerve->Possessions.Add(MakeShared<QualityNestedPossession>());  // gone from the content
    Hold(*Ida, weight, 5);
    Change(3);
    EXPECT_EQ(Ida->Qualities.Count(), 3u);
    EXPECT_EQ(Ida->GetLevel(sword), 6);
    EXPECT_EQ(Ida->GetLevel(weight), 2);
    Change(-3);
    EXPECT_EQ(Ida->GetLevel(sword), 0);
    EXPECT_EQ(Ida->GetLevel(weight), 5);
}

TEST_F(EffectTest, OnlyJournalEntriesCarryValues) {
    QualityEffect effect(Nerve, 1);
    effect.SecondQuality = MakeQuality(8);
    effect.CarriedNumber = 4;
    effect.CarriedText = "to the lighthouse";
    CharacterQuality& held = *Hold(*Ida, Nerve, 1);
    held.Text = "her own name for it";
    Ida->ApplyEffect(effect);
    EXPECT_TRUE(!held.SecondQuality && !held.OptionalNumber);
    EXPECT_EQ(held.Text, "her own name for it");
    Nerve->Category = 40000;
    Ida->ApplyEffect(effect);
    EXPECT_EQ(held.SecondQuality, effect.SecondQuality);
    EXPECT_EQ(held.OptionalNumber, 4);
    EXPECT_EQ(held.Text, "to the lighthouse");
    Set(0);
    EXPECT_TRUE(!held.SecondQuality && !held.OptionalNumber && !held.Text);
}

TEST_F(EffectTest, ChangePointsMakeLevels) {
    Nerve->UsesChangePoints = true;
    CharacterQuality& held = *Hold(*Ida, Nerve, 3);
    held.Number1 = 1;
    const auto gain = Change(10);
    EXPECT_TRUE(gain.As<ChangePointsEntry>());
    EXPECT_EQ(gain->PointsDelta, 1);
    EXPECT_EQ(Level(), 5);
    EXPECT_EQ(Points(), 2);
    Change(-9);
    EXPECT_EQ(Level(), 3);
    EXPECT_EQ(Points(), 2);
    Change(-1);
    EXPECT_EQ(Points(), 1);
    Nerve->MaxLevel = 4;
    Change(100);
    EXPECT_EQ(Level(), 4);
    EXPECT_EQ(Points(), 0);
    Nerve->Category = 5200;
    EXPECT_FALSE(Change(-1000));
    EXPECT_EQ(Level(), 0);
    EXPECT_EQ(Points(), 0);
}

TEST_F(EffectTest, PointsEndWhereLevelsCostNothing) {
    Nerve->UsesChangePoints = true;
    Nerve->PointsCap = 0;
    Change(5);
    EXPECT_EQ(Level(), 0);
    EXPECT_EQ(Points(), 5);
    Nerve->PointsCap = 1;
    Change(std::numeric_limits<int32_t>::max() - 5);  // in no time
    EXPECT_EQ(Level(), std::numeric_limits<int32_t>::max());
    Change(std::numeric_limits<int32_t>::min());
    EXPECT_EQ(Level(), 0);
}

TEST(QualityLevelMathTest, LevelsCostOnePointMoreEachUpToTheCap) {
    const int64_t cases[][3] = {{0, 50, 0},     {-1, 50, 0},    {-2, 50, 1},
                                {50, 50, 1275}, {52, 50, 1375}, {3, 0, 0}};
    for (const auto& [level, cap, points] : cases) {
        EXPECT_EQ(QualityLevelMath::PointsForLevel(level, cap), points) << level;
    }
    EXPECT_EQ(QualityLevelMath::PointsFromLevel(4, 2, 50), 12);
    const std::pair<int32_t, int32_t> sameBand[] = {{1, -5},  {2, 3},   {18, 19},
                                                    {20, 24}, {25, 29}, {30, 9999}};
    for (const auto& [a, b] : sameBand) {
        EXPECT_EQ(QualityLevelMath::BandText(a), QualityLevelMath::BandText(b));
        EXPECT_NE(QualityLevelMath::BandText(a), QualityLevelMath::BandText(0));
    }
    EXPECT_NE(QualityLevelMath::BandText(24), QualityLevelMath::BandText(25));
}

TEST_F(EffectTest, ChangeByTouchesOnlyWhatIsHeld) {
    EXPECT_FALSE(Ida->ChangeBy(Nerve, 3));
    EXPECT_EQ(Ida->Qualities.Count(), 0u);
    Hold(*Ida, Nerve, 0);
    EXPECT_FALSE(Ida->ChangeBy(Nerve, -1));
    Nerve->MaxLevel = 2;
    EXPECT_TRUE(Ida->ChangeBy(Nerve, 5).As<LevelChangeEntry>());
    EXPECT_TRUE(Ida->ChangeBy(Nerve, -1).As<AtMaximumEntry>());
    EXPECT_EQ(Level(), 2);
}

TEST_F(EffectTest, AListReachesOnlyTheHolderThatItsQualitiesBelongTo) {
    const Shared<Quality> gold = MakeQuality(8, "Gold"), fame = MakeQuality(9, "Fame");
    fame->Number6 = 6;
    gold->Number6 = 1;
    Storylet storylet;
    const auto add = [&](const Shared<Quality>& quality, int32_t amount) {
        storylet.Effects.Add(NewForQuality<StoryletEffect>(quality));
        storylet.Effects[storylet.Effects.Count() - 1]->Amount = amount;
        return storylet.Effects[storylet.Effects.Count() - 1];
    };
    add(gold, 5);
    add(nullptr, 1)->Id = 33;
    add(fame, 0);
    add(fame, 2);
    add(fame, 4)->UpperLimit = 1;
    const RuleValue result = EnumerableExtensions::CollectItemResults(storylet.Effects, *Ida);
    EXPECT_TRUE(result.Success);
    ASSERT_EQ(result.Items.size(), 1u);
    EXPECT_EQ(result.Items[0]->QualityId, 9);
    EXPECT_EQ(Ida->GetLevel(fame), 2);
    EXPECT_EQ(Ida->GetLevel(gold), 0);
    EXPECT_THAT(Logged.Text(), testing::HasSubstr("StoryletEffect 33"));
}

TEST_F(EffectTest, ATransferTakesFromTheOtherWhatItGives) {
    const Shared<Character> other = MakeShared<Character>();
    Hold(*other, Nerve, 3);
    QualityEffect effect(Nerve, 5);
    RuleValue result;
    EnumerableExtensions::ApplyTransferEffect(effect, *Ida, *other, result);
    EXPECT_EQ(Level(), 3);
    EXPECT_EQ(other->GetLevel(Nerve), 3);
    effect.EffectFlag = true;
    effect.UpperLimit = 2;
    EnumerableExtensions::ApplyTransferEffect(effect, *Ida, *other, result);
    EXPECT_EQ(Level(), 3);
    effect.UpperLimit.reset();
    EnumerableExtensions::ApplyTransferEffect(effect, *Ida, *other, result);
    EXPECT_EQ(Level(), 6);
    EXPECT_EQ(other->GetLevel(Nerve), 0);
    EXPECT_EQ(result.Items.size(), 2u);
    EXPECT_EQ(result.SecondItems.size(), 1u);
    RuleValue nothing;
    EnumerableExtensions::ApplyTransferEffect(effect, *Ida, *other, nothing);
    EXPECT_FALSE(nothing.Success);
}

TEST_F(EffectTest, QualitiesHoldQualities) {
    const Shared<Quality> chest = MakeQuality(20, "Chest");
    EXPECT_EQ(chest->GetEffectiveLevel(Nerve), 0);
    EXPECT_TRUE(chest->HasAtMost(Nerve, 0) && chest->HasAtLeast(Nerve, 0) && !chest->HasQuality(Nerve));
    EXPECT_FALSE(chest->SetLevelIfKind(Nerve, 4));
    Nerve->Number6 = 2;
    EXPECT_TRUE(chest->SetLevelIfKind(Nerve, 4));
    EXPECT_EQ(chest->Possessions[0]->Amount, 4);
    EXPECT_FALSE(chest->MatchesHolder(Ida.TryGet()) || chest->MatchesHolder(nullptr));
    Hold(*Ida, Nerve, 4);
    EXPECT_TRUE(chest->MatchesHolder(Ida.TryGet()));
    Hold(*Ida, chest, 1);
    EXPECT_FALSE(chest->MatchesHolder(Ida.TryGet()));
}

}  // namespace
}  // namespace vaylorn
