#include "demos/widgets/ColliderClickTarget.h"
#include "demos/widgets/ScrollRectFocus.h"
#include "engine/physics/Collider.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/events/EventStreams.h"
#include "ui/DelayedPointerEvents.h"
#include "ui/SampleScreen.h"
#include "ui/TextSizeScaler.h"
#include "ui/UiHelpers.h"
#include "ui/scrolling/ScrollToSelection.h"

namespace vaylorn {
namespace {

class ListTest : public SampleScreenTest {
protected:
    Ref<Selectable> AddControl(const std::string& name) const {
        return MakeRect(name, {100, 30}).Object().Add<Button>();
    }
    /// Names of the targets: left, right, up, down.
    static std::string TargetsOf(const Ref<Selectable>& control) {
        const Navigation& targets = control->Navigation();
        std::string names;
        for (const Ref<Selectable>& target : {targets.Left, targets.Right, targets.Up, targets.Down}) {
            names += target ? target->Object().Name : "-";
        }
        return names;
    }
    /// A list of 20 notes, 400 units high, of which 250 can be seen.
    GamepadScrollController& OpenList() {
        UseGamepad();
        NotesPresenter& notes = AddScreen();
        notes.Count.Set(20);
        notes.Open();
        RunFrames();
        return *View()->List;
    }
    void RunSeconds(float seconds) const { RunFrames(static_cast<int>(seconds * 60), 1.0f / 60); }
};

TEST_F(ListTest, NavigationPassesOverGaps) {
    const Ref<Selectable> a = AddControl("a"), b = AddControl("b"), c = AddControl("c");
    UiUtility::LinkListVertical({a, nullptr, c});
    EXPECT_EQ(TargetsOf(a), "aaac");
    EXPECT_EQ(TargetsOf(c), "ccac");
    UiUtility::LinkListVertical({a, b, nullptr}, true);
    EXPECT_EQ(TargetsOf(b), "abbb");

    const Ref<Selectable> x = AddControl("x");
    UiUtility::LinkListVertical({a, b, c}, true);
    UiUtility::LinkVertical({a, b, c}, {x});
    EXPECT_EQ(TargetsOf(a), "abax");
    EXPECT_EQ(TargetsOf(c), "bccx");
    EXPECT_EQ(TargetsOf(x), "xxax");

    const Ref<Selectable> slider = MakeRect("s", {100, 30}).Object().Add<Slider>();
    UiUtility::SetExplicitNavigation(*slider, a, b, a, nullptr);
    EXPECT_EQ(TargetsOf(slider), "--as");
}

TEST_F(ListTest, FindsTheNearestLivingControl) {
    const Ref<Selectable> a = AddControl("a"), c = AddControl("c");
    EXPECT_EQ(UiUtility::NearestActiveIndex({a, nullptr, c}, 1), 0);
    EXPECT_EQ(UiUtility::NearestActiveIndex({a, nullptr}, 7), 0);
    EXPECT_EQ(UiUtility::NearestActiveIndex({nullptr, nullptr}, 1), -1);
    EXPECT_EQ(UiUtility::NearestActiveIndex({}, 0), -1);
    EXPECT_EQ(UiUtility::NextActiveIndex({nullptr, nullptr}, 0, true), 2);
    EXPECT_EQ(UiUtility::NextActiveIndex({nullptr, nullptr}, 1, false), -1);
    EXPECT_EQ(UiUtility::NextActiveIndex({a, a, a}, 5, false), 3);
    World::Get().Destroy(a->Object());
    EXPECT_EQ(UiUtility::NearestActiveIndex({a, nullptr, c}, 0), 2);
}

TEST_F(ListTest, TheSelectionScrollsIntoView) {
    GamepadScrollController& list = OpenList();
    EXPECT_FLOAT_EQ(list.VerticalPosition(), 1);
    const auto isInView = [&](int32_t note) {
        return !UiUtility::PositionToShow(list, *RectTransform::From(&list.Content()->Child(note)));
    };
    UiSelection::Select(list.Content()->Child(15).Object());
    EXPECT_FALSE(isInView(15));
    RunSeconds(1);
    EXPECT_TRUE(isInView(15));
    EXPECT_FALSE(isInView(16)) << "no further than it has to";
    const float position = list.VerticalPosition();
    UiSelection::Select(list.Content()->Child(14).Object());
    RunSeconds(1);
    EXPECT_EQ(list.VerticalPosition(), position);
    UiSelection::Select(list.Content()->Child(0).Object());
    RunSeconds(1);
    EXPECT_NEAR(list.VerticalPosition(), 1, 0.001f);

    list.SetVerticalPosition(0);
    RunSeconds(1);
    EXPECT_FALSE(isInView(0)) << "the wheel may leave it behind";
    State().IsTextLarge.Set(true);
    RunSeconds(1);
    EXPECT_TRUE(isInView(0)) << "another size of the text may not";
}

TEST_F(ListTest, AListGlidesFromRowToRow) {
    GamepadScrollController& list = OpenList();
    list.FollowsSelection = false;
    const Selectables controls = {AddControl("a"), AddControl("b"), AddControl("c"),
                                  AddControl("d"), AddControl("e"), AddControl("f")};
    for (const auto& [selected, position] : {std::pair(1, 1.0f), {2, 0.5f}, {3, 0.5f}, {5, 0.0f}}) {
        controls[selected]->Select();
        for (int frame = 0; frame < 60; ++frame) {
            EXPECT_EQ(UiUtility::GlideToSelected(list, controls, 2), selected);
            RunFrames(1, 1.0f / 60);
        }
        EXPECT_NEAR(list.VerticalPosition(), position, 0.001f) << selected;
    }
}

TEST_F(ListTest, TheStickScrollsAndTakesTheSelectionAlong) {
    GamepadScrollController& list = OpenList();
    Input.Push(ActionId::Scroll, Configuration.StickRange.X);
    RunSeconds(0.1f);
    EXPECT_FLOAT_EQ(list.VerticalPosition(), 1) << "still in the dead zone";
    Input.Push(ActionId::Scroll, -0.5f);
    RunSeconds(0.05f);
    EXPECT_LT(list.VerticalPosition(), 1);
    Input.Push(ActionId::Scroll, -1);
    RunSeconds(1);
    EXPECT_NEAR(list.VerticalPosition(), 0, 0.2f);
    EXPECT_GT(SelectedNote(), 10);
    // The menu takes the stick.
    list.ResetToTop();
    State().IsRadialMenuOpen.Set(true);
    RunSeconds(0.1f);
    EXPECT_FLOAT_EQ(list.VerticalPosition(), 1);
}

TEST_F(ListTest, ListsScrollToWhereTheyAreTold) {
    GamepadScrollController& list = OpenList();
    list.TweenNormalizedPosition(0, 10);
    RunSeconds(1);
    EXPECT_GT(list.VerticalPosition(), 0);
    list.CompleteTween();
    EXPECT_NEAR(list.VerticalPosition(), 0, 1e-5f);

    const RectTransform& note = *RectTransform::From(&list.Content()->Child(5));
    list.TweenToTarget(note.WorldCorners()[1].Y, 0.1f);
    RunSeconds(0.2f);
    EXPECT_NEAR(note.WorldCorners()[1].Y, list.Viewport().WorldCorners()[1].Y, 0.5f);
    list.TweenToTarget(1e6f, 0.1f);
    RunSeconds(0.2f);
    EXPECT_NEAR(note.WorldCorners()[1].Y, list.Viewport().WorldCorners()[1].Y, 0.5f);
}

TEST_F(ListTest, APromptBarShowsWhatScreensOffer) {
    ButtonPromptBar& bar = Main->PromptBar();
    const auto shown = [&] {
        std::string texts;
        for (const Ref<Transform>& prompt : bar.GetTransform().Children()) {
            if (prompt->Object().IsActive()) texts += prompt->GetInChildren<Label>()->Text() + " ";
        }
        return texts;
    };
    EXPECT_FALSE(bar.HideAll());
    EXPECT_TRUE(bar.Show(PromptKind::Choose, "Choose"));
    EXPECT_TRUE(bar.Show(PromptKind::Back, "Back", PromptState::Hidden));
    EXPECT_TRUE(bar.Show(PromptKind::NextTab, "Next", PromptState::Disabled));
    EXPECT_FALSE(bar.Show(PromptKind::Choose, "again"));
    EXPECT_EQ(shown(), "Choose Next ");
    EXPECT_TRUE(bar.IsShown(PromptKind::Back));
    EXPECT_EQ(bar.GetState(PromptKind::Move), PromptState::Hidden);

    EXPECT_TRUE(bar.SetState(PromptKind::Back, PromptState::Enabled));
    EXPECT_FALSE(bar.SetState(PromptKind::Back, PromptState::Enabled));
    EXPECT_FALSE(bar.SetText(PromptKind::Move, "Move"));
    EXPECT_TRUE(bar.SetText(PromptKind::Choose, "Take"));
    EXPECT_EQ(shown(), "Take Back Next ");
    EXPECT_TRUE(bar.SetIconColor(PromptKind::Choose, {1, 0, 0, 1}));

    EXPECT_TRUE(bar.HideAll());
    EXPECT_EQ(shown(), "");
    bar.Show(PromptKind::NextTab, "Next");
    bar.Show(PromptKind::Choose, "Choose");
    EXPECT_EQ(shown(), "Next Choose ");
    EXPECT_EQ(bar.GetTransform().ChildCount(), 3u) << "hidden prompts are used again";
}

TEST_F(ListTest, APointerThatPassesIsNotOneThatRests) {
    GameObject& object = MakeRect("icon", {100, 100}).Object();
    object.Add<Image>();
    DelayedPointerEvents& events = object.Add<DelayedPointerEvents>();
    std::string told;
    const auto tell = [&](const char* what) { return [&told, what] { told += what; }; };
    events.Rests().Subscribe(object, tell("rest "));
    events.Leaves().Subscribe(object, tell("leave "));
    events.Selects().Subscribe(object, tell("select "));
    events.Deselects().Subscribe(object, tell("deselect "), tell("end "));
    const auto take = [&] { return std::exchange(told, ""); };

    Time::SetScale(0);
    PointAt({500, 250});
    PointAt({10, 10});
    RunFrames(5);
    EXPECT_EQ(take(), "");
    PointAt({500, 250});
    RunFrames(3);
    EXPECT_EQ(take(), "rest ");
    PointAt({10, 10});
    EXPECT_EQ(take(), "leave ");

    events.ExitDelay = 0.5f;
    PointAt({500, 250});
    events.ResetPending();
    PointAt({10, 10});
    EXPECT_EQ(take(), "");
    RunFrames(6);
    EXPECT_EQ(take(), "leave ");

    // What disappears under the pointer is left too.
    events.ExitDelay = 0;
    PointAt({500, 250});
    RunFrames(3);
    object.SetActive(false);
    EXPECT_EQ(take(), "rest leave ");
    object.SetActive(true);
    UiSelection::Select(object);
    UiSelection::Select(nullptr);
    World::Get().Destroy(object);
    RunFrames();
    EXPECT_EQ(take(), "select deselect ");
}

TEST_F(ListTest, LargeTextsGrowAndShrinkBack) {
    const Ref<Label> text = MakeRect("text", {100, 30}).Object().Add<Label>();
    text->SetFontSize(20);
    text->Object().Add<TextSizeScaler>();
    for (int i = 0; i < 2; ++i) {
        State().IsTextLarge.Set(true);
        EXPECT_EQ(text->FontSize(), 30);
        State().IsTextLarge.Set(false);
        EXPECT_EQ(text->FontSize(), 20);
    }
}

TEST_F(ListTest, ABadgeCountsUntilNothingIsLeft) {
    const Ref<Selectable> button = AddControl("button");
    const auto child = [&](const char* name) -> GameObject& {
        return MakeRect(name, {20, 20}, button->Rect()).Object();
    };
    {
        LogCapture log;
        EXPECT_FALSE(UiHelpers::GetBadge(*button));
        UiHelpers::SetBadge(*button, 3);
        EXPECT_EQ(log.Lines.size(), 2u);
    }
    child("icon");
    child("frame");
    const Label& text = child("badge").Add<Label>();
    UiHelpers::SetBadge(*button, 5);
    UiHelpers::AddToBadge(*button, -3);
    EXPECT_EQ(text.Text(), "2");
    EXPECT_TRUE(text.Object().IsActive());
    UiHelpers::AddToBadge(*button, -3);
    EXPECT_EQ(text.Text(), "0");
    EXPECT_FALSE(text.Object().IsActive());
}

TEST_F(ListTest, ChildrenAreFoundByTheirTag) {
    const Ref<Selectable> list = AddControl("list");
    for (const char* tag : {"mark", "other", "mark"})
        MakeRect("child", {20, 20}, list->Rect()).Object().Tag = tag;
    Transform& second = list->GetTransform().Child(2);
    const Label& text = second.Object().Add<Label>();
    MakeRect("grandchild", {20, 20}, static_cast<RectTransform&>(second)).Object().Tag = "mark";
    const std::vector<Ref<Label>> found = UiHelpers::FindChildrenWithTag<Label>(list->Object(), "mark");
    ASSERT_EQ(found.size(), 2u);
    EXPECT_FALSE(found[0]) << "one without the component keeps its place";
    EXPECT_EQ(found[1], &text);
}

TEST_F(ListTest, AClickHasToMeetTheCollider) {
    GameObject& object = MakeRect("round", {200, 200}).Object();
    object.Add<Image>();
    object.Add<CircleCollider>().Radius = 100;
    int clicks = 0;
    object.Add<ColliderClickTarget>().Clicked().Subscribe(object, [&] { ++clicks; });
    ClickAt({410, 160});
    EXPECT_EQ(clicks, 0);
    ClickAt({500, 340});
    EXPECT_EQ(clicks, 1);
}

}  // namespace
}  // namespace vaylorn
