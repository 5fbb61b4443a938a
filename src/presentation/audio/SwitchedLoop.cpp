#include "presentation/audio/SwitchedLoop.h"

#include "presentation/audio/AudioSourceUtilities.h"

namespace vaylorn {

void SwitchedLoop::Init() {
    if (std::exchange(_isReady, true)) return;
    _source = AudioSourceUtilities::TakeSource(*this);
    if (!_source) return;
    if (BaseVolume == 0) BaseVolume = _source->Volume;
    ApplyVolume();
    if (!MixerGroup.empty()) AudioSourceUtilities::SetMixerGroupByName(*_source, MixerGroup);
    AudioSourceUtilities::EnsureDefaultMixerGroup(*_source);
    _source->PlaysOnEnable = false;
    _source->Loops = true;
    OnReady();
}

void SwitchedLoop::Start() {
    Init();
    if (PlayOnAwake) Switch(true);
}

void SwitchedLoop::OnEnable() {
    if (_isOn) PlayLoop(FadeInTime);
}

void SwitchedLoop::Switch(bool isOn) {
    Init();
    if (!_source || isOn == _isOn) return;
    _isOn = isOn;
    _course.Kill();
    isOn ? Begin() : End();
}

void SwitchedLoop::PlayLoop(float fadeSeconds) {
    _source->Clip = LoopClip;
    _source->Play();
    _source->Volume = fadeSeconds > 0 ? 0 : _fullVolume;
    if (fadeSeconds > 0)
        _course =
            AudioSourceUtilities::FadeVolume(_source, _fullVolume, fadeSeconds).Play(*this, ClockKind::Real);
}

void SwitchedLoop::FadeOut(float seconds) {
    _course = AudioSourceUtilities::FadeVolume(_source, 0, seconds)
                  .Append(Tween::Do([source = _source] { source->Stop(); }))
                  .Play(*this, ClockKind::Real);
}

void SwitchedLoop::ApplyVolume() {
    if (!_source) return;
    _source->Volume = AudioSourceUtilities::DecibelsToLinear(GainDb) * BaseVolume;
    _fullVolume = _source->Volume;
}

void SwitchedLoop::SetPitch(float pitch) {
    if (_source) _source->Pitch = pitch;
}

void SwitchedLoop::StopNow() {
    _course.Kill();
    if (_source) _source->Stop();
    _isOn = false;
}

}  // namespace vaylorn
