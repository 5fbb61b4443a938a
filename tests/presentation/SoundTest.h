#pragma once

#include "engine/time/FrameLoop.h"
#include "engine/time/Timers.h"
#include "presentation/audio/MusicPlayer.h"
#include "state/IGameSettings.h"
#include "state/IGameState.h"
#include "support/SampleWorldTest.h"

namespace vaylorn {

/// The game with its sound, and clips of any length.
class SoundTest : public SampleGameTest {
protected:
    SoundTest() { Time::Reset(); }
    ~SoundTest() override {
        StopAllRoutines();
        ResetTimers();
        Time::Reset();
    }

    static Ref<AudioClip> MakeClip(float seconds) {
        static int count = 0;
        const auto samples = static_cast<size_t>(std::lround(seconds * 8000));
        return Assets::Add("hum" + std::to_string(++count),
                           std::make_unique<AudioClip>(std::vector<int16_t>(samples, 100), 1, 8000))
            .As<AudioClip>();
    }
    static void RunFrames(int count, float delta = 1.0f / 60) {
        for (int i = 0; i < count; ++i) FrameLoop::Get().RunFrame(delta);
    }
    static void Run(float seconds) { RunFrames(static_cast<int>(std::lround(seconds * 60))); }
    /// The source that plays the clip, empty when it is silent.
    static Ref<AudioSource> SourceOf(const Ref<AudioClip>& clip) {
        for (const Ref<AudioSource>& source : World::Get().FindAll<AudioSource>()) {
            if (source->Clip == clip && source->IsPlaying()) return source;
        }
        return nullptr;
    }

    IGameSettings& Settings = Services.Resolve<IGameSettings>();
    IGameState& State = Services.Resolve<IGameState>();
    MusicPlayer& Sounds = Services.Resolve<MusicPlayer>();
    AudioSourcePool& Pool = Services.Resolve<AudioSourcePool>();
};

}  // namespace vaylorn
