#include "content/records/Records.h"

#include "content/entities/Branch.h"
#include "content/entities/ContentGroup.h"
#include "content/entities/ContentRoot.h"
#include "content/entities/Encounter.h"
#include "content/entities/Location.h"
#include "content/entities/Market.h"
#include "content/entities/QualityMilestone.h"
#include "content/entities/StoryContext.h"
#include "content/entities/Storylet.h"
#include "content/entities/Venture.h"
#include "content/records/EntityFiller.h"
#include "engine/base/Json.h"
#include "support/FixedClock.h"

namespace vaylorn {
namespace {

enum class Weather { Fair, Foul = 3 };

/// One field of every kind.
class Sample : public NamedEntity {
public:
    FIELDS_HERE(NamedEntity, Flag, Number, Real, Sky, LongNumber, Stamp, LastSeen, Link, Items, Numbers)
    VAYLORN_CLONE

    bool Flag = false;
    int32_t Number = 0;
    float Real = 0;
    Weather Sky = Weather::Fair;
    std::optional<int64_t> LongNumber;
    DateTime Stamp;
    std::optional<DateTime> LastSeen;
    Shared<Sample> Link;
    List<Shared<NamedEntity>> Items = List<Shared<NamedEntity>>::Empty();
    List<int32_t> Numbers;
};

std::string Hex(std::string_view bytes) {
    std::string text;
    for (const char byte : bytes) {
        char digits[4];
        std::snprintf(digits, sizeof digits, "%02X ", static_cast<unsigned char>(byte));
        text += digits;
    }
    return text;
}

std::string Bytes(std::string_view hex) {
    std::string bytes;
    for (const std::string& digits : Split(Trim(hex), " ")) {
        bytes.push_back(static_cast<char>(std::stoi(digits, nullptr, 16)));
    }
    return bytes;
}

template <class T>
std::string Written(const List<Shared<T>>& entities) {
    ByteWriter writer;
    WriteRecords(writer, entities);
    return writer.Bytes();
}

template <class T>
List<Shared<T>> Read(std::string bytes) {
    ByteReader reader(std::move(bytes));
    return ReadRecords<T>(reader);
}

TEST(RecordTest, LaysOutEveryKindOfField) {
    const auto sample = MakeShared<Sample>();
    sample->Flag = true;
    sample->Number = -2;
    sample->Real = 1.5f;
    sample->Sky = Weather::Foul;
    sample->LongNumber = 258;
    sample->Stamp = DateTime(1905, 1, 1);
    sample->LastSeen = DateTime(1905, 1, 1);
    sample->Numbers = {0, -1};
    sample->Items.Add(nullptr);
    sample->Link = MakeShared<Sample>();
    sample->Link->Items = nullptr;
    sample->Link->Name = "";
    sample->Link->Id = 5;
    sample->Id = 7;
    const std::string hex =
        "01 00 00 00 "                             // one entry
        "01 "                                      // it is there
        "01 FE FF FF FF 00 00 C0 3F "              // Flag, Number, Real
        "03 00 00 00 "                             // Sky
        "01 02 01 00 00 00 00 00 00 "              // LongNumber
        "01 "                                      // LastSeen; times themselves are not stored
        "01 01 "                                   // Link
        "00 00 00 00 00 00 00 00 00 "              //     Flag, Number, Real
        "00 00 00 00 00 00 00 00 00 "              //     Sky, LongNumber, LastSeen, Link, Items, Numbers
        "01 00 05 00 00 00 "                       //     Name, Id
        "01 01 00 00 00 00 "                       // Items: one, which is absent
        "01 02 00 00 00 00 00 00 00 FF FF FF FF "  // Numbers
        "00 07 00 00 00 ";                         // Name, Id
    EXPECT_EQ(Hex(Written(List<Shared<Sample>>{sample})), hex);

    const auto read = Read<Sample>(Bytes(hex))[0];
    EXPECT_EQ(read->Sky, Weather::Foul);
    EXPECT_EQ(read->LongNumber, 258);
    EXPECT_EQ(read->LastSeen, DateTime());
    EXPECT_EQ(read->Link->Name, "");
    EXPECT_TRUE(read->Link->Items.IsEmpty()) << "an absent list leaves the constructor's";
    EXPECT_TRUE(read->Items.Count() == 1 && !read->Items[0]);
    EXPECT_EQ(read->Numbers.Items(), (std::vector<int32_t>{0, -1}));
    EXPECT_EQ(read->Id, 7);
}

TEST(RecordTest, StoresTextsBehindTheirLength) {
    for (const size_t length : {size_t{0}, size_t{127}, size_t{128}, size_t{20'000}}) {
        const auto entity = MakeShared<NamedEntity>();
        entity->Name = std::string(length, 'a');
        const std::string bytes = Written(List<Shared<NamedEntity>>{entity});
        EXPECT_EQ(bytes.size(), 4 + 2 + (length < 128 ? 1 : length < 16'384 ? 2 : 3) + length + 4);
        EXPECT_EQ(Read<NamedEntity>(bytes)[0]->Name, entity->Name);
    }
    EXPECT_EQ(Read<NamedEntity>(Bytes("01 00 00 00 01 02 03 41 FF 42 00 00 00 00"))[0]->Name, "A\uFFFDB");
}

template <class T>
class ContentListTest : public testing::Test {};
using ListedEntities = testing::Types<Quality, StoryContext, StoryContextRule, ContentGroup, StoryletDeck,
                                      Market, Storylet, Venture, QualityMilestone>;
TYPED_TEST_SUITE(ContentListTest, ListedEntities);

TYPED_TEST(ContentListTest, ReadsBackWhatWasWritten) {
    const FixedClock clock((DateTime()));
    List<Shared<TypeParam>> entities{MakeShared<TypeParam>(), nullptr, MakeShared<TypeParam>()};
    EntityFiller filler(2);
    entities[0]->VisitFields(filler);
    const std::string bytes = Written(entities);
    const List<Shared<TypeParam>> read = Read<TypeParam>(bytes);
    const JsonStyle everything{.KeepDefaults = true, .Indent = 1};
    EXPECT_EQ(Json::Write(read, everything), Json::Write(entities, everything));
    EXPECT_TRUE(Written(read) == bytes);
}

TEST(RecordTest, KeepsOrLosesTimesAsTheClassSays) {
    const FixedClock clock(DateTime(1905, 1, 1));
    const auto storylet = MakeShared<Storylet>();
    storylet->Stamp = DateTime(1904, 1, 1);
    storylet->Character = MakeShared<Character>();
    storylet->Character->Date1 = DateTime(1904, 1, 1);
    const auto read = Read<Storylet>(Written(List<Shared<Storylet>>{storylet}))[0];
    EXPECT_EQ(read->Stamp, DateTime(1905, 1, 1)) << "the time of reading";
    EXPECT_EQ(read->Character->CreatedAt, DateTime());
    EXPECT_EQ(read->Character->Date1, DateTime());
    EXPECT_EQ(read->Character->Date2, std::nullopt);
    EXPECT_EQ(storylet->Character->CreatedAt, DateTime(1905, 1, 1)) << "writing changes nothing";
}

TEST(RecordTest, RefusesBrokenDataWithItsPlace) {
    using Kind = RecordError::Kind;
    const std::string oneNamed = "01 00 00 00 01 01 ";
    const std::tuple<std::string, Kind, std::string> cases[] = {
        {"01 00", Kind::EndOfStream, "Names.bytes: NamedEntity: "},
        {"FF FF FF 7F 00 00", Kind::EndOfStream, "Names.bytes: NamedEntity[2]: "},
        {oneNamed + "05 41", Kind::EndOfStream, "Names.bytes: NamedEntity[0].Name: "},
        {oneNamed + "FF FF FF FF 07", Kind::EndOfStream, "NamedEntity[0].Name: "},
        {oneNamed + "FF FF FF FF 0F", Kind::NegativeLength, "NamedEntity[0].Name: "},
        {oneNamed + "80 80 80 80 80 00", Kind::BadLengthPrefix, "NamedEntity[0].Name: "},
    };
    for (const auto& [hex, reason, place] : cases) {
        ByteReader reader(Bytes(hex), "Names.bytes");
        try {
            ReadRecords<NamedEntity>(reader);
            ADD_FAILURE() << hex << " was read";
        } catch (const RecordError& error) {
            EXPECT_EQ(error.Reason, reason) << hex;
            EXPECT_THAT(error.what(), testing::HasSubstr(place));
        }
    }
    EXPECT_TRUE(Read<NamedEntity>(Bytes("FF FF FF FF")).IsEmpty()) << "a negative count";
    EXPECT_THROW(Written(List<Shared<NamedEntity>>()), InvalidArgument);
}

TEST(RecordTest, SurvivesEveryCutAndEveryWrongByte) {
    const auto venture = MakeShared<Venture>();
    EntityFiller filler(1);
    venture->Requirements = {MakeShared<VentureRequirement>()};
    venture->Requirements[0]->VisitFields(filler);
    const std::string bytes = Written(List<Shared<Venture>>{venture});
    for (size_t length = 0; length < bytes.size(); ++length) {
        EXPECT_THROW(Read<Venture>(bytes.substr(0, length)), RecordError);
    }
    for (size_t i = 0; i < bytes.size(); ++i) {
        for (const char wrong : {'\x00', '\x01', '\x7F', '\xFF'}) {
            std::string changed = bytes;
            changed[i] = wrong;
            try {
                Read<Venture>(changed);
            } catch (const RecordError&) {
            }
        }
    }
}

template <class Action>
RecordError::Kind FailureOf(Action action, const std::string& place) {
    try {
        action();
    } catch (const RecordError& error) {
        EXPECT_THAT(error.what(), testing::HasSubstr(place));
        return error.Reason;
    }
    throw std::logic_error("nothing failed");
}

TEST(RecordTest, RefusesEntitiesWithoutEnd) {
    const auto storylet = MakeShared<Storylet>();
    storylet->Branches.Add(MakeShared<Branch>());
    storylet->Branches[0]->Outcome2 = storylet;
    EXPECT_EQ(FailureOf(
                  [&] {
                      Written(List<Shared<Storylet>>{nullptr, storylet});
                  },
                  "Storylet[1].Branches[0].Outcome2: "),
              RecordError::Kind::Cycle);
    storylet->Branches.Clear();

    // Each level is a link that is set to a record that is there, and then its first fields.
    std::string bytes = Bytes("01 00 00 00 01");
    for (int i = 0; i < 100'000; ++i) bytes += std::string(15, '\0') + "\x01\x01";
    EXPECT_EQ(FailureOf([&] { Read<Sample>(bytes); }, "Sample[0].Link.Link.Link"),
              RecordError::Kind::TooDeep);

    const auto first = MakeShared<Sample>();
    Shared<Sample> last = first;
    for (int i = 0; i < 1000; ++i) last = last->Link = MakeShared<Sample>();
    EXPECT_EQ(FailureOf([&] { Written(List<Shared<Sample>>{first}); }, "Sample[0].Link"),
              RecordError::Kind::TooDeep);
}

TEST(RecordTest, RefusesAnEntityOfAnotherClassThanItsField) {
    const auto quality = MakeShared<Quality>();
    quality->Amounts.Add(MakeShared<CharacterQuality>());
    EXPECT_EQ(FailureOf([&] { Written(List<Shared<Quality>>{quality}); }, "Quality[0].Amounts[0]"),
              RecordError::Kind::WrongClass);
    quality->Amounts.Clear();
    quality->Name = "\xED\xA0\x80";
    EXPECT_EQ(FailureOf([&] { Written(List<Shared<Quality>>{quality}); }, "Quality[0].Name"),
              RecordError::Kind::BrokenText);
}

}  // namespace
}  // namespace vaylorn
