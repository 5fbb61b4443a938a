#include "engine/audio/AudioSource.h"

#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioVoice.h"

namespace vaylorn {

namespace {

/// Serves where a file names a sound that is missing.
constexpr std::string_view standIn = "sounds/Silence";

/// Behind the last sound, whichever clip it was.
constexpr float atTheEnd = std::numeric_limits<float>::infinity();

/// How far to a side a sound is heard that comes from there: the other ear gets its share.
constexpr float widestPan = 0.45f;

}  // namespace

float AudioDistance::GainAt(float distance) const {
    if (distance <= Minimum) return 1;
    const float far = std::min(distance, Maximum);
    switch (Rolloff) {
        case AudioRolloff::Logarithmic:
            return Minimum > 0 ? std::min(Minimum / far, 1.0f) : 0;
        case AudioRolloff::Linear:
            return 1 - InverseLerp(Minimum, Maximum, far);
        default:
            return Clamp01(RolloffCurve.Evaluate(Maximum > 0 ? far / Maximum : 1));
    }
}

struct AudioSource::Sound {
    Ref<AudioClip> Clip;
    float Volume;
    double Position;
    bool IsOneShot;
    /// Time that passed before it began is none of its own.
    int64_t StartFrame = Time::Frame();
    bool IsPaused = false;
    std::unique_ptr<AudioVoice> Voice = nullptr;

    bool HasEnded() const { return !Clip || Position >= Clip->Length(); }
};

AudioSource::AudioSource() = default;
AudioSource::~AudioSource() = default;

void AudioSource::Play() {
    std::erase_if(_sounds, [](const auto& sound) { return !sound->IsOneShot; });
    const float start = std::exchange(_restPosition, 0);
    Start(Clip, 1, start == atTheEnd ? 0 : start, false);
}

void AudioSource::PlayOneShot(const Ref<AudioClip>& clip, float volume) { Start(clip, volume, 0, true); }

void AudioSource::Start(const Ref<AudioClip>& clip, float volume, double position, bool isOneShot) {
    if (!clip || !IsActiveAndEnabled()) return;
    if (!Group)
        Log::WarnOnce(Describe() + " sounds outside of the mixer: none of the player's volumes holds for it");
    _sounds.push_back(std::make_unique<Sound>(Sound{clip, volume, position, isOneShot}));
}

void AudioSource::Stop() {
    _sounds.clear();
    _restPosition = 0;
}

void AudioSource::Pause() {
    for (const auto& sound : _sounds) sound->IsPaused = true;
}

void AudioSource::Resume() {
    for (const auto& sound : _sounds) sound->IsPaused = false;
}

AudioSource::Sound* AudioSource::Main() const {
    for (const auto& sound : _sounds) {
        if (!sound->IsOneShot && sound->Clip == Clip && !sound->HasEnded()) return sound.get();
    }
    return nullptr;
}

bool AudioSource::IsPlaying() const {
    const Sound* const main = Main();
    return std::any_of(_sounds.begin(), _sounds.end(), [&](const auto& sound) {
        return !sound->IsPaused && !sound->HasEnded() && (sound->IsOneShot || sound.get() == main);
    });
}

float AudioSource::Position() const {
    const Sound* const main = Main();
    if (main) return static_cast<float>(main->Position);
    return Clip ? std::min(_restPosition, Clip->Length()) : 0;
}

void AudioSource::SetPosition(float seconds) {
    const float length = Clip ? Clip->Length() : 0;
    seconds = std::max(0.0f, seconds);
    seconds = Loops && length > 0 ? std::fmod(seconds, length) : std::min(seconds, length);
    if (Sound* const main = Main()) {
        main->Position = seconds;
        main->Voice = nullptr;
        if (main->HasEnded()) _restPosition = atTheEnd;
    } else {
        _restPosition = seconds;
    }
}

void AudioSource::OnEnable() {
    if (PlaysOnEnable) Play();
}

void AudioSource::LateUpdate() {
    if (_sounds.empty()) return;
    AudioVoice::Mix mix{
        .Gain = Volume, .Pitch = std::max(Pitch, 0.0f), .Pan = Pan, .IsPlaced = Distance.Blend > 0};
    if (Group) mix.Gain *= Group->Gain();
    if (const Ref<AudioListener> listener = AudioListener::Current(); listener && Distance.Blend > 0) {
        const Vec2F way = (GetTransform().WorldPosition() - listener->GetTransform().WorldPosition()).XY();
        mix.Gain *= Lerp(1, Distance.GainAt(way.Length()), Distance.Blend);
        // What is near is heard from all around.
        mix.Pan += way.X / std::max({way.Length(), Distance.Minimum, 1.0f}) * Distance.Blend * widestPan;
    }
    const bool isResting = Clock == ClockKind::Game && Time::Scale() == 0;
    const double passed = isResting ? 0 : Time::UnscaledDelta() * mix.Pitch;
    const Sound* const main = Main();
    std::erase_if(_sounds, [&](const std::unique_ptr<Sound>& sound) {
        const bool loops = Loops && !sound->IsOneShot;
        if (!sound->IsPaused && sound->StartFrame != Time::Frame()) sound->Position += passed;
        if (loops && sound->Clip) sound->Position = std::fmod(sound->Position, sound->Clip->Length());
        // The device may be a little behind: it plays its sound to the end.
        if (sound->HasEnded()) {
            if (sound.get() == main) _restPosition = atTheEnd;
            return !sound->Voice || sound->Voice->HasEnded();
        }
        if (!sound->IsOneShot && sound.get() != main) return true;
        AudioVoice::Mix own = mix;
        own.Gain *= sound->Volume;
        own.Loops = loops;
        own.IsPaused = sound->IsPaused || isResting;
        if (sound->Voice && sound->Voice->IsLost()) sound->Voice = nullptr;
        if (sound->Voice) {
            sound->Voice->Update(own);
        } else if (!AudioVoice::IsMute()) {
            sound->Voice = AudioVoice::Start(*sound->Clip, sound->Position, own);
        }
        return false;
    });
}

void RegisterAudioTypes() {
    const auto load = [](const std::filesystem::path& file) {
        std::unique_ptr<AudioClip> clip = AudioClip::FromFile(file);
        // Reading music takes longer than a frame, so it is not left until somebody plays it.
        if (!AudioVoice::IsMute()) clip->Samples();
        return clip;
    };
    for (const char* const ending : {".ogg", ".flac", ".wav"}) {
        Assets::RegisterFiles<AudioClip>(ending, load, standIn);
    }
    Assets::Register<AudioMixer>();
    RegisterComponent<AudioListener>();
    RegisterComponent<AudioSource>();
}

}  // namespace vaylorn
