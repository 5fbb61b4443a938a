#include "presentation/audio/GameSoundEvents.h"

#include "engine/objects/World.h"

namespace vaylorn {

namespace {

/// Levels up to here are rest.
constexpr float deadBand = 0.1f;
constexpr float secondsBetweenImpacts = 0.4f;

constexpr const char* firstEvent = "first animation sound";
constexpr const char* secondEvent = "second animation sound";
constexpr const char* thirdEvent = "third animation sound";
constexpr const char* fourthEvent = "fourth animation sound";

void NoteEvent(const Component& ship, bool isWanted, const char* event) {
    if (isWanted) Log::Write({LogKind::Message, event, ship.Describe()});
}

void PlayIfThere(const Ref<SoundPlayer>& sound) {
    if (sound) sound->PlayIfIntervalElapsed();
}

/// The last sound of a ship lasts longer than what is left of her.
Routine Outlast(Ref<SoundPlayer> sound) {
    sound->GetTransform().SetParent(nullptr);
    while (sound->IsPlaying()) co_yield NextFrame();
    World::Get().Destroy(sound->Object());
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
void GameSoundEvents::PlayThrusterRefusalSound() { PlayOwn("can't use its thrusters", ThrusterRefusalSound); }
void GameSoundEvents::PlayHeatVentedSound() { PlayOwn("vents its heat", HeatVentedSound); }
void GameSoundEvents::PlayCoolingSound() { PlayOwn("begins to cool", CoolingSound); }

void GameSoundEvents::StartHorn() {
    NoteEvent(*this, LogEvents, "sounds its horn");
    if (HornLoop) HornLoop->PlayLoop();
}

void GameSoundEvents::StopHorn() {
    NoteEvent(*this, LogEvents, "lets its horn go");
    if (HornLoop) HornLoop->StopLoop();
}

void GameSoundEvents::StopHornImmediately() {
    NoteEvent(*this, LogEvents, "has its horn cut off");
    if (HornLoop) HornLoop->StopImmediately();
}

void GameSoundEvents::SetTargetLocked(bool isLocked) {
    if (isLocked == _isTargetLocked) return;
    _isTargetLocked = isLocked;
    isLocked ? Play("has a target", TargetAcquiredSound) : Play("has lost its target", TargetLostSound);
    Switch(TargetLockEmitter, isLocked);
}

void GameSoundEvents::PlayDeathSound() {
    _isMuted = true;
    Play("dies", DeathSound);
    if (DeathSound && &DeathSound->Object() != &Object()) DeathSound->StartRoutine(Outlast(DeathSound));
    for (const Ref<SoundEmitter>& emitter : {EngineEmitter, ManoeuvreEmitter, TargetLockEmitter})
        Switch(emitter, false);
}

void GameSoundEvents::PlayImpactSound() {
    NoteEvent(*this, LogEvents, "an impact nearby");
    if (!ImpactSound || _timeSinceImpactSound < secondsBetweenImpacts) return;
    _timeSinceImpactSound = 0;
    ImpactSound->PlayIfIntervalElapsed();
}

void GameSoundEvents::PlayFirstMountFireSound() { Play("fires its first mount", FirstMountFireSound); }
void GameSoundEvents::PlaySecondMountFireSound() { Play("fires its second mount", SecondMountFireSound); }
void GameSoundEvents::PlayHurtSound() { PlayOwn("is hurt", HurtSound); }
void GameSoundEvents::PlayWindUpSound() { Play("winds up for a charge", WindUpSound); }
void GameSoundEvents::PlayChargeHitSound() { Play("hits in its charge", ChargeHitSound); }
void GameSoundEvents::PlayChargeMissSound() { Play("misses in its charge", ChargeMissSound); }
void GameSoundEvents::SetCharging(bool isOn) { Switch(ChargeEmitter, isOn); }

void GameSoundEvents::PlayFirstAnimationSound() { PlayOwn(firstEvent, FirstAnimationSound); }
void GameSoundEvents::PlaySecondAnimationSound() { PlayOwn(secondEvent, SecondAnimationSound); }
void GameSoundEvents::PlayThirdAnimationSound() { PlayOwn(thirdEvent, ThirdAnimationSound); }
void GameSoundEvents::PlayFourthAnimationSound() { PlayOwn(fourthEvent, FourthAnimationSound); }

void SoundTriggerSmall::Play(const char* event, const Ref<SoundPlayer>& sound) const {
    NoteEvent(*this, LogEvents, event);
    PlayIfThere(sound);
}

void SoundTriggerSmall::PlayFirstAnimationSound() { Play(firstEvent, FirstAnimationSound); }
void SoundTriggerSmall::PlaySecondAnimationSound() { Play(secondEvent, SecondAnimationSound); }
void SoundTriggerSmall::PlayThirdAnimationSound() { Play(thirdEvent, ThirdAnimationSound); }
void SoundTriggerSmall::PlayFourthAnimationSound() { Play(fourthEvent, FourthAnimationSound); }

}  // namespace vaylorn
