#include "presentation/audio/MusicPlayer.h"

#include "engine/base/Random.h"
#include "engine/reactive/RxHelpers.h"
#include "engine/time/Timers.h"

namespace vaylorn {

namespace {

constexpr double cueLockSeconds = 0.4;
constexpr float snapshotSeconds = 0.2;
constexpr float ambienceRampSeconds = 5;
/// How long the music of one place is heard below that of the next.
constexpr float musicChangeSeconds = 1;
/// How long it takes to give way to other music, and to come back.
constexpr float musicAsideSeconds = 2;
/// Sources rest after this many frames for each second of their clip.
constexpr float framesForSecond = 100;
constexpr std::array snapshots = {"Game", "Screen", "Hush"};

Ref<MusicPlayer> instance;

}  // namespace

MusicPlayer::MusicPlayer(AudioSourcePool& pool, AudioMixer& mixer, SoundSettings& sounds,
                         IGameSettings& settings, IGameState& state, IRandomSource& random)
    : _pool(pool),
      _mixer(mixer),
      _sounds(sounds),
      _settings(settings),
      _state(state),
      _random(random),
      _music(TakeLoop(MusicGroup, nullptr)),
      _eerieAmbience{TakeLoop(AmbienceGroup, sounds.General.EerieAmbience),
                     AudioSourceUtilities::DecibelsToLinear(sounds.General.EerieAmbienceGain)},
      _calmAmbience{TakeLoop(AmbienceGroup, sounds.General.CalmAmbience),
                    AudioSourceUtilities::DecibelsToLinear(sounds.General.CalmAmbienceGain)} {
    if (instance) {
        Log::Error("there is a music player already; it stays in charge");
    } else {
        instance = *this;
    }
    SetVolume(EffectsGroup, settings.EffectsVolumeLevel());
    SetVolume(AmbienceGroup, settings.AmbienceVolumeLevel());
    _screens = RxHelpers::CombineTargets(
        state.IsScreenOpen, [this] { TransitionToSnapshot(1); }, [this] { TransitionToSnapshot(0); });
}

Ref<MusicPlayer> MusicPlayer::Instance() { return instance; }

Ref<AudioSource> MusicPlayer::TakeLoop(const char* group, const Ref<AudioClip>& clip) {
    const Ref<AudioSource> source = _pool.Take();
    source->Group = _mixer.FindGroup(group);
    source->Clip = clip;
    source->Loops = true;
    return source;
}

Ref<AudioSource> MusicPlayer::PlayClip(const Ref<AudioClip>& clip, bool keep, const std::string& group) {
    if (!clip) return nullptr;
    const Ref<AudioSource> source = _pool.Take();
    source->Clip = clip;
    source->Group = _mixer.FindGroup(group.empty() ? EffectsGroup : group);
    source->Play();
    if (!keep) RunRoutine(ReturnAfter(source, std::lrint(clip->Length() * framesForSecond)), this);
    return source;
}

Routine MusicPlayer::ReturnAfter(Ref<AudioSource> source, int64_t frames) {
    // At a high frame rate the frames pass before the clip does.
    for (; frames > 0 || (source && source->IsPlaying()); --frames) co_yield NextFrame();
    _pool.Return(source);
}

Ref<AudioSource> MusicPlayer::PlayRandomClip(const std::vector<Ref<AudioClip>>& clips, bool keep) {
    return clips.empty() ? nullptr : PlayClip(_random.PickOne(clips), keep, "");
}

Ref<AudioSource> MusicPlayer::PlayCue(const SoundCue& cue) {
    const Ref<AudioSource> source = PlayRandomClip(cue.Clips, cue.KeepSource);
    if (source) source->Volume = AudioSourceUtilities::DecibelsToLinear(cue.GainDb);
    return source;
}

Ref<AudioSource> MusicPlayer::PlayCueInGroup(const SoundCue& cue, const std::string& group) {
    const Ref<AudioSource> source = PlayCue(cue);
    if (source) AudioSourceUtilities::SetMixerGroupByName(*source, group);
    return source;
}

Ref<AudioSource> MusicPlayer::PlayThrottledClip(const Ref<AudioClip>& clip, bool keep) {
    if (_cueLock) return nullptr;
    // In real time: an open screen stops the game's, and its buttons sound all the same.
    _cueLock = Every(cueLockSeconds, cueLockSeconds, ClockKind::Real).Subscribe([this] {
        if (!_state.IsScreenTransitionRunning) _cueLock.Dispose();
    });
    return PlayClip(clip, keep, "");
}

void MusicPlayer::PlayMusicClip(const Ref<AudioClip>& clip, float volume) {
    if (_music->Clip == clip) return;
    if (_music->IsPlaying()) {
        _musicFade.Kill();
        _musicEnd.Kill();
        const Ref<AudioSource> last = std::exchange(_music, TakeLoop(MusicGroup, nullptr));
        AudioSourceUtilities::FadeVolume(last, 0, musicChangeSeconds)
            .Append(Tween::Do([this, last] { _pool.Return(last); }))
            .Play(*this, ClockKind::Real);
    }
    _music->Clip = clip;
    _music->Volume = _musicVolume = volume;
    if (!_isMusicAside) _music->Play();
}

// Both run on real time: the game is often paused right after they were asked for.

void MusicPlayer::FadeOutMusic(float seconds) {
    _musicFade.Kill();
    _musicEnd.Kill();
    // Without its clip the source is free to begin the same music anew.
    const auto forget = [this] {
        _music->Stop();
        _music->Clip = nullptr;
    };
    if (!_music->IsPlaying()) return forget();
    _musicEnd = AudioSourceUtilities::FadeVolume(_music, 0, seconds)
                    .Append(Tween::Do(forget))
                    .Play(*this, ClockKind::Real);
}

void MusicPlayer::SetMusicAside(bool isAside) {
    if (std::exchange(_isMusicAside, isAside) == isAside || !_music->Clip || _musicEnd.IsPlaying()) return;
    _musicFade.Kill();
    if (!isAside && !_music->IsPlaying()) {
        _music->Volume = 0;
        _music->Play();
    }
    _musicFade = AudioSourceUtilities::FadeVolume(_music, isAside ? 0 : _musicVolume, musicAsideSeconds)
                     .Append(Tween::Do([this] {
                         if (_isMusicAside) _music->Stop();
                     }))
                     .Play(*this, ClockKind::Real);
}

void MusicPlayer::SetAmbience(Ambience& loop, bool isOn) {
    loop.IsOn = isOn;
    if (isOn && !loop.Ramp.IsRunning()) loop.Ramp = RunRoutine(RunAmbience(loop), this);
}

Routine MusicPlayer::RunAmbience(Ambience& loop) {
    const Ref<AudioSource> source = loop.Source;
    source->Volume = 0;
    source->Play();
    while (loop.IsOn || source->Volume > 0) {
        co_yield NextFrame();
        // In real time: after a loss the game's stands.
        const float step = loop.Volume / ambienceRampSeconds * Time::UnscaledDelta();
        source->Volume = std::clamp(source->Volume + (loop.IsOn ? step : -step), 0.0f, loop.Volume);
    }
    source->Stop();
}

void MusicPlayer::PlayWithFadeIn(const Ref<AudioSource>& source, float seconds) {
    if (!source || source->IsPlaying()) return;
    source->Volume = 0;
    source->Play();
    AudioSourceUtilities::FadeVolume(source, 1, seconds).Play(*source);
}

void MusicPlayer::FadeOutAndStop(const Ref<AudioSource>& source, float seconds) {
    if (!source || !source->IsPlaying()) return;
    AudioSourceUtilities::FadeVolume(source, 0, seconds)
        .Append(Tween::Do([source] { source->Stop(); }))
        .Play(*source);
}

void MusicPlayer::SetVolume(const char* group, float volume) {
    _mixer.SetLevel(group, AudioSourceUtilities::LinearToDecibels(volume));
}

float MusicPlayer::GetEffectsVolume() {
    return AudioSourceUtilities::DecibelsToLinear(_mixer.GetLevel(EffectsGroup));
}

void MusicPlayer::SaveEffectsVolume(float volume) {
    SetEffectsVolume(volume);
    _settings.SetEffectsVolumeLevel(volume);
}

void MusicPlayer::SaveAmbienceVolume(float volume) {
    SetVolume(AmbienceGroup, volume);
    _settings.SetAmbienceVolumeLevel(volume);
}

void MusicPlayer::TransitionToSnapshot(int32_t kind) {
    if (kind < 0 || kind >= std::ssize(snapshots)) return;
    _mixer.TransitionTo(snapshots[static_cast<size_t>(kind)], snapshotSeconds);
}

void MusicPlayer::Start() {
    SetEerieAmbience(false);
    SetCalmAmbience(false);
    _cueLock.Dispose();
}

}  // namespace vaylorn
