#include "presentation/InstantiateWithComponent.h"
#include "presentation/TransformFollower.h"
#include "ui/flow/ScreensTest.h"
#include "ui/hud/hints/HideWhenChartSeen.h"

namespace vaylorn {
namespace {

using testing::HasSubstr;

class TestPanel final : public ShowHideBehaviour {
public:
    FIELDS_HERE(ShowHideBehaviour)
};

class FrameTest : public ScreensTest {
protected:
    TestPanel& MakePanel() {
        GameObject& object = World::Get().Create("Panel", Ref<Transform>(Flow().TabContainer()));
        return object.Add<TestPanel>();
    }
    /// The frames until the screen is as dark as that.
    float Cover() { return AlphaOf("Fader"); }
    bool IsCoverHolding() { return Find("Fader").Get<CanvasGroup>()->BlocksRays(); }
};

TEST_F(FrameTest, PanelsOpenAndCloseAndTellTheGame) {
    EXPECT_TRUE(Flow().NoPanelOpen());
    const Ref<TestPanel> first = MakePanel(), second = MakePanel(), main = MakePanel();
    Flow().OpenPanel(*first, IMainUiView::RightSlot);
    RunSeconds(0.5);
    EXPECT_TRUE(State().IsOverlayPanelOpen);
    EXPECT_EQ(AlphaOf("Panels/RightPanel"), 1);
    EXPECT_EQ(AlphaOf("Panels/MainPanel"), 0);
    EXPECT_EQ(Time::Scale(), 0) << "an open panel holds the game";

    Flow().OpenPanel(*second, IMainUiView::RightSlot);
    EXPECT_FALSE(first) << "the slot had to be free";
    Flow().OpenPanel(*main, IMainUiView::MainSlot);
    EXPECT_TRUE(State().IsMainPanelOpen);

    Flow().ClosePanel(IMainUiView::MainSlot, true);
    EXPECT_FALSE(main);
    EXPECT_TRUE(State().IsMainPanelOpen) << "it stays open for the next view";
    Flow().ClosePanel(IMainUiView::MainSlot);
    EXPECT_TRUE(State().IsMainPanelOpen) << "there was nothing to close";
    Flow().SetMainPanelOpen(false);
    Flow().ClosePanel(IMainUiView::RightSlot);
    RunSeconds(0.5);
    EXPECT_TRUE(Flow().NoPanelOpen());
    EXPECT_FALSE(State().IsOverlayPanelOpen);
    EXPECT_EQ(AlphaOf("Panels/RightPanel"), 0);
    EXPECT_FALSE(Find("Panels/RightPanel").Get<CanvasGroup>()->BlocksRays());
    EXPECT_EQ(Flow().TabContainer().ChildCount(), 0u);
}

TEST_F(FrameTest, BackHidesTheFocusedPanel) {
    TestPanel& panel = MakePanel();
    std::string done;
    panel.SetShowHideActions({}, [&] { done += "panel "; });
    Flow().OpenPanel(panel, IMainUiView::RightSlot);
    const auto fallback = [&] { done += "fallback "; };
    Flow().GetBackAction(fallback)();
    Services.Resolve<IScreenStack>().Open(ScreenId::Journal, {}, {});
    Flow().GetBackAction(fallback)();
    EXPECT_EQ(done, "fallback panel ");
}

TEST_F(FrameTest, FadesThatOverlapCoverUntilTheLastOneEnds) {
    std::string done;
    Flow().FadeOutAndIn(1, [&] {
        done += "covered ";
        EXPECT_EQ(Cover(), 1);
        Flow().FadeOut(0.5f, [&] { done += "still "; });
        throw GameError("an action that fails");
    });
    const LogCapture log;
    EXPECT_TRUE(State().IsScreenTransitionRunning);
    RunSeconds(0.5);
    EXPECT_NEAR(Cover(), 0.5, 0.05);
    EXPECT_TRUE(IsCoverHolding());
    EXPECT_TRUE(State().IsScreenDarkening);
    Screen::SetResolution(640, 360, false);
    for (int frame = 0; frame < 180; ++frame) {
        RunFrames();
        ASSERT_TRUE(done.empty() || Cover() == 1) << "frame " << frame;
    }
    EXPECT_EQ(done, "covered still ");
    EXPECT_THAT(log.Text(), HasSubstr("an action that fails"));
    EXPECT_TRUE(State().IsScreenTransitionRunning) << "the screen is still black";
    EXPECT_TRUE(IsCoverHolding());
    EXPECT_EQ(Find("Fader").Get<RectTransform>()->WorldCorners()[2].X, 640);

    State().RegionLoadedEvent.Send();
    EXPECT_TRUE(State().IsScreenTransitionRunning) << "nobody else would show the new region";
    EXPECT_FALSE(State().IsScreenDarkening);
    RunSeconds(1.1f);
    EXPECT_EQ(Cover(), 0);
    EXPECT_FALSE(IsCoverHolding());
    EXPECT_FALSE(State().IsScreenTransitionRunning);

    Flow().FadeIn(0, [&] { done += "at once"; });
    EXPECT_EQ(done, "covered still at once");
    EXPECT_EQ(Cover(), 0);
}

TEST_F(FrameTest, TheSignOfSavingStaysUntilAllIsStoredAndItCouldBeRead) {
    const GameObject& sign = Find("Saving");
    ISavingIndicator& indicator = Services.Resolve<ISavingIndicator>();
    EXPECT_FALSE(sign.IsActive());
    indicator.BeginSaving();
    indicator.BeginSaving();
    indicator.EndSaving();
    RunSeconds(4);
    EXPECT_EQ(AlphaOf("Saving"), 1) << "one is still being stored";
    indicator.EndSaving();
    RunSeconds(0.3f);
    EXPECT_FALSE(sign.IsActive());

    indicator.BeginSaving();
    indicator.EndSaving();
    RunSeconds(2.8f);
    EXPECT_EQ(AlphaOf("Saving"), 1);
    RunSeconds(0.5f);
    EXPECT_FALSE(sign.IsActive());
}

TEST_F(FrameTest, ThePatchBetweenThePanelsIsForTheGamepad) {
    Flow().MainPanel();
    Flow().SetRightPanelOpen(true);
    const GameObject& patch = Find("SwapPatch/Patch");
    RunSeconds(1);
    EXPECT_FALSE(patch.IsActive());
    UseGamepad();
    RunSeconds(0.6f);
    EXPECT_EQ(AlphaOf("SwapPatch/Patch"), 1);
    const float edge = Find("Panels/MainPanel").Get<RectTransform>()->WorldCorners()[3].X;
    EXPECT_NEAR(patch.GetTransform().WorldPosition().X, edge, 1);
    UseGamepad(false);
    RunFrames();
    EXPECT_FALSE(patch.IsActive());
}

TEST_F(FrameTest, TheUpgradeScreenHidesTheHud) {
    State().IsUpgradeScreenOpen.Set(true);
    EXPECT_FALSE(Flow().HudRoot().Object().IsActive());
    State().IsUpgradeScreenOpen.Set(false);
    EXPECT_TRUE(Flow().HudElement().Object().IsActive());
    EXPECT_EQ(AlphaOf("Hud/Element"), 1);
}

TEST_F(FrameTest, BackgroundsComeInOverOneAnother) {
    const Ref<Sprite> day = Assets::Load<Sprite>("pictures/ui/Plate");
    const Ref<Sprite> night = Assets::Load<Sprite>("pictures/ui/Ink");
    Flow().MainPanel();
    for (const Ref<Sprite>& picture : {day, night}) {
        Flow().SetBackgrounds(picture, picture);
        RunSeconds(1);
    }
    for (const std::string panel : {"Panels/MainPanel/MainBackdrop/", "Panels/RightPanel/RightBackdrop/"}) {
        const Image& front = *Find(panel + "Front").Get<Image>();
        EXPECT_EQ(front.Sprite(), night);
        EXPECT_EQ(front.Colour().A, 1);
        EXPECT_EQ(Find(panel + "Back").Get<Image>()->Sprite(), day);
    }
    Flow().SetBackground(night);
    RunSeconds(1);
    EXPECT_EQ(AlphaOf("Panels/RightPanel/RightBackdrop"), 0);
}

class Placed final : public Component, public IPlacedLater {
public:
    FIELDS_HERE(Component)
    bool IsReady = false;
    bool IsPlaced() const override { return IsReady; }
    Transform& GetTransform() const override { return Component::GetTransform(); }
};

class Layer final : public Component, public IDepthLayer {
public:
    FIELDS_HERE(Component)
    int Refreshes = 0;
    void Refresh() override { ++Refreshes; }
};

TEST_F(FrameTest, FollowersWaitForTheirTargetAndMoveOnce) {
    World& world = World::Get();
    GameObject& root = world.Create("Root");
    Layer& layer = world.Create("Layer", Ref<Transform>(root.GetTransform())).Add<Layer>();
    Layer& hidden = world.Create("Hidden", Ref<Transform>(root.GetTransform())).Add<Layer>();
    hidden.Object().SetActive(false);
    Placed& target = world.Create("Target").Add<Placed>();
    GameObject& object = world.Create("Follower");
    TransformFollower& follower = object.Add<TransformFollower>();
    follower.Follow(target, root);
    target.GetTransform().SetWorldPosition({7, 8, 0});
    RunFrames(2);
    EXPECT_EQ(object.GetTransform().WorldPosition(), Vec3F());
    target.IsReady = true;
    RunFrames(3);
    EXPECT_EQ(object.GetTransform().WorldPosition(), (Vec3F{7, 8, 0}));
    EXPECT_EQ(layer.Refreshes, 1);
    EXPECT_EQ(hidden.Refreshes, 1) << "it is seen only later";
}

TEST_F(FrameTest, TheChartsHintGoesWhenTheChartWasSeen) {
    GameObject& hint = World::Get().Create("Hint");
    hint.Add<HideWhenChartSeen>();
    RunFrames();
    EXPECT_TRUE(hint.IsActive());
    State().IsChartHintSeen.Set(true);
    EXPECT_FALSE(hint.IsActive());
}

TEST_F(FrameTest, CopiesWithoutTheirComponentAreAnError) {
    GameObject& original = World::Get().Create("Original");
    const Ref<Transform> parent = World::Get().Create("Parent").GetTransform();
    const LogCapture log;
    EXPECT_FALSE(InstantiateWithComponent<Layer>(nullptr, parent, "First"));
    EXPECT_FALSE(InstantiateWithComponent<Layer>(original, parent, "Second"));
    EXPECT_EQ(parent->ChildCount(), 0u);
    original.Add<Layer>();
    EXPECT_EQ(InstantiateWithComponent<Layer>(original, parent, "Third")->Object().Name, "Third");
    EXPECT_EQ(parent->ChildCount(), 1u);
    EXPECT_THAT(log.Text(), HasSubstr("First has no prefab"));
    EXPECT_THAT(log.Text(), HasSubstr("Second has no Layer"));
}

}  // namespace
}  // namespace vaylorn
