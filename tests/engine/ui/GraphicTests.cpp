#include "engine/render/Camera.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/WorldCanvas.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Mask.h"
#include "engine/ui/graphics/RawImage.h"
#include "engine/ui/graphics/WorldText.h"
#include "engine/ui/layout/Fitters.h"
#include "support/InterfaceTest.h"

namespace vaylorn {
namespace {

constexpr Colour red = {1, 0, 0, 1};
constexpr Colour blue = {0, 0, 1, 1};

class GraphicTest : public InterfaceTest {
protected:
    GraphicTest() { Screen::SetResolution(640, 360, false); }

    template <class Graphic>
    Graphic& Make(const RectF& area, Colour colour, Ref<RectTransform> parent = nullptr) {
        RectTransform& rect = MakeRect("graphic", area.Size(), parent);
        rect.SetAnchors(Anchor::BottomLeft);
        rect.SetAnchoredPosition(area.Position());
        Graphic& graphic = rect.Object().Add<Graphic>();
        graphic.SetColour(colour);
        return graphic;
    }
    /// The colours of the screen at some points, as digits.
    static std::vector<std::string> ColoursAt(std::initializer_list<Vec2F> points) {
        const std::unique_ptr<Texture> screen = CaptureScreen();
        std::vector<std::string> colours;
        for (const Vec2F point : points) {
            colours.push_back(screen->GetPixel(TruncateToInt(point.X), TruncateToInt(point.Y)).ToHex());
        }
        return colours;
    }
    static int CountInked(const RectF& area) {
        const std::unique_ptr<Texture> screen = CaptureScreen();
        int inked = 0;
        for (int x = TruncateToInt(area.X); x < area.XMax(); ++x) {
            for (int y = TruncateToInt(area.Y); y < area.YMax(); ++y) {
                inked += screen->GetPixel(x, y).R > 0.5f ? 1 : 0;
            }
        }
        return inked;
    }
};

TEST_F(GraphicTest, LaterAndLowerObjectsAreInFrontInsideTheirMasks) {
    RawImage& back = Make<RawImage>({0, 0, 100, 100}, red);
    RawImage& child = Make<RawImage>({50, 50, 100, 100}, blue, back.Rect());
    EXPECT_EQ(ColoursAt({{10, 10}, {60, 60}, {120, 120}}),
              (std::vector<std::string>{"FF0000", "0000FF", "0000FF"}));
    back.Object().Add<Mask>();
    child.Object().Add<CanvasGroup>().SetAlpha(0.5f);
    EXPECT_EQ(ColoursAt({{60, 60}, {120, 120}}), (std::vector<std::string>{"800080", "000000"}));
    child.FadeAlphaTo(0, 0);
    EXPECT_EQ(ColoursAt({{60, 60}}), (std::vector<std::string>{"FF0000"}));
}

TEST_F(GraphicTest, ACanvasWithItsOwnOrderLeavesMasksButFadesAlong) {
    RawImage& back = Make<RawImage>({0, 0, 100, 100}, red);
    back.Object().Add<Mask>();
    back.Object().Add<CanvasGroup>().SetAlpha(0.5f);
    CanvasObject->Get<Canvas>()->SetOrder(1);
    RawImage& list = Make<RawImage>({50, 50, 100, 100}, blue, back.Rect());
    Make<RawImage>({60, 60, 10, 10}, red, back.Rect());
    list.Object().Add<Canvas>().SetOrder(2);
    EXPECT_EQ(ColoursAt({{120, 120}, {65, 65}}), (std::vector<std::string>{"000080", "600080"}));
    EXPECT_EQ(EventSystem::Get().CastRay({120, 120}).size(), 1u);
}

TEST_F(GraphicTest, MissingFontsAndPicturesAreOneWarningAndAStandIn) {
    WriteAsset("prefabs/Sign.json",
               R"({"name": "Sign", "Label": {"Font": "fonts/None", "Text": "abc"}, "children": [
        {"name": "Picture", "Image": {"Sprite": "pictures/None"}}]})");
    const LogCapture log;
    GameObject& sign = World::Get().Instantiate(Assets::Load<Prefab>("prefabs/Sign")->Root(), CanvasRect());
    World::Get().Instantiate(Assets::Load<Prefab>("prefabs/Sign")->Root(), CanvasRect());
    EXPECT_EQ(log.Lines.size(), 2u);
    EXPECT_GT(sign.Get<Label>()->TextBounds().Width, 0);
    EXPECT_TRUE(sign.GetInChildren<Image>()->Sprite()->Texture);
}

TEST_F(GraphicTest, ImagesKeepTheirBordersAndFillUp) {
    // A red border of one pixel around blue.
    auto picture = std::make_unique<Texture>(4, 4);
    picture->Filtering = Texture::Filter::Point;
    for (int i = 0; i < 16; ++i) {
        const bool isInside = i % 4 % 3 != 0 && i / 4 % 3 != 0;
        picture->SetPixel(i % 4, i / 4, isInside ? blue : red);
    }
    const Ref<Texture> texture = Assets::Add("picture", std::move(picture)).As<Texture>();
    auto made = std::make_unique<Sprite>(texture);
    made->Border = Padding(1);
    const Ref<Sprite> sprite = Assets::Add("sprite", std::move(made)).As<Sprite>();
    Image& image = Make<Image>({0, 0, 100, 50}, Colour());
    image.SetSprite(sprite);
    EXPECT_EQ(ColoursAt({{0, 25}, {2, 2}, {97, 47}, {99, 20}}),
              (std::vector<std::string>{"FF0000", "0000FF", "0000FF", "FF0000"}));
    image.SetFillAmount(0.5f);
    EXPECT_EQ(ColoursAt({{48, 25}, {52, 25}}), (std::vector<std::string>{"0000FF", "000000"}));
    image.SetFillDirection(FillDirection::Clockwise);
    image.SetFillAmount(0.75f);
    EXPECT_EQ(ColoursAt({{40, 35}, {60, 35}, {40, 15}}),
              (std::vector<std::string>{"000000", "0000FF", "0000FF"}));
    image.SetFillAmount(7);
    image.SetPreservesAspect(true);
    EXPECT_EQ(ColoursAt({{10, 25}, {50, 25}}), (std::vector<std::string>{"000000", "0000FF"}));
    image.SetPreservesAspect(false);
    image.SetSprite(nullptr);
    EXPECT_EQ(ColoursAt({{0, 25}}), (std::vector<std::string>{"FFFFFF"}));
}

TEST_F(GraphicTest, LabelsAnswerAtOnceAfterAChange) {
    Label& label = Make<Label>({100, 100, 200, 50}, Colour());
    label.SetText("one <link=two>two</link>");
    const RectF before = label.TextBounds();
    EXPECT_GT(before.Width, 0);
    EXPECT_EQ(label.LinkAt({190, 135}), 0);
    EXPECT_EQ(label.LinkAt({110, 135}), -1);
    label.SetFontSize(48);
    EXPECT_FLOAT_EQ(label.TextBounds().Width, before.Width * 2);
    label.SetMargins(Padding(10));
    EXPECT_FLOAT_EQ(label.TextBounds().X, before.X + 10);
    label.Object().Add<ContentSizeFitter>().SetFit(SizeFit::Preferred, SizeFit::Preferred);
    Layout::Update();
    EXPECT_FLOAT_EQ(label.Rect().Width(), before.Width * 2 + 20);
    EXPECT_EQ(label.Arranged().LineCount(), 1u);
    EXPECT_GT(CountInked({100, 100, 300, 80}), 50);
}

TEST_F(GraphicTest, CanvasesAndTextsStandInTheWorldToo) {
    GameObject& eye = World::Get().Create("camera");
    eye.Tag = "MainCamera";
    eye.Add<Camera>().OrthographicSize = 90;
    eye.GetTransform().Position = {1000, 0};
    WorldText& text = World::Get().Create("text").Add<WorldText>();
    text.Text = "HHHH";
    text.GetTransform().Position = {1000, 50};
    EXPECT_NEAR(text.Bounds().Center().X, 1000, 0.1f);
    EXPECT_EQ(text.TextBounds().Center().Y, 0);
    // Two pixels to a unit.
    const int inked = CountInked({220, 250, 200, 60});
    EXPECT_GT(inked, 400);
    text.Format.FontSize = 12;
    EXPECT_LT(CountInked({220, 250, 200, 60}), inked / 2);

    GameObject& board = World::Get().Create("board");
    board.Add<WorldCanvas>();
    board.Add<Canvas>();
    RectTransform& rect = *board.Get<RectTransform>();
    rect.SetWorldPosition({1000, 0});
    rect.SetSize({40, 40});
    board.Add<RawImage>().SetColour(blue);
    EXPECT_EQ(ColoursAt({{282, 142}, {358, 218}, {270, 180}}),
              (std::vector<std::string>{"0000FF", "0000FF", "000000"}));
    EXPECT_EQ(EventSystem::Get().CastRay({282, 142}).size(), 1u);
    EXPECT_TRUE(EventSystem::Get().CastRay({270, 180}).empty());
}

}  // namespace
}  // namespace vaylorn
