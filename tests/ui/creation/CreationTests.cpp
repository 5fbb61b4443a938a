#include "content/entities/Branch.h"
#include "content/entities/Storylet.h"
#include "narrative/text/QualityChangeText.h"
#include "support/GameTest.h"
#include "ui/creation/CharacterIntroPresenter.h"
#include "ui/creation/SceneLoadingController.h"
#include "ui/creation/StoryletBranchesPresenter.h"
#include "ui/menus/title/TitleMenuPresenter.h"
#include "world/vessel/fittings/IEquipmentService.h"

namespace vaylorn {
namespace {

using testing::ElementsAre;

class CreationTest : public GameTest {
protected:
    CreationTest() { StartGame(); }

    /// Not yet saved.
    void EnterWorld(bool withHeirs) {
        Captains().StartNewCharacter("Ida Harrow", withHeirs, "", false);
        Services.Resolve<TitleMenuPresenter>().Dispose();
        State().IsTitleActive = false;
        EnterGame(State());
        Play(
            "wait 900 flag IsRegionLoading\nwait 900 no flag IsRegionLoading\n"
            "wait 900 no flag IsScreenTransitionRunning\n");
    }
    void Open() {
        Creation().Open(
            nullptr, [this] { ++Finished; }, true, Captains().Current());
    }
    void Lose() {
        Services.Resolve<ISceneLoadingController>().BeginCreationFlow();
        RunFrames(5);
    }
    template <class View>
    static View& Shown() {
        return *World::Get().FindAll<View>(true).at(0);
    }
    ICharacterProvider& Captains() { return Services.Resolve<ICharacterProvider>(); }
    IKnownQualities& Known() { return Services.Resolve<IKnownQualities>(); }
    ISessionService& Sessions() { return Services.Resolve<ISessionService>(); }
    StoryletBranchesPresenter& Creation() { return Services.Resolve<StoryletBranchesPresenter>(); }

    int Finished = 0;
};

TEST(MarkedTextTest, SplitsAtTheFirstMarkAndDropsWhatFollowsTheSecond) {
    for (const auto& [text, head, tail] : {std::tuple("", "", ""),
                                           {"Warm.", "Warm.", ""},
                                           {"Warm. * A coat • and more", "Warm. ", "• A coat "}}) {
        EXPECT_EQ(MarkedText(text).Head, head);
        EXPECT_EQ(MarkedText(text).Tail, tail);
    }
}

TEST_F(CreationTest, EveryChoiceHasOneOutcomeAndAPictureAndEveryPastFillsAllRows) {
    EnterWorld(true);
    Open();
    auto& storylets = Services.Resolve<IStoryletRepository>();
    const StepWizardView& screen = Shown<StepWizardView>();
    const auto check = [&](const Storylet& storylet) {
        EXPECT_FALSE(storylet.HasNoBranches());
        for (const Shared<Branch>& choice : storylet.Branches) {
            ASSERT_EQ(choice->AllOutcomes().size(), 1u) << choice->Id;
            EXPECT_NE(screen.GetOptionSprite(*choice->Name), screen.GetOptionSprite("")) << choice->Id;
        }
    };
    const Shared<Storylet> pasts = storylets.Get(StoryletBranchesPresenter::FirstChoiceStoryletId);
    check(*pasts);
    check(*storylets.Get(StoryletBranchesPresenter::SecondChoiceStoryletId));
    for (const Shared<Branch>& choice : pasts->Branches) {
        const Shared<Storylet> past = OutcomeOfChoice(choice);
        check(*past);
        EXPECT_EQ(screen.GetOptionSprite(*past->Name), screen.GetOptionSprite(*choice->Name)) << choice->Id;
        // A row of the summary for which a past has nothing would go on showing the past before.
        for (const Shared<Quality>& talent :
             {Known().Gunnery(), Known().Cunning(), Known().Learning(), Known().Nerve()})
            EXPECT_TRUE(FindForQuality(past->Effects, talent)) << choice->Id;
    }
}

TEST_F(CreationTest, NamesAreKeptAsTypedButForTagsAndLength) {
    EnterWorld(true);
    Open();
    Creation().RandomizeAll();
    CharacterCreationView& page = Shown<CharacterCreationView>();
    InputField& field = *page.GetInChildren<InputField>(true);
    for (const auto& [typed, kept] : {std::pair<std::string, std::string>("Ἀργώ 李", "Ἀργώ 李"),
                                      {std::string(300, 'a'), std::string(24, 'a')},
                                      {"<b>{0}[q:1]../x", "b0q:1../x"},
                                      {"Mara Quill ", "Mara Quill"},
                                      {"   ", ""}}) {
        field.SetText(typed);
        EXPECT_EQ(Creation().BuildSummary().Name, kept);
    }
    Creation().Confirm();
    RunFrames(3);
    EXPECT_EQ(Finished, 0) << "nobody signs without a name";

    for (int i = 0; i < 50; ++i) {
        const std::string before = page.GetName();
        page.RandomizeName();
        ASSERT_NE(page.GetName(), before);
    }
    const Ref<Sprite> any = Shown<StepWizardView>().GetOptionSprite("");
    EXPECT_THAT(CharacterCreationView::BuildOptionLabels({nullptr, any, any}, "Hat"),
                ElementsAre("No hat", "Hat no. 1", "Hat no. 2"));
}

TEST_F(CreationTest, AnotherPastForgetsWhatFollowedAndConfirmingCountsOnce) {
    EnterWorld(true);
    Open();
    Play(
        "frames 2\nclick A smuggler's clerk\nframes 20\n"
        "click A fortune\nframes 20\nclick A coat\nframes 2\n");
    EXPECT_TRUE(Creation().BuildSummary().IsWhole());
    Play("click Your past\nframes 20\nclick A ship's gunner\n");
    EXPECT_FALSE(Creation().BuildSummary().FollowUpId);
    Play("frames 20\nclick The edge of the map\nframes 2\nclick The ship's book\n");
    const std::string name = Creation().BuildSummary().Name;

    Screen::SetCapturing([] { return std::make_unique<Texture>(Screen::Width(), Screen::Height()); });
    Creation().Confirm();
    Creation().Confirm();
    RunFrames(3);
    Screen::SetCapturing({});
    EXPECT_EQ(Finished, 1);
    const Shared<CharacterEquipmentModel> stored = Captains().LoadLatestCharacter();
    EXPECT_EQ(stored->Name, name);
    EXPECT_EQ(stored->GetLevel(Known().Gunnery()), 120);
    EXPECT_EQ(Services.Resolve<QualityChangeText>().ProcessText("{sir}", stored.TryGet()),
              Known().NameParts()->FindLevelText(stored->GetLevel(Known().NameParts())));
    EXPECT_NEAR(Sessions().LoadSessionImage(stored->SessionKey)->Width(), 256, 1)
        << "the portrait, at this size";
}

TEST_F(CreationTest, APortraitThatCannotBeStoredHoldsNothingUp) {
    EnterWorld(true);
    std::filesystem::remove_all(User.Path / "storage/pictures");
    std::ofstream(User.Path / "storage/pictures") << "in the way";
    const LogCapture log;
    Open();
    Creation().RandomizeAll();
    Creation().Confirm();
    ASSERT_TRUE(WaitFor([] { return World::Get().FindAll<StepWizardView>(true).empty(); }));
    EXPECT_EQ(Finished, 1);
    EXPECT_FALSE(State().IsSceneInputLocked);
    EXPECT_EQ(Sessions().CountSessions(), 1);
}

TEST_F(CreationTest, ALossLeadsBackIntoThisVoyageAndWithoutASaveOnlyToTheTitle) {
    EnterWorld(false);
    const Shared<CharacterEquipmentModel> ida = Captains().Current();
    Captains().SaveCurrent();
    Captains().StartNewCharacter("Tom Vane", false, "", false);
    Captains().SaveCurrent();
    Captains().SetCurrent(ida);
    Lose();
    Play(
        "click Wake up\nwait 900 object GaugeView\nwait 900 flag IsRegionLoading\n"
        "wait 900 no flag IsRegionLoading\nwait 900 no flag IsScreenTransitionRunning\n");
    EXPECT_EQ(Captains().Current()->Name, "Ida Harrow") << "though another was saved later";

    Sessions().DeleteSession(*ida);
    Lose();
    {
        const LogCapture log;
        Play("click Wake up\nframes 200\n");
    }
    Play("wait 1 text no way back\nwait 1 selected Back to the title\ntap Return\nwait 200 object Quit\n");
    EXPECT_TRUE(World::Get().FindScene(SceneNames::Title));
}

TEST_F(CreationTest, AnHeirLosesOnePieceUnlessTheCaptainStepsDown) {
    EnterWorld(true);
    State().IsVesselDocked.Set(true);
    const Shared<Quality> plating = Services.Resolve<IQualityRepository>().Get(200013);
    Captains().Current()->SetQualityValue(plating, 1);
    Services.Resolve<IEquipmentService>().EquipEntity(*plating);
    Captains().SaveCurrent();
    auto& builder = Services.Resolve<SuccessorBuilder>();

    Services.Resolve<SceneLoadingController>().Finish(true);
    EXPECT_EQ(builder.Successor()->GetLevel(plating), 1);
    Shown<StringIdView>().Close();

    Lose();
    EXPECT_EQ(builder.Successor()->GetLevel(plating), 0);
    Play("wait 130 text Went to the bottom: 1 × Copper Plating\nwait 1 no text The lawyers\n");
    Services.Resolve<CharacterIntroPresenter>().OnContinue();
    EXPECT_NEAR(Shown<StringIdView>().Scroll->VerticalPosition(), 0, 0.01f) << "the end of the list";
    Play("wait 1 text The lawyers\nwait 1 no flag IsScreenTransitionRunning\n");
    EXPECT_EQ(Captains().LoadLatestCharacter()->Name, "Ida Harrow") << "whole, until the heir has signed";
}

}  // namespace
}  // namespace vaylorn
