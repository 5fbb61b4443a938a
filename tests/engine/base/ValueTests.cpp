#include "engine/base/DateTime.h"
#include "engine/base/Json.h"
#include "engine/base/LineSimplifier.h"
#include "engine/base/Random.h"
#include "engine/base/Scratch.h"
#include "engine/base/Text.h"
#include "engine/base/Values.h"

namespace vaylorn {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

TEST(ValuesTest, AnglesTurnCounterClockwise) {
    EXPECT_TRUE(Approximately(Vec2F::Right.Rotated(90), Vec2F::Up));
    EXPECT_FLOAT_EQ(DeltaAngle(350, 10), 20);
    EXPECT_FLOAT_EQ(DeltaAngle(0, 180), 180);
    EXPECT_FLOAT_EQ(DeltaAngle(0, -180), 180);
    EXPECT_FLOAT_EQ(AngleBetween({1, 0}, {-1, 0}), 180);
    EXPECT_EQ(AngleBetween({}, {1, 0}), 0);
}

TEST(ScratchTest, BeginsEmptyWithTheMemoryOfOneThatHasEndedAndSharesItWithNoOther) {
    const int* const memory = Scratch<int>(std::vector{1, 2, 3}).data();
    Scratch<int> outer;
    EXPECT_TRUE(outer.empty());
    outer.push_back(4);
    EXPECT_EQ(outer.data(), memory);
    const Scratch<int> inner(std::vector{5, 6});
    EXPECT_THAT(outer, ElementsAre(4));
    EXPECT_THAT(inner, ElementsAre(5, 6));
}

TEST(ValuesTest, RoundingAndConversionsStayDefined) {
    EXPECT_EQ(RoundToInt(2.5), 2);
    EXPECT_EQ(RoundToInt(3.5), 4);
    EXPECT_EQ(TruncateToInt(-0.9), 0);
    EXPECT_EQ(RoundToInt(1e30), std::numeric_limits<int32_t>::max());
    EXPECT_EQ(RoundToInt(std::nan("")), 0);
}

TEST(ValuesTest, CurvesPassThroughTheirKeys) {
    const Curve ease = Curve::EaseInOut(0, 0, 2, 10);
    EXPECT_FLOAT_EQ(ease.Evaluate(-1), 0);
    EXPECT_FLOAT_EQ(ease.Evaluate(1), 5);
    EXPECT_FLOAT_EQ(ease.Evaluate(3), 10);
    EXPECT_FLOAT_EQ(Curve::Linear(0, 0, 1, 4).Evaluate(0.25f), 1);
    EXPECT_FLOAT_EQ(BezierPoint<float>({0, 10, 20}, 0.5f), 10);
}

TEST(ValuesTest, ColoursSurviveTheirText) {
    const Colour colour = Colour::FromHex("#FF8000C0");
    EXPECT_EQ(colour.ToHex(), "FF8000C0");
    EXPECT_EQ(Colour::FromHsv(1.0f / 3, 1, 1).ToHex(), "00FF00");
    EXPECT_THROW(Colour::FromHex("12345G"), FormatError);
}

TEST(LineSimplifierTest, KeepsWhatStandsOut) {
    const std::vector<Vec2F> line = {{0, 0}, {1, 0.1f}, {2, 0}, {3, 5}, {4, 0}};
    EXPECT_THAT(LineSimplifier::Reduce(line, 0.5), ElementsAre(line[0], line[2], line[3], line[4]));
    EXPECT_EQ(LineSimplifier::Reduce({{0, 0}, {4, 0}, {4, 4}, {0, 0}}, 0.1).size(), 4u);
    EXPECT_EQ(LineSimplifier::Reduce({{1, 1}, {1, 1}, {1, 1}}, 0.1).size(), 2u);
}

TEST(DateTimeTest, CountsInTheCalendar) {
    const DateTime date(2024, 1, 31, 13, 5, 9);
    EXPECT_EQ(date.AddMonths(1), DateTime(2024, 2, 29, 13, 5, 9));
    EXPECT_EQ(date.AddDays(1), DateTime(2024, 2, 1, 13, 5, 9));
    EXPECT_EQ(date.Format("%A %d %B %Y"), "Wednesday 31 January 2024");
    EXPECT_EQ(DateTime::Parse(DateTime(date.Ticks + 7).ToText()), DateTime(date.Ticks + 7));
    EXPECT_FALSE(DateTime::Parse("2024-02-30"));
    EXPECT_THROW(DateTime(2023, 2, 29), InvalidArgument);
    DateTime::SetClock([&] { return date; });
    EXPECT_EQ(DateTime::Now(), date);
    DateTime::SetClock({});
}

TEST(TextTest, WorksOnCharactersNotBytes) {
    EXPECT_EQ(ToLower("ÄRGER Ωσ Жук"), "ärger ωσ жук");
    EXPECT_EQ(Capitalized("élan"), "Élan");
    EXPECT_EQ(Utf16Length("a😀é"), 4u);
    EXPECT_EQ(Utf16Prefix("a😀é", 2), "a");
    EXPECT_EQ(ToUtf8(ToCodePoints("a\xFF\xC0z")), "a\uFFFD\uFFFDz");
    EXPECT_EQ(ReplaceAll("aaa", "a", "aa"), "aaaaaa");
    EXPECT_THAT(Split("a,,b", ","), ElementsAre("a", "", "b"));
}

TEST(TextTest, NumbersIgnoreTheSystemsLanguage) {
    EXPECT_EQ(ParseInt(" +12 "), 12);
    EXPECT_EQ(ParseInt("12x"), std::nullopt);
    EXPECT_EQ(ParseInt("3000000000"), std::nullopt);
    EXPECT_EQ(ParseInt(""), std::nullopt);
    EXPECT_EQ(ToText(0.1f), "0.1");
    EXPECT_EQ(ToText(2.345, 1), "2.3");
    EXPECT_EQ(ToGroupedText(-1234567), "-1,234,567");
    EXPECT_EQ(ToGroupedText(123), "123");
}

TEST(RandomTest, DrawsWithinItsBoundsAndRepeats) {
    GameRandom first(7);
    GameRandom second(7);
    std::set<int32_t> drawn;
    for (int i = 0; i < 200; ++i) {
        const int32_t number = first.Range(-1, 2);
        EXPECT_EQ(number, second.Range(-1, 2));
        drawn.insert(number);
    }
    EXPECT_THAT(drawn, ElementsAre(-1, 0, 1));
    EXPECT_EQ(first.Next(0), 0);
    EXPECT_EQ(first.PickWeighted<int>({{0, 1}, {5, 2}}), 2);
    EXPECT_EQ(first.PickWeighted<int>({{0, 1}}), std::nullopt);
    EXPECT_THAT(first.Shuffle(std::vector{1, 2, 3}), testing::UnorderedElementsAre(1, 2, 3));
}

enum class Mood { Calm, Wild };
ENUM_NAMES(Mood, Calm, Wild)

struct Leaf : Described {
    FIELDS_HERE(Described, Id, Name)
    int32_t Id = 0;
    std::optional<std::string> Name;
};
struct Tree : Described {
    FIELDS_HERE(Described, Left, Parent, Leaves, Numbers, Feel, Marks, ByName, Cap, Flag, When, Size)
    Shared<Leaf> Left;
    Shared<Tree> Parent;
    List<Shared<Leaf>> Leaves = List<Shared<Leaf>>::Empty();
    List<int32_t> Numbers;
    Mood Feel = Mood::Calm;
    std::array<float, 2> Marks{};
    Dictionary<std::string, Leaf> ByName;
    int32_t Cap = 50;
    std::optional<bool> Flag;
    DateTime When;
    Vec2F Size;
};

TEST(JsonTest, WritesWhatDiffersAndReadsItBack) {
    Tree tree;
    tree.Leaves.Add(MakeShared<Leaf>());
    tree.Leaves[0]->Name = "";
    tree.Feel = Mood::Wild;
    tree.Marks = {0.1f, 2};
    tree.ByName["z"].Id = 1;
    tree.ByName["a"];
    tree.Cap = 0;
    tree.Flag = false;
    const std::string text = Json::Write(tree);
    EXPECT_THAT(
        text,
        HasSubstr(
            R"("Leaves":[{"Name":""}],"Feel":"Wild","Marks":[0.1,2.0],"ByName":{"z":{"Id":1},"a":{}},"Cap":0,"Flag":false)"));
    EXPECT_THAT(text, testing::Not(HasSubstr("Numbers")));
    Tree copy;
    Json::Read(text, copy, "tree", UnknownMembers::Refuse);
    EXPECT_EQ(Json::Write(copy), text);
    EXPECT_FALSE(copy.Numbers);
}

TEST(JsonTest, LeavesOutTheWayBack) {
    const auto tree = MakeShared<Tree>();
    tree->Parent = tree;
    EXPECT_THAT(Json::Write(*tree), testing::Not(HasSubstr("Parent")));
    tree->Parent = nullptr;
}

TEST(JsonTest, NamesThePlaceOfAFault) {
    const std::pair<std::string, const char*> cases[] = {
        {R"({"Leaves": [{}, {"Id": "x"}]})", "f: Leaves[1].Id: a number was expected"},
        {R"({"Left": {"Id": 3000000000}})", "f: Left.Id: the number is too large"},
        {R"({"Feel": "Sad"})", "f: Feel: \"Sad\" is no Mood"},
        {R"({"Branch": 1})", "Tree has no field \"Branch\""},
        {"{\n\n\"Cap\": }", "f:3: broken JSON"},
        {"{\n\"Cap\": 1e400}", "f:2: the number 1e400 is too large"},
        {R"({"Size": [1]})", "a list of 2 numbers was expected"},
        {R"([])", "an object with members was expected"},
        {"{\"Later\": " + std::string(1'000'000, '[') + std::string(1'000'000, ']') + "}",
         "f: lists and objects lie too deep inside one another"},
    };
    for (const auto& [text, error] : cases) {
        Tree tree;
        try {
            Json::Read(text, tree, "f", UnknownMembers::Refuse);
            ADD_FAILURE() << text.substr(0, 100);
        } catch (const DataError& fault) {
            EXPECT_THAT(fault.what(), HasSubstr(error));
        }
    }
}

}  // namespace
}  // namespace vaylorn
