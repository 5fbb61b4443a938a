#include "chart/libraries/FixedTexts.h"
#include "engine/input/Gamepads.h"
#include "engine/ui/events/UiSelection.h"
#include "narrative/above/ICharacterProvider.h"
#include "presentation/above/IMusicDirector.h"
#include "rules/session/ISessionService.h"
#include "support/GameTest.h"
#include "ui/flow/ScreenFlowManager.h"
#include "ui/menus/MessageTickerView.h"
#include "ui/menus/title/SaveVersions.h"
#include "world/above/IDialogService.h"

namespace vaylorn {
namespace {

/// The title with the game's own sessions, played by recorded input.
class TitleTest : public GameTest {
protected:
    TitleTest() { StartGame(); }

    void OpenTitle() {
        State().IsSceneTransitionActive.SetAndNotify(true);
        EnterScene(SceneNames::Title);
        // A title that is there already goes first.
        Play("frames 10\nwait 60 object Quit\nframes 70\n");
    }
    static bool Shows(const std::string& name) { return bool(World::Get().FindObject(name)); }
    static bool CanChoose(const std::string& name) {
        return World::Get().FindObject(name)->Get<Button>()->IsInteractable();
    }
    static std::string SelectedName() {
        const Ref<GameObject> selected = UiSelection::GetSelected();
        return selected ? selected->Name : "";
    }
    static bool IsPlaying() { return bool(World::Get().FindScene(SceneNames::Game)); }
    GameObject& Frame() { return Services.Resolve<ScreenFlowManager>().Object(); }
    IDialogService& Dialogs() { return Services.Resolve<IDialogService>(); }
    ICharacterProvider& Provider() { return Services.Resolve<ICharacterProvider>(); }
    ISessionService& Sessions() { return Services.Resolve<ISessionService>(); }
    std::string Store(const std::string& name) {
        Provider().StartNewCharacter(name, true, "", false);
        Provider().SaveCurrent();
        return Provider().Current()->SessionKey;
    }
    /// Both states of the session and its summary.
    void Damage(const std::string& key) const {
        int damaged = 0;
        for (const auto& file : std::filesystem::recursive_directory_iterator(User.Path)) {
            if (!file.is_regular_file() || file.path().parent_path().filename() != key) continue;
            std::ofstream(file.path(), std::ios::trunc) << "broken";
            ++damaged;
        }
        EXPECT_GT(damaged, 0);
    }
};

TEST(SaveVersionsTest, EachPartCountsOnItsOwn) {
    for (const char* version : {"1.0.9", "1.1.6", "1.2.0", "0.9.0", "2.0.0", "1.1", ""})
        EXPECT_TRUE(SaveVersions::IsCompatible(version)) << version;
    for (const char* version : {"1.1.5", "1.0.3", "0.1.0", "a.b.c", "1.2.x"})
        EXPECT_FALSE(SaveVersions::IsCompatible(version)) << version;
    EXPECT_TRUE(SaveVersions::IsTrial("1.1.9.4"));
    for (const char* version : {"1.2.0.0", "1.1.9", "x.1.9.4"})
        EXPECT_FALSE(SaveVersions::IsTrial(version)) << version;
}

TEST_F(TitleTest, TheEndTitlesRollThroughAndGiveTheMenuBack) {
    OpenTitle();
    Play("click Credits\nframes 120\n");
    const Ref<MessageTickerView> titles = Frame().GetInChildren<MessageTickerView>();
    ASSERT_TRUE(titles);
    EXPECT_FALSE(Shows("Quit"));
    size_t lines = 0;
    int seconds = 0;
    Play("down Z\n");
    for (; !Shows("Quit") && seconds < 30; ++seconds) {
        if (titles) lines = titles->Object().GetAllInChildren<MessageLineView>(true).size();
        Play("frames 60\n");
    }
    EXPECT_TRUE(Shows("Quit")) << "at their usual pace they take a minute";
    EXPECT_GT(lines, 2u);
    EXPECT_LT(lines, TextPairTable::Build().size()) << "lines that have left are used again";
}

TEST_F(TitleTest, EventsOfItsSceneLeadUpToTheMenu) {
    OpenTitle();
    const GameObject& front = World::Get().FindObject("Heading")->GetTransform().Parent()->Object();
    const auto call = [&](const std::string& method) {
        FileCall event;
        event.Target = front.GetTransform().Parent()->Object();
        event.Method = method;
        event.Run();
    };
    for (const auto& [method, seconds] : {std::pair("PlayTimeline", 2), {"PlayInterlude", 9}}) {
        call("ShowIntro");
        EXPECT_FALSE(front.IsActive());
        call(method);
        EXPECT_TRUE(WaitFor([&] { return front.IsActive(); }, static_cast<float>(seconds))) << method;
        Play("frames 90\nclick Credits\nframes 90\ntap Escape\nwait 120 object Quit\n");
    }
}

TEST_F(TitleTest, AGameCanBeBegunWithAnyDevice) {
    Store("Ida Harrow");
    const auto press = [](const std::string& down, const std::string& choose) {
        return "tap " + down + "\nframes 3\ntap " + choose + "\nwait 90 object With heirs\nframes 40\ntap " +
               choose + "\nwait 90 object Confirm\nframes 20\ntap " + choose + "\n";
    };
    for (const std::string& steps :
         {std::string("click New game\nwait 90 object With heirs\nframes 40\nclick With heirs\n"
                      "wait 90 object Confirm\nframes 3\nclick Confirm\n"),
          press("Down", "Return"),
          "connect\nframes 3\ntap D-Pad Up\nframes 3\n" + press("D-Pad Down", "A Button")}) {
        SCOPED_TRACE(steps);
        OpenTitle();
        const int32_t stored = Sessions().CountSessions();
        Play(steps + "wait 900 object GaugeView\n");
        EXPECT_TRUE(IsPlaying());
        EXPECT_EQ(Sessions().CountSessions(), stored + 1);
        EXPECT_FALSE(State().IsTitleActive);
    }
}

TEST_F(TitleTest, TheChosenGamepadIsInForceAgainOrForgotten) {
    IGameSettings& settings = Services.Resolve<IGameSettings>();
    Play("connect\n");
    const Controller gamepad = Gamepads::Connected().at(0);
    Gamepads::Remove(gamepad.Id);
    settings.SetPreferredControllerId(gamepad.Identifier);
    OpenTitle();
    EXPECT_TRUE(Gamepads::IsAssigned(gamepad.Id));

    settings.SetPreferredControllerId("one that was given away");
    OpenTitle();
    EXPECT_EQ(settings.PreferredControllerId(), "");
}

TEST_F(TitleTest, TheSongEndsWithTheChoiceOfAGameAndComesBackWithTheMenu) {
    const auto isPlaying = [this] { return Services.Resolve<IMusicDirector>().Current().IsPlaying; };
    ASSERT_TRUE(WaitFor(isPlaying, 3));
    Play("click New game\nwait 90 object With heirs\nframes 40\nclick With heirs\nframes 130\n");
    EXPECT_FALSE(isPlaying());
    Play("tap Escape\nwait 60 object Quit\n");
    EXPECT_TRUE(WaitFor(isPlaying, 3));
}

TEST_F(TitleTest, EntriesFollowTheStoredSessions) {
    OpenTitle();
    EXPECT_FALSE(CanChoose("Continue"));
    EXPECT_FALSE(CanChoose("Stored voyages"));
    EXPECT_EQ(SelectedName(), "New game");
    for (int i = 0; i < 5; ++i) Store("Ida Harrow");
    OpenTitle();
    EXPECT_TRUE(CanChoose("New game"));
    EXPECT_EQ(SelectedName(), "Continue");
    Store("Ida Harrow");
    OpenTitle();
    EXPECT_FALSE(CanChoose("New game"));
}

TEST_F(TitleTest, ContinueBringsBackTheLatestCaptain) {
    Store("Ida Harrow");
    OpenTitle();
    EXPECT_FALSE(Provider().Current());
    Play("click Continue\nwait 900 object GaugeView\n");
    EXPECT_EQ(Provider().Current()->Name, "Ida Harrow");
}

TEST_F(TitleTest, ABrokenSessionLeavesTheOthersUsable) {
    const std::string broken = Store("Tom Vane");
    Store("Ida Harrow");
    Damage(broken);
    const LogCapture log;
    OpenTitle();
    Play("click Stored voyages\nframes 5\n");
    EXPECT_TRUE(Shows("Sail on"));
    EXPECT_TRUE(std::ranges::any_of(Frame().GetAllInChildren<Label>(), [](const Ref<Label>& label) {
        return label->Text().find("Voyages that can't be read: 1") != std::string::npos;
    }));
    Play("click Sail on\nwait 900 object GaugeView\n");
    EXPECT_EQ(Provider().Current()->Name, "Ida Harrow");
}

TEST_F(TitleTest, ADeletedSessionIsGoneAfterTheQuestion) {
    Store("Tom Vane");
    Store("Ida Harrow");
    OpenTitle();
    Play("click Stored voyages\nframes 5\nclick Delete\nframes 5\n");
    EXPECT_TRUE(Dialogs().IsOpen());
    EXPECT_EQ(Sessions().CountSessions(), 2);
    Play("tap Right\nframes 3\ntap Return\nframes 20\n");
    EXPECT_EQ(Sessions().CountSessions(), 1);
    EXPECT_EQ(SelectedName(), "Delete") << "not what would set sail";
    Play("tap Return\nframes 20\ntap Right\nframes 3\ntap Return\nframes 5\n");
    EXPECT_EQ(Sessions().CountSessions(), 0);
    EXPECT_EQ(SelectedName(), "Back");
    Play("tap Return\nframes 5\n");
    EXPECT_FALSE(CanChoose("Continue"));
}

}  // namespace
}  // namespace vaylorn
