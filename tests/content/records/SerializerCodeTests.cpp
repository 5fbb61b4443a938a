#include "Serializers.h"
#include "content/records/EntityFiller.h"
#include "content/records/Records.h"
#include "support/FixedClock.h"

namespace vaylorn {
namespace {

template <class T, class Serializer>
void ExpectSameBytes() {
    SCOPED_TRACE(TypeName<T>());
    const List<Shared<T>> entities{MakeShared<T>(), nullptr, MakeShared<T>()};
    EntityFiller filler(2);
    entities[0]->VisitFields(filler);
    ByteWriter records, generated, again;
    WriteRecords(records, entities);
    Serializer::WriteList(generated, entities);
    EXPECT_TRUE(generated.Bytes() == records.Bytes());
    ByteReader reader(records.Bytes());
    WriteRecords(again, Serializer::ReadList(reader));
    EXPECT_TRUE(again.Bytes() == records.Bytes());
}

TEST(SerializerCodeTest, ReadsAndWritesTheBytesOfTheFieldDescriptions) {
    ExpectSameBytes<Quality, serializers::QualitySerializer>();
    ExpectSameBytes<StoryContext, serializers::StoryContextSerializer>();
    ExpectSameBytes<StoryContextRule, serializers::StoryContextRuleSerializer>();
    ExpectSameBytes<ContentGroup, serializers::ContentGroupSerializer>();
    ExpectSameBytes<StoryletDeck, serializers::StoryletDeckSerializer>();
    ExpectSameBytes<Market, serializers::MarketSerializer>();
    ExpectSameBytes<Storylet, serializers::StoryletSerializer>();
    ExpectSameBytes<Venture, serializers::VentureSerializer>();
    ExpectSameBytes<QualityMilestone, serializers::QualityMilestoneSerializer>();
}

TEST(SerializerCodeTest, LosesTheTimesThatRecordsLose) {
    const FixedClock clock(DateTime(1905, 1, 1));
    ByteWriter writer;
    serializers::StoryContextRuleSerializer::Write(writer, MakeShared<StoryContextRule>());
    ByteReader reader(writer.Bytes());
    EXPECT_EQ(serializers::StoryContextRuleSerializer::Read(reader)->Stamp, DateTime());
}

}  // namespace
}  // namespace vaylorn
