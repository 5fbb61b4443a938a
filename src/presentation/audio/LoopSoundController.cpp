#include "presentation/audio/LoopSoundController.h"

#include "engine/base/Random.h"
#include "engine/reactive/RxHelpers.h"
#include "presentation/audio/AudioSourceUtilities.h"

namespace vaylorn {

void LoopSoundController::Start() {
    if (!SourceA || !SourceB) {
        Log::Write({LogKind::Error, "a loop with a beginning and an end needs two sources", Describe()});
        return;
    }
    _voices[0].Source = SourceA;
    _voices[1].Source = SourceB;
    for (const Voice& voice : _voices) AudioSourceUtilities::EnsureDefaultMixerGroup(*voice.Source);
    _screens = RxHelpers::WhereSelect(
        _state->IsScreenOpen, [this] { ResumeVoices(); }, false);
}

size_t LoopSoundController::ChooseVoice() const {
    const auto& [first, second] = _voices;
    if (first.Source && !first.Source->IsPlaying()) return 0;
    if (second.Source && !second.Source->IsPlaying()) return 1;
    const bool isFirstFading = first.Target == 0, isSecondFading = second.Target == 0;
    if (isFirstFading != isSecondFading) return isFirstFading ? 0 : 1;
    return second.FadeStart < first.FadeStart ? 1 : 0;
}

void LoopSoundController::PlayLoop() {
    if (StartClips.empty()) return;
    const size_t chosen = ChooseVoice();
    Voice& other = _voices[1 - chosen];
    other.IsEndPending = false;
    if (other.Target > 0) FadeOut(other);
    StartVoice(_voices[chosen], true);
}

void LoopSoundController::FadeOut(Voice& voice) {
    voice.Target = 0;
    voice.FadeStart = Time::Now();
}

void LoopSoundController::StartVoice(Voice& voice, bool isStart) {
    voice.IsStart = isStart;
    voice.IsEndPending = false;
    voice.Target = 1;
    voice.FadeStart = Time::Now();
    if (!voice.Source) return;
    GameRandom& random = GameRandom::Shared();
    if (isStart) {
        voice.StartClip = static_cast<size_t>(random.Next(static_cast<int32_t>(StartClips.size())));
        voice.StartClipTime = Time::Now();
    }
    AudioSource& source = *voice.Source;
    source.Stop();
    source.Clip = isStart ? StartClips[voice.StartClip].Clip : random.PickOne(EndClips);
    source.Pitch = random.Range(PitchRange.X, PitchRange.Y);
    source.Volume = isStart ? 1 : 0;
    source.Play();
    voice.IsPausedAtStart = _state->IsPaused;
    if (voice.IsPausedAtStart) source.Pause();
}

LoopSoundController::Voice* LoopSoundController::LatestStart() {
    auto& [first, second] = _voices;
    if (!second.IsStart) return first.IsStart ? &first : nullptr;
    return first.IsStart && first.StartClipTime >= second.StartClipTime ? &first : &second;
}

void LoopSoundController::StopLoop() {
    Voice* const voice = LatestStart();
    if (!voice || !voice->Source) return;
    AudioSource& source = *voice->Source;
    // Below a screen it may only be paused.
    if (!source.IsPlaying() && !_state->IsScreenOpen) return;
    if (voice->Target == 0 && source.Volume == 0) return;
    const double played = Time::Now() - voice->FadeStart;
    const StartClipEntry& clip = StartClips[voice->StartClip];
    if (played < clip.MinPlayTime) {
        voice->IsEndPending = true;
        return;
    }
    if (played > clip.MaxPlayTime) return;
    FadeOut(*voice);
    if (EndClips.empty()) return;
    Voice& other = voice == &_voices[0] ? _voices[1] : _voices[0];
    StartVoice(other, false);
    if (other.Source) other.Source->Pitch = source.Pitch;
}

void LoopSoundController::StopImmediately() {
    for (const Voice& voice : _voices) {
        if (voice.Source) voice.Source->Stop();
    }
}

bool LoopSoundController::IsVoicePlaying(int32_t index) const {
    const Ref<AudioSource>& source = _voices.at(static_cast<size_t>(index)).Source;
    return source && source->IsPlaying();
}

void LoopSoundController::Update() {
    for (Voice& voice : _voices) {
        if (voice.Source) UpdateVoice(voice);
    }
}

void LoopSoundController::UpdateVoice(Voice& voice) {
    const double passed = Time::Now() - voice.FadeStart;
    // Beginnings are loud at once, ends fade in.
    const float from = voice.IsStart && voice.Target == 1 ? 1 : 1 - voice.Target;
    voice.Source->Volume = Lerp(from, voice.Target, FadeTime > 0 ? static_cast<float>(passed / FadeTime) : 1);
    if (!voice.IsStart || !voice.IsEndPending || !voice.Source->IsPlaying()) return;
    if (passed < StartClips[voice.StartClip].MinPlayTime) return;
    voice.IsEndPending = false;
    StopLoop();
}

void LoopSoundController::ResumeVoices() {
    for (Voice& voice : _voices) {
        if (std::exchange(voice.IsPausedAtStart, false) && voice.Source) voice.Source->Resume();
    }
}

}  // namespace vaylorn
