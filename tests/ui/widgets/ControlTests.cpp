#include "demos/widgets/CountBarView.h"
#include "demos/widgets/ResizingBarView.h"
#include "demos/widgets/ScaledIconView.h"
#include "engine/ui/graphics/Image.h"
#include "ui/port/TabToggleHeader.h"
#include "ui/widgets/WidgetsTest.h"

namespace vaylorn {
namespace {

class ControlTest : public WidgetsTest {
protected:
    static const RectTransform& RectAt(const Component& view, const std::string& path) {
        return *view.GetTransform().FindChild(path)->Object().Get<RectTransform>();
    }
    static const Image& ImageAt(const Component& view, const std::string& path) {
        return *view.GetTransform().FindChild(path)->Object().Get<Image>();
    }
};

TEST_F(ControlTest, BarsShowAChangeBeforeTheySettle) {
    ResizingBarView& bar = Make<ResizingBarView>();
    const auto widths = [&] {
        std::vector<int> found;
        for (const char* part : {"Main", "Leading", "Trailing"})
            found.push_back(RoundToInt(RectAt(bar, part).Size().X));
        return found;
    };
    using Widths = std::vector<int>;
    EXPECT_EQ(widths(), (Widths{0, 0, 0}));
    bar.SetValue(0.5f);
    RunSeconds(0.3f);
    EXPECT_EQ(widths(), (Widths{0, 100, 0})) << "a gain is seen at once";
    RunSeconds(1.4f);
    EXPECT_EQ(widths(), (Widths{100, 100, 100}));
    bar.SetValue(0.2f);
    RunSeconds(0.6f);
    EXPECT_EQ(widths(), (Widths{40, 40, 100})) << "a loss leaves a trail";
    bar.SetValue(0.205f);
    EXPECT_EQ(widths(), (Widths{41, 41, 41})) << "a small change is no event";
    RunSeconds(2);
    EXPECT_EQ(widths(), (Widths{41, 41, 41}));
}

TEST_F(ControlTest, CountsFillABarNoFurtherThanItsWidth) {
    CountBarView& bar = Make<CountBarView>();
    bar.Setup(10, 3, "Crates: ");
    EXPECT_EQ(TextAt(bar, "Text"), "Crates: 3 / 10");
    for (const auto& [count, width] : {std::pair{3, 60.0f}, {12, 200.0f}, {-1, 0.0f}, {5, 100.0f}}) {
        bar.SetCount(count);
        EXPECT_FLOAT_EQ(RectAt(bar, "Bar").Width(), width) << count;
    }
    EXPECT_EQ(TextAt(bar, "Text"), "Crates: 5 / 10");
    CountBarView& empty = Make<CountBarView>();
    empty.Setup(0, 0, "");
    EXPECT_EQ(RectAt(empty, "Bar").Width(), 0) << "there is room for nothing";
}

TEST_F(ControlTest, IconsFitTheirParentAndChangeGently) {
    ScaledIconView& view = Make<ScaledIconView>();
    const Ref<Sprite> tea = Assets::Load<Sprite>("pictures/icons/Tea");
    const Ref<Sprite> oil = Assets::Load<Sprite>("pictures/icons/Oil");
    RunFrames();
    const float parent = static_cast<const RectTransform&>(Flow().ScreenRoot()).Height();
    EXPECT_NEAR(view.GetTransform().Scale.X * 290, parent, 0.5);

    view.SetIcons(tea, oil);
    RunSeconds(0.2f);
    EXPECT_FALSE(ImageAt(view, "Icon").Sprite() == tea) << "the old one goes first";
    RunSeconds(0.4f);
    EXPECT_EQ(ImageAt(view, "Icon").Sprite(), tea);
    EXPECT_EQ(ImageAt(view, "Icon").Colour(), (Colour{1, 1, 1, 1}));
    EXPECT_EQ(ImageAt(view, "Overlay").Colour().A, 1);
    view.SetIcon(oil);
    EXPECT_EQ(ImageAt(view, "Icon").Sprite(), oil);
    RunSeconds(0.4f);
    EXPECT_EQ(ImageAt(view, "Overlay").Colour().A, 0);
}

TEST_F(ControlTest, TheHeaderFramesTheTabThatIsChosen) {
    TabToggleHeader& header = Make<TabToggleHeader>();
    header.GetTransform().FindChild("First")->Object().Get<Label>()->SetText("Bargains");
    header.GetTransform().FindChild("Second")->Object().Get<Label>()->SetText("Yours");
    header.ShowPrompt();
    const auto isOver = [&](const char* frame, const char* label) {
        return Distance(RectAt(header, frame).WorldCorners()[0] + RectAt(header, frame).WorldCorners()[2],
                        RectAt(header, label).WorldCorners()[0] + RectAt(header, label).WorldCorners()[2]) <
               1;
    };
    RunFrames(2);
    EXPECT_TRUE(isOver("Chosen", "First") && isOver("Other", "Second"));
    EXPECT_NEAR(RectAt(header, "Chosen").Width(), RectAt(header, "First").Width(), 0.5);
    EXPECT_NEAR(RectAt(header, "Other").Width(), RectAt(header, "First").Width(), 0.5);
    header.SetDimmed(true);
    RunFrames(2);
    EXPECT_TRUE(isOver("Chosen", "Second"));
    EXPECT_EQ(header.Get<CanvasGroup>()->Alpha(), 0.5f);
    header.ResetDimming();
    EXPECT_EQ(header.Get<CanvasGroup>()->Alpha(), 1);
}

}  // namespace
}  // namespace vaylorn
