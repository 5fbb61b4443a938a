#include "engine/ui/controls/ScrollView.h"

#include "engine/ui/graphics/RawImage.h"
#include "engine/ui/layout/Fitters.h"
#include "engine/ui/layout/LinearLayout.h"
#include "support/InterfaceTest.h"

namespace vaylorn {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// As lists of the game are: something of their own around what the view does.
class OwnView final : public ScrollView {
public:
    FIELDS_HERE(ScrollView)
    int Steps = 0;
    void OnEnable() override {
        ScrollView::OnEnable();
        SetDirections(false, true);
    }
    void LateUpdate() override {
        ScrollView::LateUpdate();
        ++Steps;
    }
};

/// A view of 200 by 100 in the lower left corner on a column of ten rows of 50.
class ScrollViewTest : public InterfaceTest {
protected:
    ScrollViewTest() {
        RectTransform& rect = MakeRect("view", {200, 100});
        rect.SetAnchors(Anchor::BottomLeft);
        rect.Object().Add<RawImage>();
        view = rect.Object().Add<OwnView>();
        RectTransform& column = MakeRect("content", {200, 0}, rect);
        column.SetAnchors(Anchor::TopLeft);
        column.Object().Add<VerticalLayout>();
        column.Object().Add<ContentSizeFitter>().SetFit(SizeFit::None, SizeFit::Preferred);
        view->SetContent(column);
        for (int i = 0; i < 10; ++i) MakeRect("row", {200, 50}, column);
        RunFrames();
        view->Moved().AddListener([this](Vec2F position) { told.push_back(position.Y); });
    }
    float Offset() const { return view->Content()->AnchoredPosition().Y; }
    std::vector<float> Told() { return std::exchange(told, {}); }
    /// Frames until nothing moves any more; −1 when it never ends.
    int FramesToRest(float delta = 0.02f) const {
        for (int frame = 0; frame < 1000; ++frame) {
            const float before = Offset();
            RunFrames(1, delta);
            if (view->Velocity() == Vec2F() && Offset() == before) return frame;
        }
        return -1;
    }

    Ref<OwnView> view;
    std::vector<float> told;
};

TEST_F(ScrollViewTest, PositionsRunFromTheBottomToTheTop) {
    EXPECT_EQ(view->VerticalPosition(), 1);
    view->SetVerticalPosition(0);
    EXPECT_EQ(Offset(), 400);
    view->SetVerticalPosition(0.25f);
    EXPECT_FLOAT_EQ(view->VerticalPosition(), 0.25f);
    EXPECT_THAT(Told(), IsEmpty());
    RunFrames(2);
    EXPECT_THAT(Told(), ElementsAre(0.25f));
    // New rows count at once.
    for (int i = 0; i < 10; ++i) MakeRect("row", {200, 50}, view->Content());
    view->SetVerticalPosition(0);
    EXPECT_EQ(Offset(), 900);
    EXPECT_EQ(view->Steps, 3);
}

TEST_F(ScrollViewTest, ContentComesBackFromBeyondItsEnds) {
    for (const float delta : {0.005f, 0.02f, 0.1f}) {
        view->SetVerticalPosition(1.5f);
        EXPECT_EQ(Offset(), -200);
        RunFrames(1, delta);
        EXPECT_GT(view->VerticalPosition(), 1);
        EXPECT_GT(FramesToRest(delta), 0);
        EXPECT_NEAR(Offset(), 0, 0.001f);
    }
    view->SetMovement(ScrollMovement::Unrestricted);
    view->SetVerticalPosition(1.5f);
    RunFrames(5);
    EXPECT_EQ(view->VerticalPosition(), 1.5f);
    view->SetMovement(ScrollMovement::Clamped);
    RunFrames();
    EXPECT_EQ(view->VerticalPosition(), 1);
}

TEST_F(ScrollViewTest, AFlingRunsDownToNothing) {
    Time::SetScale(0);
    view->SetVelocity({0, 300});
    EXPECT_GT(FramesToRest(), 10);
    EXPECT_EQ(view->Velocity(), Vec2F());
    EXPECT_GT(Offset(), 50);
    EXPECT_LT(Offset(), 400);
    for (const ScrollMovement movement : {ScrollMovement::Clamped, ScrollMovement::Elastic}) {
        view->SetMovement(movement);
        view->SetVelocity({0, 20000});
        EXPECT_GT(FramesToRest(), 0);
        EXPECT_NEAR(Offset(), 400, 0.001f);
    }
}

TEST_F(ScrollViewTest, FollowsThePointer) {
    PointAt({100, 30});
    Press();
    PointAt({100, 80});
    PointAt({150, 90});
    EXPECT_NEAR(Offset(), 60, 0.001f);
    EXPECT_EQ(view->Content()->AnchoredPosition().X, 0);
    Release();
    EXPECT_GT(view->Velocity().Y, 0);
    Press();
    EXPECT_EQ(view->Velocity().Y, 0);
    Release();
    // Beyond the end it gets heavier.
    view->SetVerticalPosition(1);
    PointAt({100, 90});
    Press();
    PointAt({100, 10});
    EXPECT_LT(Offset(), -10);
    EXPECT_GT(Offset(), -60);
    Release();
    EXPECT_GE(FramesToRest(), 0);
    Player.Hands.Wheel = {0, -1};
    PointAt({100, 50});
    EXPECT_NEAR(Offset(), 40, 0.001f);
    Player.Hands.Wheel = {0, 5};
    RunFrames();
    EXPECT_NEAR(Offset(), 0, 0.001f);
}

TEST_F(ScrollViewTest, BarsShowAndMoveIt) {
    WriteAsset("prefabs/Scroll.json",
               R"({"name": "Scroll", "RectTransform": {"Anchor": "BottomLeft", "Size": [200, 100]},
        "Image": {}, "ScrollView": {"Content": "#Content", "VerticalBar": "#Bar", "IsHorizontal": false}, "children": [
            {"name": "Content", "RectTransform": {"Anchor": "FillTop", "Size": [0, 400]}},
            {"name": "Bar", "RectTransform": {"Anchor": "FillRight", "Size": [10, 0]}, "Image": {},
             "Scrollbar": {"Handle": "#Bar/Handle", "Direction": "Up"}, "children": [
                {"name": "Handle", "RectTransform": {"Anchor": "Fill"}, "Image": {}}]}]})");
    const Ref<GameObject> object =
        World::Get().Instantiate(Assets::Load<Prefab>("prefabs/Scroll")->Root(), CanvasRect());
    const Ref<ScrollView> scroll = object->Get<ScrollView>();
    RunFrames();
    const Ref<Scrollbar> own = scroll->VerticalBar();
    EXPECT_EQ(own->Value(), 1);
    EXPECT_EQ(own->Handle()->Height(), 25);
    PointAt({195, 90});
    Press();
    PointAt({195, 52.5f});
    Release();
    EXPECT_NEAR(scroll->VerticalPosition(), 0.5f, 0.001f);
}

TEST_F(ScrollViewTest, AnEndlessViewLeavesTheContentWhereItWas) {
    view->SetVerticalPosition(0.5f);
    RunFrames();
    const float before = Offset();
    view->Rect().SetSize({200, std::numeric_limits<float>::max()});
    RunFrames(2);
    EXPECT_FALSE(std::isnan(view->VerticalPosition()));
    view->Rect().SetSize({200, 100});
    RunFrames(2);
    EXPECT_EQ(Offset(), before);
}

}  // namespace
}  // namespace vaylorn
