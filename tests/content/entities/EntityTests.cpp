#include "content/entities/Branch.h"
#include "content/entities/Links.h"
#include "content/entities/Location.h"
#include "content/entities/QualityMilestone.h"
#include "content/entities/RuntimeRecords.h"
#include "content/entities/StoryContext.h"
#include "content/entities/Storylet.h"
#include "support/FixedClock.h"

namespace vaylorn {
namespace {

template <class T>
Shared<T> WithId(int32_t id) {
    auto entity = MakeShared<T>();
    entity->Id = id;
    return entity;
}

TEST(EntityTest, IsEqualToEntitiesOfItsClassAndId) {
    const auto seven = WithId<Quality>(7);
    EXPECT_EQ(seven, MakeShared<Quality>(7));
    EXPECT_EQ(seven->HashCode(), Quality(7).HashCode());
    EXPECT_FALSE(seven == WithId<Quality>(8));
    EXPECT_FALSE(seven == WithId<Storylet>(7));
    EXPECT_FALSE(seven == nullptr);

    const auto nameless = WithId<Quality>(0);
    EXPECT_EQ(nameless, nameless);
    EXPECT_FALSE(nameless == WithId<Quality>(0));
    EXPECT_FALSE(nameless == seven || seven == nameless);
}

TEST(EntityTest, IsClonedWithItsClassItsListsAndWhatRecordsLeaveOut) {
    const auto entry = MakeShared<QualityNestedPossession>();
    entry->Quality = WithId<Quality>(3);
    entry->EquippedEntry = MakeShared<CharacterQuality>();
    const auto copy = CloneAs(Shared<CharacterQuality>(entry));
    EXPECT_TRUE(copy.As<QualityNestedPossession>());
    EXPECT_EQ(copy->Quality.TryGet(), entry->Quality.TryGet());
    EXPECT_EQ(copy->EquippedEntry.TryGet(), entry->EquippedEntry.TryGet());

    const auto storylet = MakeShared<Storylet>();
    EXPECT_TRUE(CloneAs(storylet)->Branches.IsSameList(storylet->Branches));
    EXPECT_FALSE(CloneAs(Shared<Storylet>()));
}

TEST(EntityTest, StartsWithTheDefaultsOfItsConstructor) {
    const FixedClock clock(DateTime(1905, 3, 1));

    const Quality quality;
    EXPECT_EQ(quality.PointsCap, 50);
    EXPECT_EQ(quality.Number2, 2);
    EXPECT_TRUE(quality.Flag5 && !quality.UsesChangePoints && quality.Possessions.IsEmpty());
    EXPECT_EQ(quality.Text6, Quality::DefaultHeading);
    const Quality counted("Coal", false, "Black.", "Fuel", 3, 1);
    EXPECT_TRUE(counted.UsesChangePoints && !counted.Flag5);
    EXPECT_EQ(counted.Text2, "Fuel");
    const Quality stub(42);
    EXPECT_TRUE(!stub.Amounts && !stub.Possessions && stub.PointsCap == 0);
    EXPECT_EQ(stub.Text6, Quality::DefaultHeading);

    const Storylet storylet;
    EXPECT_TRUE(storylet.Flag3 && storylet.Requirements.IsEmpty());
    EXPECT_EQ(storylet.Stamp, DateTime(1905, 3, 1));
    const Storylet storyletStub(4);
    EXPECT_TRUE(storyletStub.Effects.IsEmpty() && !storyletStub.Branches && !storyletStub.Flag3);

    const Character character, other;
    EXPECT_EQ(character.UniqueKey->size(), 36u);
    EXPECT_NE(character.UniqueKey, other.UniqueKey);
}

class EffectListTest : public testing::Test {
protected:
    Shared<Quality> Coal = WithId<Quality>(1), Bread = WithId<Quality>(2);
    Location Place;
};

TEST_F(EffectListTest, HoldsOneEffectForEachQuality) {
    Place.AddEffect(Coal, 5);
    Place.AddEffect(Bread, 1);
    const auto first = Place.Effects[0];
    first->Id = 9;

    QualityEffect change(WithId<Quality>(1), 0);
    change.SetTo = 3;
    SetEffect(Place.Effects, change);
    ASSERT_EQ(Place.Effects.Count(), 2u);
    EXPECT_EQ(first->SetTo, 3);
    EXPECT_EQ(first->Id, 9);
    EXPECT_EQ(first->Quality.TryGet(), Coal.TryGet());

    Place.AddEffect(Coal, 0);
    ASSERT_EQ(Place.Effects.Count(), 1u);
    EXPECT_FALSE(first->SetTo) << "the effect that was taken out still gets the values";
    EXPECT_EQ(Place.FindEffect(*Bread), Place.Effects[0]);
    EXPECT_FALSE(Place.FindEffect(*Coal));
}

TEST_F(EffectListTest, FindsEffectsWithoutAChangeOnlyWhenAskedForAny) {
    Place.AddEffect(Coal, 0);
    EXPECT_FALSE(Place.FindEffect(*Coal));
    EXPECT_TRUE(Place.FindEffect(*Coal, 0));
}

TEST_F(EffectListTest, SetsAndRemovesRequirements) {
    const auto requirement = Place.SetRequirement(Coal, 1, std::nullopt);
    requirement->LowerBoundExpression = "2";
    EXPECT_EQ(Place.SetRequirement(Coal, std::nullopt, 4).TryGet(), requirement.TryGet());
    EXPECT_EQ(requirement->UpperBound, 4);
    EXPECT_FALSE(requirement->LowerBound);
    EXPECT_EQ(requirement->LowerBoundExpression, "2");

    for (int i = 0; i < 2; ++i) Place.Requirements.Add(NewForQuality<LocationRequirement>(Coal));
    EXPECT_TRUE(Place.RemoveRequirements(2));
    EXPECT_EQ(Place.GetRequirements().Count(), 3u);
    EXPECT_TRUE(Place.RemoveRequirements(1));
    EXPECT_TRUE(Place.Requirements.IsEmpty());
}

TEST(QualityMilestoneTest, ShortensItsTextAfterTheFirstSentence) {
    const std::string longText(201, 'x');
    const std::pair<std::string, std::string> cases[] = {
        {"", ""},
        {"One sentence", "One sentence"},
        {"First. Second? Third!", "First..."},
        {"Who? Me. You.", "Who? ..."},
        {"Run! Now.", "Run!"},
        {longText.substr(1), longText.substr(1)},
        {longText, longText.substr(1) + "..."},
    };
    QualityMilestone milestone;
    EXPECT_EQ(milestone.Text2Excerpt(), std::nullopt);
    for (const auto& [text, excerpt] : cases) {
        milestone.Text2 = text;
        EXPECT_EQ(milestone.Text2Excerpt(), excerpt);
    }
}

TEST(LocationTest, MakesStaysThatLastItsHours) {
    const FixedClock clock(DateTime(1905, 3, 1, 20));
    const auto location = WithId<Location>(5);
    location->DurationHours = 24;
    const auto stay = location->CreateTimedRecord(location);
    EXPECT_EQ(stay->Location.TryGet(), location.TryGet());
    EXPECT_EQ(stay->StartTime, DateTime(1905, 3, 1, 20));
    EXPECT_EQ(stay->EndTime, DateTime(1905, 3, 2, 20));
    EXPECT_FALSE(stay->CompletedAt);
}

TEST(LocationTest, LeadsFromACompletedStayToThePlaceAroundIt) {
    const FixedClock clock(DateTime(1905, 3, 1));
    const auto coal = WithId<Quality>(1);
    coal->Number6 = 6;
    const auto room = WithId<Location>(5);
    room->Parent = WithId<Location>(6);
    room->Parent->DurationHours = 2;
    room->AddEffect(coal, 3);
    const auto guest = MakeShared<Character>();

    auto stay = room->CreateTimedRecord(guest);
    const auto outcome = stay->Complete();
    EXPECT_EQ(guest->GetLevel(coal), 3);
    EXPECT_EQ(outcome.Value.Effects.Items.size(), 1u);
    EXPECT_EQ(outcome.Value.NextStay->Location, room->Parent);
    EXPECT_EQ(outcome.Value.NextStay->EndTime, DateTime(1905, 3, 1, 2));
    EXPECT_EQ(stay->CompletedAt, DateTime(1905, 3, 1));

    room->SetRequirement(coal, std::nullopt, 2);
    stay = room->CreateTimedRecord(guest);
    EXPECT_FALSE(stay->Complete().Value.NextStay);
    EXPECT_EQ(guest->GetLevel(coal), 3);
    EXPECT_TRUE(stay->ResultText && stay->CompletedAt);
}

TEST(RuntimeRecordTest, CountsAndMeasures) {
    DoublingCounter counter;
    EXPECT_EQ(counter.Multiplier(), 0.5);
    counter.Increase();
    counter.Increase();
    EXPECT_EQ(counter.Count, 3);
    EXPECT_EQ(counter.Multiplier(), 4);

    QualityRecord record;
    EXPECT_EQ(record.Difference(), std::nullopt);
    record.OptionalNumber1 = 10;
    record.Number3 = 12;
    EXPECT_EQ(record.Difference(), -2);

    StampedEntry entry;
    entry.ValueC = 8;
    entry.Initialize(1, 2, 3, 4);
    EXPECT_EQ(entry.ValueC, 8);
    entry.Initialize(1, 2, 2, 4);
    EXPECT_EQ(entry.ValueC, 0);
}

TEST(ClearLinksTest, FreesCirclesAndLongChains) {
    std::weak_ptr<Storylet> storylet;
    std::weak_ptr<Location> lastPlace;
    {
        const auto first = MakeShared<Storylet>();
        const auto branch = MakeShared<Branch>();
        branch->OwnerStorylet = first;
        branch->Outcome1 = first;
        first->Branches.Add(branch);
        first->Location = MakeShared<Location>();
        Shared<Location> place = first->Location;
        for (int i = 0; i < 100'000; ++i) {
            place->Parent = MakeShared<Location>();
            place = place->Parent;
        }
        storylet = first.Pointer();
        lastPlace = place.Pointer();
        ClearLinks(List<Shared<Storylet>>{first, nullptr});
    }
    EXPECT_TRUE(storylet.expired());
    EXPECT_TRUE(lastPlace.expired());
}

}  // namespace
}  // namespace vaylorn
