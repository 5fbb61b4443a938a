#include "presentation/SoundTest.h"
#include "presentation/audio/AudioEnableToggle.h"
#include "presentation/audio/ParticleSoundLink.h"
#include "presentation/audio/RandomIntervalSoundPlayer.h"
#include "presentation/audio/SoundOnEnable.h"

namespace vaylorn {
namespace {

class StagedSoundTest : public SoundTest {
protected:
    StagedSoundTest() { World::Get().SetServices(&Services); }
    ~StagedSoundTest() override { World::Get().SetServices(nullptr); }

    StagedLoopEmitter& MakeLoop(LoopTransition start = LoopTransition::Instant,
                                LoopTransition end = LoopTransition::Instant) {
        GameObject& object = World::Get().Create("Loop");
        object.Add<AudioSource>();
        StagedLoopEmitter& loop = object.Add<StagedLoopEmitter>();
        loop.LoopClip = MakeClip(1);
        loop.StartMode = start;
        loop.EndMode = end;
        return loop;
    }
    /// 0 when it is silent.
    static float VolumeOf(const StagedLoopEmitter& loop) {
        const Ref<AudioSource> source = SourceOf(loop.LoopClip);
        return source ? source->Volume : 0;
    }
};

TEST_F(StagedSoundTest, AStartClipLeadsIntoTheLoop) {
    StagedLoopEmitter& loop = MakeLoop(LoopTransition::Clip, LoopTransition::Clip);
    loop.StartClip = MakeClip(4);
    loop.EndClip = MakeClip(1);
    loop.Play();
    loop.SetPlaying(true);
    Run(1.4f);
    EXPECT_FALSE(SourceOf(loop.LoopClip));
    Run(1.35f);
    EXPECT_NEAR(VolumeOf(loop), 0.5f, 0.05f);
    Run(1.4f);
    EXPECT_EQ(VolumeOf(loop), 1);

    loop.Stop();
    Run(1.25f);
    EXPECT_NEAR(VolumeOf(loop), 0.5f, 0.05f);
    Run(1.4f);
    EXPECT_FALSE(SourceOf(loop.LoopClip));
}

TEST_F(StagedSoundTest, ALoopThatEndsInItsStartClipNeverBegins) {
    StagedLoopEmitter& loop = MakeLoop(LoopTransition::Clip);
    loop.StartClip = MakeClip(4);
    loop.Play();
    Run(1);
    loop.Stop();
    Run(4);
    EXPECT_FALSE(SourceOf(loop.LoopClip));
}

TEST_F(StagedSoundTest, ALoopThatFadedOutCanBeginAtOnce) {
    StagedLoopEmitter& loop = MakeLoop(LoopTransition::Instant, LoopTransition::Fade);
    loop.FadeOutTime = 1;
    loop.Play();
    Run(0.5f);
    loop.Stop();
    Run(0.5f);
    EXPECT_NEAR(VolumeOf(loop), 0.5f, 0.05f);
    Run(0.6f);
    EXPECT_EQ(VolumeOf(loop), 0);
    loop.Play();
    EXPECT_EQ(VolumeOf(loop), 1);
}

TEST_F(StagedSoundTest, AnObjectThatAppearsBringsTheOtherLoop) {
    StagedLoopEmitter& calm = MakeLoop();
    StagedLoopEmitter& storm = MakeLoop();
    calm.PlayOnAwake = true;
    GameObject& object = World::Get().Create("Storm");
    object.SetActive(false);
    SoundOnEnable& change = object.Add<SoundOnEnable>();
    change.OffLoop = calm;
    change.OnLoop = storm;
    RunFrames(1);
    EXPECT_TRUE(SourceOf(calm.LoopClip));
    object.SetActive(true);
    EXPECT_FALSE(SourceOf(calm.LoopClip));
    EXPECT_TRUE(SourceOf(storm.LoopClip));
    object.SetActive(false);
    EXPECT_TRUE(SourceOf(calm.LoopClip));
    EXPECT_FALSE(SourceOf(storm.LoopClip));
}

TEST_F(StagedSoundTest, SoundsComeNowAndThen) {
    GameObject& object = World::Get().Create("Gulls");
    const AudioSource& source = object.Add<AudioSource>();
    RandomIntervalSoundPlayer& gulls = object.Add<RandomIntervalSoundPlayer>();
    gulls.Clips = {MakeClip(0.5f)};
    gulls.DelayRange = {2, 3};
    RunFrames(1);
    EXPECT_TRUE(source.IsPlaying());
    Run(1.9f);
    EXPECT_FALSE(source.IsPlaying());
    int heard = 0;
    for (int i = 0; i < 30 * 60; ++i) {
        const bool wasPlaying = source.IsPlaying();
        RunFrames(1);
        heard += !wasPlaying && source.IsPlaying();
    }
    EXPECT_THAT(heard, testing::AllOf(testing::Ge(10), testing::Le(15)));
    gulls.StopLoop();
    Run(4);
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(StagedSoundTest, NewParticlesAreHeard) {
    GameObject& object = World::Get().Create("Geyser");
    object.Add<AudioSource>();
    ParticleSoundLink& link = object.Add<ParticleSoundLink>();
    link.Sound = object.Add<SoundPlayer>();
    link.Sound->Clips = {MakeClip(0.1f)};
    ParticleSystem& geyser = object.Add<ParticleSystem>();
    link.Particles = geyser;
    geyser.Rate = 0;
    geyser.Burst = 5;
    geyser.Stop();
    RunFrames(2);
    EXPECT_FALSE(link.Sound->IsPlaying());
    geyser.Play();
    RunFrames(2);
    EXPECT_TRUE(link.Sound->IsPlaying());
    Run(0.5f);
    EXPECT_FALSE(link.Sound->IsPlaying());
}

TEST_F(StagedSoundTest, APlaceAsksForItsMusicWhenTheVesselComes) {
    AudioEnableToggle& place = World::Get().Create("Grotto").Add<AudioEnableToggle>();
    place.Target = MakeClip(5);
    GameObject& visitor = World::Get().Create("Visitor");
    CircleCollider& hull = visitor.Add<CircleCollider>();
    place.OnTriggerEnter(hull);
    EXPECT_FALSE(SourceOf(place.Target));
    visitor.Tag = tags::Player;
    place.OnTriggerEnter(hull);
    EXPECT_TRUE(SourceOf(place.Target));
}

}  // namespace
}  // namespace vaylorn
