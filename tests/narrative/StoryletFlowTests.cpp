#include "chart/ChartDealer.h"
#include "content/entities/Branch.h"
#include "content/text/NarrativeText.h"
#include "narrative/BranchOutcomeResolver.h"
#include "rules/challenges/DiceRoller.h"
#include "support/LogCapture.h"
#include "support/SampleWorldTest.h"

namespace vaylorn {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class StoryletFlowTest : public SampleGameTest {
protected:
    StoryletFlowTest() {
        Captain->CurrentContext = Services.Resolve<IStoryContextRepository>().Get(107259);
        Captain->CurrentGroup = Captain->CurrentContext->Group;
    }
    ~StoryletFlowTest() override { DiceRoller::Instance().ClearForcedResult(); }

    static std::string Plain(const std::string& text) { return NarrativeText::StripPattern(text); }
    template <class Lines>
    static std::vector<std::string> Texts(const Lines& lines) {
        std::vector<std::string> texts;
        for (const auto& line : lines) texts.push_back(Plain(line->Text));
        return texts;
    }

    IQualityRepository& Qualities = Services.Resolve<IQualityRepository>();
    QualityChangeText& Text = Services.Resolve<QualityChangeText>();
    BranchOutcomeResolver& Story = Services.Resolve<BranchOutcomeResolver>();
    const Shared<CharacterEquipmentModel> Captain =
        Services.Resolve<ICharacterProvider>().CreateCharacter("Ida Harrow", true, false, false);
};

TEST_F(StoryletFlowTest, LeadsFromTheListToTheOutcome) {
    Services.Resolve<ChartDealer>().ReassignUnvisitedCells(*Captain->ChartSet->FindChart());
    const auto offers = Story.ListAvailableStorylets();
    ASSERT_GT(offers.size(), 1u);
    EXPECT_EQ(offers[0].Name, "The Patience") << "the most urgent first";
    EXPECT_THAT(offers[0].Excerpt, HasSubstr("her ribs at low water."));
    EXPECT_FALSE(Story.ContinueStorylet().IsSuccess());

    const auto page = Story.BeginStorylet(300600);
    ASSERT_TRUE(page.IsSuccess());
    ASSERT_EQ(page.Value->Branches->size(), 2u);
    const BranchOptionViewModel& drink = page.Value->Branches->at(0);
    const BranchOptionViewModel& books = page.Value->Branches->at(1);
    EXPECT_EQ(drink.Requirements.size(), 1u);
    EXPECT_TRUE(drink.Requirements.at(0).IsUsedUp);
    ASSERT_EQ(books.Checks.size(), 1u);
    EXPECT_EQ(books.Checks[0].Chance, 55);
    EXPECT_EQ(books.Checks[0].ChanceTier, 2);

    EXPECT_FALSE(Story.ChooseBranch(5).IsSuccess());
    DiceRoller::Instance().SetForcedResult(55);
    const auto choice = Story.ChooseBranch(300603);
    ASSERT_TRUE(choice.IsSuccess());
    EXPECT_THAT(Texts(choice.Value), ElementsAre(HasSubstr("You passed a test of Learning.")));
    EXPECT_FALSE(Story.DrawNextStorylet().IsSuccess()) << "the outcome has to be read first";

    const auto outcome = Story.ShowCurrentStoryletWithContext();
    EXPECT_EQ(outcome.Value.Storylet->Name, "The third column");
    EXPECT_EQ(outcome.Value.Storylet->ParentBranch->Id, 300603);
    EXPECT_FALSE(outcome.Value.Storylet->Branches);
    EXPECT_THAT(Texts(outcome.Value.Changes), testing::Contains(HasSubstr("The Patience lies to the")));
    EXPECT_FALSE(Story.CompleteStorylet().Value) << "nothing follows";
    EXPECT_FALSE(Story.LeaveStorylet().IsSuccess());
}

TEST_F(StoryletFlowTest, WhatOpensByItselfCantBeLeft) {
    EXPECT_FALSE(Story.HasDrawableStorylet().IsSuccess());
    Captain->SetQualityValue(Qualities.Get(131237), 0);
    const auto loss = Story.DrawNextStorylet();
    ASSERT_TRUE(loss.IsSuccess());
    EXPECT_EQ(loss.Value->Name, "The Sea Comes In");
    EXPECT_FALSE(loss.Value->CanLeave);
    Story.BeginStorylet(loss.Value->Id);
    EXPECT_FALSE(Story.LeaveStorylet().IsSuccess());
    Story.ChooseBranch(300401);
    EXPECT_EQ(Story.ShowCurrentStorylet().Value->ActionKey, "ShipLost");
    Story.CompleteStorylet();
    EXPECT_FALSE(Story.HasDrawableStorylet().IsSuccess()) << "it is told once";
}

TEST_F(StoryletFlowTest, HeldQualitiesHaveTheirWords) {
    Captain->SetQualityValue(Qualities.Get(140466), 45);
    const HeldQualityViewModel dread(Captain->GetEntry(Qualities.Get(140466)), Captain.TryGet(), Text);
    EXPECT_EQ(Plain(dread.LevelName), "Dread 45");
    EXPECT_EQ(dread.Level, 45);
    const HeldQualityViewModel ship(Captain->GetEntry(Qualities.Get(200001)), Captain.TryGet(), Text);
    EXPECT_EQ(ship.OwnershipMode, 2);
    EXPECT_TRUE(HeldQualityViewModel(nullptr, nullptr, Text).IsMissing);
}

TEST_F(StoryletFlowTest, ProgressBarsRunFromTheOldLevelToTheNew) {
    struct Case {
        int32_t Before, After;
        int64_t From, To;
        int32_t Direction;
    };
    const Shared<Quality> skill = MakeShared<Quality>(*Qualities.Get(131138));
    skill->UsesChangePoints = true;
    for (const Case& one : {Case{3, 5, 0, 100, 1}, Case{5, 2, 100, 0, 0}, Case{0, 1, 0, 100, 2}}) {
        const auto before = MakeShared<CharacterQuality>(), after = MakeShared<CharacterQuality>();
        before->Quality = after->Quality = skill;
        before->Amount = one.Before;
        after->Amount = one.After;
        const ChangePointsEntry change(before, after, QualityEffect(skill, 1));
        EXPECT_TRUE(QualityViewModel::ShowsProgressFor(change, *skill));
        const ProgressBar bar = QualityViewModel::ComputeProgressBar(change, *skill, Text);
        EXPECT_EQ(bar.FromFill, one.From);
        EXPECT_EQ(bar.ToFill, one.To);
        EXPECT_EQ(QualityViewModel(*skill, change, Text).ChangeDirection(), one.Direction);
    }
}

TEST_F(StoryletFlowTest, AnErrorInAnExpressionNamesItsStorylet) {
    const Shared<Storylet> storylet = Services.Resolve<IStoryletRepository>().Get(300600);
    storylet->Branches[0]->Requirements[0]->LowerBoundExpression = "1 / 0";
    storylet->Branches[0]->Outcome2->Effects[1]->AmountExpression = "2 / 0";
    const LogCapture log;
    Story.ListChoicesOf(300600);
    storylet->Branches[0]->Outcome2->CollectEffectResults(*Captain);
    EXPECT_THAT(log.Text(), testing::AllOf(HasSubstr("[Storylet 300600, BranchRequirement"),
                                           HasSubstr("[Storylet 300600, StoryletEffect")));
}

}  // namespace
}  // namespace vaylorn
