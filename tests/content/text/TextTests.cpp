#include "content/text/CharacterTextWords.h"
#include "content/text/TextHelpers.h"
#include "content/text/TextTables.h"
#include "engine/base/Errors.h"

namespace vaylorn {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Entries = TextTables::Entries;

TEST(TextTablesTest, ReadsListsInBothForms) {
    const Entries ranks{{"1", "Novice"}, {"5", "Adept"}};
    EXPECT_EQ(TextTables::ParseList("1|Novice~5|Adept"), ranks);
    EXPECT_EQ(TextTables::ParseList(R"([{"Item": 1, "Value": "Novice"}, {"Item": "5", "Value": "Adept"}])"),
              ranks);
    EXPECT_THAT(TextTables::ParseList(""), IsEmpty());
    EXPECT_THAT(TextTables::ParseList(std::nullopt), IsEmpty());
    EXPECT_THROW(TextTables::ParseList("5"), DataError);
    EXPECT_THROW(TextTables::ParseList("Adept"), DataError);
}

TEST(TextTablesTest, ReadsEveryListThatItWrites) {
    const Entries lists[] = {{},
                             {{"", ""}},
                             {{"day", "a~b|c\\"}, {"0", "zero"}},
                             {{"1|2", "x"}, {"\\", "0|"}},
                             {{"0", "day"}, {"|", "~"}}};
    for (const Entries& list : lists) {
        EXPECT_EQ(TextTables::ParseList(TextTables::JoinList(list)), list) << TextTables::JoinList(list);
    }
}

TEST(TextTablesTest, FindsTheHighestStepUpToANumber) {
    const std::string ranks = "1|Novice~10|Master~5|Adept";
    EXPECT_EQ(TextTables::FindByKey(ranks, "7")->Value, "Adept");
    EXPECT_EQ(TextTables::FindByKey(ranks, "10")->Value, "Master");
    EXPECT_EQ(TextTables::FindByKey(ranks, "0"), std::nullopt);
    EXPECT_EQ(TextTables::FindByKey("0|day|Monday", "day")->Value, "Monday");
}

TEST(TextTablesTest, EditsTablesInTheirText) {
    std::string text = TextTables::AddTableKey(std::nullopt, "ranks");
    EXPECT_EQ(text, R"({"ranks":"0||ranks"})");
    EXPECT_EQ(TextTables::AddTableKey(text, "ranks"), text);
    text = TextTables::SetTableEntry(text, "ranks", "3", "Adept");
    text = TextTables::SetTableEntry(text, "ranks", "3", "Master");
    EXPECT_EQ(TextTables::SetTableEntry(text, "names", "3", "Master"), text);
    EXPECT_EQ(TextTables::FindTableValue(text, "ranks", "4"), "Master");
    EXPECT_EQ(TextTables::FindTableValue(text, "ranks", "2"), "");
    EXPECT_EQ(TextTables::FindTableValue(text, "names", "2"), "");
    text = TextTables::RemoveTableEntry(text, "ranks", "3");
    EXPECT_EQ(TextTables::FindTableValue(text, "ranks", "4"), "");
    EXPECT_EQ(TextTables::RemoveTableKey(text, "ranks"), "");
    EXPECT_EQ(TextTables::NormalizeTable(R"({ "a" : [{"Item": "1", "Value": "x"}] })"), R"({"a":"1|x"})");
    EXPECT_EQ(TextTables::NormalizeTable(""), std::nullopt);
    EXPECT_THROW(TextTables::ParseTable("{"), DataError);
}

TEST(TextHelpersTest, ShortensToALineWithItsCompanion) {
    const std::string text(130, 'x');
    EXPECT_EQ(TextHelpers::Shorten(text, "abc"), text.substr(0, 116) + "...");
    EXPECT_EQ(TextHelpers::Shorten(text.substr(0, 119), "abc"), text.substr(0, 119));
    EXPECT_EQ(TextHelpers::Shorten("abc", text), "...");
}

TEST(TextHelpersTest, ReplacesTokens) {
    EXPECT_EQ(TextHelpers::ReplaceTokens("{a} and {b}", {{"a", "{b}"}, {"b", "tea"}}), "tea and tea");
    const auto quote = [](std::string_view name) { return "<" + std::string(name) + ">"; };
    EXPECT_EQ(TextHelpers::ReplaceMatches("{a}, {{b}, {}, {", quote), "<a>, {<b>, {}, {");
    EXPECT_TRUE(TextHelpers::MatchesPattern("to {harbour}"));
    EXPECT_FALSE(TextHelpers::MatchesPattern("to {} harbour}"));
}

TEST(TextHelpersTest, AsksForADefaultOnlyInPlaceOfABlank) {
    const auto source = [] { return std::string("default"); };
    EXPECT_EQ(TextHelpers::TextOrDefault("   ", source), "default");
    EXPECT_EQ(TextHelpers::TextOrDefault(std::nullopt, source), "default");
    EXPECT_EQ(TextHelpers::TextOrDefault(" a ", source), " a ");
}

TEST(CharacterTextWordsTest, HasAWordForEveryKind) {
    EXPECT_EQ(CharacterTextWords::FormA(2), "he");
    EXPECT_EQ(CharacterTextWords::FormA(4), CharacterTextWords::FormA(std::nullopt));
    EXPECT_EQ(CharacterTextWords::FormA(0), CharacterTextWords::FormA(std::nullopt));
}

}  // namespace
}  // namespace vaylorn
