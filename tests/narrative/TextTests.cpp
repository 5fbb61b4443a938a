#include "chart/IGameConfiguration.h"
#include "chart/RegionRecordFinder.h"
#include "content/entities/Branch.h"
#include "content/entities/Storylet.h"
#include "content/results/QualityChange.h"
#include "content/results/RuleEntries.h"
#include "content/text/NarrativeText.h"
#include "narrative/QualityChangeReporter.h"
#include "narrative/text/Inflector.h"
#include "narrative/text/MilestoneTexts.h"
#include "narrative/text/Sentence.h"
#include "narrative/text/TextFormatUtil.h"
#include "narrative/viewmodels/LineViewModels.h"
#include "narrative/viewmodels/RecordViewModels.h"
#include "presentation/GameUtilities.h"
#include "rules/session/CharacterEquipmentModel.h"
#include "support/LogCapture.h"
#include "support/NarrativeTexts.h"

namespace vaylorn {
namespace {

using Bound = std::optional<int32_t>;
constexpr std::nullopt_t none = std::nullopt;

/// What the player reads, without the markup.
std::string Plain(const std::string& text) { return NarrativeText::StripPattern(text); }

class TextTest : public testing::Test {
protected:
    TextTest() {
        Nerve->UsesChangePoints = true;
        Nerve->PointsCap = 10;
        Nerve->Category = 1000;
        Wounds->UsesChangePoints = true;
        Wounds->PointsCap = 10;
        Wounds->Text11 = WoundTexts;
        Guild->Category = 37000;
        Guild->Text11 = WoundTexts;
        Wanted->Flag1 = true;
        Lighthouse->Category = 35000;
        Lighthouse->Text11 = R"([{"Item": "1", "Value": "You have heard of it."},
            {"Item": "2", "Value": "You have seen its light."}, {"Item": "4", "Value": "[done]You lit it."}])";
        for (const auto& thing : {Lantern, Tea, Map}) thing->Number7 = 2;
        Ida->Name = "Ida";
        Ida->CharacterRecord = MakeShared<Character>();
    }

    Shared<Quality> Add(std::string name) {
        const Shared<Quality> quality =
            MakeQuality(static_cast<int32_t>(Qualities.Entities.Count()) + 1, std::move(name));
        Qualities.Entities.Add(quality);
        return quality;
    }
    Shared<CharacterQuality> Give(const Shared<Quality>& quality, int32_t level) {
        Ida->Qualities.RemoveWhere([&](const auto& held) { return held->Quality == quality; });
        Ida->ForgetLookup();
        const auto held = NewForQuality<CharacterQuality>(quality);
        held->Amount = level;
        Ida->Qualities.Add(held);
        return held;
    }
    std::string Requirement(const Shared<Quality>& quality, int32_t level, Bound lower, Bound upper,
                            bool isUsedUp = false) {
        Give(quality, level);
        BranchRequirement requirement;
        requirement.Quality = quality;
        requirement.LowerBound = lower;
        requirement.UpperBound = upper;
        return Plain(Texts.DescribeRequirement(requirement, *Ida, isUsedUp));
    }
    static QualityChangeEntry Change(const Shared<Quality>& quality, int32_t before, int32_t after,
                                     int32_t pointsBefore = 0, int32_t pointsAfter = 0) {
        const auto held = NewForQuality<CharacterQuality>(quality),
                   then = NewForQuality<CharacterQuality>(quality);
        held->Amount = before;
        held->Number1 = pointsBefore;
        then->Amount = after;
        then->Number1 = pointsAfter;
        return {held, then, QualityEffect(quality, after - before)};
    }
    std::string Told(const QualityChangeEntry& change) {
        return Plain(Texts.DescribeChange(change, *change.Change.ChangedQuality));
    }
    std::string Process(const std::string& text) { return Texts.ProcessText(text, Ida.TryGet()); }

    static constexpr auto WoundTexts =
        R"([{"Item": "0", "Value": "none"}, {"Item": "1", "Value": "a scratch"}, {"Item": "3", "Value": "a deep cut"}])";

    QualityTable Qualities;
    GroupTable Groups;
    Shared<Quality> Nerve = Add("Nerve"), Watch = Add("The Watch's Regard"), Wounds = Add("Wounds"),
                    Guild = Add("Favour of the Guild"), Wanted = Add("Wanted"),
                    Lighthouse = Add("The Lighthouse"), Lantern = Add("Lantern"), Tea = Add("Crate of Tea"),
                    Map = Add("An Old Map"), Luck = Add("Luck");

    struct State : IGameState {
        bool IsAnythingBlocking() const override { return false; }
        void Pause() override {}
        void Resume() override {}
    } GameState;
    IGameConfiguration Configuration;
    RegionRecordFinder Regions{Configuration, GameState};
    KnownQualities Known{Qualities};
    QualityChangeTextB Tokens{Qualities, Known, Regions};
    PlainTexts Texts{Qualities, Groups, Tokens};
    Shared<CharacterEquipmentModel> Ida = MakeShared<CharacterEquipmentModel>();
};

TEST_F(TextTest, SaysWhatAChoiceNeedsAndWhatTheCharacterHas) {
    const struct {
        Shared<Quality> About;
        int32_t Level;
        Bound Lower, Upper;
        std::string_view Line;
    } cases[] = {
        {Nerve, 1, 3, 5, "You need Nerve 3 to 5 (you have 1)"},
        {Nerve, 0, 3, 5, "You need Nerve 3 to 5"},
        {Nerve, 5, 4, 4, "You need exactly Nerve 4 (you have 5)"},
        {Nerve, 5, 0, 3, "You need Nerve 0 to 3 (you have 5)"},
        {Nerve, 5, none, 0, "You must have no Nerve"},
        {Nerve, 5, none, 3, "You must have at most Nerve 3 (you have 5)"},
        {Nerve, 0, 1, none, "You need Nerve"},
        {Nerve, 1, 3, none, "You need Nerve 3 (you have 1)"},
        {Nerve, 4, 3, 5, "You have Nerve 4 (3 to 5 needed)"},
        {Nerve, 0, none, 0, "You have no Nerve"},
        {Nerve, 0, none, 3, "For those with Nerve at 3 or less"},
        {Nerve, 4, 1, none, "You need Nerve (and have 4)"},
        {Nerve, 4, 3, none, "You have Nerve 4 (3 needed)"},
        {Watch, 0, none, 3, "For those with The Watch's Regard at 3 or less"},
        {Watch, 4, 3, none, "You have The Watch's Regard 4 (3 needed)"},

        {Tea, 1, 3, 5, "You need 3 to 5 Crates of Tea (you have 1)"},
        {Tea, 4, 1, 1, "You need exactly 1 Crate of Tea (you have 4)"},
        {Tea, 4, none, 0, "You must have no Crates of Tea"},
        {Tea, 4, none, 1, "You must have at most 1 Crate of Tea (you have 4)"},
        {Tea, 0, 1, none, "You need a Crate of Tea"},
        {Tea, 1, none, 3, "You have a Crate of Tea (up to 3 allowed)"},
        {Tea, 4, 1, none, "You need a Crate of Tea (and have 4)"},
        {Map, 0, 1, none, "You need An Old Map"},
        {Map, 0, 3, none, "You need 3 Old Maps"},

        {Wanted, 2, 3, 5, "You need the status Wanted at 3 to 5 (yours is 2)"},
        {Wanted, 2, 3, 3, "You need the status Wanted at exactly 3 (yours is 2)"},
        {Wanted, 2, none, 0, "You must not have the status Wanted"},
        {Wanted, 2, none, 1, "You must not have the status Wanted above 1"},
        {Wanted, 0, 1, none, "You need the status Wanted"},
        {Wanted, 2, 3, none, "You need the status Wanted at 3 (yours is 2)"},
        {Wanted, 0, 0, 3, "You do not have the status Wanted (0 to 3 needed)"},
        {Wanted, 4, 3, none, "You have the status Wanted at 4 (3 needed)"},
        {Wanted, 4, 1, none, "You have the status Wanted"},
        {Wanted, 0, none, 0, "You do not have the status Wanted"},
        {Wanted, 1, none, 2, "You do not have the status Wanted above 2"},

        {Lighthouse, 1, 2, none, "You need The Lighthouse:\n\u2022 You have seen its light."},
        {Lighthouse, 4, 3, 5, "You need The Lighthouse:\n\u25b8 You lit it."},
        {Lighthouse, 1, none, 0, "You must not have The Lighthouse"},
        {Lighthouse, 1, 7, 9, "You need The Lighthouse"},
    };
    for (const auto& each : cases)
        EXPECT_EQ(Requirement(each.About, each.Level, each.Lower, each.Upper), each.Line);

    EXPECT_EQ(Requirement(Nerve, 4, 3, none, true), "This uses up 6 points of Nerve");
    EXPECT_EQ(Requirement(Nerve, 4, 1, none, true), "This uses up 1 point of Nerve");
    EXPECT_EQ(Requirement(Tea, 0, 3, none, true), "This uses up 3 Crates of Tea");
}

TEST_F(TextTest, PrefersARequirementsOwnWords) {
    LogCapture log;
    Give(Nerve, 1);
    BranchRequirement requirement;
    requirement.Quality = Nerve;
    EXPECT_EQ(Texts.DescribeRequirement(requirement, *Ida, false), "");
    EXPECT_THAT(log.Text(), testing::HasSubstr("Nerve has no bounds"));

    requirement.LowerBound = 3;
    requirement.Text2 = "Your hands shake, {name}.";
    requirement.Text3 = "";
    EXPECT_EQ(Texts.DescribeRequirement(requirement, *Ida, false), "Your hands shake, Ida.");
    Give(Nerve, 3);
    EXPECT_EQ(Texts.DescribeRequirement(requirement, *Ida, false),
              "You have <b>Nerve</b> 3<i> (3 needed)</i>");
}

TEST_F(TextTest, ListsTheMilestonesThatWouldDo) {
    EXPECT_EQ(LinkedMilestoneListText::Between(*Lighthouse, *Nerve, 2, none, 2),
              std::string(marks::NameOpen).insert(0, "You need ") + "Nerve" + std::string(marks::NameClose) +
                  ":" + std::string(marks::ListOpen) + std::string(marks::CurrentItem) +
                  "You have seen its light." + std::string(marks::ItemClose) + std::string(marks::OtherItem) +
                  "You lit it." + std::string(marks::ItemClose) + std::string(marks::ListClose));
    EXPECT_TRUE(Texts.IsFinishedEntry(*Lighthouse, 4));
    EXPECT_FALSE(Texts.IsFinishedEntry(*Lighthouse, 2));
    EXPECT_EQ(Texts.StripMarks("[done]You [main]lit it."), "You lit it.");
}

TEST_F(TextTest, TellsWhatChanged) {
    const Shared<Quality> quirk = Add("Merciful"), progress = Add("The Long Hunt"), tempo = Add("Tempo");
    tempo->Text11 = "1:he taps~2:he plays";
    quirk->Category = 8000;
    progress->Category = 5000;
    quirk->UsesChangePoints = progress->UsesChangePoints = true;
    const struct {
        Shared<Quality> About;
        int32_t Before, After;
        std::string_view Line, SetLine;
    } cases[] = {
        {Nerve, 0, 2, "You now have Nerve.", "Nerve: now 2."},
        {Nerve, 2, 3, "Nerve rose to 3.", "Nerve: now 3."},
        {Nerve, 3, 2, "Nerve fell to 2.", "Nerve: now 2."},
        {Nerve, 3, 0, "Nothing is left of Nerve.", "You no longer have Nerve."},
        {Wounds, 0, 1, "You now have Wounds (a scratch).", "Wounds: a scratch."},
        {Wounds, 1, 3, "Wounds rose by 2: a deep cut.", "Wounds: a deep cut."},
        {tempo, 0, 1, "Tempo: he taps.", "Tempo: he taps."},
        {tempo, 1, 2, "Tempo rose by 1: he plays.", "Tempo: he plays."},
        {tempo, 2, 1, "Tempo fell by 1: he taps.", "Tempo: he taps."},
        {Wounds, 3, 0, "Nothing is left of Wounds (none).", "You no longer have Wounds."},
        {quirk, 0, 1, "Your quirk shows: Merciful.", "Your quirk shows: Merciful."},
        {quirk, 1, 3, "Your quirk shows: Merciful.", "Your quirk shows: Merciful."},
        {quirk, 1, 0, "You have shed a quirk: Merciful.", "You have shed a quirk: Merciful."},
        {progress, 0, 1, "You have begun The Long Hunt.", "The Long Hunt: now 1."},
        {progress, 4, 0, "You have put The Long Hunt behind you.", "You no longer have The Long Hunt."},
        {Watch, 0, 2, "The Watch's Regard: now 2.", "The Watch's Regard: now 2."},
        {Watch, 2, 5, "The Watch's Regard rose by 3, to 5.", "The Watch's Regard: now 5."},
        {Watch, 2, 2, "The Watch's Regard stayed at 2.", "The Watch's Regard: now 2."},
        {Guild, 1, 3, "Favour of the Guild rose by 2, to 3 (a deep cut).",
         "Favour of the Guild: a deep cut."},
        {Lantern, 0, 1, "You now have a Lantern.", "You now have a Lantern."},
        {Lantern, 3, 2, "You lost 1 Lantern: 2 left.", "You now have 2 Lanterns."},
        {Map, 1, 3, "You gained 2 Old Maps: now 3.", "You now have 3 Old Maps."},
        {Map, 2, 1, "You lost 1 Old Map: 1 left.", "You now have An Old Map."},
        {Map, 1, 0, "You lost 1 Old Map: none left.", "You have no Old Maps left."},
        {Lighthouse, 1, 2, "The Lighthouse: You have seen its light.",
         "The Lighthouse: You have seen its light."},
        {Wanted, 1, 2, "Wanted (2)", "Wanted (2)"},
    };
    for (const auto& each : cases) {
        QualityChangeEntry change = Change(each.About, each.Before, each.After);
        EXPECT_EQ(Told(change), each.Line);
        change.IsSetTo = true;
        EXPECT_EQ(Told(change), each.SetLine);
    }
    EXPECT_EQ(Told(Change(Nerve, 2, 2, 0, 1)), "Nerve grew a little.");
    EXPECT_EQ(Told(Change(Nerve, 2, 2, 1, 1)), "Nerve did not grow.");

    QualityChangeEntry worn = Change(Wanted, 0, 2);
    worn.IsEquipChange = true;
    worn.EquipItem = Lantern;
    worn.EquipValue = 1;
    EXPECT_EQ(Told(worn), "Wanted from Lantern (1)");
}

TEST_F(TextTest, TellsWhyAChangeWentNoFurther) {
    LogCapture log;
    Lantern->MaxLevel = 3;
    EXPECT_EQ(Told(Change(Lantern, 3, 3)), "Lanterns can go no higher than 3.");
    EXPECT_EQ(Told(Change(Lantern, 3, 2)), "You lost 1 Lantern: 2 left.");
    QualityChangeEntry limited = Change(Nerve, 3, 3);
    limited.LimitValue = 3;
    const std::string_view lines[] = {"Nerve stayed at 3: this helps only up to 3.",
                                      "Nerve stayed at 3: this helps only from 3 on.", ""};
    for (const std::string_view line : lines) {
        ++limited.LimitKind;
        EXPECT_EQ(Told(limited), line);
    }
    EXPECT_THAT(log.Text(), testing::HasSubstr("limits of kind 3"));
}

TEST_F(TextTest, LetsAQualityTellOfItsChangesItself) {
    Nerve->Text12 = R"([{"Item": "3", "Value": "{0} Nothing frightens you, not even $1."}])";
    Nerve->Number6 = 6;
    EXPECT_EQ(Texts.DescribeChange(Change(Nerve, 2, 3), *Nerve),
              "<i>{0} Nothing frightens you, not even $1.</i> This goes on your record.");
    Wounds->Text11 = R"([{"Item": "1", "Value": "{1} for $0"}])";
    EXPECT_EQ(Told(Change(Wounds, 0, 1)), "You now have Wounds ({1} for $0).");
}

TEST_F(TextTest, WhatAQualitySaysItselfIsSaidOnce) {
    QualityChangeReporter reporter(Qualities, Groups, Tokens);
    Watch->Text12 = R"([{"Item": "1", "Value": "The watch know you."}, {"Item": "2", "Value": "They nod."}])";
    const auto isTold = [&](int32_t before, int32_t after) {
        return reporter.VisitQualityChange(Change(Watch, before, after)) != nullptr;
    };
    EXPECT_TRUE(isTold(0, 1));
    EXPECT_TRUE(isTold(1, 2));
    EXPECT_FALSE(isTold(1, 1));
}

TEST_F(TextTest, AnArrivalIsToldUnderTheSignOfThePlace) {
    const auto inn = MakeShared<ContentGroup>();
    inn->Id = 7;
    inn->Text3 = "Somebody has kept your chair.";
    Groups.Entities.Add(inn);
    QualityChangeReporter reporter(Qualities, Groups, Tokens);
    const auto sign = [&] {
        return dynamic_cast<const IconLine&>(*reporter.VisitEntity(EntityEntry(*inn))).IconName;
    };
    EXPECT_EQ(sign(), "Place");
    inn->Text2 = "Chair";
    EXPECT_EQ(sign(), "Chair");
}

TEST_F(TextTest, MeasuresTheWayToTheNextLevel) {
    const QualityChangeEntry change = Change(Nerve, 4, 4, 1, 3);
    EXPECT_EQ(Texts.DescribeProgress(change, *Nerve), "3 points gathered, 2 more to reach 5");
    EXPECT_EQ(Texts.ProgressPercentBefore(change, *Nerve), 20);
    EXPECT_EQ(Texts.ProgressPercentAfter(change, *Nerve), 60);
    Map->Text3 = "Half of it is burnt.";
    Map->Text10 = "[Nerve +1]";
    EXPECT_EQ(Texts.DescribeProgress(Change(Map, 0, 1), *Map), "Half of it is burnt. [Nerve +1]");

    const Shared<CharacterQuality> held = Give(Nerve, 7);
    held->Number1 = 5;
    EXPECT_EQ(Texts.HeldProgressPercent(*held), 62);  // 62.5: half to even
    held->Number1 = 7;
    EXPECT_EQ(Texts.HeldProgressPercent(*held), 88);
    Nerve->PointsCap = 0;
    EXPECT_EQ(Texts.HeldProgressPercent(*held), 0);
}

TEST_F(TextTest, DescribesHeldQualities) {
    const Shared<CharacterQuality> held = Give(Nerve, 4);
    EXPECT_EQ(Texts.LevelWithModifierText(*held), "4");
    held->Bonus = -2;
    EXPECT_EQ(Texts.LevelWithModifierText(*held), "4 (-2)");
    held->Bonus = 1;
    EXPECT_EQ(Texts.LevelWithModifierText(*held), "4 (+1)");
    EXPECT_EQ(Texts.LevelNameText(*held), "Nerve 5");
    EXPECT_EQ(Texts.LevelNameText(*Give(Wounds, 3)), "Wounds (3)");
    EXPECT_EQ(Texts.LevelNameText(*Give(Lighthouse, 4)), "The Lighthouse: You lit it.");
    Map->Category = 150;
    for (const Shared<Quality>& quality : {Lighthouse, Map})
        EXPECT_EQ(Texts.LevelNameText(*Give(quality, 3)), quality->Name);

    Guild->Category = 5025;
    EXPECT_EQ(Texts.DisplayModeFor(Guild), 1);
    EXPECT_EQ(Texts.DisplayModeFor(nullptr), 0);
    Storylet storylet(7);
    storylet.Number2 = 8;
    EXPECT_EQ(Texts.ListStyle(storylet), 1);
    storylet.Number7 = 1;
    storylet.Profile = MakeShared<ContentProfile>();
    EXPECT_EQ(Texts.ListStyle(storylet), 6);
}

TEST_F(TextTest, TellsOfActionsAndExchanges) {
    EXPECT_EQ(Texts.SignedAmountText(3), "You have 3 more to spend.");
    EXPECT_EQ(Texts.SignedAmountText(-2), "You have 2 less to spend.");
    EXPECT_EQ(Plain(Texts.ExchangeText(*Lantern, *Nerve, true, 3)), "You receive 3 Lanterns.");
    EXPECT_EQ(Plain(Texts.ExchangeText(*Nerve, *Luck, false, 2)), "Through Luck you receive Nerve 2.");
    Nerve->Name = "Nerve::";
    EXPECT_EQ(QualityLevelTag::Format(*Nerve, 4), " \u2013 \x11Nerve\x12\x13 (4)\x14");
}

TEST_F(TextTest, PutsChancesIntoWords) {
    BranchRequirement challenge;
    challenge.Quality = Nerve;
    const struct {
        int32_t Chance, Tier;
        std::string_view Words, LuckWords;
    } cases[] = {
        {0, 3, "Almost no chance of success", "A matter of luck: hardly a hope"},
        {50, 2, "A doubtful chance of success", "A matter of luck: it could go either way"},
        {99, 1, "An excellent chance of success", "A matter of luck: little can go wrong"},
        {100, 0, "A certainty of success", "A matter of luck: nothing can go wrong"},
        {101, 1, "Nobody can tell the odds", "Nobody can tell the odds"},
    };
    for (const auto& each : cases) {
        challenge.Quality = Nerve;
        EXPECT_EQ(Texts.ChanceDescription(challenge, each.Chance).Tier, each.Tier);
        EXPECT_EQ(Texts.ChanceDescription(challenge, each.Chance).Text, each.Words);
        challenge.Quality = Luck;
        EXPECT_EQ(Texts.ChanceDescription(challenge, each.Chance).Text, each.LuckWords);
    }
    EXPECT_EQ(Texts.ChanceDescription(QualityRequirement(), 50).Text, "Nobody can tell the odds");
    EXPECT_EQ(Texts.ChanceOf(challenge, *Ida), 100);
    EXPECT_EQ(Texts.ChanceOf(QualityRequirement(), *Ida), 0);

    Luck->QualityLink2 = Lantern;
    Give(Lantern, 2);
    EXPECT_TRUE(Texts.HasLinkedQuality(challenge, *Ida));
    EXPECT_EQ(Plain(Texts.DescribeLinkedAmount(challenge, *Ida, 1)), "You have a Lantern for the attempt");
    EXPECT_EQ(Plain(Texts.DescribeLinkedAmount(challenge, *Ida, 3)), "You need 3 Lanterns for the attempt");
    Ida->FreePlay = true;
    EXPECT_FALSE(Texts.HasLinkedQuality(challenge, *Ida));
}

TEST_F(TextTest, WhatIsNamedInBulkIsCountedByItsMeasure) {
    const Shared<Quality> fuel = Add("Fuel"), soundings = Add("Soundings");
    fuel->Number7 = soundings->Number7 = 2;
    EXPECT_EQ(Requirement(fuel, 3, 1, none, true), "This uses up 1 Fuel");
    EXPECT_EQ(Told(Change(soundings, 0, 1)), "You now have a Sounding.");
    EXPECT_EQ(Told(Change(soundings, 0, 2)), "You now have 2 Soundings.");
    fuel->Text1 = "Barrels of Fuel";
    EXPECT_EQ(Requirement(fuel, 3, 1, none, true), "This uses up a Barrel of Fuel");
    EXPECT_EQ(Told(Change(fuel, 3, 2)), "You lost 1 Barrel of Fuel: 2 left.");
    EXPECT_EQ(Told(Change(fuel, 2, 4)), "You gained 2 Barrels of Fuel: now 4.");
}

TEST_F(TextTest, AChoiceDoesNotGiveAwayTheRestOfAStory) {
    const QualityChangeReporter reporter(Qualities, Groups, Tokens);
    Lighthouse->QualityLink3 = Lantern;
    BranchRequirement ofChoice;
    StoryletRequirement ofStorylet;
    for (QualityRequirement* const each : std::array<QualityRequirement*, 2>{&ofChoice, &ofStorylet}) {
        each->Quality = Lighthouse;
        each->LowerBound = 2;
    }
    EXPECT_THAT(reporter.DescribeRequirement(ofChoice, *Ida, false), Not(testing::HasSubstr("You lit it")));
    EXPECT_THAT(reporter.DescribeRequirement(ofStorylet, *Ida, false), testing::HasSubstr("You lit it"));
}

TEST_F(TextTest, AMarkInItsHeadingMakesAQualityAStory) {
    EXPECT_EQ(QualityViewModel(*Watch, Change(Watch, 0, 1), Texts).MilestoneQualityId, 0);
    Watch->Text6 = "Harbours [story]";
    EXPECT_EQ(QualityViewModel(*Watch, Change(Watch, 0, 1), Texts).MilestoneQualityId, Watch->Id);
}

TEST_F(TextTest, WholeRecordsHaveViewModels) {
    Guild->Number1 = 2;
    Nerve->Number1 = 1;
    const QualityListViewModel list(nullptr, {Give(Guild, 1), Give(Nerve, 4)}, Ida.TryGet(), Texts);
    EXPECT_EQ(list.Qualities.front().QualityName, "Nerve");
    EXPECT_EQ(list.DisplayMode, 3) << "of the first that was given";
    EXPECT_EQ(QualityInfoViewModel(*Nerve, Texts).Name, "Nerve");
    EXPECT_EQ(QualityInfoViewModel(*Nerve, Texts, Give(Nerve, 4)).Name, "Nerve 4");

    CharacterViewModel shown(Ida.TryGet(), Texts);
    EXPECT_TRUE(shown.LinkedRecord);
    EXPECT_FALSE(CharacterViewModel(Ida.TryGet(), Texts, false).LinkedRecord);
    shown.SetAttachment(Lantern);
    EXPECT_FALSE(shown.Attachment());
    shown.ShowDetails();
    EXPECT_TRUE(shown.Attachment());
}

TEST_F(TextTest, AConditionCanAskWhatIsHeldAtAll) {
    Give(Nerve, 0);
    const std::array held = {Nerve->Id};
    QualityCondition condition;
    condition.QualityId = Nerve->Id;
    condition.RejectsUnheld = true;
    EXPECT_TRUE(condition.Evaluate(Qualities, *Ida, held));
    EXPECT_FALSE(condition.Evaluate(Qualities, *Ida, {}));
    std::swap(condition.RejectsUnheld, condition.RejectsHeld);
    EXPECT_FALSE(condition.Evaluate(Qualities, *Ida, held));
    EXPECT_TRUE(condition.Evaluate(Qualities, *Ida, {}));
}

TEST_F(TextTest, TellsHowAChallengeEnded) {
    const struct {
        Shared<Quality> About;
        int32_t Level, Target;
        std::string_view Passed, Failed;
    } cases[] = {
        {Nerve, 2, 5, "You passed a test of Nerve. It asked for more than you have.",
         "You failed a test of Nerve, which asked for 5. That is more than you have."},
        {Nerve, 4, 5, "You passed a test of Nerve.", "You failed a test of Nerve, which asked for 5."},
        {Nerve, 5, 5, "You passed a test of Nerve. You have what it asked for.",
         "You failed a test of Nerve, which asked for 5. You have that much, but had no luck."},
        {Watch, 2, 5, "The Watch's Regard counted for enough.",
         "The Watch's Regard did not count for enough, against 5."},
        {Watch, 0, 5, "You got by without The Watch's Regard.",
         "The Watch's Regard was asked for, and you have none."},
        {Luck, 2, 5, "Luck was with you.", "Luck was against you."},
    };
    for (const auto& each : cases) {
        RequirementTermEntry outcome(*each.About, each.Level, each.Target);
        EXPECT_EQ(Plain(Texts.DescribeChallenge(outcome, *each.About)), each.Failed);
        outcome.IsPassed = true;
        EXPECT_EQ(Plain(Texts.DescribeChallenge(outcome, *each.About)), each.Passed);
    }
    EXPECT_EQ(Plain(Texts.DescribeChallenge(RequirementTermEntry(*Nerve, 1, 5, true), *Nerve)),
              "You passed a test of Nerve. It could not fail.");
}

TEST_F(TextTest, FillsTheCharacterIntoTexts) {
    Give(Nerve, 4);
    Give(Wounds, 3);
    Wounds->Text15 = R"({"care": "1:a bandage~3:a surgeon"})";
    const Shared<Quality> today = MakeQuality(132055, "Day"), trial = Add("The Trial");
    Qualities.Entities.Add(today);
    Give(today, 31);
    Give(trial, 40);
    Ida->CharacterRecord->Kind2 = 1;
    const std::pair<std::string, std::string> cases[] = {
        {"{They} took {their} hat, {name}.", "She took her hat, Ida."},
        {"{level: Nerve}, {Level:Wounds}, {level: Unknown}.", "4, 3 - a deep cut, ."},
        {"Send for {value: Wounds, care} or {value: 3, care}.", "Send for a surgeon or a surgeon."},
        {"{date: The Trial}, in {days until: The Trial} days", "23rd of April 1905, in 9 days"},
        {"{level: 1}", "4"},
        {"{days until: Nerve}", "0"},
        {"We board {ship: name}.", "We board your ship."},
        {"{value: Wounds}", ""},
        {"{} {0} {unknown: x} {half $1 \\1 .*", "{} {0} {unknown: x} {half $1 \\1 .*"},
    };
    for (const auto& [text, result] : cases) EXPECT_EQ(Process(text), result);
    EXPECT_EQ(Texts.ProcessText(none, Ida.TryGet()), "");
    EXPECT_EQ(Texts.PostProcess("{level: Nerve}", nullptr), "{level: Nerve}");
    const auto values = Tokens.TokenValues(*Ida, "{level: Nerve} {level: Nerve} {date: Nerve}");
    EXPECT_EQ(values.Count(), 2u);
    EXPECT_EQ(values.At("{level: Nerve}"), "4");

    LogCapture log;
    EXPECT_EQ(Process("{value: Courage, care}"), "");
    EXPECT_THAT(log.Text(), testing::HasSubstr("{value: Courage, care}"));
}

TEST_F(TextTest, KnowsTheWayToPlacesOnTheCharts) {
    RegionData region;
    region.Key = "Reach";
    region.Centre = {100000, 500};
    region.DivisorA = region.DivisorB = 100;
    Configuration.ChartFogCellSize = 500;
    SceneData port, wreck;
    port.Key = "Port";
    wreck.Key = "Wreck";
    port.ChartMarkers.emplace_back().Target = "Inn";
    port.ChartMarkers[0].Name = "The Inn";
    wreck.ChartMarkers.emplace_back().Target = "Hulk";
    wreck.ChartMarkers[0].Name = "The Hulk";
    region.CentreItem = port;
    region.FirstRingItems.emplace_back(wreck);
    Configuration.Regions.emplace_back(region);

    RegionChart& chart = Ida->ChartSet->AddChart(region, Configuration);
    chart.CellAt({0, 0}).Entry = MakeShared<ChartEntryInfo>(chart.CellAt({0, 0}), port);
    chart.CellAt({0, 0}).Entry->ItemName = "Port Prosper";
    chart.CellAt({1, 0}).Entry = MakeShared<ChartEntryInfo>(chart.CellAt({1, 0}), wreck, Vec2F(9000, 9000));
    EXPECT_FALSE(chart.CellAt({1, 0}).Visited);
    Ida->ChartSet->CurrentRegionKey = "Reach";
    const std::string onChart = ". Steer by the question mark on your chart";
    EXPECT_EQ(Process("{way to: Hulk}"), "The Hulk lies to the north-east of Port Prosper" + onChart);
    EXPECT_TRUE(chart.CellAt({1, 0}).Visited) << "or the next start would deal it elsewhere";
    ChartCellRef& onSheet = *chart.CellAt({1, 0}).Entry->FindRef("Hulk");
    EXPECT_TRUE(onSheet.IsReported) << "or the chart would not show it";
    onSheet.Flag = true;
    EXPECT_THAT(Process("{way to: Hulk}"), testing::EndsWith("Steer by its sign on your chart"));
    EXPECT_EQ(Process("{way to: Inn}"), "The Inn lies at Port Prosper");
    EXPECT_EQ(Process("{way to: Moon}"), "Nobody knows the way to Moon");
    port.ChartMarkers[0].Name = "Port Prosper";
    region.Title = "The Reach";
    EXPECT_EQ(Process("{way to: Inn}"), "Port Prosper lies in the middle of the Reach");
    port.ChartMarkers[0].Name = "The Inn";

    // Other waters have a Gate of their own, and perhaps an Inn.
    RegionData shoals;
    shoals.Key = "Shoals";
    shoals.Kind = 3;
    shoals.DivisorA = shoals.DivisorB = 100;
    SceneData quay;
    quay.Key = "Quay";
    const auto mark = [](SceneData& scene, const std::string& name, const std::string& target) {
        scene.ChartMarkers.emplace_back().Target = target;
        scene.ChartMarkers.back().Name = name;
        scene.ChartMarkers.back().Position = {100, 0};
    };
    mark(quay, "The Inn", "Taproom");
    mark(quay, "The Gate", "Reach");
    shoals.CentreItem = quay;
    Configuration.Regions.emplace_back(shoals);
    RegionChart& other = Ida->ChartSet->AddChart(shoals, Configuration);
    other.CellAt({0, 0}).Entry = MakeShared<ChartEntryInfo>(other.CellAt({0, 0}), quay);
    other.CellAt({0, 0}).Entry->ItemName = "The Quay";
    mark(port, "The Gate", "Shoals");
    for (const std::string here : {"Reach", "Shoals"}) {
        Ida->ChartSet->CurrentRegionKey = here;
        const std::string waters = here == "Reach" ? "" : ", in the Reach";
        EXPECT_EQ(Process("{way to: Inn}"), "The Inn lies at Port Prosper" + waters);
        EXPECT_EQ(Process("{way to: Hulk}"), "The Hulk lies to the north-east of Port Prosper" + waters +
                                                 ". Steer by its sign on your chart");
        EXPECT_EQ(Process("{way to: Shoals}"),
                  here == "Reach" ? "The Gate lies at Port Prosper"
                                  : "The Gate lies close by, to the east of the Quay" + onChart);
    }
}

TEST(SentenceTest, APlaceWithoutAPartIsPlainText) {
    for (const std::string pattern : {"{0} / {9}", "{0} {", "{0} {1", "{0} {12}", "{0} {captain}", "{0} {}"})
        EXPECT_EQ(Sentence(pattern, {"a"}), "a" + pattern.substr(3)) << pattern;
}

TEST(TextFormatTest, WritesDatesOrdinalsAndMoney) {
    const std::pair<int32_t, std::string_view> ordinals[] = {
        {-1, "-1"},   {0, "0"},     {1, "1st"},   {2, "2nd"},     {3, "3rd"},    {4, "4th"},
        {11, "11th"}, {13, "13th"}, {21, "21st"}, {111, "111th"}, {112, "112th"}};
    for (const auto& [number, text] : ordinals) EXPECT_EQ(QualityChangeTextB::Ordinal(number), text);
    const std::pair<int32_t, std::string_view> dates[] = {{0, "1st of January 1906"},
                                                          {359, "30th of December 1906"},
                                                          {360, "1st of January 1907"},
                                                          {-1, "30th of December 1905"}};
    for (const auto& [day, text] : dates) EXPECT_EQ(QualityChangeTextB::GameDate(day), text);
    const std::pair<int32_t, std::string_view> sums[] = {{-5, "-5 pence"},
                                                         {0, "0 pence"},
                                                         {1, "1 penny"},
                                                         {100, "a crown"},
                                                         {101, "a crown and 1 penny"},
                                                         {250, "2 crowns and 50 pence"}};
    for (const auto& [amount, text] : sums) EXPECT_EQ(MoneyText::Format(amount), text);
    EXPECT_EQ(MoneyText::FormatDecimal(1250), "12.50 crowns");
}

TEST(TextFormatTest, MakesPlurals) {
    const std::pair<std::string, std::string_view> cases[] = {
        {"Lantern", "Lanterns"},
        {"Glass", "Glasses"},
        {"Box", "Boxes"},
        {"Torch", "Torches"},
        {"Diary", "Diaries"},
        {"Key", "Keys"},
        {"Knife", "Knives"},
        {"Airman", "Airmen"},
        {"Human", "Humans"},
        {"Mouse", "Mice"},
        {"Child", "Children"},
        {"Coal", "Coal"},
        {"Letter from the Widow", "Letters from the Widow"},
        {"An Old Map", "Old Maps"},
        {"Journal::", "Journals"},
    };
    for (const auto& [name, plural] : cases)
        EXPECT_EQ(TextFormatUtil::PluralName(*MakeQuality(1, name)), plural);
    const Shared<Quality> ox = MakeQuality(1, "Ox");
    ox->Text1 = "Oxen";
    EXPECT_EQ(TextFormatUtil::PluralName(*ox), "Oxen");

    for (const std::string_view plural : {"Children", "Lanterns", "Geese"}) {
        EXPECT_EQ(Inflector::Pluralize(plural, false), plural);
    }
    const std::pair<std::string_view, std::string_view> singulars[] = {{"Lanterns", "Lantern"},
                                                                       {"Diaries", "Diary"},
                                                                       {"Glasses", "Glass"},
                                                                       {"Men", "Man"},
                                                                       {"Coal", "Coal"}};
    for (const auto& [plural, singular] : singulars) {
        EXPECT_EQ(Inflector::Singularize(plural, true), singular);
        EXPECT_EQ(Inflector::Singularize(singular, false), singular);
    }
}

}  // namespace
}  // namespace vaylorn
