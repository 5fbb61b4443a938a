#include "narrative/text/Sentence.h"
#include "ui/menus/MenuTexts.h"
#include "ui/menus/MenusTest.h"
#include "ui/menus/QualityListPopupPresenter.h"

namespace vaylorn {
namespace {

class PauseMenuTest : public MenusTest {
protected:
    bool CanClick(const std::string& text) {
        return FindText(text)->GetTransform().Parent()->Object().Get<Button>()->IsInteractable();
    }
};

TEST_F(PauseMenuTest, ThePauseKeyStopsTheGameAndLetsItGoOn) {
    Play("tap Escape\n");
    EXPECT_TRUE(Pause().IsOpen());
    EXPECT_EQ(Time::Scale(), 0);
    Play("tap Escape\n");
    EXPECT_FALSE(Pause().IsOpen());
    EXPECT_FALSE(Shows("Paused"));
    EXPECT_EQ(Time::Scale(), 1);

    // A screen that was open before goes on holding the game.
    State().IsScreenOpen.Set(true);
    Play("tap Escape\nframes 3\ntap Escape\n");
    EXPECT_TRUE(State().IsScreenOpen);
}

TEST_F(PauseMenuTest, SomeStatesKeepItClosed) {
    const std::vector<std::pair<const char*, std::function<void(bool)>>> states = {
        {"the chart is open", [this](bool isOn) { State().IsChartOpen.Set(isOn); }},
        {"the title is up", [this](bool isOn) { State().IsTitleActive = isOn; }},
        {"a dialog is open", [this](bool isOn) { State().IsDialogOpen = isOn; }},
        {"a region loads", [this](bool isOn) { State().IsRegionLoading.Set(isOn); }}};
    for (const auto& [name, set] : states) {
        set(true);
        Pause().TryTogglePause();
        EXPECT_FALSE(Pause().IsOpen()) << name;
        set(false);
    }
    int wentBack = 0;
    Services.Resolve<IInputDeviceManager>().BackAction = [&] { ++wentBack; };
    State().IsMainPanelOpen = true;
    Pause().TryTogglePause();
    EXPECT_EQ(wentBack, 1) << "a screen in front is left first";
    EXPECT_FALSE(Pause().IsOpen());
    Pause().TogglePauseMenu();
    EXPECT_TRUE(Pause().IsOpen()) << "its own button opens it over that screen";
    Pause().TryTogglePause();
    EXPECT_FALSE(Pause().IsOpen());
    EXPECT_EQ(wentBack, 1);
}

TEST_F(PauseMenuTest, TheGamepadReachesAllOfItAndTheOptionsComeBackToIt) {
    UseGamepad();
    Play("tap Start Button\nframes 3\n");
    EXPECT_EQ(SelectedText(), "Back to the game");
    Play("tap D-Pad Down\nframes 5\ntap D-Pad Down\nframes 5\n");
    EXPECT_EQ(SelectedText(), "Leave without saving") << "what can't be chosen is passed over";
    Play("tap D-Pad Up\nframes 5\ntap A Button\nframes 5\n");
    EXPECT_EQ(SelectedText(), "Sound");
    EXPECT_FALSE(Shows("Paused"));
    Play("tap Start Button\nframes 3\n");
    EXPECT_TRUE(Shows("Paused")) << "one press closes one of the two";
    EXPECT_EQ(SelectedText(), "Options") << "where the player came from";
    Play("tap B Button\n");
    EXPECT_FALSE(Pause().IsOpen());
}

TEST_F(PauseMenuTest, APageInFrontOfItLeadsBackToIt) {
    Play("tap Escape\n");
    Pause().OpenPauseSubScreen();
    EXPECT_FALSE(Shows("Paused"));
    RunFrames(2);
    Click("Go on");
    EXPECT_TRUE(Shows("Paused"));
    EXPECT_FALSE(Shows("Keys and gamepad"));
}

TEST_F(PauseMenuTest, LeavingSavesWhereTheShipIsMadeFastAndStaysWhenThatFails) {
    Play("tap Escape\n");
    EXPECT_FALSE(CanClick("Save and leave"));
    EXPECT_TRUE(CanClick("Leave without saving"));
    Play("tap Escape\n");

    const auto character = MakeShared<CharacterEquipmentModel>();
    character->SessionKey = std::string(300, 'x');  // no file can be called that
    Services.Resolve<ICharacterProvider>().SetCurrent(character);
    Vessel.IsMoored = true;
    Play("tap Escape\n");
    EXPECT_TRUE(CanClick("Save and leave"));
    EXPECT_FALSE(CanClick("Leave without saving"));
    Click("Save and leave");
    LogCapture log;
    Click("Yes");
    RunSeconds(3);
    EXPECT_TRUE(Pause().IsOpen());
    EXPECT_FALSE(State().IsSceneTransitionActive);
    EXPECT_TRUE(Dialogs().IsOpen());
}

void CloseWindow() {
    Application::Close();
    Application::Closing().Send();
}

TEST_F(PauseMenuTest, ClosingTheWindowAtSeaAsksAndClosingItAgainIsAnAnswer) {
    Services.Resolve<ICharacterProvider>().StartNewCharacter("Ada", true, "", false);
    Application::Closing().Send();
    EXPECT_FALSE(Dialogs().IsOpen()) << "nobody is there to answer";
    for (int i = 0; i < 2; ++i) CloseWindow();
    EXPECT_TRUE(Shows(MenuTexts::Get().Pause.QuitSoonQuestion));
    EXPECT_FALSE(Application::Stay())
        << "a double click on the window's button asks once, and doesn't end it";
    Play("frames 20\n");
    Click("No");
    RunFrames(3);
    EXPECT_FALSE(Dialogs().IsOpen());
    CloseWindow();
    EXPECT_TRUE(Dialogs().IsOpen());
    Play("frames 70\n");
    CloseWindow();
    EXPECT_TRUE(Application::Stay()) << "it would have ended";
}

TEST_F(PauseMenuTest, ClosingTheWindowWaitsForAnAnswerWhenSavingFails) {
    const auto character = MakeShared<CharacterEquipmentModel>();
    character->SessionKey = std::string(300, 'x');
    Services.Resolve<ICharacterProvider>().SetCurrent(character);
    Vessel.IsMoored = true;
    LogCapture log;
    for (const char* answer : {"Try again", "Leave without saving"}) {
        for (int i = 0; i < 2; ++i) CloseWindow();
        Play("frames 60\n");
        Click(answer);
        RunFrames(3);
        EXPECT_FALSE(Dialogs().IsOpen()) << "closing it twice asks once";
    }
    CloseWindow();
    EXPECT_FALSE(Dialogs().IsOpen());
}

TEST_F(PauseMenuTest, LeavingWithoutSavingTellsHowMuchIsLost) {
    auto& characters = Services.Resolve<ICharacterProvider>();
    characters.StartNewCharacter("Ada", true, "", false);
    const PauseTexts& texts = MenuTexts::Get().Pause;
    const auto ask = [&](const std::string& question) {
        Play("tap Escape\n");
        Click("Leave without saving");
        EXPECT_TRUE(Shows(question)) << question;
        Click("No");
        Play("tap Escape\nframes 3\n");
    };
    ask(texts.QuitSoonQuestion);
    RunFrames(450, 1.0f / 3);
    ask(Sentence(texts.QuitQuestion, {3}));
    characters.SaveCurrent();
    ask(texts.QuitSoonQuestion);
}

TEST_F(PauseMenuTest, LeavingEndsAllScenesButThePersistentOne) {
    World::Get().CreateScene("Game");
    Play("tap Escape\n");
    Click("Leave without saving");
    Click("Yes");
    RunSeconds(3);
    EXPECT_FALSE(Pause().IsOpen());
    EXPECT_TRUE(World::Get().FindScene("Title"));
    EXPECT_FALSE(World::Get().FindScene("Game"));
    EXPECT_TRUE(World::Get().FindScene("Persistent"));
}

using QualityListPopupTest = MenusTest;

TEST_F(QualityListPopupTest, HandsTheQualitiesBackAndHoldsAllOtherInputUntilThen) {
    QualityListPopupPresenter& popup = Services.Resolve<QualityListPopupPresenter>();
    QualityListPopupPresenter::Ids confirmed;
    State().IsBackHeld = true;
    popup.Show("Brought ashore", "It is yours.",
               [&](const auto& ids) {
                   confirmed = ids;
                   popup.Show("Nothing more", "", {}, {});
               },
               {200003, 131138});
    RunFrames(2);
    EXPECT_TRUE(State().IsDialogOpen);
    EXPECT_TRUE(Shows(*Services.Resolve<IQualityRepository>().Get(200003)->Name));
    Click("Yes");
    EXPECT_EQ(confirmed, (QualityListPopupPresenter::Ids{200003, 131138}));
    EXPECT_TRUE(State().IsDialogOpen) << "the popup that the answer opened keeps the input";
    Click("Yes");
    EXPECT_FALSE(State().IsDialogOpen);
    EXPECT_TRUE(State().IsBackHeld) << "as it was before";
}

}  // namespace
}  // namespace vaylorn
