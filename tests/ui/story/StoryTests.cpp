#include <cstdlib>

#include "content/entities/Branch.h"
#include "content/entities/ContentGroup.h"
#include "content/entities/Storylet.h"
#include "content/storage/ResourceLoader.h"
#include "engine/platform/StoreClient.h"
#include "engine/render/Rendering.h"
#include "rules/KnownQualities.h"
#include "support/LogCapture.h"
#include "ui/above/IOutcomeHooks.h"
#include "ui/flow/Backdrop.h"
#include "ui/flow/ScreensTest.h"
#include "ui/story/OptionsRowView.h"
#include "ui/story/QualitiesPanelView.h"
#include "ui/story/TabbedMenuPresenter.h"

namespace vaylorn {
namespace {

// Of the sample world.
constexpr int32_t whatFloats = 300730, theGate = 300700, aLight = 300500, theLog = 300610,
                  theSeaComesIn = 300400;
constexpr int32_t fittings = 200012, hull = 131237, tokens = 140391, patience = 200021;

class StoryTest : public ScreensTest {
protected:
    StoryTest() {
        Services.Resolve<ICharacterProvider>().CreateCharacter("Ada Fenwright", false, false, false);
        Stories().Initialize();
    }

    IEventScreen& Stories() { return Services.Resolve<IEventScreen>(); }
    TabbedMenuPresenter& Screen() { return Services.Resolve<TabbedMenuPresenter>(); }
    CharacterEquipmentModel& Captain() { return *Services.Resolve<ICharacterProvider>().Current(); }
    Shared<Quality> QualityOf(int32_t id) { return Services.Resolve<IQualityRepository>().Get(id); }
    int32_t LevelOf(int32_t quality) { return Captain().GetEffectiveLevel(QualityOf(quality)); }
    void Dock(int32_t place) {
        Captain().SetGroup(Services.Resolve<IContentGroupRepository>().Get(place));
        Captain().SetContext(Services.Resolve<IStoryContextRepository>().Get(place));
        State().IsVesselDocked.Set(true);
    }

    Ref<Label> FindText(const std::string& text) {
        for (const Ref<Label>& label : Frame().GetAllInChildren<Label>()) {
            if (label->Text().find(text) != std::string::npos) return label;
        }
        return nullptr;
    }
    bool Shows(const std::string& text) { return bool(FindText(text)); }
    void Click(const std::string& text) {
        const Ref<Label> label = FindText(text);
        ASSERT_TRUE(label) << text;
        const auto& rect = static_cast<const RectTransform&>(label->GetTransform());
        const Vec3F middle = rect.ToWorld().Apply(rect.Rect().Center());
        Play("click " + std::to_string(int(middle.X)) + " " + std::to_string(int(middle.Y)) + "\n");
    }
    GamepadScrollController& List() { return Frame().GetInChildren<PanelFrameView>()->Scroll(); }
    /// And waits until what follows has come to rest.
    void TakeWhatFloats() {
        Stories().OpenStorylet(whatFloats);
        RunSeconds(0.5f);
        Click("Take what is useful");
        RunSeconds(3);
    }
    /// With the variable GALLERY set to a folder, the pictures stay there.
    void Draw(const std::string& name) {
        const char* const folder = std::getenv("GALLERY");
        if (!folder) return;
        RunFrames(2);
        SaveScreenshot(std::filesystem::path(folder) / (name + ".png"));
    }
};

TEST_F(StoryTest, ThePanelIsAsHighAsTheStory) {
    Stories().OpenStorylet(whatFloats);
    RunSeconds(1);
    const RectTransform& plate = *Find("Panels/MainPanel/Plate").Get<RectTransform>();
    const GamepadScrollController& list = List();
    const float page = plate.Height();
    EXPECT_LT(page, plate.ParentRect()->Height() * 0.8f);
    EXPECT_NEAR(list.Viewport().Height(), list.Content()->Height(), 3);

    Click("Take what is useful");
    RunSeconds(3);
    EXPECT_GT(plate.Height(), page + 20);
    EXPECT_NEAR(list.Viewport().Height(), list.Content()->Height(), 3);
}

TEST_F(StoryTest, TheMousePlaysAStorylet) {
    const int32_t before = LevelOf(fittings);
    Stories().OpenStorylet(whatFloats);
    RunSeconds(0.5f);
    EXPECT_TRUE(State().IsScreenOpen);
    EXPECT_TRUE(Shows("a great many corks"));
    Draw("story-page");

    Click("Take what is useful");
    EXPECT_EQ(LevelOf(fittings), before + 1);
    RunSeconds(2.5f);
    EXPECT_TRUE(Shows("a ham nobody will ask after"));
    EXPECT_FALSE(Shows("Look for survivors"));
    Draw("story-outcome");

    Click("Go on");
    RunSeconds(1);
    EXPECT_FALSE(Screen().IsOpen());
    EXPECT_FALSE(State().IsScreenOpen);
    EXPECT_FALSE(State().IsInStorylet);
    EXPECT_FALSE(State().IsStoryletTransitionRunning);
    EXPECT_FALSE(Captain().CurrentStorylet);
}

TEST_F(StoryTest, AnAnswerIsSeenBeforeItCanBeUsed) {
    Play("connect\n");
    UseGamepad();
    Stories().OpenStorylet(whatFloats);
    RunSeconds(0.5f);
    Screen().ChooseBranch(Services.Resolve<IStoryletRepository>().Get(whatFloats)->Branches[0]->Id);
    RunSeconds(1.3f);
    const Ref<QualitiesPanelView> answer = Frame().GetInChildren<QualitiesPanelView>();
    ASSERT_TRUE(answer) << "it has its place already";
    EXPECT_EQ(answer->Get<CanvasGroup>()->Alpha(), 0);
    RunSeconds(0.3f);
    EXPECT_GT(answer->Get<CanvasGroup>()->Alpha(), 0.4f);
    EXPECT_FALSE(Screen().IsInputUnblocked());
    EXPECT_FALSE(UiSelection::GetSelected());
    RunSeconds(0.15f);
    EXPECT_TRUE(Screen().IsInputUnblocked());
    ASSERT_TRUE(UiSelection::GetSelected());
    EXPECT_EQ(UiSelection::GetSelected()->Name, "Go on");
    std::string prompts;
    const ButtonPromptBar& bar = Frame().GetInChildren<PanelFrameView>()->Prompts();
    for (const Ref<Label>& label : bar.Object().GetAllInChildren<Label>()) prompts += label->Text() + "|";
    EXPECT_EQ(prompts, "Go on|");
}

TEST_F(StoryTest, AnOutcomeEarnsWhatIsDue) {
    State().IsPlatformClientReady = Services.Resolve<IStoreClient>().Start();
    Captain().SetQualityValue(Services.Resolve<IKnownQualities>().Survivor(), 1);
    Stories().OpenStorylet(whatFloats);
    RunSeconds(0.5f);
    const LogCapture log;
    Click("Take what is useful");
    EXPECT_THAT(log.Text(), testing::HasSubstr("achievement: SURVIVOR"));
}

TEST_F(StoryTest, KeysAndGamepadPlayAStorylet) {
    const struct {
        bool IsGamepad;
        std::string First, Choose;
    } devices[] = {{false, "tap Up\nframes 5\n", "tap Return\n"}, {true, "frames 10\n", "tap A Button\n"}};
    for (const auto& device : devices) {
        const int32_t before = LevelOf(fittings);
        if (device.IsGamepad) Play("connect\n");
        UseGamepad(device.IsGamepad);
        Stories().OpenStorylet(whatFloats);
        RunSeconds(0.5f);
        Play(device.First + device.Choose);
        EXPECT_EQ(LevelOf(fittings), before + 1);
        RunSeconds(2.5f);
        EXPECT_TRUE(Shows("a ham nobody will ask after"));
        Play(device.First + device.Choose);
        RunSeconds(1);
        EXPECT_FALSE(Screen().IsOpen());
    }
}

TEST_F(StoryTest, ALockedChoiceSaysWhyAndOddsAreTold) {
    Captain().SetQualityValue(QualityOf(tokens), 0);
    Stories().OpenStorylet(theGate);
    RunSeconds(0.5f);
    Draw("story-locked");
    const auto rows = Frame().GetAllInChildren<OptionsRowView>();
    ASSERT_EQ(rows.size(), 4);
    EXPECT_FALSE(rows[0]->IsLocked());
    EXPECT_TRUE(rows[1]->IsLocked());
    EXPECT_TRUE(Shows(QualityOf(tokens)->Name.value_or("?")));
    Click("To the Slack");
    EXPECT_FALSE(State().IsStoryletTransitionRunning);

    Click("Perhaps not");
    RunSeconds(1);
    EXPECT_FALSE(Screen().IsOpen());
    Stories().OpenStorylet(aLight);
    RunSeconds(0.5f);
    EXPECT_FALSE(Shows("%)")) << "the pointer asks the chips";
    UseGamepad();
    RunFrames(2);
    EXPECT_TRUE(Shows("%)"));
    UseGamepad(false);
    Draw("story-odds");
    Click("Answer it");
    RunSeconds(0.5f);
    Draw("story-challenge");
    RunSeconds(3);
    Draw("story-challenged");
}

TEST_F(StoryTest, APriceThatIsTooHighIsToldInTheAuthorsWords) {
    Captain().SetQualityValue(QualityOf(tokens), 0);
    const auto& demands = Services.Resolve<IStoryletRepository>().Get(theGate)->Branches[1]->Requirements;
    const auto price = std::ranges::find(demands, QualityOf(tokens), &BranchRequirement::Quality);
    ASSERT_NE(price, demands.end());
    (*price)->Flag2 = true;
    (*price)->Text2 = "The Gate wants a token";
    Stories().OpenStorylet(theGate);
    RunSeconds(0.5f);
    EXPECT_TRUE(Shows("The Gate wants a token"));
    EXPECT_FALSE(Shows("The Gate wants a token, which you lack"));
}

TEST_F(StoryTest, APortListsItsStoryletsAndReturnsToTheList) {
    Dock(107259);
    Captain().SetQualityValue(QualityOf(patience), 2);
    Stories().Open();
    RunSeconds(2);
    Draw("story-list");
    EXPECT_TRUE(Shows("The Log of the Patience"));
    Click("The Log of the Patience");
    RunSeconds(1);

    Click("Read it to the end");
    RunSeconds(2.5f);
    EXPECT_TRUE(Shows("They were told to wait"));
    // The next part of the story follows below.
    Click("Go on");
    RunSeconds(1.2f);
    EXPECT_TRUE(Shows("They were told to wait"));
    Draw("story-next-page");
    Click("Tell her");
    RunSeconds(2.5f);
    Click("Go on");
    RunSeconds(2);
    EXPECT_TRUE(Shows("Tern Landing"));
    EXPECT_FALSE(State().IsInStorylet);
    EXPECT_TRUE(Screen().IsOpen());

    State().IsVesselDocked.Set(false);
    Stories().ResetIfOpenedInPort();
    EXPECT_FALSE(Screen().IsOpen());
}

TEST_F(StoryTest, WhatOpenedBeneathADialogIsSelectedAfterIt) {
    Play("connect\n");
    UseGamepad();
    Dialogs().ShowMessage("News", "The log was not written.");
    Dock(107259);
    Stories().Open();
    RunSeconds(1.5f);
    ASSERT_TRUE(UiSelection::GetSelected());
    EXPECT_EQ(UiSelection::GetSelected()->Name, "Close");
    Dialogs().CloseCurrent();
    const Ref<GameObject> selected = UiSelection::GetSelected();
    ASSERT_TRUE(selected);
    EXPECT_TRUE(selected->GetTransform().IsBelow(Flow().MainPanel()));
}

TEST_F(StoryTest, AFollowUpOpensByItselfAndMayNotBeLeft) {
    Captain().SetQualityValue(QualityOf(hull), 0);
    RunSeconds(1.5f);
    ASSERT_TRUE(Shows("The Sea Comes In"));
    EXPECT_TRUE(State().IsInStorylet);
    Play("tap Backspace\n");
    Screen().Close();
    RunSeconds(1);
    EXPECT_TRUE(Shows("The Sea Comes In"));
}

struct Voyages final : IOutcomeHooks {
    std::string Command;
    Action Travel, None;
    std::string Label = "Through the gate";

    void SetCommand(const std::string& command) override { Command = command; }
    void ClearPendingActions() override { Command.clear(); }
    const Action& PrimaryAction() const override { return Command.empty() ? None : Travel; }
    const std::string& PrimaryActionLabel() const override { return Label; }
    const Action& SecondaryAction() const override { return None; }
    const Action& ThirdAction() const override { return None; }
};

TEST_F(StoryTest, AnOutcomeSendsTheVesselOnItsWayOnceItWasRead) {
    Voyages voyages;
    bool hasLeft = false;
    voyages.Travel = [&] {
        hasLeft = true;
        EXPECT_FALSE(Screen().IsOpen());
        EXPECT_FALSE(Captain().CurrentStorylet);
    };
    Services.BindInstance(voyages).As<IOutcomeHooks>();
    Captain().SetQualityValue(QualityOf(tokens), 5);
    State().IsTextLarge.Set(true);
    Stories().OpenStorylet(theGate);
    RunSeconds(0.5f);
    Draw("story-large-text");
    Click("To the Slack");
    RunSeconds(2.5f);
    EXPECT_FALSE(hasLeft);
    Click("Through the gate");
    RunSeconds(1);
    EXPECT_TRUE(hasLeft);
}

TEST_F(StoryTest, InPortThePageStaysUntilTheVoyageGoesOnElsewhere) {
    Voyages voyages;
    int departures = 0;
    voyages.Travel = [&] { ++departures; };
    Services.BindInstance(voyages).As<IOutcomeHooks>();
    Captain().SetQualityValue(QualityOf(tokens), 5);
    Dock(107259);
    Stories().OpenStorylet(theGate);
    RunSeconds(0.5f);
    Click("To the Slack");
    RunSeconds(2.5f);
    Click("Through the gate");
    RunSeconds(1);
    EXPECT_FALSE(Captain().CurrentStorylet);
    EXPECT_TRUE(Shows("Through the gate")) << "not the town's list";
    Click("Through the gate");
    EXPECT_EQ(departures, 1);
}

TEST_F(StoryTest, NothingOpensByItselfBetweenTwoWorlds) {
    Captain().SetQualityValue(QualityOf(hull), 0);
    for (const bool isActive : {true, false}) State().IsSceneTransitionActive.Set(isActive);
    RunSeconds(1.5f);
    EXPECT_FALSE(Screen().IsOpen()) << "what was about to open ends with its world";
    Captain().ChangeQuality(QualityOf(fittings), 1);
    RunSeconds(1.5f);
    EXPECT_FALSE(Screen().IsOpen()) << "a captain who is being loaded changes too";

    Stories().Initialize();
    Captain().ChangeQuality(QualityOf(fittings), 1);
    RunSeconds(1.5f);
    EXPECT_TRUE(Shows("The Sea Comes In"));
}

TEST_F(StoryTest, WhoeverHasMadeAChoiceCannotWalkOutOfTheNextPage) {
    auto& storylets = Services.Resolve<IStoryletRepository>();
    Storylet& second = *storylets.Get(whatFloats)->Branches[0]->Outcome2;
    second.Branches = storylets.Get(aLight)->Branches.Copy();
    second.Flag4 = true;
    Stories().OpenStorylet(whatFloats);
    RunSeconds(0.5f);
    ASSERT_TRUE(Shows("Perhaps not"));
    Click("Take what is useful");
    RunSeconds(2.5f);
    EXPECT_FALSE(Shows("Perhaps not"));
    EXPECT_TRUE(State().IsInStorylet);
    Play("tap Backspace\nframes 30\n");
    EXPECT_TRUE(Shows("Answer it"));
}

TEST_F(StoryTest, WhatFollowsAnOutcomeWithoutWordsIsAPageOfItsOwn) {
    auto& storylets = Services.Resolve<IStoryletRepository>();
    const Shared<Storylet> next = storylets.Get(aLight);
    next->Text2 = "Night";
    Storylet& silent = *storylets.Get(whatFloats)->Branches[0]->Outcome2;
    silent.Name = silent.Text3 = "";
    silent.StoryletLink = next;
    TakeWhatFloats();
    EXPECT_TRUE(
        Frame().GetInChildren<Backdrop>()->Shows(ResourceLoader::Load("Night", SpriteKind::Background)));
    EXPECT_FALSE(State().IsInStorylet);
    Click("Perhaps not");
    RunSeconds(1);
    EXPECT_FALSE(Captain().CurrentStorylet);
}

TEST_F(StoryTest, ALongNextPageShowsAllOfItsChoices) {
    auto& storylets = Services.Resolve<IStoryletRepository>();
    Storylet& second = *storylets.Get(whatFloats)->Branches[0]->Outcome2;
    for (int i = 0; i < 10; ++i) *second.Text3 += "\nAnd more corks.";
    second.Branches = storylets.Get(aLight)->Branches.Copy();
    TakeWhatFloats();
    const GamepadScrollController& list = List();
    ASSERT_GT(list.Content()->Height(), list.Viewport().Height() + 50);
    for (const Shared<Branch>& choice : second.Branches) {
        const auto& label = static_cast<const RectTransform&>(FindText(*choice->Name)->GetTransform());
        const Vec2F middle = label.ToWorld().Apply(label.Rect().Center());
        EXPECT_TRUE(list.Viewport().Rect().Contains(list.Viewport().ToWorld().Inverse().Apply(middle)))
            << *choice->Name;
    }
}

TEST_F(StoryTest, ALongAnswerIsReadToItsLastLine) {
    Storylet& answer = *Services.Resolve<IStoryletRepository>().Get(whatFloats)->Branches[0]->Outcome2;
    for (int i = 0; i < 12; ++i) *answer.Text3 += "\nAnd more corks.";
    TakeWhatFloats();
    const GamepadScrollController& list = List();
    ASSERT_GT(list.Content()->Height(), list.Viewport().Height() + 50);
    EXPECT_TRUE(UiUtility::PositionToShow(list, FindText("Take what is useful")->Rect())) << "read before";
    for (const std::string& text : {std::string("a ham nobody"), *QualityOf(fittings)->Name})
        EXPECT_FALSE(UiUtility::PositionToShow(list, FindText(text)->Rect())) << text;
    const RectTransform& all = Frame().GetInChildren<QualitiesPanelView>()->GetRectTransform();
    for (const Vec3F& corner : RectTransform::From(&*all.FindChild("Knot"))->WorldCorners())
        EXPECT_GE(corner.Y, all.WorldCorners()[0].Y) << "the list would cut the knot at its end";
}

TEST_F(StoryTest, APageThatIsScrolledDownStaysSoWhileTheOtherChoicesLeave) {
    Storylet& gate = *Services.Resolve<IStoryletRepository>().Get(theGate);
    const Shared<Branch> choice = gate.Branches[0];
    for (std::string* const text : {&*gate.Text3, &*choice->Outcome2->Text3})
        for (int i = 0; i < 20; ++i) *text += "\nIt hums.";
    Stories().OpenStorylet(theGate);
    RunSeconds(0.5f);
    List().SetVerticalPosition(0);
    const RectTransform& read = FindText("It hums.")->Rect();
    float place = read.WorldPosition().Y;
    Screen().ChooseBranch(choice->Id);
    for (int i = 0; i < 20; ++i) {
        RunSeconds(0.1f);
        const float next = read.WorldPosition().Y;
        ASSERT_GT(next, place - 1) << "after " << i << " tenths of a second";
        place = next;
    }
}

TEST_F(StoryTest, ANextPageIsThereAtOnceAndCanBeUsedSoon) {
    auto& storylets = Services.Resolve<IStoryletRepository>();
    storylets.Get(whatFloats)->Branches[0]->Outcome2->Branches = storylets.Get(theGate)->Branches.Copy();
    Stories().OpenStorylet(whatFloats);
    RunSeconds(0.5f);
    Screen().ChooseBranch(storylets.Get(whatFloats)->Branches[0]->Id);
    RunSeconds(0.35f);
    ASSERT_TRUE(Shows("To the Slack"));
    EXPECT_TRUE(CanvasGroup::ReadableSince(FindText("To the Slack")->Object()));
    RunSeconds(0.4f);
    EXPECT_FALSE(Screen().IsInputUnblocked());
    RunSeconds(0.1f);
    EXPECT_TRUE(Screen().IsInputUnblocked());
    const float place = FindText("To the Slack")->Rect().WorldPosition().Y;
    RunSeconds(1);
    EXPECT_NEAR(FindText("To the Slack")->Rect().WorldPosition().Y, place, 60) << "it hardly moves any more";
}

TEST_F(StoryTest, OfALongStoryTheLastPagesStay) {
    const Shared<Storylet> storylet = Services.Resolve<IStoryletRepository>().Get(whatFloats);
    storylet->Branches[0]->Outcome2->StoryletLink = storylet;
    Stories().OpenStorylet(whatFloats);
    const PanelFrameView& frame = *Frame().GetInChildren<PanelFrameView>();
    for (size_t pages = 2; pages < 9; pages += 2) {
        RunSeconds(1.2f);
        Screen().ChooseBranch(storylet->Branches[0]->Id);
        RunSeconds(2.5f);
        EXPECT_EQ(frame.Content().ChildCount(), std::min<size_t>(pages, 5));
        Click("Go on");
        RunSeconds(1.2f);
        Transform& last = frame.Content().Child(frame.Content().ChildCount() - 1);
        EXPECT_FALSE(UiUtility::PositionToShow(frame.Scroll(), *RectTransform::From(&last)))
            << "in full view";
        EXPECT_TRUE(Screen().IsInputUnblocked());
    }
}

TEST_F(StoryTest, ALongTextStaysWhereTheStickLeftIt) {
    std::string& text = *Services.Resolve<IStoryletRepository>().Get(whatFloats)->Text3;
    for (int i = 0; i < 30; ++i) text += "\nAnd more corks.";
    Play("connect\n");
    UseGamepad();
    Stories().OpenStorylet(whatFloats);
    Play("frames 60\ntap D-Pad Down\nframes 30\n");
    const ScrollView& page = *Flow().MainPanel().Object().GetInChildren<GamepadScrollController>();
    ASSERT_LT(page.VerticalPosition(), 0.5f) << "down with the choices";
    Play("set Right Stick Y 1\nframes 120\nset Right Stick Y 0\nframes 60\n");
    EXPECT_FLOAT_EQ(page.VerticalPosition(), 1);
}

TEST_F(StoryTest, APageWithoutAChoiceLetsThePlayerGo) {
    const Shared<Storylet> storylet = Services.Resolve<IStoryletRepository>().Get(theSeaComesIn);
    for (const Shared<Branch>& branch : storylet->Branches) branch->IsDisabled = true;
    Captain().SetQualityValue(QualityOf(hull), 0);
    RunSeconds(1.5f);
    ASSERT_TRUE(Shows("The Sea Comes In"));
    Click("Go on");
    RunSeconds(0.5f);
    EXPECT_FALSE(Screen().IsOpen());
    EXPECT_FALSE(State().IsInStorylet);
}

TEST_F(StoryTest, TheGamepadAsksWhatAChoiceTakes) {
    Captain().SetQualityValue(QualityOf(tokens), 5);
    Play("connect\n");
    UseGamepad();
    Stories().OpenStorylet(theGate);
    RunSeconds(0.7f);
    Play("set Left Trigger 1\nframes 3\nset Left Trigger 0\nframes 3\n");
    EXPECT_TRUE(State().IsPopupListOpen);
    Draw("story-demands");
    Play("tap B Button\nframes 3\n");
    EXPECT_FALSE(State().IsPopupListOpen);
    EXPECT_TRUE(Screen().IsOpen());
    Play("tap B Button\nframes 60\n");
    EXPECT_FALSE(Screen().IsOpen());
}

TEST_F(StoryTest, ALockedChoiceCanBeSelectedAndAskedButNotMade) {
    Captain().SetQualityValue(QualityOf(tokens), 0);
    Play("connect\n");
    UseGamepad();
    Stories().OpenStorylet(theGate);
    RunSeconds(0.7f);
    const auto rows = Frame().GetAllInChildren<OptionsRowView>();
    EXPECT_TRUE(rows[0]->IsSelected()) << "the first that can be made";
    const ButtonPromptBar& prompts = Frame().GetInChildren<PanelFrameView>()->Prompts();
    EXPECT_EQ(prompts.GetState(PromptKind::Choose), PromptState::Enabled);
    Play("tap D-Pad Down\nframes 5\n");
    ASSERT_TRUE(rows[1]->IsSelected() && rows[1]->IsLocked());
    EXPECT_EQ(prompts.GetState(PromptKind::Choose), PromptState::Disabled);
    Play("tap A Button\nframes 5\n");
    EXPECT_FALSE(State().IsStoryletTransitionRunning);
    Play("set Left Trigger 1\nframes 3\nset Left Trigger 0\nframes 3\n");
    EXPECT_TRUE(State().IsPopupListOpen);
    Play("tap B Button\nframes 3\n");
    EXPECT_TRUE(rows[1]->IsSelected());
}

TEST_F(StoryTest, TheThirdChoiceGoesOnFromAnOutcomeAndFromNothingElse) {
    for (int round = 0; round < 2; ++round) {
        Stories().OpenStorylet(whatFloats);
        Play("frames 30\ntap X\nframes 30\n");
        ASSERT_TRUE(Screen().IsOpen());
        Click("Take what is useful");
        Play("tap X\nframes 150\n");
        ASSERT_TRUE(Shows("a ham nobody will ask after")) << "it had not appeared yet";
        Play("tap X\nframes 30\n");
        EXPECT_FALSE(Screen().IsOpen());
    }
}

TEST_F(StoryTest, ATaleEndsWithItsLastPage) {
    const Shared<Storylet> storylet = Services.Resolve<IStoryletRepository>().Get(whatFloats);
    storylet->Branches[0]->Outcome2->Text5 = "LastPage";
    Stories().OpenStorylet(whatFloats);
    RunSeconds(0.5f);
    Click("Take what is useful");
    EXPECT_TRUE(State().IsStoryFadingOut);
    RunSeconds(3);
    Draw("story-last-page");
    EXPECT_TRUE(Shows("a ham nobody will ask after"));
    Click("Go on");
    RunSeconds(0.5f);
    EXPECT_FALSE(State().IsStoryFadingOut);
    EXPECT_FALSE(State().IsScreenOpen);
}

TEST_F(StoryTest, AfterALastPageInPortTheGamepadGoesOnInTheList) {
    // The voyage is stored on the way.
    Services.Resolve<ICharacterProvider>().StartNewCharacter("Ida Harrow", true, "", false);
    Dock(107259);
    Services.Resolve<IStoryletRepository>().Get(whatFloats)->Branches[0]->Outcome2->Text5 = "LastPage";
    Play("connect\n");
    UseGamepad();
    Stories().OpenStorylet(whatFloats);
    RunSeconds(0.5f);
    Play("tap A Button\nframes 200\n");
    ASSERT_TRUE(Shows("a ham nobody will ask after"));
    Play("tap D-Pad Up\nframes 5\ntap D-Pad Left\nframes 5\n");
    EXPECT_EQ(UiSelection::GetSelected()->Name, "Close") << "what lies behind the page is out of reach";
    Play("tap A Button\nframes 30\n");
    const Ref<GameObject> selected = UiSelection::GetSelected();
    ASSERT_TRUE(selected);
    EXPECT_TRUE(selected->GetTransform().IsBelow(Flow().MainPanel()));
    Play("tap B Button\nframes 30\n");
    EXPECT_FALSE(Screen().IsOpen());
}

}  // namespace
}  // namespace vaylorn
