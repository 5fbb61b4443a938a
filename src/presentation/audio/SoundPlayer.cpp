#include "presentation/audio/SoundPlayer.h"

#include "engine/base/Random.h"
#include "presentation/audio/AudioSourceUtilities.h"

namespace vaylorn {

void SoundPlayer::Init() {
    if (std::exchange(_isReady, true)) return;
    std::erase_if(Clips, [](const Ref<AudioClip>& clip) { return !clip; });
    const bool hasOwnSource = bool(Get<AudioSource>());
    _source = AudioSourceUtilities::TakeSource(*this);
    if (!_source) return;
    if (!hasOwnSource) _source->Volume = 1;
    _source->PlaysOnEnable = false;
    _source->Loops = false;
    if (BaseVolume == 0) BaseVolume = _source->Volume;
    AudioSourceUtilities::EnsureDefaultMixerGroup(*_source);
}

void SoundPlayer::PlayIfIntervalElapsed() {
    Init();
    if (!_source || Clips.empty()) return;
    if (MinInterval > Time::Now() - _lastPlayTime) return;
    _lastPlayTime = Time::Now();
    ApplyVolume();
    GameRandom& random = GameRandom::Shared();
    _source->Pitch = random.Range(PitchRange.X, PitchRange.Y);
    const Ref<AudioClip>& clip = random.PickOne(Clips);
    if (PlayOneShot) {
        _source->PlayOneShot(clip);
    } else {
        _source->Clip = clip;
        _source->Play();
    }
}

void SoundPlayer::Stop() {
    if (_source) _source->Stop();
    _fade.Kill();
}

bool SoundPlayer::SetPaused(bool isPaused) {
    if (!_source || (isPaused && !_source->IsPlaying())) return false;
    isPaused ? _source->Pause() : _source->Resume();
    return true;
}

void SoundPlayer::FadeVolume(float from, float to, float seconds) {
    if (!_source) return;
    _fade.Kill();
    _source->Volume = seconds > 0 ? from : to;
    if (seconds > 0) _fade = AudioSourceUtilities::FadeVolume(_source, to, seconds).Play(*this);
}

void SoundPlayer::ApplyVolume() {
    if (!_source) return;
    _fade.Kill();
    _source->Volume = AudioSourceUtilities::DecibelsToLinear(GainDb) * BaseVolume;
}

}  // namespace vaylorn
