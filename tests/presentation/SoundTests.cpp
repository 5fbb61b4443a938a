#include "chart/IGameConfiguration.h"
#include "presentation/SoundTest.h"
#include "support/LogCapture.h"
#include "world/captain/MusicDirector.h"

namespace vaylorn {
namespace {

using testing::HasSubstr;

TEST_F(SoundTest, ThirtyDecibelsAreAFactorOfTen) {
    for (const auto& [linear, decibels] : {std::pair(0.0f, -144.0f), {1.0f, 0.0f}, {0.1f, -30.0f}}) {
        EXPECT_FLOAT_EQ(AudioSourceUtilities::LinearToDecibels(linear), decibels);
        EXPECT_NEAR(AudioSourceUtilities::DecibelsToLinear(decibels), linear, 2e-5);
    }
    EXPECT_NEAR(AudioSourceUtilities::DecibelsToLinear(-96), 6.3e-4, 1e-5);
}

TEST_F(SoundTest, OnlySourcesWithoutAGroupOfTheirOwnJoinTheEffects) {
    AudioSource& source = World::Get().Create("Gong").Add<AudioSource>();
    const Ref<AudioGroup> effects = Sounds.Mixer().FindGroup(MusicPlayer::EffectsGroup);
    const LogCapture log;
    EXPECT_TRUE(AudioSourceUtilities::EnsureDefaultMixerGroup(source));
    EXPECT_EQ(source.Group, effects);
    source.Group = Sounds.Mixer().Master();
    EXPECT_TRUE(AudioSourceUtilities::EnsureDefaultMixerGroup(source));
    EXPECT_EQ(source.Group, effects);
    AudioSource& copy = World::Get().Create("Another bell").Add<AudioSource>();
    AudioSourceUtilities::CopyAudioSource(source, copy);
    EXPECT_EQ(copy.Clock, ClockKind::Game) << "it rests with the world, as the first one does";
    EXPECT_TRUE(AudioSourceUtilities::SetMixerGroupByName(source, "Music"));
    EXPECT_FALSE(AudioSourceUtilities::EnsureDefaultMixerGroup(source));
    EXPECT_FALSE(AudioSourceUtilities::SetMixerGroupByName(source, "Choir"));
    EXPECT_EQ(source.Group->Name, "Music");
    EXPECT_THAT(log.Text(), testing::AllOf(HasSubstr("the mixer group \"Effects\""), HasSubstr("\"Choir\"")));
}

TEST_F(SoundTest, ACuePlaysOneOfItsClipsAndGivesItsSourceBack) {
    const size_t free = Pool.FreeCount();
    EXPECT_GT(free, 0u) << "some are made ahead";
    SoundCue cue;
    EXPECT_FALSE(Sounds.PlayCue(cue));
    cue.Clips = {MakeClip(1.5f)};
    cue.GainDb = -30;
    const Ref<AudioSource> source = Sounds.PlayCue(cue);
    EXPECT_TRUE(source->IsPlaying());
    EXPECT_FLOAT_EQ(source->Volume, 0.1f);
    EXPECT_EQ(source->Group->Name, "Effects");
    RunFrames(149);
    EXPECT_EQ(Pool.FreeCount(), free - 1);
    RunFrames(2);
    EXPECT_EQ(Pool.FreeCount(), free);

    // At 1000 frames a second the clip still plays when the frames have passed.
    EXPECT_EQ(Sounds.PlayClip(cue.Clips[0], false, ""), source);
    EXPECT_EQ(source->Volume, 1) << "nothing is left of the cue before";
    RunFrames(1400, 0.001f);
    EXPECT_TRUE(source->IsPlaying());
    RunFrames(200, 0.001f);
    EXPECT_EQ(Pool.FreeCount(), free);

    cue.KeepSource = true;
    Sounds.PlayCue(cue);
    Run(4);
    EXPECT_EQ(Pool.FreeCount(), free - 1);
}

TEST_F(SoundTest, ThrottledSoundsKeepTheirDistanceAlsoWhileTheGameIsPaused) {
    const Ref<AudioClip> clip = MakeClip(0.1f);
    State.Pause();
    EXPECT_TRUE(Sounds.PlayThrottledClip(clip, false));
    Run(0.2f);
    EXPECT_FALSE(Sounds.PlayThrottledClip(clip, false));
    Run(0.3f);
    EXPECT_TRUE(Sounds.PlayThrottledClip(clip, false));
    State.IsScreenTransitionRunning = true;
    Run(2);
    EXPECT_FALSE(Sounds.PlayThrottledClip(clip, false));
    State.IsScreenTransitionRunning = false;
    Run(0.5f);
    EXPECT_TRUE(Sounds.PlayThrottledClip(clip, false));
    Sounds.Start();
    EXPECT_TRUE(Sounds.PlayThrottledClip(clip, false)) << "a new world has no lock";
    State.Resume();
}

TEST_F(SoundTest, AmbienceSwellsAndEbbs) {
    const float full = AudioSourceUtilities::DecibelsToLinear(Sounds.CueTable().General.EerieAmbienceGain);
    Sounds.SetEerieAmbience(true);
    const Ref<AudioSource> source = SourceOf(Sounds.CueTable().General.EerieAmbience);
    ASSERT_TRUE(source);
    Run(2);
    EXPECT_NEAR(source->Volume, 0.4f * full, 0.02f);
    Sounds.SetEerieAmbience(false);
    Run(1);
    Sounds.SetEerieAmbience(true);
    Run(1);
    EXPECT_NEAR(source->Volume, 0.4f * full, 0.02f) << "one ramp, which turned round";
    Run(10);
    EXPECT_FLOAT_EQ(source->Volume, full);
    Sounds.SetEerieAmbience(false);
    Run(5.2f);
    EXPECT_FALSE(source->IsPlaying());
}

TEST_F(SoundTest, TheMusicOfTheNextPlaceBeginsAboveTheLast) {
    const Ref<AudioClip> first = MakeClip(3), second = MakeClip(3);
    Sounds.PlayMusicClip(first, 0.8f);
    Run(5);
    Sounds.PlayMusicClip(first, 0.1f);
    EXPECT_FLOAT_EQ(SourceOf(first)->Volume, 0.8f);
    Sounds.PlayMusicClip(second, 1);
    Run(0.5f);
    EXPECT_NEAR(SourceOf(first)->Volume, 0.4f, 0.03f);
    EXPECT_EQ(SourceOf(second)->Volume, 1);
    Run(0.6f);
    EXPECT_FALSE(SourceOf(first));

    Sounds.FadeOutMusic(1);
    Run(0.5f);
    EXPECT_NEAR(SourceOf(second)->Volume, 0.5f, 0.03f);
    Run(0.6f);
    EXPECT_FALSE(SourceOf(second));
    Sounds.PlayMusicClip(second, 1);
    EXPECT_TRUE(SourceOf(second)) << "whoever comes back hears it again";
}

TEST_F(SoundTest, TheMixerFollowsTheSettingsAndTheScreens) {
    AudioMixer& mixer = Sounds.Mixer();
    EXPECT_EQ(mixer.GetLevel("Music"), AudioSourceUtilities::LinearToDecibels(Settings.MusicVolumeLevel()));
    Sounds.SaveEffectsVolume(0.1f);
    EXPECT_FLOAT_EQ(mixer.GetLevel("Effects"), -30);
    EXPECT_FLOAT_EQ(Sounds.GetEffectsVolume(), 0.1f);
    EXPECT_FLOAT_EQ(Settings.EffectsVolumeLevel(), 0.1f);

    Run(1);
    const auto gain = [&] { return mixer.FindGroup("Music")->Gain(); };
    const float full = gain();
    State.IsScreenOpen.Set(true);
    Run(0.3f);
    EXPECT_LT(gain(), full * 0.9f);
    Sounds.TransitionToSnapshot(3);
    State.IsScreenOpen.Set(false);
    Run(0.3f);
    EXPECT_FLOAT_EQ(gain(), full);
}

class MusicDirectorTest : public SoundTest {
protected:
    MusicDirectorTest() { Services.Resolve<ICharacterProvider>().StartNewCharacter("Ida", true, "", false); }

    void Set(const Shared<Quality>& quality, int32_t level) {
        Services.Resolve<ICharacterProvider>().Current()->SetQualityValue(quality, level);
    }

    IKnownQualities& Known = Services.Resolve<IKnownQualities>();
    IMusicDirector& Music = Services.Resolve<IMusicDirector>();
    LevelMusicLibrary& Tracks = Services.Resolve<LevelMusicLibrary>();
    const int32_t High = static_cast<int32_t>(Services.Resolve<IGameConfiguration>().TerrorMusicThreshold);
};

TEST_F(MusicDirectorTest, TerrorBringsTheMusicOfItsLevelAndTakesItAway) {
    Set(Known.MusicLevel(), 4);
    Set(Known.Terror(), High - 1);
    Run(3);
    EXPECT_FALSE(Music.Current().IsPlaying);
    Set(Known.Terror(), High);
    Run(1.9f);
    EXPECT_FALSE(Music.Current().IsPlaying);
    Run(0.2f);
    EXPECT_TRUE(SourceOf(Tracks.Level4)->Loops);

    Set(Known.Terror(), High - 1);
    RunFrames(55);
    EXPECT_EQ(SourceOf(Tracks.Level4)->Volume, 1);
    Run(1.6f);
    EXPECT_NEAR(SourceOf(Tracks.Level4)->Volume, 0.5f, 0.05f);
    Run(1.6f);
    EXPECT_FALSE(SourceOf(Tracks.Level4));
    EXPECT_FALSE(Music.Current().IsPlaying);
}

TEST_F(MusicDirectorTest, AnotherLevelEndsTheMusicWithASignal) {
    Set(Known.Terror(), High);
    Run(2.1f);
    EXPECT_EQ(Music.Current().Track.Clip, Tracks.Level1) << "level 0 sounds like 1";
    Set(Known.MusicLevel(), 5);
    EXPECT_TRUE(SourceOf(Sounds.CueTable().Terror.LevelChange));
    Run(3.1f);
    EXPECT_FALSE(Music.Current().IsPlaying);
    Set(Known.Terror(), High + 1);
    Run(2.1f);
    EXPECT_TRUE(SourceOf(Tracks.Level5));
}

TEST_F(MusicDirectorTest, OneMusicPlaysAtATime) {
    const Ref<AudioClip> waters = MakeClip(60), nextWaters = MakeClip(60), song = MakeClip(60);
    Sounds.PlayMusicClip(waters, 1);
    Music.PlayTrack(song, true);
    Run(2.2f);
    EXPECT_TRUE(SourceOf(song));
    EXPECT_FALSE(SourceOf(waters));
    Sounds.PlayMusicClip(nextWaters, 1);
    EXPECT_FALSE(SourceOf(nextWaters)) << "it waits for its turn";
    Music.FadeOutMusic(1);
    Run(3.2f);
    EXPECT_FALSE(SourceOf(song));
    ASSERT_TRUE(SourceOf(nextWaters));
    EXPECT_EQ(SourceOf(nextWaters)->Volume, 1);

    Sounds.FadeOutMusic(1);
    State.Pause();
    Run(1.1f);
    EXPECT_FALSE(SourceOf(nextWaters)) << "also while the game is paused";
    State.Resume();
}

TEST_F(MusicDirectorTest, TheTempoFollowsDreadAndRestsInPort) {
    const auto tempo = [&] {
        return Services.Resolve<ICharacterProvider>().Current()->GetEffectiveLevel(Known.MusicLevel());
    };
    for (const auto& [dread, expected] :
         {std::pair(High - 1, 0), {High, 1}, {75, 3}, {99, 5}, {70, 3}, {10, 0}}) {
        Set(Known.Terror(), dread);
        EXPECT_EQ(tempo(), expected) << dread;
    }
    Set(Known.Terror(), 99);
    Run(3.1f);
    Set(Known.Terror(), 98);
    Run(2.1f);
    EXPECT_TRUE(SourceOf(Tracks.Level5)) << "after the signal, with the next change of dread";
    State.IsVesselDocked.Set(true);
    EXPECT_EQ(tempo(), 0);
    Run(3.1f);
    EXPECT_FALSE(Music.Current().IsPlaying);
    State.IsVesselDocked.Set(false);
    EXPECT_EQ(tempo(), 5);
}

TEST_F(MusicDirectorTest, RequestsPlayIntoSilenceOnly) {
    const Ref<AudioClip> fight = MakeClip(2), other = MakeClip(2);
    Music.RequestTrack(fight, false);
    EXPECT_TRUE(SourceOf(fight));
    Music.ResetRequestCooldown();
    Music.RequestTrack(other, false);
    EXPECT_FALSE(SourceOf(other));
    Run(1.9f);
    EXPECT_TRUE(Music.Current().IsPlaying);
    Run(0.2f);
    EXPECT_FALSE(Music.Current().IsPlaying);

    Music.RequestTrack(other, false);
    EXPECT_TRUE(SourceOf(other));
    Run(3);
    Music.RequestTrack(fight, false);
    EXPECT_FALSE(SourceOf(fight)) << "too soon";
    Run(Services.Resolve<IGameConfiguration>().MusicRequestCooldown);
    Music.RequestTrack(fight, false);
    EXPECT_TRUE(SourceOf(fight));
}

TEST_F(MusicDirectorTest, ATrackIsOverWhileItsLastNotesRing) {
    const Ref<AudioClip> song = MakeClip(20);
    Music.RequestTrack(song, false);
    Run(19.7f);
    EXPECT_TRUE(Music.Current().IsPlaying);
    EXPECT_EQ(SourceOf(song)->Volume, 1);
    Run(0.2f);
    EXPECT_FALSE(Music.Current().IsPlaying);
    ASSERT_TRUE(SourceOf(song));
    EXPECT_EQ(SourceOf(song)->Volume, 1);
    Run(0.2f);
    EXPECT_FALSE(SourceOf(song));
}

TEST_F(MusicDirectorTest, TheLatestWishCountsAndTheVolumeNeverJumps) {
    const Ref<AudioClip> first = MakeClip(4), second = MakeClip(4);
    State.Pause();
    Music.PlayTrack(first, true);
    Run(2.1f);
    ASSERT_TRUE(SourceOf(first));
    Music.PlayTrack(first, true);
    Run(1);
    EXPECT_EQ(SourceOf(first)->Volume, 1);

    Music.FadeOutMusic(2);
    Run(1);
    Music.StopLevelMusic();
    Music.FadeOutMusic(10);
    EXPECT_NEAR(SourceOf(first)->Volume, 0.5f, 0.03f);
    Music.PlayTrack(second, true);
    RunFrames(1);
    EXPECT_NEAR(SourceOf(first)->Volume, 0.5f, 0.03f);
    Music.PlayTrack(first, true);
    Run(2.1f);
    EXPECT_FALSE(SourceOf(second));
    EXPECT_EQ(SourceOf(first)->Volume, 1);
    State.Resume();
}

}  // namespace
}  // namespace vaylorn
