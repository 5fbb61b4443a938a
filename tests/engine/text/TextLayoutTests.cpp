#include "engine/text/TextLayout.h"

#include "engine/text/GlyphAtlas.h"
#include "support/FontTest.h"

namespace vaylorn {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class TextLayoutTest : public FontTest {
protected:
    TextLayout Lay(std::string_view text, const TextFormat& format, Vec2F room = {1000, 1000}) const {
        TextLayout layout;
        layout.SetText(text, format);
        layout.Arrange(room);
        return layout;
    }
    /// The letters that can be seen, with a bar where a line ends.
    static std::string Shown(const TextLayout& layout) {
        std::string shown;
        float line = 0;
        for (const TextCharacter& character : layout.Characters()) {
            if (!character.IsVisible) continue;
            if (!shown.empty() && character.Position.Y != line) shown += '|';
            line = character.Position.Y;
            shown += ToUtf8(std::u32string(1, character.Letter));
        }
        return shown;
    }
};

TEST_F(TextLayoutTest, BreaksLinesWhereItMust) {
    const float word = Lay("long", {}).Bounds().Width;
    const struct {
        const char* Text;
        float Width;
        const char* Lines;
    } cases[] = {
        {"long long", word * 3, "longlong"},
        {"long long", word * 1.5f, "long|long"},
        // A room made to measure holds the word; spaces may hang over its edge.
        {"long  long", word, "long|long"},
        {"long-long", word * 1.5f, "long-|long"},
        {"longlong", word * 1.3f, "longl|ong"},
        {"a\n\nb", word * 3, "a|b"},
        {"long", 0, "l|o|n|g"},
    };
    for (const auto& [text, width, lines] : cases)
        EXPECT_EQ(Shown(Lay(text, {}, {width, 500})), lines) << text;
    EXPECT_EQ(Lay("a\n\nb", {}).LineCount(), 3u);
    EXPECT_EQ(Lay("", {}).Bounds(), RectF());
}

TEST_F(TextLayoutTest, MeasuresTheSameAsItArranges) {
    TextLayout layout = Lay("one two three four five six", {});
    const Vec2F natural = layout.NaturalSize();
    EXPECT_FLOAT_EQ(layout.Bounds().Width, natural.X);
    EXPECT_FLOAT_EQ(natural.Y, 24 * (Font::Default().Ascent() - Font::Default().Descent()));
    const float height = layout.HeightAt(natural.X / 2);
    layout.Arrange({natural.X / 2, 0});
    EXPECT_FLOAT_EQ(layout.Bounds().Height, height);
    EXPECT_GT(height, natural.Y * 1.9f);
    // Lists measure their rows in a view without end.
    layout.Arrange({natural.X, std::numeric_limits<float>::max()});
    EXPECT_FLOAT_EQ(layout.Bounds().Height, natural.Y);
    EXPECT_FLOAT_EQ(layout.Bounds().YMax(), 0);
}

TEST_F(TextLayoutTest, AlignsInItsRoom) {
    TextFormat format;
    format.Alignment = Align::BottomRight;
    const RectF corner = Lay("text", format, {300, 200}).Bounds();
    EXPECT_FLOAT_EQ(corner.XMax(), 300);
    EXPECT_FLOAT_EQ(corner.Y, -200);
    format.Alignment = Align::Center;
    const Vec2F center = Lay("text", format, {300, 200}).Bounds().Center();
    EXPECT_TRUE(Approximately(center, {150, -100}));
}

TEST_F(TextLayoutTest, TakesTagsOutAndLeavesOtherBracketsAlone) {
    const TextLayout layout = Lay(
        "<b>b<size=50%>h<size=48>d</b></size>h</size> <colour=#FF000080>r</colour> a<b, <i=1> </link> <x>",
        {});
    EXPECT_EQ(Shown(layout), "bhdhra<b,<i=1></link><x>");
    const auto characters = layout.Characters();
    EXPECT_FLOAT_EQ(characters[1].Size, 0.5f);
    EXPECT_FLOAT_EQ(characters[2].Size, 2);
    EXPECT_FLOAT_EQ(characters[3].Size, 0.5f);
    EXPECT_NE(characters[2].Font, characters[3].Font);
    EXPECT_EQ(characters[5].Tint->ToHex(), "FF000080");
    EXPECT_FALSE(characters[7].Tint);
    TextFormat plain;
    plain.HasMarkup = false;
    EXPECT_EQ(Shown(Lay("<b>a", plain)), "<b>a");
}

TEST_F(TextLayoutTest, KnowsItsLinks) {
    const TextLayout layout =
        Lay("see <link=https://a.example>this</link> and <link=b>th<i>at</i></link>.", {});
    ASSERT_EQ(layout.Links().size(), 2u);
    EXPECT_EQ(layout.Links()[0].Id, "https://a.example");
    EXPECT_EQ(layout.Links()[1].FirstCharacter, 13u);
    EXPECT_EQ(layout.Links()[1].Length, 4u);
    EXPECT_EQ(layout.LinkAt(layout.PenPlace(15) + Vec2F{1, 1}), 1);
    EXPECT_EQ(layout.LinkAt(layout.PenPlace(0) + Vec2F{1, 1}), -1);
    EXPECT_EQ(layout.CharacterAt(layout.PenPlace(15) + Vec2F{1, 1}), 15u);
}

TEST_F(TextLayoutTest, CutsOffWhatHasNoRoom) {
    TextFormat format;
    format.Overflow = Overflow::Cut;
    const float line = Lay("a", {}).Bounds().Height;
    EXPECT_EQ(Shown(Lay("a\nb\nc", format, {100, line * 2.5f})), "a|b");
    EXPECT_EQ(Shown(Lay("a\n", format, {-10, line * 2.5f})), "");
    format.Overflow = Overflow::Ellipsis;
    format.Wraps = false;
    const float width = Lay("long te", {}).Bounds().Width;
    const TextLayout layout = Lay("long text that is cut", format, {width, line});
    EXPECT_EQ(Shown(layout), "long");
    EXPECT_LE(layout.Bounds().Width, width);
    EXPECT_GT(layout.Bounds().Width, Lay("long", {}).Bounds().Width);
}

TEST_F(TextLayoutTest, ShrinksIntoItsRoomButNotBelowItsLimit) {
    TextFormat format;
    format.AutoSize = true;
    format.Wraps = false;
    const float width = Lay("some text", format).Bounds().Width;
    const TextLayout half = Lay("some text", format, {width / 2, 100});
    EXPECT_NEAR(half.FontSize(), 12, 0.2f);
    EXPECT_LE(half.Bounds().Width, width / 2 + 0.01f);
    EXPECT_FLOAT_EQ(Lay("some text", format, {1, 1}).FontSize(), format.SmallestSize);
}

TEST_F(TextLayoutTest, DrawsLettersOnceAndInTheirPlaces) {
    TextFormat format;
    format.FontSize = 48;
    TextLayout layout = Lay("ag a", format);
    std::vector<GlyphQuad> quads;
    const auto draw = [&](const Affine2F& place) {
        quads.clear();
        layout.Draw(place, 1, {1, 1, 1, 0.5f}, [&](const GlyphQuad& quad) { quads.push_back(quad); });
    };
    layout.SetTint(1, Colour{1, 0, 0, 1});
    draw(Affine2F::From({100.3f, 200.4f}, 0, {1, 1}));
    ASSERT_EQ(quads.size(), 3u);
    EXPECT_EQ(quads[0].Part, quads[2].Part);
    EXPECT_EQ(quads[1].Tint, (Colour{1, 0, 0, 0.5f}));
    EXPECT_NEAR(quads[0].Corners[0].Y, 200 - Font::Default().Ascent() * 48, 2);
    EXPECT_LT(quads[1].Corners[0].Y, quads[0].Corners[0].Y);
    const float width = quads[0].Corners[3].X - quads[0].Corners[0].X;
    EXPECT_EQ(width, std::round(width));
    // Three times as large: drawn anew, not stretched.
    draw(Affine2F::From({0, 0}, 0, {3, 3}));
    const float large = quads[0].Corners[3].X - quads[0].Corners[0].X;
    EXPECT_NEAR(large, width * 3, 6);
    EXPECT_NEAR(quads[0].Part.Width * quads[0].Page->Size().X, large, 0.01f);
}

TEST_F(TextLayoutTest, LeavesOutLettersThatFitNoPage) {
    std::string file = Assets::ReadFile("fonts/DejaVuSans.ttf");
    // The entry of the table of general facts: its name, a sum, and where it lies.
    const auto* const entry = reinterpret_cast<const uint8_t*>(&file[file.find("head")]);
    const size_t table = size_t{entry[8]} << 24 | entry[9] << 16 | entry[10] << 8 | entry[11];
    const auto giant = [&](int units) {
        // So many units, in place of 2048, are the size of a text.
        file[table + 18] = static_cast<char>(units >> 8);
        file[table + 19] = static_cast<char>(units & 255);
        WriteAsset("fonts/Giant.ttf", file);
        return std::make_unique<Font>(AssetFolder / "fonts/Giant.ttf");
    };
    for (const int units : {16, 450})
        EXPECT_FALSE(GlyphAtlas::Get().Find(*giant(units), U'W', {.Pixels = 256}).Page) << units;
    // Its line isn't too high, but the letter reaches far below.
    EXPECT_EQ(giant(313)->Draw(U'\u06B8', {.Pixels = 256}).Height, 0);
}

TEST_F(TextLayoutTest, ShowsBoxesWithoutAFont) {
    std::filesystem::remove_all(AssetFolder / "fonts");
    Assets::Clear();
    const LogCapture log;
    TextLayout layout = Lay("abc", {});
    Lay("def", {});
    EXPECT_EQ(log.Lines.size(), 1u);
    EXPECT_THAT(log.Text(), HasSubstr("fonts/DejaVuSans"));
    EXPECT_FLOAT_EQ(layout.Bounds().Width, 36);
    int letters = 0;
    layout.Draw({}, 1, {}, [&](const GlyphQuad&) { ++letters; });
    EXPECT_EQ(letters, 3);
    WriteAsset("fonts/Broken.ttf", "no font");
    EXPECT_FALSE(Assets::Find<Font>("fonts/Broken"));
    EXPECT_THAT(log.Text(), HasSubstr("Broken.ttf is no font"));
}

}  // namespace
}  // namespace vaylorn
