#include "content/entities/Branch.h"
#include "content/entities/NarrativeRuleEvaluator.h"
#include "content/entities/RuntimeRecords.h"
#include "rules/challenges/DiceRoller.h"
#include "support/Content.h"
#include "support/LogCapture.h"

namespace vaylorn {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

struct RequirementTest : testing::Test {
    ~RequirementTest() override { DiceRoller::Instance().ClearForcedResult(); }

    bool IsMet(std::optional<int32_t> lower, std::optional<int32_t> upper) {
        QualityRequirement requirement;
        requirement.Quality = Nerve;
        requirement.LowerBound = lower;
        requirement.UpperBound = upper;
        return requirement.IsSatisfied(&Ida);
    }

    const Shared<Quality> Nerve = MakeQuality(7, "Nerve");
    const Shared<Quality> Debt = MakeQuality(8, "Debt");
    Character Ida;
    LogCapture Logged;
};

TEST_F(RequirementTest, BoundsAreInclusiveAndCountEquipment) {
    EXPECT_TRUE(IsMet({}, {}) && IsMet(0, 0) && IsMet(-1, {}) && IsMet({}, -1));
    EXPECT_FALSE(IsMet(1, {}));
    Hold(Ida, Nerve, 2, 1);
    EXPECT_TRUE(IsMet(3, 3));
    EXPECT_FALSE(IsMet(4, {}) || IsMet({}, 2));
}

TEST_F(RequirementTest, HoldsForNobodyOnlyWithoutBounds) {
    QualityRequirement requirement;
    requirement.Quality = Nerve;
    EXPECT_TRUE(requirement.IsSatisfied(nullptr));
    requirement.LowerBound = 0;
    EXPECT_FALSE(requirement.IsSatisfied(nullptr));
    requirement.UpperBound = 5;
    EXPECT_THROW(requirement.IsSatisfied(nullptr), NullReference);
    requirement.Quality = nullptr;  // the content lacks it
    EXPECT_FALSE(requirement.IsSatisfied(&Ida));
}

TEST_F(RequirementTest, ExpressionsOverrideFixedBounds) {
    Hold(Ida, Nerve, 4);
    Hold(Ida, Debt, 3);
    QualityRequirement requirement;
    requirement.Quality = Nerve;
    requirement.LowerBound = 1;
    requirement.LowerBoundExpression = "[held:8] + 2";
    EXPECT_FALSE(requirement.IsSatisfied(&Ida));
    requirement.LowerBoundExpression = "";
    EXPECT_TRUE(requirement.IsSatisfied(&Ida));
    EXPECT_THAT(Logged.Lines, testing::IsEmpty());

    requirement.Id = 12;
    requirement.LowerBoundExpression = "[held:8] + x * 2";
    EXPECT_TRUE(requirement.IsSatisfied(&Ida));
    ASSERT_EQ(Logged.Lines.size(), 1u);
    EXPECT_THAT(Logged.Text(), HasSubstr("\"[held:8] + x * 2\""));
    EXPECT_EQ(Logged.Lines[0].Place, "QualityRequirement 12 (Nerve)");

    requirement.UpperBound = 3;  // fails first, so the lower bound is not looked at
    EXPECT_FALSE(requirement.IsSatisfied(&Ida));
    EXPECT_EQ(Logged.Lines.size(), 1u);
}

TEST_F(RequirementTest, ListsOfThemHoldAllOrAreEmpty) {
    RequirementRecord door;
    EXPECT_TRUE(door.RequirementsMet(&Ida));
    door.Requirements = List<Shared<QualityRequirement>>::Empty();
    EXPECT_TRUE(door.RequirementsMet(&Ida));
    Hold(Ida, Nerve, 4);
    door.SetRequirement(Nerve, 4, {});
    door.SetRequirement(Debt, {}, 0);
    EXPECT_TRUE(door.RequirementsMet(&Ida));
    Hold(Ida, Debt, 1);
    EXPECT_FALSE(door.RequirementsMet(&Ida));
}

TEST_F(RequirementTest, EachUnmetBoundIsExplained) {
    List<Shared<QualityRequirement>> requirements = List<Shared<QualityRequirement>>::Empty();
    EXPECT_TRUE(NarrativeRuleEvaluator::DescribeRequirementFailures(requirements, Ida).IsSuccess());
    Hold(Ida, Nerve, 4);
    SetRequirement(requirements, Nerve, 5, 3);
    SetRequirement(requirements, Debt, 1, {});
    const auto outcome = NarrativeRuleEvaluator::DescribeRequirementFailures(requirements, Ida);
    EXPECT_EQ(outcome.Kind, OutcomeValue::Refused);
    EXPECT_THAT(outcome.Value, ElementsAre("You need at most 3 Nerve, and you have 4.",
                                           "You need at least 5 Nerve, and you have 4.",
                                           "You need at least 1 Debt, and you have 0."));
}

TEST_F(RequirementTest, ExpressionsReadTheStateTheDiceAndConditions) {
    CharacterQuality& nerve = *Hold(Ida, Nerve, 4, 2);
    nerve.Number1 = 9;
    Hold(Ida, Debt, -3);
    DiceRoller::Instance().SetForcedResult(5);
    const std::pair<const char*, std::optional<int32_t>> cases[] = {
        {"[held:7]*100 + [level: 7 ]*10 + [points:7]", 469},
        {"[held:99]", 0},
        {"[held:rope]", 0},
        {"[die:6] - 7", -2},
        {"-3", -3},
        {"-[held:7]", -4},
        {"2[held:7]", 8},
        {"10 + [held:8]", 7},
        {"3*-[held:8] - [held:8]", 12},
        {"2[die:[held:7]]", 10},
        {"5/2", 2},
        {"7/2", 4},
        {"-5/2", -2},
        {"if([held:7] > 3, 5, 7)", 5},
        {"if(0,5,7)", 7},
        {"if(0,5)", 0},
        {"", std::nullopt},
        {"if(1)", std::nullopt},
        {"100000*100000", std::nullopt},
        {"[held:7", std::nullopt},
    };
    for (const auto& [text, value] : cases) {
        EXPECT_EQ(NarrativeRuleEvaluator::Evaluate(&Ida, text), value) << text;
    }
    EXPECT_EQ(Logged.Lines.size(), 3u);
    EXPECT_EQ(NarrativeRuleEvaluator::Evaluate(nullptr, "2 * 3"), 6);
    EXPECT_EQ(NarrativeRuleEvaluator::Evaluate(nullptr, "[held:7]"), std::nullopt);
}

TEST_F(RequirementTest, ABranchResolvesItsChallengeTarget) {
    BranchRequirement requirement;
    EXPECT_EQ(requirement.ResolveTarget(&Ida), std::nullopt);
    requirement.OptionalNumber1 = 3;
    EXPECT_EQ(requirement.ResolveTarget(&Ida), 3);
    requirement.Text1 = "2*4";
    EXPECT_EQ(requirement.ResolveTarget(&Ida), 8);
}

TEST_F(RequirementTest, LinksLeadToEntities) {
    const auto byKey = [&](const std::string& key) { return key == "N" ? Nerve : Shared<NamedEntity>(); };
    const auto byId = [&](int32_t id) { return id == 7 ? Nerve : Shared<NamedEntity>(); };
    EXPECT_EQ(NarrativeRuleEvaluator::SubstituteKeyedLinks("Show [link: your nerve | N ]!", byKey),
              "Show [your nerve](7)!");
    EXPECT_EQ(NarrativeRuleEvaluator::SubstituteIdLinks("[entity:this|7]", byId), "[this](Nerve)");
    EXPECT_EQ(NarrativeRuleEvaluator::SubstituteIdLinks("", byId), std::nullopt);
    EXPECT_THAT(Logged.Lines, testing::IsEmpty());
    EXPECT_EQ(NarrativeRuleEvaluator::SubstituteKeyedLinks("a[link:b|c]d[link:e]", byKey), "ad");
    EXPECT_EQ(NarrativeRuleEvaluator::SubstituteIdLinks("[entity:b|x]", byId), "");
    EXPECT_EQ(Logged.Lines.size(), 3u);
}

}  // namespace
}  // namespace vaylorn
