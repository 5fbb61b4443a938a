#include "presentation/SoundTest.h"
#include "presentation/audio/GameSoundEvents.h"
#include "support/LogCapture.h"

namespace vaylorn {
namespace {

class ShipSoundTest : public SoundTest {
protected:
    ShipSoundTest() { World::Get().SetServices(&Services); }
    ~ShipSoundTest() override { World::Get().SetServices(nullptr); }

    /// On an object with a source of its own.
    template <class T>
    static T& Make(float volume = 1) {
        GameObject& object = World::Get().Create("Bell");
        object.Add<AudioSource>().Volume = volume;
        return object.Add<T>();
    }
    static SoundPlayer& MakePlayer(float seconds = 10) {
        SoundPlayer& player = Make<SoundPlayer>();
        player.Clips = {MakeClip(seconds)};
        return player;
    }
    static SoundEmitter& MakeEmitter() {
        SoundEmitter& emitter = Make<SoundEmitter>();
        emitter.LoopClip = MakeClip(1);
        return emitter;
    }
    using SoundTest::SourceOf;
    static AudioSource& SourceOf(const Component& component) { return *component.Get<AudioSource>(); }
    static bool IsHeard(const Component& component) { return SourceOf(component).IsPlaying(); }
};

TEST_F(ShipSoundTest, ASoundKeepsItsDistanceInTime) {
    SoundPlayer& player = MakePlayer();
    player.MinInterval = 0.5f;
    player.PlayIfIntervalElapsed();
    Run(0.3f);
    player.PlayIfIntervalElapsed();
    EXPECT_GT(SourceOf(player).Position(), 0.2f) << "the first one goes on";
    Run(0.2f);
    player.PlayIfIntervalElapsed();
    EXPECT_EQ(SourceOf(player).Position(), 0);
}

TEST_F(ShipSoundTest, ASoundHasItsOwnVolumeAndPitch) {
    SoundPlayer& player = MakePlayer();
    SourceOf(player).Volume = 0.8f;
    player.GainDb = -30;
    player.PitchRange = {0.5f, 0.6f};
    player.PlayIfIntervalElapsed();
    EXPECT_FLOAT_EQ(SourceOf(player).Volume, 0.08f);
    EXPECT_THAT(SourceOf(player).Pitch, testing::AllOf(testing::Ge(0.5f), testing::Le(0.6f)));
    EXPECT_EQ(SourceOf(player).Group->Name, "Effects");

    player.FadeVolume(1, 0, 2);
    Run(0.5f);
    player.FadeVolume(0, 1, 1);
    Run(1.1f);
    EXPECT_FLOAT_EQ(SourceOf(player).Volume, 1);
    EXPECT_FALSE(player.IsFading());
    Run(1);
    EXPECT_FLOAT_EQ(SourceOf(player).Volume, 1) << "the first fade ended with the second";
}

TEST_F(ShipSoundTest, SoundsBelowAShipUseItsSource) {
    AudioSource& hull = World::Get().Create("Ship").Add<AudioSource>();
    hull.Distance.Maximum = 777;
    hull.Volume = 0.2f;
    SoundPlayer& player = World::Get().Create("Gun", hull.GetTransform()).Add<SoundPlayer>();
    player.Clips = {nullptr, MakeClip(1)};
    player.PlayIfIntervalElapsed();
    EXPECT_TRUE(IsHeard(player));
    EXPECT_FALSE(hull.IsPlaying());
    EXPECT_EQ(SourceOf(player).Distance.Maximum, 777);
    EXPECT_EQ(SourceOf(player).Volume, 1);

    const LogCapture log;
    SoundPlayer& lost = World::Get().Create("Lost").Add<SoundPlayer>();
    lost.Clips = player.Clips;
    lost.PlayIfIntervalElapsed();
    lost.PlayIfIntervalElapsed();
    RunFrames(2);
    EXPECT_EQ(log.Lines.size(), 1u);
}

TEST_F(ShipSoundTest, ALoopSwellsAndEbbs) {
    SoundEmitter& engine = MakeEmitter();
    engine.OnSound = MakePlayer(0.5f);
    engine.FadeInTime = 1;
    engine.FadeOutTime = 2;
    engine.GainDb = -30;
    engine.SetState(true);
    Run(0.5f);
    engine.SetState(true);
    EXPECT_NEAR(SourceOf(engine).Volume, 0.05f, 0.003f);
    Run(0.6f);
    EXPECT_FLOAT_EQ(SourceOf(engine).Volume, 0.1f);
    EXPECT_FALSE(IsHeard(*engine.OnSound)) << "it was heard once";

    engine.Object().SetActive(false);
    engine.Object().SetActive(true);
    EXPECT_TRUE(IsHeard(engine));
    Run(1.1f);
    Time::SetScale(0);
    engine.SetState(false);
    Run(1);
    EXPECT_NEAR(SourceOf(engine).Volume, 0.05f, 0.003f);
    Run(1.1f);
    EXPECT_FALSE(IsHeard(engine)) << "a page that stands open keeps nothing sounding";
    Time::SetScale(1);

    engine.FadeInTime = 0;
    engine.SetState(true);
    EXPECT_FLOAT_EQ(SourceOf(engine).Volume, 0.1f) << "nothing is left of the fade";
}

class LoopSoundTest : public ShipSoundTest {
protected:
    LoopSoundTest() {
        Loop.SourceA = World::Get().Create("A").Add<AudioSource>();
        Loop.SourceB = World::Get().Create("B").Add<AudioSource>();
        Loop.StartClips.emplace_back();
        Loop.StartClips[0].Clip = Beginning;
        Loop.StartClips[0].MinPlayTime = 0.5f;
        Loop.EndClips = {End};
        RunFrames(1);
    }

    const Ref<AudioClip> Beginning = MakeClip(10);
    const Ref<AudioClip> End = MakeClip(1);
    LoopSoundController& Loop = World::Get().Create("Loop").Add<LoopSoundController>();
};

TEST_F(LoopSoundTest, AnEarlyEndWaits) {
    Loop.PlayLoop();
    Run(0.1f);
    Loop.StopLoop();
    Run(0.3f);
    EXPECT_FALSE(SourceOf(End));
    Run(0.15f);
    ASSERT_TRUE(SourceOf(End));
    EXPECT_EQ(Loop.SourceA->Clip, Beginning);
    Run(0.1f);
    EXPECT_THAT(Loop.SourceA->Volume, testing::AllOf(testing::Gt(0), testing::Lt(1)));
    EXPECT_NEAR(Loop.SourceA->Volume + Loop.SourceB->Volume, 1, 0.01f);
    Run(0.2f);
    EXPECT_EQ(Loop.SourceA->Volume, 0);
}

TEST_F(LoopSoundTest, ALateEndNeverComes) {
    Loop.PlayLoop();
    Run(3.1f);
    Loop.StopLoop();
    Run(1);
    EXPECT_FALSE(SourceOf(End));
    EXPECT_EQ(SourceOf(Beginning)->Volume, 1);
}

TEST_F(LoopSoundTest, TheNextBeginningTakesTheOtherVoice) {
    Loop.PlayLoop();
    Run(1);
    Loop.PlayLoop();
    Run(0.3f);
    EXPECT_TRUE(Loop.IsVoicePlaying(1));
    EXPECT_EQ(Loop.SourceA->Volume, 0);
    EXPECT_EQ(Loop.SourceB->Volume, 1);
    Loop.StopImmediately();
    EXPECT_FALSE(Loop.IsVoicePlaying(0) || Loop.IsVoicePlaying(1));
}

TEST_F(LoopSoundTest, WhatBeginsInAPauseWaitsForItsEnd) {
    State.IsScreenOpen.Set(true);
    Loop.PlayLoop();
    Run(1);
    EXPECT_FALSE(Loop.IsVoicePlaying(0));
    State.IsScreenOpen.Set(false);
    EXPECT_TRUE(Loop.IsVoicePlaying(0));
}

class GameSoundEventsTest : public ShipSoundTest {
protected:
    GameSoundEvents& Ship = World::Get().Create("Ship").Add<GameSoundEvents>();
};

TEST_F(GameSoundEventsTest, TheLoopsFollowTheShip) {
    Ship.EngineEmitter = MakeEmitter();
    Ship.ManoeuvreEmitter = MakeEmitter();
    Ship.EngageSound = MakePlayer(0.5f);
    Ship.Configure(0, -0.5f, 0.1f, false);
    Run(0.1f);
    EXPECT_TRUE(IsHeard(*Ship.EngineEmitter));
    EXPECT_FALSE(IsHeard(*Ship.ManoeuvreEmitter)) << "just at rest";
    Ship.Configure(0.2f, 0, 0, true);
    Run(0.1f);
    EXPECT_FALSE(IsHeard(*Ship.EngineEmitter));
    EXPECT_TRUE(IsHeard(*Ship.ManoeuvreEmitter));
    EXPECT_TRUE(IsHeard(*Ship.EngageSound));
    Run(1);
    EXPECT_FALSE(IsHeard(*Ship.EngageSound)) << "once for each engagement";
    Ship.Configure(0, 0, 0, false);
    Run(0.1f);
    Ship.Configure(0, 0, 0, true);
    Run(0.1f);
    EXPECT_TRUE(IsHeard(*Ship.EngageSound));
}

TEST_F(GameSoundEventsTest, ImpactsKeepTheirDistance) {
    Ship.ImpactSound = MakePlayer(0.1f);
    Ship.PlayImpactSound();
    EXPECT_FALSE(IsHeard(*Ship.ImpactSound)) << "nothing hits a ship that was just made";
    for (const auto& [wait, isHeard] : {std::pair(0.5f, true), {0.3f, false}, {0.2f, true}}) {
        Run(wait);
        Ship.PlayImpactSound();
        EXPECT_EQ(IsHeard(*Ship.ImpactSound), isHeard) << wait;
    }
}

TEST_F(GameSoundEventsTest, OnlyAChangeOfTheTargetIsHeard) {
    const LogCapture log;
    Ship.LogEvents = true;
    Ship.TargetLockEmitter = MakeEmitter();
    Ship.SetTargetLocked(true);
    Ship.SetTargetLocked(true);
    EXPECT_TRUE(IsHeard(*Ship.TargetLockEmitter));
    Ship.SetTargetLocked(false);
    Run(0.1f);
    EXPECT_FALSE(IsHeard(*Ship.TargetLockEmitter));
    const auto isFromShip = [](const LogLine& line) {
        return line.Place.find("GameSoundEvents") != std::string::npos;
    };
    EXPECT_EQ(std::count_if(log.Lines.begin(), log.Lines.end(), isFromShip), 2);
}

TEST_F(GameSoundEventsTest, ADeadShipIsMuteButForItsWeapons) {
    Ship.EngineEmitter = MakeEmitter();
    Ship.DeathSound = MakePlayer();
    Ship.HurtSound = MakePlayer();
    Ship.FirstAnimationSound = MakePlayer();
    Ship.FirstMountFireSound = MakePlayer();
    Ship.Configure(0, 1, 0, false);
    Run(0.1f);
    Ship.PlayDeathSound();
    Run(0.1f);
    EXPECT_TRUE(IsHeard(*Ship.DeathSound));
    EXPECT_FALSE(IsHeard(*Ship.EngineEmitter));
    Ship.PlayHurtSound();
    Ship.Call("PlayFirstAnimationSound", {});
    Ship.PlayFirstMountFireSound();
    EXPECT_FALSE(IsHeard(*Ship.HurtSound) || IsHeard(*Ship.FirstAnimationSound));
    EXPECT_TRUE(IsHeard(*Ship.FirstMountFireSound));
}

}  // namespace
}  // namespace vaylorn
