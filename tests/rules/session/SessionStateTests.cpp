#include "content/entities/Branch.h"
#include "content/entities/ContentGroup.h"
#include "content/entities/Links.h"
#include "content/entities/StoryContext.h"
#include "content/entities/Storylet.h"
#include "content/results/QualityChange.h"
#include "content/results/RuleEntries.h"
#include "rules/challenges/Challenges.h"
#include "rules/challenges/DiceRoller.h"
#include "rules/session/CharacterEquipmentModel.h"
#include "support/Content.h"
#include "support/FixedClock.h"
#include "support/LogCapture.h"

namespace vaylorn {
namespace {

using testing::ElementsAre;

struct Listener : ISessionStateListener, Tracked {
    std::vector<std::string> Heard;
    void OnEntryChanged(SessionStateModel&, const Shared<CharacterQuality>& entry) override {
        Heard.push_back(*entry->Quality->Name + " " + std::to_string(entry->EffectiveAmount()));
    }
    void OnSlotChanged(const Shared<EquipmentSlot>&) override { Heard.push_back("slot"); }
};

struct Item : IEquippableItem, Tracked {
    Shared<Quality> Own;
    bool IsUsable = true;
    const Shared<Quality>& ItemQuality() const override { return Own; }
    bool CanBeUsedBy(const IQualityState&) const override { return IsUsable; }
};

class SessionStateTest : public testing::Test {
protected:
    SessionStateTest() {
        Ida->CurrentContext = MakeShared<StoryContext>();
        Ida->CurrentContext->Id = 5;
        Ida->CurrentContext->Number2 = 10;
        Ida->AddListener(Hears);
    }
    ~SessionStateTest() override {
        DiceRoller::Instance().ClearForcedResult();
        for (const auto& entity : Everything) ClearLinks(*entity);
    }

    Shared<Storylet> MakeStorylet(int32_t id) {
        const auto storylet = MakeShared<Storylet>();
        storylet->Id = id;
        Everything.push_back(storylet);
        return storylet;
    }
    Shared<Branch> AddBranch(const Shared<Storylet>& storylet, int32_t id) {
        const auto branch = MakeShared<Branch>();
        branch->Id = id;
        Everything.push_back(branch);
        storylet->AddBranch(branch);
        return branch;
    }
    static void Gives(const Shared<Storylet>& storylet, const Shared<Quality>& quality, int32_t amount) {
        storylet->AddEffect(quality, amount);
    }

    const Shared<Quality> Nerve = MakeQuality(7, "Nerve");
    const Shared<Quality> Coin = MakeQuality(8, "Coin");
    const Shared<CharacterEquipmentModel> Ida = MakeShared<CharacterEquipmentModel>();
    std::vector<Shared<IdentifiedEntity>> Everything;
    Listener Hears;
    LogCapture Logged;
};

TEST_F(SessionStateTest, TellsOfEachChangeAfterItWasMade) {
    Ida->ChangeQuality(Nerve, 3);
    Ida->SetQualityValue(Nerve, 5);
    EXPECT_THAT(Hears.Heard, ElementsAre("Nerve 3", "Nerve 5"));
    Nerve->MaxLevel = 4;
    EXPECT_EQ(Ida->GetEffectiveLevel(Nerve), 4);
    EXPECT_EQ(Ida->GetEffectiveLevelByKey(7), 4);
    EXPECT_TRUE(Ida->HasAtLeast(Coin, 0));
    EXPECT_FALSE(Ida->HasAtLeast(Coin, 1));
    Ida->ClearQualities();
    EXPECT_EQ(Ida->GetEffectiveLevel(Nerve), 0);
}

TEST_F(SessionStateTest, AListenerMaySetWhatABonusRaisesAgain) {
    struct Keeper : ISessionStateListener, Tracked {
        void OnEntryChanged(SessionStateModel& character, const Shared<CharacterQuality>& entry) override {
            if (character.GetEffectiveLevel(entry->Quality) != 3)
                character.SetQualityValue(entry->Quality, 3);
        }
    } keeper;
    Ida->AddListener(keeper);
    Ida->SetQualityValue(Nerve, 1);
    Ida->GetEntry(Nerve)->Bonus = 1;
    Ida->SetQualityValue(Nerve, 5);
    EXPECT_EQ(Ida->GetLevel(Nerve), 3);
}

TEST_F(SessionStateTest, PlaysAStoryletThroughAChallengeToItsOutcome) {
    const auto scene = MakeStorylet(100);
    const auto branch = AddBranch(scene, 10);
    const auto won = MakeStorylet(101);
    const auto lost = MakeStorylet(102);
    Gives(won, Coin, 5);
    Gives(lost, Coin, -1);
    branch->SetOutcome1(won);
    branch->SetOutcome2(lost);
    branch->AddRequirement(Nerve, std::nullopt, 4, std::nullopt);
    Nerve->Category = 1000;
    branch->SetRequirement(Coin, 2, std::nullopt)->Flag2 = true;

    EXPECT_TRUE(Ida->TryBeginStorylet(scene).Success);
    EXPECT_FALSE(Ida->CanChooseBranch(branch).Success);
    Ida->SetQualityValue(Coin, 3);
    Ida->SetQualityValue(Nerve, 2);
    EXPECT_TRUE(Ida->CanChooseBranch(branch).Success);
    Ida->GetEntry(Nerve)->Bonus = 10;
    EXPECT_EQ(ChallengeOdds::ChanceForCharacter(*Nerve, *Ida, 4), 30) << "the captain alone is tested";

    DiceRoller::Instance().SetForcedResult(30);
    const RuleValue result = branch->Choose(*Ida);
    EXPECT_TRUE(result.Success);
    EXPECT_EQ(Ida->CurrentStorylet, won);
    EXPECT_EQ(Ida->GetLevel(Coin), 3 - 2 + 5);
    EXPECT_EQ(Ida->GetLevel(Nerve), 7);
    const auto term = std::find_if(result.Items.begin(), result.Items.end(), [](const auto& item) {
        return item.template As<RequirementTermEntry>() != nullptr;
    });
    ASSERT_NE(term, result.Items.end());
    EXPECT_TRUE(term->As<RequirementTermEntry>()->IsPassed);
    EXPECT_EQ(term->As<RequirementTermEntry>()->TestedLevel, 2);
    EXPECT_TRUE(Ida->CompleteStorylet().Success);
    EXPECT_FALSE(Ida->HasCurrentStorylet());

    DiceRoller::Instance().SetForcedResult(100);
    Ida->SetQualityValue(Nerve, 2);
    Ida->BeginStorylet(scene, true);
    branch->Choose(*Ida);
    EXPECT_EQ(Ida->CurrentStorylet, lost);
}

TEST_F(SessionStateTest, RefusesWhatHasNoOutcomeOrNoPlace) {
    const auto scene = MakeStorylet(100);
    const auto branch = AddBranch(scene, 10);
    Ida->BeginStorylet(scene, true);
    EXPECT_FALSE(branch->Choose(*Ida).Success);
    EXPECT_EQ(Ida->CurrentStorylet, scene);
    Ida->LeaveStorylet();
    scene->Context2 = MakeShared<StoryContext>();
    scene->Context2->Id = 6;
    EXPECT_FALSE(Ida->TryBeginStorylet(scene).Success);
    EXPECT_FALSE(Ida->TryBeginStorylet(nullptr).Success);
    scene->Number2 = 10;
    EXPECT_TRUE(Ida->TryBeginStorylet(scene).Success);
    EXPECT_FALSE(Ida->CompleteStorylet().Success);
}

TEST_F(SessionStateTest, AnOutcomeBelongsToOneBranch) {
    const auto scene = MakeStorylet(100);
    const auto first = AddBranch(scene, 10);
    const auto second = AddBranch(scene, 11);
    const auto outcome = MakeStorylet(101);
    first->SetOutcome3(outcome, 40);
    second->SetOutcome1(outcome);
    EXPECT_FALSE(second->Outcome1);
    EXPECT_EQ(first->Chance1, 40);
    EXPECT_EQ(outcome->TopStorylet(), scene);
    EXPECT_THAT(first->AllOutcomes(), ElementsAre(outcome));
}

TEST_F(SessionStateTest, ItemsAddToLevelsWhileTheyAreWorn) {
    const auto slot = MakeQuality(20, "Coat peg");
    slot->Flag3 = true;
    const auto coat = MakeQuality(21, "Oilskin");
    coat->QualityLink1 = slot;
    for (const auto& quality : {slot, coat}) quality->Number7 = 2;
    coat->Amounts.Add(NewForQuality<QualityAmount>(Nerve));
    coat->Amounts[0]->Amount = 2;
    EXPECT_FALSE(Ida->Equip(coat, false).IsSuccess());
    for (const auto& quality : {slot, coat, Nerve}) Ida->SetQualityValue(quality, 1);
    EXPECT_TRUE(Ida->Equip(coat, false).IsSuccess());
    EXPECT_EQ(Ida->GetEffectiveLevel(Nerve), 3);
    // What is gained only now is raised as well.
    coat->Amounts.Add(NewForQuality<QualityAmount>(Coin));
    coat->Amounts[1]->Amount = 4;
    Ida->ChangeQuality(Coin, 1);
    EXPECT_EQ(Ida->GetEffectiveLevel(Coin), 5);
    // The peg is ashore. A coat that is gone doesn't hang there all the same.
    slot->Group = MakeShared<ContentGroup>();
    EXPECT_FALSE(Ida->Unequip(coat, true, false).IsSuccess());
    Ida->SetQualityValue(coat, 0);
    EXPECT_EQ(Ida->GetEffectiveLevel(Nerve), 1);
    EXPECT_EQ(Ida->GetEffectiveLevel(Coin), 1);
    EXPECT_TRUE(Ida->GetEquippedItems().empty());
}

TEST_F(SessionStateTest, AnOfficerWhoIsLostIsNotTakenOnAgain) {
    const auto berth = MakeQuality(20, "Berth");
    berth->Flag3 = true;
    const auto mate = MakeQuality(21, "Mate");
    mate->QualityLink1 = berth;
    mate->Category = Categories::Officer;
    for (const auto& quality : {berth, mate}) quality->Number7 = 2;
    mate->Amounts.Add(NewForQuality<QualityAmount>(Nerve));
    mate->Amounts[0]->Amount = 2;
    for (const auto& quality : {berth, Nerve, mate}) Ida->SetQualityValue(quality, 1);
    EXPECT_THAT(Ida->GetEquippedItems(), ElementsAre(mate));
    EXPECT_EQ(Ida->GetEffectiveLevel(Nerve), 3);
    QualityEffect loss(mate, 0);
    loss.AmountExpression = "0 - 1";
    Ida->ApplyEffect(loss);
    EXPECT_TRUE(Ida->GetEquippedItems().empty());
    EXPECT_EQ(Ida->GetEffectiveLevel(Nerve), 1);
}

TEST_F(SessionStateTest, ABonusEndsWithWhateverGaveIt) {
    const auto berth = MakeQuality(20, "Berth");
    berth->Flag3 = true;
    const auto mate = MakeQuality(21, "Mate");
    mate->QualityLink1 = berth;
    for (const auto& quality : {berth, mate}) quality->Number7 = 2;
    const auto letter = MakeQuality(22, "The mate's papers");
    letter->Possessions.Add(NewForQuality<QualityNestedPossession>(mate));
    letter->Possessions[0]->Amount = 1;
    Ida->SetQualityValue(Nerve, 1);
    const auto endAfter = [&](const char* what, const std::function<void()>& loss) {
        SCOPED_TRACE(what);
        mate->Amounts = List<Shared<QualityAmount>>::Empty();
        mate->Amounts.Add(NewForQuality<QualityAmount>(Nerve));
        mate->Amounts[0]->Amount = 2;
        Ida->SetQualityValue(berth, 1);
        Ida->SetQualityValue(letter, 1);
        EXPECT_TRUE(Ida->Equip(mate, false).IsSuccess());
        EXPECT_EQ(Ida->GetEffectiveLevel(Nerve), 3);
        loss();
        EXPECT_EQ(Ida->GetEffectiveLevel(Nerve), 1);
    };
    endAfter("the content changes", [&] {
        mate->Amounts.Clear();
        Ida->Recalculate();
    });
    endAfter("the slot goes", [&] { Ida->SetQualityValue(berth, 0); });
    endAfter("what it came with goes", [&] { Ida->SetQualityValue(letter, 0); });
    EXPECT_TRUE(Ida->GetEquippedItems().empty());
}

TEST_F(SessionStateTest, AStatusIsAsHighAsTheMostThatAnySourceGives) {
    const auto wanted = MakeQuality(22, "Wanted");
    wanted->Flag1 = true;
    const auto change = [&](const Shared<Quality>& source, int32_t amount,
                            std::optional<int32_t> setTo = {}) {
        const auto effect = NewForQuality<StoryletEffect>(wanted);
        effect->Amount = amount;
        effect->SetTo = setTo;
        // As content has it: a number that nobody has linked.
        if (source) effect->SecondQuality = MakeShared<Quality>(source->Id);
        return EnumerableExtensions::CollectItemResults(List<Shared<StoryletEffect>>{effect}, *Ida);
    };
    change(Nerve, 2);
    Ida->SetQualityValue(Coin, 1);
    const RuleValue raised = change(Coin, 5);
    EXPECT_EQ(Ida->GetLevel(wanted), 5);
    ASSERT_FALSE(raised.Items.empty());
    EXPECT_EQ(raised.Items[0].As<QualityChangeEntry>()->EquipItem, Coin);
    change(Coin, 0, 0);
    EXPECT_EQ(Ida->GetLevel(wanted), 2);
    change(nullptr, 1);
    EXPECT_EQ(Ida->GetLevel(wanted), 3);
    change(nullptr, 0, 0);
    EXPECT_EQ(Ida->GetLevel(wanted), 0);
    change(nullptr, 1);
    EXPECT_EQ(Ida->GetLevel(wanted), 0) << "nobody gives it";
}

TEST_F(SessionStateTest, VesselSlotsTakeWhatFitsAndIsOwned) {
    const auto gunQuality = MakeQuality(30, "Carronade");
    gunQuality->Category = EquipmentSlot::LightWeapon;
    gunQuality->Amounts.Add(NewForQuality<QualityAmount>(Nerve));
    gunQuality->Amounts[0]->Amount = 3;
    Ida->SetQualityValue(Nerve, 1);
    Item gun;
    gun.Own = gunQuality;
    const auto light = MakeShared<EquipmentSlot>(EquipmentSlot::LightWeapon, 1);
    const auto any = MakeShared<EquipmentSlot>(EquipmentSlot::AnyWeapon, 1);
    const auto special = MakeShared<EquipmentSlot>(EquipmentSlot::SpecialItem, 1);
    for (const auto& slot : {light, any, special}) Ida->EquipmentSlots.Add(slot);

    EXPECT_EQ(Ida->TryEquip(light, gun, false).Payload, "You don't have one.");
    Ida->SetQualityValue(gunQuality, 1);
    gun.IsUsable = false;
    EXPECT_EQ(Ida->TryEquip(light, gun, false).Payload, "You aren't able to use it yet.");
    EXPECT_EQ(Ida->TryEquip(special, gun, false).Payload, "It doesn't fit there.");
    gun.IsUsable = true;
    EXPECT_TRUE(Ida->TryEquip(any, gun, false).IsSuccess());
    EXPECT_EQ(Ida->TryEquip(light, gun, false).Payload, "All you have are fitted already.");
    EXPECT_EQ(Ida->GetEffectiveLevel(Nerve), 4);
    EXPECT_EQ(Hears.Heard.back(), "slot");
    Ida->Unequip(any, false);
    EXPECT_EQ(Ida->GetEffectiveLevel(Nerve), 1);

    // What a story takes is gone from the slots, too.
    Ida->SetQualityValue(gunQuality, 2);
    for (const auto& slot : {any, light}) EXPECT_TRUE(Ida->TryEquip(slot, gun, false).IsSuccess());
    EXPECT_EQ(Ida->GetEffectiveLevel(Nerve), 7);
    Ida->ChangeQuality(gunQuality, -1);
    EXPECT_TRUE(light->Item && !any->Item);
    EXPECT_EQ(Ida->GetEffectiveLevel(Nerve), 4);
}

TEST_F(SessionStateTest, PointsComeBackEveryTenMinutes) {
    const DateTime start(1890, 3, 1);
    FixedClock clock(start);
    SessionStateModel bea;
    bea.CurrentContext = Ida->CurrentContext;
    clock.Set(start.AddSeconds(25 * 60));
    bea.Regenerate();
    bea.Regenerate();
    EXPECT_EQ(bea.ActionPoints, 2);
    EXPECT_EQ(bea.SecondsToNextTick(), 5 * 60);
    clock.Set(start.AddDays(1));
    bea.Regenerate();
    EXPECT_EQ(bea.ActionPoints, 10);
    EXPECT_EQ(bea.ReservePoints, 6);
    bea.SpendActionPoints(99);
    EXPECT_TRUE(bea.IsOutOfActionPoints());
}

TEST(ChallengeTest, OddsAndGains) {
    for (const auto& [target, level, scaler, kind, chance] :
         {std::tuple(3, 3, 60, 0, 60), std::tuple(3, 10, 60, 0, 100), std::tuple(0, -2, 60, 0, 0),
          std::tuple(5, 2, 10, 1, 20), std::tuple(10, 0, 10, 1, 10), std::tuple(5, 9, 10, 1, 90),
          std::tuple(9, 0, 60, 2, 100)}) {
        EXPECT_EQ(ChallengeOdds::Chance(target, level, scaler, kind), chance);
    }
    EXPECT_EQ(ChallengeOdds::Chance(std::nullopt, 0, 60, 0), 100);
    EXPECT_EQ(ChallengeOdds::DifficultyRating(5, 6), 6);
    EXPECT_EQ(ChallengeGainRule::GainForChance(10, true), 6);
    EXPECT_EQ(ChallengeGainRule::GainForChance(11, false), 3);
    EXPECT_EQ(ChallengeGainRule::GainForChance(100, true), 1);
}

}  // namespace
}  // namespace vaylorn
