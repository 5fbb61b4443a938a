#include "content/entities/ContentRoot.h"
#include "content/entities/EnumerableExtensions.h"
#include "content/entities/Storylet.h"
#include "content/text/NarrativeText.h"
#include "rules/entities/RequirementSet.h"
#include "support/Content.h"
#include "support/LogCapture.h"

namespace vaylorn {
namespace {

TEST(EffectRulesTest, TheKindOfAChangeComesFromTheEffectOrItsQuality) {
    StoryletEffect effect;
    effect.Quality = MakeQuality(7);
    EXPECT_EQ(effect.ChangeKind(9), 2);
    effect.Quality->OptionalNumber1 = 8;
    EXPECT_EQ(effect.ChangeKind(8), 2);
    EXPECT_EQ(effect.ChangeKind(9), 4);
    effect.Quality->Category = 5050;
    EXPECT_EQ(effect.ChangeKind(9), 0);
    effect.OptionalNumber1 = 3;
    EXPECT_EQ(static_cast<const QualityEffect&>(effect).ChangeKind(9), 3);
}

TEST(CharacterRulesTest, ARootLinkRaisesTheKind) {
    Character ida;
    ida.Kind1 = 2;
    ContentRoot root;
    root.Id = 5;
    EXPECT_EQ(ida.KindForRoot(root), 2);
    ida.RootLinks.Add(MakeShared<CharacterRootLink>());
    ida.RootLinks[0]->Root = MakeShared<ContentRoot>();
    ida.RootLinks[0]->Root->Id = 5;
    ida.RootLinks[0]->Kind = 1;
    EXPECT_EQ(ida.KindForRoot(root), 2);
    ida.RootLinks[0]->Kind = 3;
    EXPECT_TRUE(ida.KindForRootAtLeast(root, 3));
}

TEST(CharacterRulesTest, TheStrictTextCheckAsksForMore) {
    Character ida;
    ida.Text1 = "a";
    EXPECT_FALSE(ida.PassesTextCheck(false));
    ida.Text3 = "b";
    EXPECT_TRUE(ida.PassesTextCheck(false));
    EXPECT_FALSE(ida.PassesTextCheck(true));
    ida.Number3 = 1;
    ida.Flag1 = true;
    EXPECT_TRUE(ida.PassesTextCheck(true));
}

TEST(ContentRootRulesTest, MarksTellTheClass) {
    ContentRoot root;
    root.Id = 1;
    EXPECT_EQ(root.TextClass(), 0);
    root.Id = 2;
    EXPECT_EQ(root.TextClass(), 1);
    const std::pair<const char*, int> cases[] = {{"a [draft]", 2},
                                                 {"the [season]", 3},
                                                 {"Archive of a [event]", 3},
                                                 {"Archive 1", 4},
                                                 {"an Archive", 1}};
    for (const auto& [text, value] : cases) {
        root.Text8 = text;
        EXPECT_EQ(root.TextClass(), value) << text;
    }
}

TEST(RequirementSetTest, ComesBackFromItsBounds) {
    const LogCapture logged;
    const Shared<Quality> nerve = MakeQuality(7);
    const auto lookup = [&](int32_t id) { return id == 7 ? nerve : nullptr; };
    const RequirementSet set({{7, 1, std::nullopt}, {99, 1, 1}, {7, std::nullopt, 4}}, lookup);
    EXPECT_THAT(set.ToBounds(), testing::ElementsAre(RequirementBounds{7, std::nullopt, 4}));
    EXPECT_EQ(logged.Lines.size(), 1u);
    EXPECT_TRUE(RequirementSet(nullptr, lookup).RequirementsMet(nullptr));
}

TEST(EnumerableExtensionsTest, EffectsMergeAndFieldsAreFoundByName) {
    const List<Shared<QualityEffect>> effects = List<Shared<QualityEffect>>::Empty();
    const Shared<Quality> nerve = MakeQuality(7);
    const auto first = MakeShared<QualityEffect>(nerve, 1), second = MakeShared<QualityEffect>(nerve, 0);
    EnumerableExtensions::CopyIntoMatching(effects, first);
    EnumerableExtensions::CopyIntoMatching(effects, second);
    EXPECT_EQ(effects.Count(), 1u);
    EXPECT_EQ(first->Amount, 0);

    int32_t amount = 0;
    std::string text = "old";
    EXPECT_TRUE(EnumerableExtensions::TrySetAs(*first, "Amount", 5));
    EXPECT_TRUE(EnumerableExtensions::TryGetAs(*first, "Amount", amount));
    EXPECT_EQ(amount, 5);
    EXPECT_FALSE(EnumerableExtensions::TryGetAs(*first, "Amount", text));
    EXPECT_EQ(text, "");
    EXPECT_FALSE(EnumerableExtensions::TrySetAs(*first, "Weight", 5));
}

TEST(QualityTextsTest, LevelsHaveTexts) {
    const Shared<Quality> wounds = MakeQuality(7, "Wounds");
    EXPECT_EQ(wounds->GetLevelTextOrNumber(3), "3");
    EXPECT_EQ(wounds->DescribeLevel(3), "3");
    wounds->Text11 = "1:a scratch~3:[level] wounds";
    EXPECT_EQ(wounds->GetLevelTextOrNumber(1), "a scratch");
    EXPECT_EQ(wounds->DescribeLevel(1), "1 - a scratch");
    EXPECT_EQ(wounds->ComposeContentText(3), " (3 wounds)");
    EXPECT_EQ(wounds->ComposeContentText(2), "");
    wounds->Category = 40000;
    EXPECT_EQ(wounds->DescribeLevel(1), "a scratch");
    wounds->Text12 = "1:It hurts.~2:It hurts more.";
    wounds->Text13 = "1:It heals.";
    EXPECT_EQ(wounds->FindConditionalText(1, true), "It heals.");
    EXPECT_EQ(wounds->FindConditionalText(2, true), "It hurts more.");
    EXPECT_EQ(wounds->FindConditionalText(1, false), "It hurts.");
    wounds->Text4 = "wound";
    wounds->Text14 = "3:skull";
    EXPECT_EQ(wounds->FindLevelIcon(3), "skull");
    EXPECT_EQ(wounds->FindLevelIcon(4), "wound");

    const Shared<CharacterQuality> held = NewForQuality<CharacterQuality>(wounds);
    held->Amount = 1;
    EXPECT_EQ(held->NameLabel(true), "Wounds: a scratch");
    held->Amount = 2;
    held->Text = "Old scars";
    EXPECT_EQ(held->NameLabel(true), "Old scars 2");

    const LogCapture logged;
    wounds->Text11 = "[broken";
    EXPECT_EQ(wounds->FindLevelText(1), std::nullopt);
    EXPECT_EQ(logged.Lines.size(), 1u);
}

TEST(QualityTextsTest, ContainersDescribeWhatLiesInThem) {
    const LogCapture logged;
    const Shared<Quality> chest = MakeQuality(7, "Chest"), rope = MakeQuality(8, "Rope"),
                          noise = MakeQuality(9, "Noise");
    chest->AddContent(rope, 1);
    EXPECT_EQ(logged.Lines.size(), 1u);
    chest->Number7 = 2;
    EXPECT_EQ(chest->DescribeContents(), "");
    chest->AddContent(rope, 1);
    chest->AddContent(rope, 2);
    chest->AddContent(noise, -1);
    EXPECT_EQ(chest->Amounts.Count(), 2u);
    EXPECT_EQ(chest->Text10, "[Rope +3, Noise -1]");
    chest->RemoveContent(rope);
    EXPECT_EQ(chest->Text10, "[Noise -1]");
    chest->Number6 = 2;
    chest->AddContent(rope, 1);
    EXPECT_EQ(logged.Lines.size(), 2u);
    EXPECT_EQ(chest->Amounts.Count(), 1u);
}

TEST(StoryletRulesTest, AListShowsTheFirstSentence) {
    const std::pair<std::string, std::string> cases[] = {
        {"", ""},
        {"One sentence", "One sentence"},
        {"It rains. So?", "It rains."},
        {"\"It rains. Again.\"", "\"It rains.\""},
        {"\"It rains,\" she says. \"Again.\"", "\"It rains.\""},
        {"\"Rain!\" she says.", "\"Rain!\""},
    };
    for (const auto& [text, sentence] : cases) EXPECT_EQ(Storylet::FirstSentenceOf(text), sentence);
}

TEST(NarrativeTextTest, ShapesTexts) {
    EXPECT_EQ(NarrativeText::Shorten("0123456789", 0, 8), "01234...");
    EXPECT_EQ(NarrativeText::Shorten("0123456789", 0, 10), "0123456789");
    EXPECT_EQ(NarrativeText::Shorten("0123456789", 8, 2), "...");
    EXPECT_EQ(NarrativeText::Shorten("äöüßäöüß", 1, 5), "öü...");
    EXPECT_EQ(NarrativeText::Shorten(std::nullopt, 0, 8), "");
    EXPECT_TRUE(NarrativeText::IsBlank("   ") && NarrativeText::IsBlank(std::nullopt));
    EXPECT_EQ(NarrativeText::AddSuffix(std::nullopt, 1), std::nullopt);
    EXPECT_EQ(NarrativeText::AddSuffix("glass", 0), "glasses");
    EXPECT_EQ(NarrativeText::IndefiniteArticle("oar"), "an");
    EXPECT_EQ(NarrativeText::IndefiniteArticle("boat"), "a");
    EXPECT_EQ(NarrativeText::ReplaceMarkers("a[br]b[p]c"), "a\nb\n\nc");
    EXPECT_EQ(NarrativeText::ReplaceMarker("b[p]c"), "b c");
    EXPECT_EQ(NarrativeText::ReplacePattern("a \n\t b"), "a b");
    EXPECT_EQ(NarrativeText::StripPattern("a<i>b</i> < c"), "ab < c");
}

}  // namespace
}  // namespace vaylorn
