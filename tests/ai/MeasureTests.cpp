#include "ai/NavigationTest.h"
#include "ai/minds/Passion.h"
#include "ai/minds/Tactic.h"

namespace vaylorn {

namespace {

class MeasureTest : public WaterTest {
protected:
    static GameObject& MakeThing(Vec2F position, float radius = 0) {
        GameObject& thing = World::Get().Create("thing");
        thing.GetTransform().Position = position;
        if (radius > 0) thing.Add<CircleCollider>().Radius = radius;
        return thing;
    }
    static float Measure(AiQuantity kind, AiMeasureContext context) {
        AiMeasure measure;
        measure.Kind = kind;
        return measure.Evaluate(context);
    }
    static AiMeasure Condition(AiQuantity kind, float upper, float lower) {
        AiMeasure measure;
        measure.Kind = kind;
        measure.Upper = upper;
        measure.Lower = lower;
        return measure;
    }
};

TEST_F(MeasureTest, BoundsBelongToTheRangeAndMinusOneIsNone) {
    struct Case {
        float Upper, Lower, Value;
        bool Passes;
    };
    for (const Case& test : {Case{-1, -1, 1e9f, true}, Case{10, 5, 5, true}, Case{10, 5, 10, true},
                             Case{10, 5, 4.9f, false}, Case{10, 5, 10.1f, false}, Case{-1.5f, 5, 100, true},
                             Case{-0.5f, -1, 0, false}, Case{10, -1, std::nanf(""), false}}) {
        AiMeasureContext context;
        context.WithoutRam = test.Value;
        EXPECT_EQ(Condition(AiQuantity::WithoutRam, test.Upper, test.Lower).Test(context), test.Passes)
            << test.Upper << " " << test.Lower << " " << test.Value;
    }
    AiMeasureContext context;
    EXPECT_FALSE(AiMeasure::Never().Test(context));
}

TEST_F(MeasureTest, MeasuresWhereThingsAreNow) {
    AiMeasureContext context(MakeThing({0, 0}), MakeThing({0, 300}));
    context.TargetPoint = {9999, 9999};
    context.HomePosition = {400, 300};
    context.HealthPercent = 40;
    EXPECT_EQ(Measure(AiQuantity::TargetDistance, context), 300);
    EXPECT_EQ(Measure(AiQuantity::FacingTarget, context), 0) << "up is ahead";
    EXPECT_EQ(Measure(AiQuantity::FacedByTarget, context), 180);
    EXPECT_EQ(Measure(AiQuantity::TargetToHome, context), 400);
    EXPECT_EQ(Measure(AiQuantity::Health, context), 40);
    EXPECT_EQ(Measure(AiQuantity::TargetToNearestOther, context), 0) << "there is no second";
    context.NearestOther = MakeThing({0, 500});
    EXPECT_EQ(Measure(AiQuantity::TargetToNearestOther, context), 200);
    EXPECT_EQ(Measure(AiQuantity::None, context), 0);
}

TEST_F(MeasureTest, SeesPastItselfAndItsTarget) {
    AiMeasureContext context(MakeThing({0, 0}, 20), MakeThing({0, 500}, 20));
    EXPECT_EQ(Measure(AiQuantity::LineOfSight, context), 1);
    context.SightExclusionPoint = Vec3F();
    EXPECT_EQ(Measure(AiQuantity::LineOfSight, context), 1);
    MakeThing({0, 300}, 20);
    MakeThing({0, 200}, 20);
    EXPECT_EQ(Measure(AiQuantity::LineOfSight, context), 0);
}

TEST_F(MeasureTest, PreferencesFadeAwayFromTheirCentre) {
    AiWeightedMeasure preference;
    preference.Kind = AiQuantity::WithoutRam;
    preference.Upper = 10;
    preference.Lower = 5;
    const auto score = [&](float value, float weight) {
        preference.Weight = weight;
        AiMeasureContext context;
        context.WithoutRam = value;
        return preference.Score(context);
    };
    for (const auto& [value, liked, disliked] :
         {std::tuple{10.0f, 2.0f, 0.0f}, {12.5f, 1.0f, 1.0f}, {5.0f, 0.0f, 2.0f}, {90.0f, 0.0f, 2.0f}}) {
        EXPECT_EQ(score(value, 2), liked);
        EXPECT_EQ(score(value, -2), disliked);
    }
}

TEST_F(MeasureTest, ConditionsMultiplyTheWeightsOfTacticsAndPassions) {
    AiMeasureContext context;
    context.HealthPercent = 20;
    const AiMeasure hurt = Condition(AiQuantity::Health, 30, -1);
    const AiMeasure whole = Condition(AiQuantity::Health, -1, 90);
    Tactic tactic;
    tactic.Modifiers.resize(4);
    for (const auto& [index, factor, condition] :
         {std::tuple{0, 2, hurt}, {1, 3, hurt}, {2, 0, whole}, {3, 0, AiMeasure::Never()}}) {
        tactic.Modifiers[static_cast<size_t>(index)].Factor = factor;
        tactic.Modifiers[static_cast<size_t>(index)].Condition = condition;
    }
    EXPECT_EQ(tactic.Score(context), 60);

    Tactic never;
    never.BaseWeight = 0;
    GameRandom random(1);
    TacticSelector selector(random);
    EXPECT_EQ(selector.Pick({never, tactic}, context), &tactic);
    EXPECT_FALSE(selector.Pick({never}, context));
}

TEST_F(MeasureTest, PassionsKeepWithinTheirTether) {
    Passion passion;
    AiMeasureContext context;
    context.TargetPoint = {1000, 0};
    EXPECT_EQ(passion.Score(context), 0);
    passion.Tethered = true;
    EXPECT_EQ(passion.Score(context), 0) << "the end of the tether is within reach";
    context.TargetPoint = {1001, 0};
    EXPECT_EQ(passion.Score(context), -1);
}

}  // namespace

}  // namespace vaylorn
