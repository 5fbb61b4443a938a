#include "presentation/audio/GameSoundEvents.h"

namespace vaylorn {

namespace {

/// Levels up to here are rest.
constexpr float deadBand = 0.1f;
constexpr float secondsBetweenImpacts = 0.4f;

constexpr const char* eventA = "event sound A";
constexpr const char* eventB = "event sound B";
constexpr const char* eventC = "event sound C";
constexpr const char* eventD = "event sound D";

void NoteEvent(const Component& ship, bool isWanted, const char* event) {
    if (isWanted) Log::Write({LogKind::Message, event, ship.Describe()});
}

void PlayIfThere(const Ref<SoundPlayer>& sound) {
    if (sound) sound->PlayIfIntervalElapsed();
}

void Switch(const Ref<SoundEmitter>& emitter, bool isOn) {
    if (emitter) emitter->SetState(isOn);
}

}  // namespace

void GameSoundEvents::Play(const char* event, const Ref<SoundPlayer>& sound) const {
    NoteEvent(*this, LogEvents, event);
    PlayIfThere(sound);
}

void GameSoundEvents::PlayOwn(const char* event, const Ref<SoundPlayer>& sound) const {
    NoteEvent(*this, LogEvents, event);
    if (!_isMuted) PlayIfThere(sound);
}

void GameSoundEvents::Configure(float steering, float thrust, float lateral, bool isLateralEngaged) {
    _steeringLevel = steering;
    _thrustLevel = thrust;
    _lateralLevel = lateral;
    _isLateralEngaged = isLateralEngaged;
}

void GameSoundEvents::Update() {
    if (_isMuted) return;
    Switch(EngineEmitter, std::abs(_thrustLevel) > deadBand);
    if (_isLateralEngaged && !_isEngagePlayed) PlayEngageSound();
    _isEngagePlayed = _isLateralEngaged;
    Switch(ManoeuvreEmitter, std::abs(_lateralLevel) > deadBand || std::abs(_steeringLevel) > deadBand);
    _timeSinceImpactSound += Time::Delta();
}

void GameSoundEvents::PlayEngageSound() { PlayOwn("engages the lateral drive", EngageSound); }
void GameSoundEvents::PlayPlayerSoundA() { PlayOwn("player sound A", PlayerSoundA); }
void GameSoundEvents::PlayPlayerSoundC() { PlayOwn("player sound C", PlayerSoundC); }
void GameSoundEvents::PlayPlayerSoundD() { PlayOwn("player sound D", PlayerSoundD); }

void GameSoundEvents::StartPlayerLoop() {
    NoteEvent(*this, LogEvents, "the loop begins");
    if (PlayerLoop) PlayerLoop->PlayLoop();
}

void GameSoundEvents::StopPlayerLoop() {
    NoteEvent(*this, LogEvents, "the loop ends");
    if (PlayerLoop) PlayerLoop->StopLoop();
}

void GameSoundEvents::StopPlayerLoopImmediately() {
    NoteEvent(*this, LogEvents, "the loop is cut off");
    if (PlayerLoop) PlayerLoop->StopImmediately();
}

void GameSoundEvents::PlayAgentLayered(bool isLocked) {
    if (isLocked == _isTargetLocked) return;
    _isTargetLocked = isLocked;
    isLocked ? Play("has a target", TargetAcquiredSound) : Play("has lost its target", TargetLostSound);
    Switch(TargetLockEmitter, isLocked);
}

void GameSoundEvents::PlayAgentSoundA() {
    _isMuted = true;
    Play("dies", DeathSound);
    for (const Ref<SoundEmitter>& emitter : {EngineEmitter, ManoeuvreEmitter, TargetLockEmitter})
        Switch(emitter, false);
}

void GameSoundEvents::PlayAgentSoundB() {
    NoteEvent(*this, LogEvents, "an impact nearby");
    if (!ImpactSound || _timeSinceImpactSound < secondsBetweenImpacts) return;
    _timeSinceImpactSound = 0;
    ImpactSound->PlayIfIntervalElapsed();
}

void GameSoundEvents::PlayAgentSoundC() { Play("fires its first mount", FirstMountFireSound); }
void GameSoundEvents::PlayAgentSoundD() { Play("fires its second mount", SecondMountFireSound); }
void GameSoundEvents::PlayAgentSoundE() { PlayOwn("is hurt", HurtSound); }
void GameSoundEvents::PlayVisualFeedbackSound() { Play("shows how it feels", VisualFeedbackSound); }
void GameSoundEvents::PlayAgentFeedbackSoundA() { Play("feedback sound A", FeedbackSoundA); }
void GameSoundEvents::PlayAgentFeedbackSoundB() { Play("feedback sound B", FeedbackSoundB); }
void GameSoundEvents::PlayOnEmitter(bool isOn) { Switch(ChargeEmitter, isOn); }

void GameSoundEvents::PlayEventSoundA() { PlayOwn(eventA, EventSoundA); }
void GameSoundEvents::PlayEventSoundB() { PlayOwn(eventB, EventSoundB); }
void GameSoundEvents::PlayEventSoundC() { PlayOwn(eventC, EventSoundC); }
void GameSoundEvents::PlayEventSoundD() { PlayOwn(eventD, EventSoundD); }

void SoundTriggerSmall::Play(const char* event, const Ref<SoundPlayer>& sound) const {
    NoteEvent(*this, LogEvents, event);
    PlayIfThere(sound);
}

void SoundTriggerSmall::PlayEventSoundA() { Play(eventA, EventSoundA); }
void SoundTriggerSmall::PlayEventSoundB() { Play(eventB, EventSoundB); }
void SoundTriggerSmall::PlayEventSoundC() { Play(eventC, EventSoundC); }
void SoundTriggerSmall::PlayEventSoundD() { Play(eventD, EventSoundD); }

}  // namespace vaylorn
