#include <sndfile.h>

#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/AudioVoice.h"
#include "engine/audio/SoundRecording.h"
#include "engine/objects/Prefab.h"
#include "support/EngineTest.h"

namespace vaylorn {
namespace {

using testing::AllOf;
using testing::HasSubstr;

class AudioTest : public EngineTest {
protected:
    AudioTest() {
        RegisterObjectTypes();
        RegisterAudioTypes();
    }

    /// A quiet hum of that length.
    static Ref<AudioClip> MakeClip(float seconds, int32_t rate = 8000) {
        std::vector<int16_t> samples(static_cast<size_t>(std::lround(seconds * static_cast<float>(rate))));
        for (size_t i = 0; i < samples.size(); ++i) samples[i] = i % 40 < 20 ? 1000 : -1000;
        static int count = 0;
        return Assets::Add("clip" + std::to_string(++count), std::make_unique<AudioClip>(samples, 1, rate))
            .As<AudioClip>();
    }
    void WriteSound(const std::string& file, int format, const std::vector<float>& samples,
                    int channels) const {
        std::filesystem::create_directories((AssetFolder / file).parent_path());
        SF_INFO info{0, 16000, channels, format, 0, 0};
        SNDFILE* const out = sf_open((AssetFolder / file).c_str(), SFM_WRITE, &info);
        ASSERT_TRUE(out) << sf_strerror(nullptr);
        sf_write_float(out, samples.data(), static_cast<sf_count_t>(samples.size()));
        sf_close(out);
    }
};

TEST_F(AudioTest, ReadsSoundFilesOfAllKinds) {
    const std::vector<float> samples(32000, 0.5f);
    WriteSound("a.wav", SF_FORMAT_WAV | SF_FORMAT_FLOAT, samples, 1);
    WriteSound("b.flac", SF_FORMAT_FLAC | SF_FORMAT_PCM_16, samples, 2);
    WriteSound("c.ogg", SF_FORMAT_OGG | SF_FORMAT_VORBIS, samples, 2);
    for (const auto& [name, length] : {std::pair("a", 2.0f), {"b", 1.0f}, {"c", 1.0f}}) {
        const Ref<AudioClip> clip = Assets::Load<AudioClip>(name);
        EXPECT_EQ(clip->Length(), length);
        EXPECT_NEAR(clip->Samples()[16000], 16384, 600) << name;
    }
}

TEST_F(AudioTest, ABrokenOrMissingFileIsReplacedBySilence) {
    WriteSound("sounds/Silence.wav", SF_FORMAT_WAV | SF_FORMAT_PCM_16, {0}, 1);
    WriteSound("Whole.wav", SF_FORMAT_WAV | SF_FORMAT_PCM_16, std::vector<float>(1000, 0.1f), 1);
    std::string lying = Assets::ReadFile("Whole.wav");
    // The header claims four gigabytes.
    for (const size_t at : {size_t(4), lying.find("data") + 4}) lying.replace(at, 4, "\xF0\xFF\xFF\xFF");
    WriteAsset("Lying.wav", lying);
    EXPECT_EQ(Assets::Load<AudioClip>("Lying")->Samples().size(), 1000u);
    WriteAsset("Cut.wav", lying.substr(0, 30));
    WriteAsset("Noise.ogg", std::string(5000, 'x'));
    for (const char* name : {"Cut", "Noise", "Missing"}) {
        WriteAsset(std::string(name) + "Object.json",
                   R"({"name": "A", "AudioSource": {"Clip": ")" + std::string(name) + "\"}}");
        const LogCapture log;
        const Ref<Prefab> prefab = Assets::Load<Prefab>(std::string(name) + "Object");
        EXPECT_EQ(prefab->Root().Get<AudioSource>()->Clip->Path(), "sounds/Silence");
        EXPECT_THAT(log.Text(), AllOf(HasSubstr(name), HasSubstr("; a stand-in")));
    }
}

class AudioSourceTest : public AudioTest {
protected:
    AudioSource& source = World::Get().Create("Speaker").Add<AudioSource>();
};

TEST_F(AudioSourceTest, TellsTheTruthAboutASoundThatNobodyHears) {
    Time::SetScale(0);
    source.Clip = MakeClip(1);
    EXPECT_FALSE(source.IsPlaying());
    source.Play();
    RunFrames(4);
    EXPECT_TRUE(source.IsPlaying());
    EXPECT_FLOAT_EQ(source.Position(), 0.4f);
    source.Pitch = 2;
    RunFrames(2);
    EXPECT_FLOAT_EQ(source.Position(), 0.8f);
    source.Play();
    EXPECT_EQ(source.Position(), 0) << "it began anew";
    RunFrames(6);
    EXPECT_FALSE(source.IsPlaying());
    EXPECT_EQ(source.Position(), 1) << "whoever waits for the end finds it";
    source.Clip = MakeClip(4);
    source.Play();
    EXPECT_EQ(source.Position(), 0);
}

TEST_F(AudioSourceTest, PausesAndGoesOnWhereItWas) {
    source.Clip = MakeClip(1);
    source.Play();
    RunFrames(4);
    source.Pause();
    RunFrames(20);
    EXPECT_FALSE(source.IsPlaying());
    EXPECT_FLOAT_EQ(source.Position(), 0.4f);
    source.Resume();
    EXPECT_TRUE(source.IsPlaying());
    RunFrames(1);
    EXPECT_FLOAT_EQ(source.Position(), 0.5f);
    source.Clock = ClockKind::Game;
    Time::SetScale(0);
    RunFrames(20);
    EXPECT_FLOAT_EQ(source.Position(), 0.5f) << "it rests with the game";
    source.Stop();
    source.Resume();
    EXPECT_FALSE(source.IsPlaying());
    EXPECT_EQ(source.Position(), 0);
}

TEST_F(AudioSourceTest, LoopsAndJumps) {
    source.Clip = MakeClip(0.5f);
    source.SetPosition(0.4f);
    source.Loops = true;
    source.Play();
    RunFrames(2);
    EXPECT_NEAR(source.Position(), 0.1f, 1e-5f);
    source.SetPosition(0.3f);
    RunFrames(1);
    EXPECT_NEAR(source.Position(), 0.4f, 1e-5f);
    source.SetPosition(0.5f);
    RunFrames(1);
    EXPECT_NEAR(source.Position(), 0.1f, 1e-5f);
    source.Loops = false;
    source.SetPosition(7);
    EXPECT_FALSE(source.IsPlaying());
    EXPECT_EQ(source.Position(), 0.5f);
}

TEST_F(AudioSourceTest, OneShotsPlayBesideTheClip) {
    source.PlayOneShot(MakeClip(0.25f));
    RunFrames(2);
    source.PlayOneShot(MakeClip(0.25f));
    source.Clip = MakeClip(0.1f);
    source.Play();
    RunFrames(2);
    EXPECT_TRUE(source.IsPlaying());
    RunFrames(1);
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(AudioSourceTest, AnotherClipOrAnInactiveObjectEndsTheSound) {
    source.Clip = MakeClip(9);
    source.Play();
    RunFrames(1);
    source.Clip = MakeClip(9);
    EXPECT_FALSE(source.IsPlaying());
    source.Play();
    source.Object().SetActive(false);
    EXPECT_FALSE(source.IsPlaying());
    source.Play();
    EXPECT_FALSE(source.IsPlaying());
    source.PlaysOnEnable = true;
    source.Object().SetActive(true);
    EXPECT_TRUE(source.IsPlaying());
}

TEST_F(AudioSourceTest, GetsSofterWithDistance) {
    AudioDistance distance;
    distance.Minimum = 100;
    distance.Maximum = 500;
    const auto gains = [&](AudioRolloff rolloff) {
        distance.Rolloff = rolloff;
        std::vector<float> found;
        for (const float way : {50.0f, 200.0f, 500.0f, 900.0f}) found.push_back(distance.GainAt(way));
        return found;
    };
    using testing::ElementsAre;
    using testing::FloatEq;
    EXPECT_THAT(gains(AudioRolloff::Logarithmic), ElementsAre(1, 0.5f, 0.2f, 0.2f));
    EXPECT_THAT(gains(AudioRolloff::Linear), ElementsAre(1, 0.75f, 0, 0));
    EXPECT_THAT(gains(AudioRolloff::Custom), ElementsAre(1, FloatEq(0.6f), 0, 0));
}

/// A second of a low tone, alike in two channels, that begins and ends at its loudest.
Ref<AudioClip> MakeTone() {
    std::vector<int16_t> samples;
    for (int i = 0; i < 8000; ++i) {
        const double wave = std::cos(2 * std::numbers::pi * 100 * i / 8000);
        samples.insert(samples.end(), 2, static_cast<int16_t>(10000 * wave));
    }
    return Assets::Add("tone", std::make_unique<AudioClip>(samples, 2, 8000)).As<AudioClip>();
}

TEST_F(AudioSourceTest, IsHeardFromItsSideAndNeverBreaksOff) {
    const std::filesystem::path file = AssetFolder / "Heard.wav";
    std::filesystem::create_directories(AssetFolder);
    SoundRecording::Start(file);
    World::Get().Create("Ears").Add<AudioListener>();
    source.GetTransform().SetWorldPosition({1000, 0, 0});
    source.Distance = {};
    source.Distance.Blend = 1;
    source.Distance.Minimum = 1000;
    source.Clip = MakeTone();
    source.Loops = true;
    constexpr float frame = 1.0f / 60;
    source.Play();
    RunFrames(20, frame);
    source.Pause();
    RunFrames(10, frame);
    source.Resume();
    RunFrames(20, frame);
    source.SetPosition(0.5f);
    RunFrames(20, frame);
    source.Stop();
    RunFrames(10, frame);
    SoundRecording::End();

    SF_INFO info{};
    SNDFILE* const in = sf_open(file.c_str(), SFM_READ, &info);
    ASSERT_TRUE(in);
    std::vector<float> heard(static_cast<size_t>(info.frames) * 2);
    sf_readf_float(in, heard.data(), info.frames);
    sf_close(in);
    EXPECT_NEAR(static_cast<double>(info.frames), 80 * 800, 2);
    float left = 0, right = 0, step = 0;
    for (size_t i = 2; i < heard.size(); i += 2) {
        left = std::max(left, std::abs(heard[i]));
        right = std::max(right, std::abs(heard[i + 1]));
        step = std::max(step, std::abs(heard[i + 1] - heard[i - 1]));
    }
    EXPECT_GT(right, left * 1.5f);
    EXPECT_GT(left, right * 0.2f);
    EXPECT_LT(step, 0.02f) << "it clicks";
    EXPECT_EQ(heard.back(), 0);
}

TEST_F(AudioSourceTest, GoesOnThroughTheNextSoundDevice) {
    source.Clip = MakeClip(100);
    source.Play();
    std::vector<float> heard(1600);
    for (const char* file : {"First.wav", "Second.wav"}) {
        SoundRecording::Start(AssetFolder / file);
        RunFrames(20, 1.0f / 60);
        AudioVoice::Render(heard);
        EXPECT_GT(std::ranges::max(heard), 0.01f) << file;
        SoundRecording::End();
        // As if the device of the recording were gone.
        AudioVoice::Render(heard);
    }
}

TEST_F(AudioTest, AMixerHasGroupsWithLevelsAndSnapshots) {
    WriteAsset("Mixer.json", R"({"type": "AudioMixer",
        "Groups": [{"Name": "Master"}, {"Name": "Music", "Level": -20}, {"Name": "Music", "Level": 5}],
        "Snapshots": {"Playing": {}, "Screen": {"Music": -20, "Master": -10}}})");
    const Ref<AudioMixer> mixer = Assets::Load<AudioMixer>("Mixer");
    const Ref<AudioGroup> music = mixer->FindGroup("Music");
    EXPECT_FALSE(mixer->FindGroup("Voices"));
    EXPECT_EQ(mixer->GetLevel("Music"), -20);
    EXPECT_FLOAT_EQ(music->Gain(), 0.1f);
    mixer->SetLevel("Music", 0);
    mixer->SetLevel("Master", -20);
    EXPECT_FLOAT_EQ(music->Gain(), 0.1f);
    mixer->SetLevel("Master", 0);

    Time::SetScale(0);
    mixer->TransitionTo("Screen", 0.2f);
    RunFrames(1);
    EXPECT_NEAR(music->Gain(), std::pow(10.0f, -15 / 20.0f), 1e-5f);
    // Turning back half way starts from there.
    mixer->TransitionTo("Playing", 0.2f);
    EXPECT_NEAR(music->Gain(), std::pow(10.0f, -15 / 20.0f), 1e-5f);
    RunFrames(2);
    EXPECT_FLOAT_EQ(music->Gain(), 1);
    mixer->TransitionTo("Screen", 0);
    EXPECT_FLOAT_EQ(mixer->Master()->Gain(), std::pow(10.0f, -0.5f));

    const LogCapture log;
    for (int i = 0; i < 2; ++i) {
        mixer->SetLevel("Voices", 1);
        mixer->TransitionTo("Nowhere", 1);
    }
    EXPECT_EQ(log.Lines.size(), 2u);
}

TEST_F(AudioTest, TheDevicePlaysAVoiceToItsEnd) {
    // OpenAL's own stand-in for a device: nothing is heard, but time passes.
    setenv("ALSOFT_DRIVERS", "null", 1);
    const Ref<AudioClip> clip = MakeClip(0.3f);
    AudioVoice::Mix mix{.Gain = 0.5f, .Pan = 1};
    const auto sound = AudioVoice::Start(*clip, 0.25, mix);
    const auto loop = AudioVoice::Start(*clip, 0.25, {.Loops = true});
    const auto paused = AudioVoice::Start(*clip, 0.25, {.IsPaused = true});
    ASSERT_TRUE(sound && loop && paused);
    const auto waitFor = [](const AudioVoice& voice) {
        for (int i = 0; i < 500 && !voice.HasEnded(); ++i)
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        return voice.HasEnded();
    };
    EXPECT_TRUE(waitFor(*sound));
    EXPECT_FALSE(loop->HasEnded());
    EXPECT_FALSE(paused->HasEnded());
    paused->Update({});
    EXPECT_TRUE(waitFor(*paused));
}

}  // namespace
}  // namespace vaylorn
