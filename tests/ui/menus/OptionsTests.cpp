#include "chart/libraries/GamepadIconLibrary.h"
#include "engine/input/Actions.h"
#include "engine/input/Controls.h"
#include "engine/platform/GraphicsSettings.h"
#include "engine/ui/events/UiSelection.h"
#include "presentation/scenery/ParallaxDepthLayer.h"
#include "ui/CreateView.h"
#include "ui/menus/MenusTest.h"
#include "ui/menus/options/ControlsOptionsPanel.h"
#include "ui/menus/options/OptionControlViews.h"

namespace vaylorn {
namespace {

using OptionsTest = MenusTest;

TEST_F(OptionsTest, VolumesFollowTheMouseAndTheGamepad) {
    OpenOptions();
    Click("Sound");
    const std::vector<Ref<Slider>> sliders = Frame().GetAllInChildren<Slider>();
    ASSERT_EQ(sliders.size(), 3u);
    Click(*sliders[1]);
    EXPECT_NEAR(Services.Resolve<IGameSettings>().EffectsVolumeLevel(), 0.5f, 0.01f);
    EXPECT_TRUE(Shows("Effects: 50%"));

    UseGamepad();
    EXPECT_TRUE(sliders[1]->IsSelected()) << "where the mouse was last";
    Play(
        "tap D-Pad Up\nframes 5\ntap D-Pad Right\nframes 5\ntap D-Pad Down\nframes 5\ntap D-Pad Down\nframes "
        "5\ntap D-Pad Left\n");
    EXPECT_NEAR(Services.Resolve<IMusicDirector>().GetVolume(), 0.6f, 0.01f);
    EXPECT_NEAR(Services.Resolve<IGameSettings>().AmbienceVolumeLevel(), 0.9f, 0.01f);
    Play("tap B Button\nframes 5\n");
    EXPECT_EQ(SelectedText(), "Sound");
    EXPECT_FALSE(Shows("Paused"));
    Play("tap B Button\n");
    EXPECT_TRUE(Shows("Paused"));
    EXPECT_FALSE(Shows("Sound"));
}

TEST_F(OptionsTest, DisplayChoicesWaitForTheirButtonExceptLargeText) {
    OpenOptions();
    Click("Display");
    EXPECT_TRUE(Shows("1280 × 720"));
    Click("Text");
    EXPECT_TRUE(State().IsTextLarge) << "the words of a row step on, too";
    GameObject& layer = World::Get().Create("Bed");
    layer.Add<ParallaxDepthLayer>().Depth = 0.5f;
    layer.Get<ParallaxDepthLayer>()->Refresh();
    EXPECT_EQ(layer.GetTransform().Scale.X, 0.5f);
    Click("Moving depths");
    EXPECT_EQ(layer.GetTransform().Scale.X, 1);
    EXPECT_FALSE(Services.Resolve<IGameSettings>().IsParallaxOn());
    for (const char* row : {"Resolution", "Pictures", "Vertical sync"}) {
        Click(row);
    }
    EXPECT_EQ(Screen::Width(), 1280);
    Click("Apply");
    EXPECT_EQ(Screen::Width(), 1920);
    EXPECT_EQ(GraphicsSettings::TextureLimit(), 1);
    EXPECT_FALSE(GraphicsSettings::HasVerticalSync());

    // The next start.
    Screen::SetResolution(1280, 720, false);
    GraphicsSettings::Reset();
    SettingsDefaults later(Services.Resolve<ISettingsStore>());
    EXPECT_EQ(Screen::Height(), 1080);
    EXPECT_EQ(GraphicsSettings::TextureLimit(), 1);
    EXPECT_TRUE(later.IsTextLarge());

    Click("Back to the usual");
    EXPECT_EQ(Screen::Width(), 3840);
    EXPECT_TRUE(Screen::IsFullScreen());
    EXPECT_FALSE(State().IsTextLarge);
    EXPECT_EQ(GraphicsSettings::TextureLimit(), 0);
    Click("Resolution");
    EXPECT_TRUE(Shows("3840 × 2160")) << "the display keeps its own in full screen";
}

TEST_F(OptionsTest, TheWindowStaysAsItIsUntilAnotherSizeIsChosen) {
    Screen::SetResolution(1500, 800, false);
    OpenOptions();
    Click("Display");
    EXPECT_TRUE(Shows("1500 × 800"));
    Click("Apply");
    EXPECT_EQ(Screen::Width(), 1500);
    // Pulled at by the player.
    Screen::SetResolution(1400, 900, false);
    EXPECT_TRUE(Shows("1400 × 900"));
    Click("Apply");
    EXPECT_EQ(Screen::Height(), 900);
}

TEST_F(OptionsTest, AnImpossibleStoredResolutionDoesNoHarm) {
    ISettingsStore& store = Services.Resolve<ISettingsStore>();
    Screen::SetResolution(1280, 720, false);
    for (const auto& [width, height] : {std::pair(-5, 70000), std::pair(0, 0), std::pair(1281, 720)}) {
        store.SetInt("ScreenWidth", width);
        store.SetInt("ScreenHeight", height);
        SettingsDefaults settings(store);
        EXPECT_EQ(Screen::Width(), 1280);
        EXPECT_EQ(Screen::Height(), 720);
    }
    // Nor does a display that is smaller than the game wants.
    dynamic_cast<GameConfiguration&>(Services.Resolve<IGameConfiguration>()).MinimumResolution = {9000, 9000};
    OpenOptions();
    Click("Display");
    Click("Apply");
    Click("Back to the usual");
    EXPECT_EQ(Screen::Width(), 1280);
}

TEST_F(OptionsTest, HintsCanBeHiddenAndShownAgain) {
    const auto character = MakeShared<CharacterEquipmentModel>();
    character->HintState.ShownTutorialIds.Add(3);
    Services.Resolve<ICharacterProvider>().SetCurrent(character);
    OpenOptions();
    Click("Play");
    Click("Hints: shown");
    EXPECT_TRUE(Services.Resolve<IGameSettings>().AreHintsHidden());
    Click("Show all hints again");
    EXPECT_TRUE(Shows("Hints: shown"));
    EXPECT_FALSE(Services.Resolve<IGameSettings>().AreHintsHidden());
    EXPECT_EQ(character->HintState.ShownTutorialIds.Count(), 0);
    Play("tap Escape\nframes 3\ntap Escape\n");
    EXPECT_TRUE(Shows("Paused"));
}

TEST_F(OptionsTest, ADropdownRowTellsWhatIsChosen) {
    auto& row = CreateView<DropdownOptionView>(Flow().PopupRoot());
    int32_t chosen = -1;
    row.Setup("Sails", {"Furled", "Reefed", "Full"}, 1, [&](int32_t index) { chosen = index; });
    RunFrames();
    Click("Reefed");
    Click("Full");
    EXPECT_EQ(chosen, 2);
    EXPECT_FALSE(Shows("Reefed"));
}

class KeysTest : public MenusTest {
protected:
    KeysTest() {
        OpenOptions();
        Click("Controls");
    }
    /// The button of an action for the keyboard, the mouse or the gamepad.
    Button& Cell(const std::string& action, size_t device) {
        return *FindText(action)->GetTransform().Parent()->Object().GetAllInChildren<Button>()[device];
    }
    std::string KeyOf(const std::string& action, size_t device = 0) {
        return Cell(action, device).GetInChildren<Label>()->Text();
    }
};

TEST_F(KeysTest, AnActionGetsTheKeyThatIsPressed) {
    Click(Cell("Ahead", 0));
    EXPECT_EQ(KeyOf("Ahead"), "Press it now…");
    Play("tap Q\n");
    EXPECT_EQ(KeyOf("Ahead"), "Q");
    EXPECT_EQ(KeyOf("Thrust to the left"), "W") << "one key can't do both, so they change places";
    EXPECT_TRUE(Shows("Q was the key of “Thrust to the left”, which now has W."));
    EXPECT_EQ(KeyOf("Astern"), "S");
    EXPECT_EQ(KeyOf("Previous tab"), "PageUp");
    Play("down Q\nframes 20\n");
    EXPECT_GT(Actions::RawValue(ActionId::Thrust), 0);
    Play("up Q\n");

    Click(Cell("Astern", 0));
    Play("tap Q\n");
    EXPECT_EQ(KeyOf("Ahead"), "S") << "nor push an axis both ways";

    Controls::Load();
    EXPECT_EQ(KeyOf("Astern"), "Q") << "kept without a further step";
    const std::string note = "Q was the key of “Ahead”, which now has S.";
    EXPECT_TRUE(Shows(note));
    Click(Cell("Horn", 0));
    Click("Back to the usual keys");
    EXPECT_EQ(KeyOf("Ahead"), "W");
    EXPECT_EQ(KeyOf("Thrust to the left"), "Q");
    EXPECT_FALSE(Shows(note));
    Play("frames 20\ntap K\n");
    EXPECT_EQ(KeyOf("Horn"), "H") << "it waits no longer";
}

TEST_F(KeysTest, PromptsShowTheButtonsAsTheyAreNow) {
    const auto& pictures = GamepadIconLibrary::Get().Buttons;
    ButtonPromptBar& prompts =
        *Frame().GetInChildren<ControlsOptionsPanel>()->GetInChildren<ButtonPromptBar>(true);
    prompts.HideAll();
    prompts.Show(PromptKind::PortMenu, "");
    const auto shown = [&] { return prompts.GetInChildren<Image>()->Sprite(); };
    UseGamepad();
    EXPECT_EQ(shown(), pictures.at("X Button"));
    Cell("Dock, take or look", 2).OnSubmit();
    Play("tap Paddle 1\n");
    EXPECT_EQ(shown(), pictures.at("Paddle 1"));

    // What works everywhere shares its button with nothing.
    Cell("Horn", 2).OnSubmit();
    Play("tap Right Stick Button\n");
    EXPECT_EQ(KeyOf("Quick menu", 2), "Left Stick Button");
    Cell("Quick menu", 2).OnSubmit();
    Play("tap Y Button\n");
    EXPECT_EQ(KeyOf("Send the scout", 2), "Left Stick Button");
    EXPECT_EQ(KeyOf("Harbour menu", 2), "Left Stick Button");
}

TEST_F(KeysTest, WhatScreensNeedStays) {
    UseGamepad();
    Cell("Back", 2).OnSubmit();
    Play("tap A Button\n");
    EXPECT_EQ(KeyOf("Back", 2), "B Button");
    EXPECT_TRUE(Shows("A Button stays the key of “Choose”."));
    Cell("Cruise; hold: overdrive on, off", 1).OnSubmit();
    Play("tap Left Mouse Button\n");
    EXPECT_TRUE(Shows("Left Mouse Button was the key of “First weapon”, which now has Space."));
    EXPECT_FALSE(Cell("Quick menu", 0).IsInteractable()) << "the keyboard has a key for each of its entries";
    EXPECT_FALSE(Cell("Journal", 2).IsInteractable());
}

TEST_F(KeysTest, TheWheelScrollsOverTheNamesToo) {
    const ScrollView& list = *FindText("Astern")->Object().GetInParents<ScrollView>();
    Play("point " + MiddleOf(*FindText("Astern")) + "\nscroll -2\nframes 2\n");
    EXPECT_LT(list.VerticalPosition(), 0.9f);
}

TEST_F(KeysTest, WaitingForAKeyEnds) {
    Cell("Horn", 0).OnSubmit();
    Play("tap Escape\n");
    EXPECT_EQ(KeyOf("Horn"), "H");
    EXPECT_TRUE(Shows("Controls")) << "Escape was the answer and closes nothing";

    Cell("Horn", 0).OnSubmit();
    Play("tap B Button\n");
    EXPECT_EQ(KeyOf("Horn"), "H") << "a gamepad can go back";
    EXPECT_TRUE(Shows("Controls"));

    Cell("Horn", 2).OnSubmit();
    RunSeconds(9);
    EXPECT_EQ(KeyOf("Horn", 2), "Left Stick Button");
    UseGamepad();
    Cell("Horn", 2).OnSubmit();
    EXPECT_FALSE(Frame().GetInChildren<ControlsOptionsPanel>()->GetInChildren<ButtonPromptBar>())
        << "any button is the answer now";
    const LogCapture log;
    Frame().GetInChildren<ControlsOptionsPanel>()->Back();
    RunFrames();
    EXPECT_TRUE(Shows("Options"));
    EXPECT_THAT(log.Text(), testing::Not(testing::HasSubstr("empty reference")));
    Play("down H\n");
    EXPECT_TRUE(Actions::IsHeld(ActionId::Horn));
    Play("up H\n");
}

TEST_F(KeysTest, AGamepadComesDownToItsOwnButtons) {
    UseGamepad();
    for (const char* way :
         {"", "tap D-Pad Right\nframes 5\n", "tap D-Pad Right\nframes 5\ntap D-Pad Right\nframes 5\n"}) {
        Play(way + std::string("tap D-Pad Down\nframes 5\n"));
        EXPECT_TRUE(Cell("Ahead", 2).IsSelected());
        Play("tap D-Pad Up\nframes 5\n");
        EXPECT_TRUE(Frame().GetInChildren<Toggle>()->IsSelected());
        Play("tap D-Pad Left\nframes 5\ntap D-Pad Left\nframes 5\n");
    }
}

TEST_F(KeysTest, AGamepadCanBeChosenAndLeft) {
    IGameSettings& settings = Services.Resolve<IGameSettings>();
    EXPECT_TRUE(Shows("None plugged in"));
    Play("connect\nframes 3\n");
    EXPECT_FALSE(Shows("None plugged in"));
    const Ref<Toggle> uses = Frame().GetInChildren<Toggle>();
    const Ref<LinkedOptionCyclerView> gamepad = Frame().GetInChildren<LinkedOptionCyclerView>();
    gamepad->Next();
    EXPECT_TRUE(uses->IsSelected()) << "it has yet to be switched on";
    Click("Play with this one");
    EXPECT_TRUE(uses->IsOn());
    Click("Apply");
    EXPECT_TRUE(State().IsUsingGamepad);
    EXPECT_EQ(settings.PreferredControllerId(), Gamepads::Connected().front().Identifier);
    UseGamepad(false);
    Play("connect spare\nframes 3\n");
    EXPECT_EQ(settings.PreferredControllerId(), "");
    EXPECT_TRUE(Gamepads::IsAssigned(Gamepads::Connected().back().Id)) << "with the mouse, none is chosen";
    Play("disconnect spare\nframes 3\n");

    Click(*uses);
    Click("Apply");
    uses->SetOn(false);
    gamepad->PreviousButton().Select();
    gamepad->Next();
    ASSERT_TRUE(FindText("Apply")->GetTransform().IsBelow(UiSelection::GetSelected()->GetTransform()));
    UiSelection::GetSelected()->Get<Button>()->OnSubmit();
    EXPECT_FALSE(State().IsUsingGamepad);
    EXPECT_EQ(settings.PreferredControllerId(), "");

    uses->SetOn(true);
    Play("disconnect\nframes 3\n");
    EXPECT_FALSE(uses->IsOn());
    EXPECT_TRUE(Shows("None plugged in"));
}

}  // namespace
}  // namespace vaylorn
