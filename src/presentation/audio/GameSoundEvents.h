#pragma once

#include "presentation/audio/LoopSoundController.h"
#include "presentation/audio/SoundEmitter.h"

namespace vaylorn {

/// All that is heard of one ship, the player's or an agent's. Whoever steers it names what happens; which
/// sounds belong to that is up to the ship, and any of them may be missing.
class GameSoundEvents final : public Component {
public:
    FIELDS(Component, LogEvents, EngineEmitter, ManoeuvreEmitter, TargetLockEmitter, ChargeEmitter,
           EngageSound, ThrusterRefusalSound, HornLoop, HurtSound, DeathSound, TargetAcquiredSound,
           TargetLostSound, ImpactSound, FirstMountFireSound, SecondMountFireSound, FirstAnimationSound,
           SecondAnimationSound, ThirdAnimationSound, FourthAnimationSound, HeatVentedSound, CoolingSound,
           WindUpSound, ChargeHitSound, ChargeMissSound)
    CALLS(Component, PlayFirstAnimationSound, PlaySecondAnimationSound, PlayThirdAnimationSound,
          PlayFourthAnimationSound)

    /// Each event also leaves a line in the log.
    bool LogEvents = false;

    // Loops.
    Ref<SoundEmitter> EngineEmitter;
    Ref<SoundEmitter> ManoeuvreEmitter;
    Ref<SoundEmitter> TargetLockEmitter;
    Ref<SoundEmitter> ChargeEmitter;
    Ref<LoopSoundController> HornLoop;

    // Sounds of the player's vessel.
    Ref<SoundPlayer> EngageSound;
    Ref<SoundPlayer> ThrusterRefusalSound;
    Ref<SoundPlayer> HeatVentedSound;
    Ref<SoundPlayer> CoolingSound;

    // Sounds of agents.
    Ref<SoundPlayer> HurtSound;
    Ref<SoundPlayer> DeathSound;
    Ref<SoundPlayer> TargetAcquiredSound;
    Ref<SoundPlayer> TargetLostSound;
    Ref<SoundPlayer> ImpactSound;
    Ref<SoundPlayer> FirstMountFireSound;
    Ref<SoundPlayer> SecondMountFireSound;
    Ref<SoundPlayer> WindUpSound;
    Ref<SoundPlayer> ChargeHitSound;
    Ref<SoundPlayer> ChargeMissSound;

    // Sounds that the ship's animations set off.
    Ref<SoundPlayer> FirstAnimationSound;
    Ref<SoundPlayer> SecondAnimationSound;
    Ref<SoundPlayer> ThirdAnimationSound;
    Ref<SoundPlayer> FourthAnimationSound;

    /// How the ship moves, in every frame. `thrust` is a part of the greatest one; agents never engage their
    /// lateral drive.
    void Configure(float steering, float thrust, float lateral, bool isLateralEngaged);

    // The player's vessel.

    void PlayEngageSound();
    void PlayThrusterRefusalSound();
    void PlayHeatVentedSound();
    void PlayCoolingSound();
    void StartHorn();
    /// With its end, if it has one.
    void StopHorn();
    void StopHornImmediately();

    // Agents.

    /// Only a change is heard.
    void SetTargetLocked(bool isLocked);
    /// The ship is mute from then on, but for what comes from outside.
    void PlayDeathSound();
    /// An impact nearby.
    void PlayImpactSound();
    void PlayFirstMountFireSound();
    void PlaySecondMountFireSound();
    /// Hurt, and still alive.
    void PlayHurtSound();
    void PlayWindUpSound();
    void PlayChargeHitSound();
    void PlayChargeMissSound();
    void SetCharging(bool isOn);

    // Animations.

    void PlayFirstAnimationSound();
    void PlaySecondAnimationSound();
    void PlayThirdAnimationSound();
    void PlayFourthAnimationSound();

    void Update() override;

private:
    void Play(const char* event, const Ref<SoundPlayer>& sound) const;
    /// A sound that ends with the ship.
    void PlayOwn(const char* event, const Ref<SoundPlayer>& sound) const;

    bool _isMuted = false;
    float _timeSinceImpactSound = 0;
    float _steeringLevel = 0;
    float _thrustLevel = 0;
    float _lateralLevel = 0;
    bool _isLateralEngaged = false;
    /// The sound of the present engagement was heard.
    bool _isEngagePlayed = false;
    bool _isTargetLocked = false;
};

/// The sounds that animations set off, for things that are no ships.
class SoundTriggerSmall final : public Component {
public:
    FIELDS(Component, LogEvents, FirstAnimationSound, SecondAnimationSound, ThirdAnimationSound,
           FourthAnimationSound)
    CALLS(Component, PlayFirstAnimationSound, PlaySecondAnimationSound, PlayThirdAnimationSound,
          PlayFourthAnimationSound)

    bool LogEvents = false;
    Ref<SoundPlayer> FirstAnimationSound;
    Ref<SoundPlayer> SecondAnimationSound;
    Ref<SoundPlayer> ThirdAnimationSound;
    Ref<SoundPlayer> FourthAnimationSound;

    void PlayFirstAnimationSound();
    void PlaySecondAnimationSound();
    void PlayThirdAnimationSound();
    void PlayFourthAnimationSound();

private:
    void Play(const char* event, const Ref<SoundPlayer>& sound) const;
};

}  // namespace vaylorn
