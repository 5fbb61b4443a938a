#include "ui/CreateView.h"
#include "ui/hud/HudTest.h"
#include "ui/hud/IDeedNotifier.h"
#include "ui/hud/NotificationToastView.h"
#include "ui/hud/hints/EntryListView.h"
#include "ui/scrolling/RecyclingScroller.h"
#include "world/above/IHudButtonBarPresenter.h"

namespace vaylorn {
namespace {

class DeedTest : public HudTest {
protected:
    IDeedNotifier& Deeds() { return Services.Resolve<IDeedNotifier>(); }
    /// What the player reads at the top, if anything.
    std::string Toast() {
        const Ref<Transform> toast = Flow().NoticesRoot().FindChild("NotificationToastView");
        if (!toast || !toast->Object().IsActive()) return "";
        return toast->FindChild("Text")->Object().Get<Label>()->Text();
    }
    /// The shipped deed asks for one at home, and one far away.
    void VisitQuays(int32_t count) {
        Set(Known().QuaysVisited(), 1);
        Set(Known().FarQuaysVisited(), count - 1);
    }
};

TEST_F(DeedTest, AreToldOnceWhenTheyBecomeOpen) {
    Deeds().Initialize();
    VisitQuays(1);
    EXPECT_EQ(Toast(), "");
    VisitQuays(2);
    EXPECT_EQ(Toast(), "Deed: Both Quays");
    RunSeconds(1);
    EXPECT_GT(AlphaOf("Notices/NotificationToastView"), 0.9f);
    RunSeconds(5);
    EXPECT_EQ(Toast(), "");
    VisitQuays(3);
    Deeds().Initialize();
    Deeds().CheckDeeds();
    EXPECT_EQ(Toast(), "");
}

TEST_F(DeedTest, AreNoNewsWhenTheyWereOpenBefore) {
    VisitQuays(2);
    Deeds().Initialize();
    EXPECT_EQ(Toast(), "");
    EXPECT_EQ(Captain().HandledDeeds.Count(), 1u);
}

TEST_F(DeedTest, AreNotToldToWhoeverHasThem) {
    Deeds().Initialize();
    Set(Services.Resolve<IQualityRepository>().Get(200004), 1);
    VisitQuays(2);
    EXPECT_EQ(Toast(), "");
    EXPECT_EQ(Captain().HandledDeeds.Count(), 1u);
}

class HintTest : public HudTest {
protected:
    HintTest() {
        Services.Resolve<EntryListView>();
        Tutorials().Initialize();
    }
    ITutorialTriggers& Tutorials() { return Services.Resolve<ITutorialTriggers>(); }
    /// From the top, as far as the player sees the list.
    std::vector<std::string> Headings() {
        std::vector<std::string> found;
        const Ref<Transform> list = Flow().HintsRoot().FindChild("HintPanelView");
        if (!list || !list->Object().IsActive()) return found;
        for (const Ref<HintRowView>& row : list->Object().GetAllInChildren<HintRowView>())
            found.push_back(row->GetTransform().FindChild("Heading")->Object().Get<Label>()->Text());
        return found;
    }
    void Click(const std::string& button) {
        Flow().HintsRoot().FindChild("HintPanelView/Buttons/" + button)->Object().Get<Button>()->Click();
        RunFrames();
    }
    using Texts = std::vector<std::string>;
};

TEST_F(HintTest, GatherWithTheNewestOnTop) {
    EXPECT_EQ(Headings(), Texts{"Under Way"});
    State().IsVesselDocked.Set(true);
    RunFrames();
    EXPECT_EQ(Headings(), (Texts{"In Port", "Under Way"}));
    const std::string body = Flow()
                                 .HintsRoot()
                                 .GetTransform()
                                 .Object()
                                 .GetInChildren<HintRowView>()
                                 ->GetTransform()
                                 .FindChild("Body")
                                 ->Object()
                                 .Get<Label>()
                                 ->Text();
    EXPECT_THAT(body, testing::HasSubstr("<b>[f]</b> casts off")) << "with the player's own key";
    State().IsUpgradeScreenOpen.Set(true);
    EXPECT_EQ(Headings(), Texts());
    State().IsUpgradeScreenOpen.Set(false);
    EXPECT_EQ(Headings().size(), 2u);
    Tutorials().Reset();
    RunFrames();
    EXPECT_EQ(Headings(), Texts());
}

TEST_F(HintTest, StayUntilTheOptionsSaySo) {
    RunSeconds(31);
    EXPECT_EQ(Headings(), Texts{"Under Way"});
    Tutorials().NoteFirstApproach();
    EXPECT_EQ(Headings().size(), 2u);
    Tutorials().TakeDown();
    EXPECT_EQ(Headings(), Texts());
}

TEST_F(HintTest, CanBeHiddenOrDoneWithout) {
    Click("Hide");
    EXPECT_EQ(Headings(), Texts());
    State().IsVesselDocked.Set(true);
    EXPECT_EQ(Headings().size(), 2u);
    Click("Close");
    EXPECT_TRUE(Services.Resolve<IGameSettings>().AreHintsHidden());
    Tutorials().NoteFirstApproach();
    EXPECT_EQ(Headings(), Texts());
}

TEST_F(HintTest, AreReadInTheQuickMenuWithTheGamepad) {
    Play("connect\n");
    UseGamepad();
    Services.Resolve<IHudButtonBarPresenter>().Show();
    RunFrames(2);
    const GameObject& panel = Find("QuickMenuRoot/RadialMenuView/Picture/Hints");
    State().IsVesselDocked.Set(true);
    EXPECT_EQ(Headings(), Texts());
    EXPECT_TRUE(panel.IsActive());
    const RectTransform& rect = *panel.Get<RectTransform>();
    const float latest = panel.GetInChildren<HintRowView>()->GetRectTransform().Height();
    EXPECT_NEAR(rect.Height(), latest + 28, 1) << "the latest one alone, and all of it";
    Play("tap Right Stick Button\nframes 60\n");
    EXPECT_EQ(rect.Height(), 850);
    EXPECT_EQ(panel.GetAllInChildren<HintRowView>().size(), 2u);
    RecyclingScroller& list = *panel.GetInChildren<RecyclingScroller>();
    const auto textOf = [&](int32_t row) {
        return list.VisibleCellForItem(row)->Object().GetAllInChildren<Label>()[1]->Text();
    };
    EXPECT_THAT(textOf(0), testing::Not(testing::HasSubstr("No earlier hints")));
    EXPECT_THAT(textOf(1), testing::HasSubstr("No earlier hints"));
    panel.Get<RectTransform>()->SetSize({530, 150});
    Play("set Left Stick Y -1\nframes 60\nset Left Stick Y 0\n");
    EXPECT_GT(list.ScrollSize(), 50);
    EXPECT_NEAR(list.ScrollPosition(), list.ScrollSize(), 0.1);
    Play("tap Left Stick Button\n");
    EXPECT_FALSE(panel.IsActive());
    Play("tap Left Stick Button\n");
    EXPECT_TRUE(panel.IsActive());
    EXPECT_NEAR(list.ScrollPosition(), list.ScrollSize(), 0.1) << "where the player was";
    Play("tap B Button\n");
    EXPECT_FALSE(panel.IsActive());

    Tutorials().NoteFirstApproach();
    EXPECT_TRUE(panel.IsActive());
    UseGamepad(false);
    EXPECT_FALSE(panel.IsActive()) << "the mouse has nothing to close it with";
}

class ToastTest : public HudTest {
protected:
    ToastTest() : Toast(CreateView<NotificationToastView>(Flow().NoticesRoot())) {}
    std::string Shown() {
        return Toast.IsActive() ? Toast.GetTransform().FindChild("Text")->Object().Get<Label>()->Text() : "";
    }
    NotificationToastView& Toast;
};

TEST_F(ToastTest, TakeTurns) {
    State().IsScreenOpen.Set(true);  // the game stands still
    Toast.Show({.Text = "First"});
    Toast.Show({.Text = "Second"});
    Toast.Show({.Text = "Second"});
    Toast.Show({.Text = "First"});
    RunSeconds(4);
    EXPECT_EQ(Shown(), "First");
    RunSeconds(3);
    EXPECT_EQ(Shown(), "Second");
    RunSeconds(5);
    EXPECT_EQ(Shown(), "");
    Toast.Show({.Text = "First"});
    EXPECT_EQ(Shown(), "First");
    Toast.Clear();
    EXPECT_EQ(Shown(), "");
    Toast.Show({.Text = "Third"});
    EXPECT_EQ(Shown(), "Third");
}

}  // namespace
}  // namespace vaylorn
