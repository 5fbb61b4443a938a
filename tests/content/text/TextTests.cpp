#include "content/text/CharacterTextWords.h"
#include "content/text/TextHelpers.h"

namespace vaylorn {
namespace {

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
    EXPECT_EQ(CharacterTextWords::They(2), "he");
    EXPECT_EQ(CharacterTextWords::They(4), CharacterTextWords::They(std::nullopt));
    EXPECT_EQ(CharacterTextWords::They(0), CharacterTextWords::They(std::nullopt));
}

}  // namespace
}  // namespace vaylorn
