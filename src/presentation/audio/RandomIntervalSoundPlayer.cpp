#include "presentation/audio/RandomIntervalSoundPlayer.h"

#include "engine/base/Random.h"
#include "presentation/audio/AudioSourceUtilities.h"

namespace vaylorn {

void RandomIntervalSoundPlayer::StartLoop() {
    if (_isRunning) return;
    if (!_source) _source = AudioSourceUtilities::TakeSource(*this);
    if (!_source) return;
    _source->PlaysOnEnable = false;
    _source->Loops = false;
    AudioSourceUtilities::EnsureDefaultMixerGroup(*_source);
    _isRunning = true;
    _timeLeft = PlayImmediately ? 0 : NextDelay();
}

void RandomIntervalSoundPlayer::StopLoop() {
    if (std::exchange(_isRunning, false)) _source->Stop();
}

void RandomIntervalSoundPlayer::Update() {
    if (!_isRunning) return;
    _timeLeft -= Time::Delta();
    if (_timeLeft > 0) return;
    _timeLeft = NextDelay();
    PlayRandomClip();
}

float RandomIntervalSoundPlayer::NextDelay() const {
    return GameRandom::Shared().Range(DelayRange.X, DelayRange.Y);
}

void RandomIntervalSoundPlayer::PlayRandomClip() {
    if (Clips.empty() || !_source) return;
    const Ref<AudioClip>& clip = GameRandom::Shared().PickOne(Clips);
    if (PlayOneShot) return _source->PlayOneShot(clip);
    _source->Clip = clip;
    _source->Play();
}

}  // namespace vaylorn
