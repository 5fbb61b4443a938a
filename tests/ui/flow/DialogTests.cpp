#include "narrative/text/QualityChangeText.h"
#include "support/Content.h"
#include "ui/CreateView.h"
#include "ui/dialogs/ConfirmDialogView.h"
#include "ui/flow/ScreensTest.h"
#include "ui/tooltips/ChartOverlayView.h"
#include "ui/tooltips/EntryTextProvider.h"
#include "ui/tooltips/ITooltipBinder.h"
#include "ui/tooltips/TooltipTriggerBinder.h"
#include "ui/widgets/LabelButtonItemView.h"

namespace vaylorn {
namespace {

using testing::EndsWith;
using testing::HasSubstr;

class DialogTest : public ScreensTest {
protected:
    /// Of the dialog in front.
    static std::string SelectedLabel() {
        const Ref<GameObject> selected = UiSelection::GetSelected();
        return selected ? selected->GetInChildren<Label>()->Text() : "";
    }
    size_t PopupCount() { return Flow().PopupRoot().ChildCount(); }
    static const inline std::string CastOff =
        "Interface/Popups/ConfirmDialogView/Panel/Buttons/LabelButtonItemView";
};

TEST_F(DialogTest, AreAnsweredWithAnyDevice) {
    const struct {
        std::string Steps;
        bool HasGamepad;
    } ways[] = {{"tap Right\nframes 3\ntap Return\n", false},
                {"connect\nframes 40\ntap D-Pad Right\nframes 3\ntap A Button\n", true},
                {"click " + CastOff + ":2\n", false}};
    for (const auto& [steps, hasGamepad] : ways) {
        SCOPED_TRACE(steps);
        UseGamepad(hasGamepad);
        int answers = 0;
        Dialogs().ShowQuestion("Leave?", "The tide turns.", "Cast off", "", [&] { ++answers; });
        EXPECT_TRUE(State().IsDialogOpen);
        EXPECT_EQ(SelectedLabel(), "Close") << "a hasty press does no harm";
        if (steps.starts_with("click")) {
            const Ref<Transform> buttons = Flow().PopupRoot().FindChild("ConfirmDialogView/Panel/Buttons");
            RunFrames();
            const Vec3F place = buttons->Child(1).WorldPosition();
            Play("click " + std::to_string(int(place.X)) + " " + std::to_string(int(place.Y)) + "\n");
        } else {
            Play(steps);
        }
        EXPECT_EQ(answers, 1);
        EXPECT_FALSE(Dialogs().IsOpen());
        EXPECT_FALSE(State().IsDialogOpen);
        EXPECT_EQ(PopupCount(), 0u);
    }
}

TEST_F(DialogTest, DoNotTakeThePressThatOpenedThem) {
    bool isClosed = false;
    Dialogs().ShowMessage("News", "The port is closed.", [&] { isClosed = true; });
    Play("frames 1\ntap Return\n");
    EXPECT_FALSE(isClosed);
    Play("tap Return\n");
    EXPECT_TRUE(isClosed);
}

TEST_F(DialogTest, AreLeftByTheBackActionUnlessThePlayerHasToChoose) {
    UseGamepad();
    Play("connect\nframes 2\n");
    int answers = 0, closings = 0;
    Dialogs().ShowMessage("News", "", [&] { ++closings; });
    Dialogs().ShowQuestion("Leave?", "", "", "", [&] { ++answers; });
    RunFrames();
    Play("tap B Button\nframes 3\n");
    EXPECT_EQ(PopupCount(), 1u) << "one press closes one";
    EXPECT_EQ(closings, 0);
    Play("tap Escape\nframes 3\n");
    EXPECT_EQ(closings, 1);
    EXPECT_FALSE(Dialogs().IsOpen());

    Dialogs().ShowChoice("Too heavy", "", {"Keep it", [&] { ++answers; }}, {"Drop it", [&] { ++answers; }});
    RunFrames();
    Play("tap B Button\nframes 3\n");
    EXPECT_TRUE(Dialogs().IsOpen());
    EXPECT_EQ(answers, 0);
}

TEST_F(DialogTest, StayWhenAWayBackHasOpenedThem) {
    Play("connect\nframes 2\n");
    for (const auto& [button, action] : {std::pair("B Button", ActionId::Back),
                                         {"Backspace", ActionId::Back},
                                         {"Escape", ActionId::Pause}}) {
        SCOPED_TRACE(button);
        const Subscription opening =
            Services.Resolve<IInputDeviceService>().PressEvents(action).Subscribe([this] {
                if (!Dialogs().IsOpen()) Dialogs().ShowMessage("News", "");
            });
        Play(std::string("tap ") + button + "\nframes 5\n");
        EXPECT_TRUE(Dialogs().IsOpen()) << "nobody has read it yet";
        Play(std::string("tap ") + button + "\nframes 5\n");
        EXPECT_FALSE(Dialogs().IsOpen());
    }
}

TEST_F(DialogTest, CloseInAnyOrderAndGiveBackWhatTheyTook) {
    UseGamepad();
    LabelButtonItemView& control = CreateView<LabelButtonItemView>(Flow().ScreenRoot());
    control.SetLabel("A control");
    UiSelection::Select(control.Button().Object());
    for (const bool wasHeld : {false, true}) {
        for (const bool lowerFirst : {false, true}) {
            State().IsBackHeld = wasHeld;
            const Ref<IPopupView> lower = Dialogs().ShowMessage("First", "");
            const Ref<IPopupView> upper =
                Dialogs().ShowChoice("Second", "", {"Stay", {}, false}, {"Go", {}, true});
            EXPECT_EQ(SelectedLabel(), "Go");
            Dialogs().Close(lowerFirst ? lower : upper);
            RunFrames(2);
            EXPECT_TRUE(State().IsDialogOpen && State().IsBackHeld && Dialogs().IsOpen());
            EXPECT_EQ(SelectedLabel(), lowerFirst ? "Go" : "Close");
            Dialogs().CloseCurrent();
            RunFrames();
            EXPECT_FALSE(State().IsDialogOpen || Dialogs().IsOpen());
            EXPECT_EQ(State().IsBackHeld, wasHeld);
            EXPECT_EQ(SelectedLabel(), "A control");
            EXPECT_EQ(PopupCount(), 0u);
        }
    }
}

TEST_F(DialogTest, SurviveAGamepadThatIsPulledOut) {
    Play("connect\n");
    UseGamepad();
    bool isClosed = false;
    Dialogs().ShowMessage("News", "", [&] { isClosed = true; });
    Play("disconnect\nframes 3\n");
    UseGamepad(false);
    UiSelection::Select(nullptr);
    RunFrames();
    Play("tap Return\n");
    EXPECT_TRUE(isClosed);
}

TEST_F(DialogTest, FadeBeforeTheyAct) {
    std::string done;
    Dialogs().ShowQuestion(
        "Sleep?", "", "", "", [&] { done += "act "; }, true, [&] { done += "dark "; });
    Play("tap Right\nframes 3\ntap Return\nframes 130\n");
    EXPECT_EQ(done, "act dark ");
}

class TooltipTest : public DialogTest {
protected:
    TooltipTest() {
        for (const auto& [name, y] : {std::pair("Sextant", 100.0f), std::pair("Harpoon", -100.0f)}) {
            LabelButtonItemView& item = CreateView<LabelButtonItemView>(Flow().ScreenRoot());
            item.SetLabel(name);
            item.GetRectTransform().SetAnchoredPosition({0, y});
            Items.emplace_back(item.Button().Object());
            Tooltips().Bind(Items.back(), name, "About it\n\n");
        }
        RunFrames();
    }
    ITooltipBinder& Tooltips() { return Services.Resolve<ITooltipBinder>(); }
    void PointAt(const GameObject& object) {
        const Vec3F place = object.GetTransform().WorldPosition();
        Play("point " + std::to_string(int(place.X)) + " " + std::to_string(int(place.Y)) + "\n");
    }
    RectTransform& Panel() { return *Find("Tooltips/ChartOverlayView").Get<RectTransform>(); }
    std::string Title() { return Find("Tooltips/ChartOverlayView/Head/Title").Get<Label>()->Text(); }

    std::vector<Ref<GameObject>> Items;
};

TEST_F(TooltipTest, ShowWhereThePointerRests) {
    PointAt(*Items[0]);
    EXPECT_FALSE(Tooltips().IsTooltipShown()) << "it only passes";
    RunSeconds(0.3f);
    EXPECT_TRUE(Tooltips().IsTooltipShown());
    EXPECT_EQ(Title(), "Sextant");
    EXPECT_EQ(Find("Tooltips/ChartOverlayView/Body").Get<Label>()->Text(), "About it");
    const float edge = Items[0]->Get<RectTransform>()->WorldCorners()[3].X;
    EXPECT_GE(Panel().WorldCorners()[0].X, edge - 1) << "it lies beside, not over";

    Items[0]->SetActive(false);
    RunFrames(2);
    EXPECT_FALSE(Tooltips().IsTooltipShown());
    PointAt(*Items[1]);
    RunSeconds(0.3f);
    EXPECT_EQ(Title(), "Harpoon");
    World::Get().Destroy(*Items[1]);
    RunFrames(2);
    EXPECT_FALSE(Tooltips().IsTooltipShown());
}

TEST_F(TooltipTest, CanShowAgainWhatTheyShowedLast) {
    std::string depth = "Four fathoms";
    Tooltips().BindText(Items[0], "Depth", [&depth] { return depth; });
    PointAt(*Items[0]);
    RunSeconds(0.3f);
    Tooltips().DismissTooltip();
    depth = "Three fathoms";
    Frame().GetInChildren<ChartOverlayView>()->RefreshTexts();
    RunFrames(2);
    EXPECT_TRUE(Tooltips().IsTooltipShown());
    EXPECT_EQ(Find("Tooltips/ChartOverlayView/Body").Get<Label>()->Text(), depth);
}

TEST_F(TooltipTest, StandBesideWhatTheKeysSelectAndGoWithIt) {
    PointAt(*Items[1]);
    Play("tap Q\n");
    UiSelection::Select(Items[0]);
    ASSERT_TRUE(Tooltips().IsTooltipShown());
    RunSeconds(0.3f);
    EXPECT_EQ(Title(), "Sextant") << "whatever lies under the resting pointer";
    EXPECT_NEAR(Panel().WorldCorners()[0].X, Items[0]->Get<RectTransform>()->WorldCorners()[3].X, 30);
    World::Get().Destroy(*Items[0]);
    RunFrames(2);
    EXPECT_FALSE(Tooltips().IsTooltipShown());
}

TEST_F(TooltipTest, ComeBackToAMouseThatIsHardlyMoved) {
    PointAt(*Items[1]);
    RunSeconds(0.3f);
    Play("tap Q\n");
    UiSelection::Select(Items[0]);
    ASSERT_EQ(Title(), "Sextant");
    const Vec3F place = Items[1]->GetTransform().WorldPosition();
    std::string steps;
    for (int i = 1; i <= 5; ++i)
        steps +=
            "point " + std::to_string(int(place.X) + i) + " " + std::to_string(int(place.Y)) + "\nframes 1\n";
    Play(steps);
    RunSeconds(0.3f);
    EXPECT_EQ(Title(), "Harpoon");
}

TEST_F(TooltipTest, FollowTheSelectionWhileThePlayerWantsThem) {
    UseGamepad();
    UiSelection::Select(Items[0]);
    EXPECT_FALSE(Tooltips().IsTooltipShown());
    Tooltips().ToggleTooltip();
    EXPECT_TRUE(Tooltips().IsTooltipShown());
    const float first = Panel().WorldPosition().Y;
    UiSelection::Select(Items[1]);
    EXPECT_EQ(Title(), "Harpoon");
    EXPECT_LT(Panel().WorldPosition().Y, first);
    Tooltips().ToggleTooltip();
    EXPECT_FALSE(Tooltips().IsTooltipShown());

    Tooltips().SetSelectionMode(true);
    EXPECT_TRUE(Tooltips().IsTooltipShown());
    Tooltips().Initialize();
    EXPECT_FALSE(Tooltips().IsTooltipShown()) << "a new world begins without";
}

TEST_F(TooltipTest, StayOnTheScreen) {
    UseGamepad();
    Tooltips().SetSelectionMode(true);
    const std::string longText(400, 'm');
    RectTransform& rect = *Items[0]->Get<RectTransform>();
    for (const Vec2F place : {Vec2F{-800, 500}, Vec2F{800, 500}, Vec2F{800, -500}, Vec2F{-800, -500}}) {
        rect.SetAnchoredPosition(place);
        Tooltips().Bind(Items[0], "Corner", ReplaceAll(longText, "mmmmm", "word "));
        UiSelection::Select(nullptr);
        UiSelection::Select(Items[0]);
        const auto corners = Panel().WorldCorners();
        EXPECT_GE(corners[0].X, 0);
        EXPECT_GE(corners[0].Y, 19);
        EXPECT_LE(corners[2].X, 1280);
        EXPECT_LE(corners[2].Y, 701);
    }
}

TEST_F(TooltipTest, ABrokenViewCostsNoMoreThanItself) {
    Assets::SetFolder(User.Path);
    Assets::Clear();
    const LogCapture log;
    EXPECT_ANY_THROW(Dialogs().ShowMessage("News", ""));
    EXPECT_FALSE(State().IsDialogOpen || State().IsBackHeld || Dialogs().IsOpen());
    EXPECT_EQ(PopupCount(), 0u);
    PointAt(*Items[0]);
    RunSeconds(0.5f);
    PointAt(*Items[1]);
    RunSeconds(0.5f);
    EXPECT_FALSE(Tooltips().IsTooltipShown());
    EXPECT_THAT(log.Text(), HasSubstr("prefabs/ui/ChartOverlayView"));
    EXPECT_THAT(log.Text(), HasSubstr("the tooltip"));
    Assets::SetFolder("assets");
}

TEST_F(DialogTest, TheNoticeStaysAwayWhileSomethingIsInItsWay) {
    Notice().Initialize();
    State().IsSceneTransitionActive.Set(true);
    Notice().ShowPrompts("Dock", ActionId::Interact, "Harbour menu", ActionId::PortMenu);
    RunSeconds(0.5f);
    const std::string view = "Hints/PromptPairView";
    EXPECT_TRUE(Notice().IsShowing());
    EXPECT_EQ(AlphaOf(view), 0);
    State().IsSceneTransitionActive.Set(false);
    RunSeconds(0.5f);
    EXPECT_EQ(AlphaOf(view), 1);
    const Label& text = *Find(view + "/First/Text").Get<Label>();
    EXPECT_EQ(text.Text(), "[F] Dock");
    UseGamepad();
    EXPECT_EQ(text.Text(), "Dock");
    EXPECT_TRUE(Find(view + "/First/Glyph").IsActive());
    Notice().Hide();
    RunSeconds(0.5f);
    EXPECT_EQ(AlphaOf(view), 0);
}

TEST_F(DialogTest, TheNoticeListsWhatIsNeeded) {
    QualityAmount amount;
    amount.Quality = Services.Resolve<IQualityRepository>().Get(131138);
    amount.Amount = 4;
    const HeldQualityViewModel needed =
        HeldQualityViewModel::FromAmount(amount, nullptr, Services.Resolve<QualityChangeText>());
    Notice().Show("Climb", ActionId::Interact, {needed, needed});
    const Transform& entries = Find("Hints/PromptPairView/Entries").GetTransform();
    ASSERT_EQ(entries.ChildCount(), 2u);
    EXPECT_TRUE(entries.Child(0).Object().IsActive());
    Notice().Show("Climb", ActionId::Interact, {});
    EXPECT_EQ(entries.ChildCount(), 0u);
}

TEST_F(DialogTest, ItemsAreDescribedWithAllThatTheyDo) {
    IEntryTextProvider& texts = Services.Resolve<IEntryTextProvider>();
    IQualityRepository& qualities = Services.Resolve<IQualityRepository>();
    const std::string cannon = texts.DescribeQuality(*qualities.Get(200003));
    EXPECT_THAT(cannon, HasSubstr("Needs " + *qualities.Get(131138)->Name + " 120</colour>"));
    EXPECT_THAT(cannon, EndsWith("<i>Heavy mount</i>"));
    const Shared<CharacterEquipmentModel> captain = MakeShared<CharacterEquipmentModel>();
    captain->ChangeQuality(qualities.Get(131138), 120);
    Services.Resolve<ICharacterProvider>().SetCurrent(captain);
    EXPECT_NE(texts.DescribeQuality(*qualities.Get(200003)), cannon) << "now the requirement is met";
    EXPECT_THAT(texts.DescribeQuality(*qualities.Get(140436)), HasSubstr("Speed: 100%\n"));

    Quality rope = *MakeQuality(1, "Rope");
    rope.Text3 = "A rope.";
    const auto add = [&](const Shared<Quality>& quality, int32_t amount) {
        const Shared<QualityAmount> effect = MakeShared<QualityAmount>();
        effect->Quality = quality;
        effect->Amount = amount;
        rope.Amounts.Add(effect);
    };
    rope.Amounts = List<Shared<QualityAmount>>::Empty();
    add(MakeQuality(474, "Hidden"), 5);
    EXPECT_EQ(texts.DescribeQuality(rope), "A rope.");
    EXPECT_THAT(texts.DescribeQuality(*qualities.Get(200014)), HasSubstr("Tests ask the captain alone."));
    add(MakeQuality(2, "Reach"), 3);
    add(MakeQuality(132352, "Hull"), 0);
    add(MakeQuality(3, "Speed"), -1);
    const std::string gain = texts.SignMarker(1), loss = texts.SignMarker(-1);
    EXPECT_EQ(texts.DescribeQuality(rope), "A rope.\n\n<b>While in use</b>\n" + gain + "+3 Reach</colour>\n" +
                                               gain + "0 strongest hull</colour>\n" + loss +
                                               "-1 Speed</colour>");
}

}  // namespace
}  // namespace vaylorn
