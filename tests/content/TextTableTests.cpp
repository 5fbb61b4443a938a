#include "content/TextTables.h"

namespace vaylorn {
namespace {

TEST(TextTableTest, ListsAreWrittenShortOrAsJson) {
    const EntryList wounds{{"1", "a scratch"}, {"3", "a wound"}};
    EXPECT_EQ(ParseList("1:a scratch~3:a wound"), wounds);
    EXPECT_EQ(ParseList(R"([{"Item":"1","Value":"a scratch"},{"Item":"3","Value":"a wound"}])"), wounds);
    EXPECT_EQ(JoinList(wounds), "1:a scratch~3:a wound");
    EXPECT_TRUE(ParseList("").empty() && ParseList(std::nullopt).empty());
    EXPECT_THROW(ParseList("[{]"), DataError);
    EXPECT_EQ(FindByKey("1:a~1:b", "1"), "a");
    EXPECT_EQ(FindByKey("1:a~1:b", "2"), std::nullopt);
    const EntryList odd{{"a:b", "c~d:\\"}, {"", ""}};
    EXPECT_EQ(ParseList(JoinList(odd)), odd);
}

TEST(TextTableTest, TablesChangeAsTexts) {
    std::string text = AddTableKey(std::nullopt, "mood");
    EXPECT_EQ(FindTableValue(text, "mood", 4), "mood");
    EXPECT_EQ(AddTableKey(text, "mood"), text);
    EXPECT_EQ(AddTableKey(text, ""), text);
    text = SetTableEntry(text, "mood", "5", "calm");
    text = SetTableEntry(text, "mood", "10", "merry");
    text = SetTableEntry(text, "mood", "5", "glad");
    EXPECT_EQ(SetTableEntry(text, "weather", "5", "fair"), text);
    const std::pair<int32_t, const char*> values[] = {{4, "mood"}, {5, "glad"}, {9, "glad"}, {10, "merry"}};
    for (const auto& [number, value] : values) EXPECT_EQ(FindTableValue(text, "mood", number), value);
    EXPECT_EQ(FindTableValue(text, "weather", 5), "");
    EXPECT_EQ(NormalizeTable(text), text);
    EXPECT_EQ(FindTableValue(RemoveTableEntry(text, "mood", "10"), "mood", 10), "glad");
    EXPECT_EQ(RemoveTableKey(text, "mood"), "");
    EXPECT_EQ(NormalizeTable(""), std::nullopt);
    EXPECT_EQ(NormalizeTable(R"([{"Key":"mood","Entries":[{"Item":"5","Value":"glad"}]}])"),
              R"({"mood":"5:glad"})");
    EXPECT_EQ(NormalizeTable(R"({"rank": 5, "mood": "5:glad"})"), R"({"rank":"","mood":"5:glad"})");
    EXPECT_THROW(ParseTable("5"), DataError);
}

}  // namespace
}  // namespace vaylorn
