#include "presentation/above/IMusicDirector.h"
#include "presentation/audio/LevelMusicLibrary.h"
#include "regions/RegionsTest.h"
#include "rules/KnownQualities.h"

namespace vaylorn {
namespace {

/// A voyage that the player interrupts, for the options or for the title.
class InterruptionTest : public RegionsTest {
protected:
    InterruptionTest() {
        EnterWorld();
        Play("wait 900 no flag IsScreenTransitionRunning\n");
    }

    void SaveLeaveAndContinue() {
        Characters().SaveCurrent();
        Play(
            "tap Escape\nframes 5\nclick Leave without saving\nframes 5\nclick Yes\n"
            "wait 600 object Quit\nframes 90\nclick Continue\n");
        ASSERT_TRUE(WaitForRegion());
    }
    CharacterEquipmentModel& Captain() { return *Characters().Current(); }
    IKnownQualities& Known() { return Services.Resolve<IKnownQualities>(); }
    static bool ShowsAHint() { return bool(World::Get().FindObject("HintRowView")); }
};

TEST_F(InterruptionTest, TheMusicOfDreadComesBackWithTheCaptain) {
    const auto isHeard = [this] {
        const MusicTrackState& music = Services.Resolve<IMusicDirector>().Current();
        const int32_t level = Captain().GetEffectiveLevel(Known().MusicLevel());
        return music.IsPlaying &&
               music.Track.Clip == Services.Resolve<LevelMusicLibrary>().GetTrackForLevel(level);
    };
    Captain().SetQualityValue(Known().Terror(), 60);
    ASSERT_TRUE(WaitFor(isHeard, 3));
    SaveLeaveAndContinue();
    Captain().ChangeQuality(Known().Terror(), 1);
    EXPECT_TRUE(WaitFor(isHeard, 3));
}

TEST_F(InterruptionTest, NeitherTheBadgeNorTheCountOfUnusableThingsIsTakenOnTrust) {
    Captain().SetQualityValue(Known().QuickMenuBadge(), 1);
    Captain().SetQualityValue(Known().UnusableItems(), 2);
    SaveLeaveAndContinue();
    EXPECT_EQ(Captain().GetEffectiveLevel(Known().QuickMenuBadge()), 0);
    EXPECT_EQ(Captain().GetEffectiveLevel(Known().UnusableItems()), 0);
}

TEST_F(InterruptionTest, NobodyPausesBehindTheBlackBeforeAWorld) {
    Characters().SaveCurrent();
    Play(
        "tap Escape\nframes 5\nclick Leave without saving\nframes 5\nclick Yes\n"
        "wait 600 object Quit\nframes 90\nclick Continue\n");
    for (int taps = 0; taps < 300 && !State().IsPauseMenuOpen; ++taps) Play("tap Escape\n");
    EXPECT_TRUE(State().IsPauseMenuOpen);
    EXPECT_TRUE(World::Get().FindObject("GaugeView")) << "there is nothing to pause yet";
}

TEST_F(InterruptionTest, TheTitleIsSeenByWhoeverLeavesDuringTheFirstScene) {
    Characters().StartNewCharacter("Ida Harrow", true, "", true);
    EnterGame(State());
    const auto isDarkening = [this] { return State().IsRegionLoading && State().IsScreenTransitionRunning; };
    ASSERT_TRUE(WaitFor([&] { return State().IsRegionLoading && !isDarkening(); }));
    ASSERT_TRUE(WaitFor(isDarkening));
    LeaveWorld(State());
    EnterScene(SceneNames::Title);
    Play("wait 600 object Quit\n");
    EXPECT_TRUE(WaitFor([this] { return !State().IsScreenTransitionRunning; })) << "it stays black";
}

TEST_F(InterruptionTest, HintsGoAndComeBackAsTheOptionsSay) {
    ASSERT_TRUE(WaitFor(ShowsAHint, 3));
    Play("tap Escape\nframes 5\nclick Options\nframes 5\nclick Play\nframes 5\nclick Hints: shown\n");
    EXPECT_FALSE(ShowsAHint());
    // Long enough for the last changes of the captain to have been looked at.
    Play("frames 90\nclick Show all hints again\nframes 5\ntap Escape\nframes 5\ntap Escape\nframes 5\n");
    ASSERT_TRUE(State().IsPauseMenuOpen);
    EXPECT_FALSE(ShowsAHint());
    Play("tap Escape\n");
    EXPECT_TRUE(ShowsAHint());
}

}  // namespace
}  // namespace vaylorn
