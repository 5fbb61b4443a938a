#include "ui/PanelModeSwitcher.h"
#include "ui/SampleScreen.h"
#include "ui/port/InterfaceForwarders.h"

namespace vaylorn {
namespace {

TEST_F(SampleScreenTest, OpensWithFocusPromptsAndSelection) {
    UseGamepad();
    NotesPresenter& notes = AddScreen();
    notes.Open();
    RunFrames();

    EXPECT_TRUE(notes.IsOpen());
    EXPECT_TRUE(State().IsScreenOpen);
    EXPECT_TRUE(Stack().IsFocused(ScreenId::Journal));
    EXPECT_EQ(View()->Count->Text(), "12 notes");
    EXPECT_EQ(SelectedNote(), 0);
    EXPECT_EQ(Main->PromptBar().GetText(PromptKind::Choose), "Read");
    EXPECT_TRUE(notes.ShouldAutoSelect());

    Steer({0, -1});
    EXPECT_EQ(SelectedNote(), 1);
    Submit();
    EXPECT_EQ(notes.Read, std::vector<std::string>{"1"});

    notes.Count.Set(3);
    EXPECT_EQ(View()->Count->Text(), "3 notes");
}

TEST_F(SampleScreenTest, LeavesNothingBehind) {
    UseGamepad();
    NotesPresenter& notes = AddScreen();
    notes.Open();
    const Ref<NotesView> view = View();
    Input.Press(ActionId::Back);

    EXPECT_FALSE(notes.IsOpen());
    EXPECT_FALSE(view);
    EXPECT_FALSE(State().IsScreenOpen);
    EXPECT_FALSE(Stack().IsOpen(ScreenId::Journal));
    EXPECT_FALSE(UiSelection::GetSelected());
    EXPECT_FALSE(Main->PromptBar().IsShown(PromptKind::Choose));
    notes.Count.Set(4);
    RunFrames();
    EXPECT_EQ(ViewsIn(Main->TabContainer()), 0u);
    notes.Close();
    notes.Open();
    EXPECT_EQ(View()->Count->Text(), "4 notes");
}

TEST_F(SampleScreenTest, ABrokenPrefabLeavesTheInterfaceUsable) {
    struct Case {
        std::string_view Prefab;
        std::string_view Complaint;
    };
    for (const auto& [prefab, complaint] :
         {Case{R"({"RectTransform": {}, "NotesView": {"Countt": "#"}})", "Countt"},
          Case{R"({"RectTransform": {}})", "NotesView"},
          Case{R"({"RectTransform": {}, "NotesView": {}})", ""}}) {
        WriteAsset("prefabs/ui/NotesView.json", prefab);
        Assets::Clear();
        NotesPresenter& notes = AddScreen();
        LogCapture log;
        EXPECT_FALSE(Guarded("opening", [&] { notes.Open(); }));
        EXPECT_THAT(log.Text(), testing::HasSubstr(complaint));
        EXPECT_FALSE(notes.IsOpen());
        EXPECT_FALSE(State().IsScreenOpen);
        EXPECT_FALSE(Stack().AnySideOpen());
        EXPECT_EQ(ViewsIn(Main->TabContainer()), 0u);
    }
}

TEST_F(SampleScreenTest, FollowsTheDeviceInUse) {
    NotesPresenter& notes = AddScreen();
    notes.Open();
    EXPECT_FALSE(UiSelection::GetSelected());
    EXPECT_FALSE(Main->PromptBar().IsShown(PromptKind::Choose));
    EXPECT_FALSE(notes.ShouldAutoSelect());

    UseGamepad();
    EXPECT_EQ(SelectedNote(), 0);
    EXPECT_TRUE(Main->PromptBar().IsShown(PromptKind::Choose));

    // Another panel takes the gamepad; the mouse can use both.
    NotesPresenter& market = AddScreen(ScreenId::Market);
    market.Open();
    const Ref<CanvasGroup> controls = Main->TabContainer().Child(0).Get<NotesView>()->Controls;
    EXPECT_FALSE(controls->IsInteractable());
    EXPECT_FALSE(notes.CanNavigate());
    EXPECT_TRUE(market.CanNavigate());
    UseGamepad(false);
    EXPECT_TRUE(controls->IsInteractable());
    EXPECT_TRUE(notes.CanNavigate());

    UseGamepad();
    market.Close();
    EXPECT_TRUE(Stack().IsFocused(ScreenId::Journal));
    EXPECT_TRUE(controls->IsInteractable());
    EXPECT_TRUE(State().IsScreenOpen);
}

TEST_F(SampleScreenTest, IsBuiltAnewInItsPlace) {
    UseGamepad();
    NotesPresenter& notes = AddScreen();
    notes.RefreshIfOpen();
    EXPECT_FALSE(notes.IsOpen());
    notes.Open();
    notes.Count.Set(2);
    notes.RefreshIfOpen();
    RunFrames();
    EXPECT_EQ(ViewsIn(Main->TabContainer()), 1u);
    EXPECT_EQ(View()->List->Content()->ChildCount(), 2u);
    EXPECT_EQ(SelectedNote(), 0);
}

TEST_F(SampleScreenTest, TheHubRefreshesAndClosesWhatIsThere) {
    InterfaceForwarders hub;
    NotesPresenter& market = AddScreen(ScreenId::Market);
    NotesPresenter& grid = AddScreen(ScreenId::ItemGrid);
    hub.Register(ScreenId::Market, market);
    hub.Register(ScreenId::ItemGrid, grid);
    market.Open();
    grid.Open();
    const Ref<NotesView> old = Main->TabContainer().Child(0).Get<NotesView>();
    hub.NotifyOutcome();
    EXPECT_FALSE(old) << "it was built anew";
    EXPECT_TRUE(grid.IsOpen());

    grid.Close();
    hub.CloseOthers(ScreenId::Market);
    EXPECT_TRUE(market.IsOpen());
    hub.CloseOthers(ScreenId::Story);
    EXPECT_FALSE(market.IsOpen());
    EXPECT_TRUE(State().IsScreenOpen) << "the next screen opens at once";
}

TEST_F(SampleScreenTest, EndsWhenTheScenesAreSwapped) {
    NotesPresenter& notes = AddScreen();
    notes.Open();
    State().IsSceneTransitionActive.Set(true);
    EXPECT_FALSE(notes.IsOpen());
    State().IsSceneTransitionActive.Set(false);

    notes.OpenOrClose();
    EXPECT_TRUE(notes.IsOpen());
    State().IsVesselObjectAttached.Set(true);
    EXPECT_FALSE(notes.IsOpen()) << "the gate needs the clock";
    notes.OpenOrClose();
    EXPECT_FALSE(notes.IsOpen());
    EXPECT_EQ(ViewsIn(Main->TabContainer()), 0u);
}

TEST_F(SampleScreenTest, EachFlagOfTheGateBlocksIt) {
    NotesPresenter& notes = AddScreen();
    UseGamepad();
    notes.Open();
    IGameState& state = State();
    EXPECT_TRUE(notes.IsInputUnblocked());
    for (bool IGameState::*const flag :
         {&IGameState::IsScreenTransitionRunning, &IGameState::IsBannerShown, &IGameState::IsTitleActive,
          &IGameState::IsTitlePanelOpen, &IGameState::IsCharacterCreationOpen,
          &IGameState::IsSceneInputLocked, &IGameState::IsIntroShowing, &IGameState::IsDialogOpen,
          &IGameState::IsStoryFadingOut, &IGameState::IsMenuFlowBusy}) {
        state.*flag = true;
        EXPECT_FALSE(notes.IsInputUnblocked());
        EXPECT_FALSE(notes.ShouldAutoSelect());
        Input.Press(ActionId::Back);
        EXPECT_TRUE(notes.IsOpen());
        state.*flag = false;
    }
    for (ReactiveProperty<bool> IGameState::*const flag :
         {&IGameState::IsBugReportOpen, &IGameState::IsRegionLoading, &IGameState::IsUpgradeScreenOpen,
          &IGameState::IsChartOpen, &IGameState::IsDiscardScreenOpen, &IGameState::IsPauseMenuOpen,
          &IGameState::IsRadialMenuOpen}) {
        (state.*flag).Set(true);
        EXPECT_FALSE(notes.IsInputUnblocked());
        (state.*flag).Set(false);
    }
    EXPECT_TRUE(notes.IsInputUnblocked());
}

TEST_F(SampleScreenTest, WaitsForTheStickBeforeItScrolls) {
    UseGamepad();
    NotesPresenter& notes = AddScreen();
    Input.Push(ActionId::Scroll, -1);
    notes.Open();
    EXPECT_FALSE(notes.ShouldAutoSelect());
    // At the edge of the dead zone the stick is still pushed.
    Input.Push(ActionId::Scroll, Configuration.StickRange.X);
    EXPECT_FALSE(notes.ShouldAutoSelect());
    Input.Push(ActionId::Scroll, 0);
    EXPECT_TRUE(notes.ShouldAutoSelect());
    Input.Push(ActionId::Scroll, -1);
    EXPECT_TRUE(notes.ShouldAutoSelect());
}

class TabTest : public SampleScreenTest {
protected:
    TabTest() {
        std::vector<Ref<IScreenPresenter>> screens;
        for (const ScreenId screen : {ScreenId::Outfitting, ScreenId::CharacterSheet, ScreenId::Journal,
                                      ScreenId::ItemGrid, ScreenId::GroupedList}) {
            screens.emplace_back(AddScreen(screen));
        }
        Tabs.emplace(screens, *Main, Input, Stack(), State());
    }

    int32_t OpenTab() const {
        int32_t tab = -2;
        for (const auto& screen : Screens) {
            if (!screen->IsOpen()) continue;
            EXPECT_EQ(tab, -2) << "two tabs are open";
            tab = screen->Id();
        }
        return tab;
    }

    std::optional<PanelModeSwitcher> Tabs;
};

TEST_F(TabTest, StepsThroughTheTabs) {
    UseGamepad();
    Input.Press(ActionId::NextTab);
    EXPECT_EQ(OpenTab(), -2) << "nothing to step from";
    Screens[3]->Open();
    Input.Press(ActionId::NextTab);
    EXPECT_EQ(OpenTab(), 0);
    Input.Press(ActionId::PreviousTab);
    EXPECT_EQ(OpenTab(), 3);
    EXPECT_EQ(Main->TitleLabel().Text(), "Notes");
    EXPECT_TRUE(Stack().IsFocused(ScreenId::ItemGrid));
    EXPECT_EQ(ViewsIn(Main->TabContainer()), 1u);

    Screens[4]->Open();
    EXPECT_EQ(OpenTab(), -1);
    Input.Press(ActionId::PreviousTab);
    EXPECT_EQ(OpenTab(), 3);

    State().IsDialogOpen = true;
    Input.Press(ActionId::NextTab);
    EXPECT_EQ(OpenTab(), 3);
    State().IsDialogOpen = false;
    Main->CloseButton().Click();
    EXPECT_EQ(OpenTab(), -2);
}

TEST_F(TabTest, WithTheGamepadOnlyTheFocusedPanelSteps) {
    Screens[1]->Open();
    AddScreen(ScreenId::Market).Open();
    UseGamepad();
    Main->StepButton(true).Click();
    EXPECT_TRUE(Screens[1]->IsOpen());
    UseGamepad(false);
    Main->StepButton(true).Click();
    EXPECT_TRUE(Screens[2]->IsOpen());
    EXPECT_TRUE(Stack().IsFocused(ScreenId::Journal));
}

TEST_F(TabTest, KeepsTheOpenTabWhenTheNextOneIsBroken) {
    UseGamepad();
    Screens[0]->Open();
    WriteAsset("prefabs/ui/NotesView.json", "{}");
    Assets::Clear();
    LogCapture log;
    Input.Press(ActionId::NextTab);
    EXPECT_EQ(OpenTab(), 0);
    EXPECT_TRUE(Stack().IsFocused(ScreenId::Outfitting));
}

TEST_F(TabTest, RefusesTwoScreensWithOneTab) {
    const std::vector<Ref<IScreenPresenter>> twins = {*Screens[0], *Screens[0]};
    EXPECT_THROW(PanelModeSwitcher(twins, *Main, Input, Stack(), State()), DuplicateKey);
}

}  // namespace
}  // namespace vaylorn
