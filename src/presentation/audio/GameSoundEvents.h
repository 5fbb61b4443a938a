#pragma once

#include "presentation/audio/LoopSoundController.h"
#include "presentation/audio/SoundEmitter.h"

namespace vaylorn {

/// All that is heard of one ship, the player's or an agent's. Whoever steers it names what happens; which
/// sounds belong to that is up to the ship, and any of them may be missing.
class GameSoundEvents final : public Component {
public:
    FIELDS(Component, LogEvents, EngineEmitter, ManoeuvreEmitter, TargetLockEmitter, ChargeEmitter,
           EngageSound, PlayerSoundA, PlayerLoop, HurtSound, DeathSound, TargetAcquiredSound, TargetLostSound,
           ImpactSound, FirstMountFireSound, SecondMountFireSound, EventSoundA, EventSoundB, EventSoundC,
           EventSoundD, PlayerSoundC, PlayerSoundD, VisualFeedbackSound, FeedbackSoundA, FeedbackSoundB)
    CALLS(Component, PlayEventSoundA, PlayEventSoundB, PlayEventSoundC, PlayEventSoundD)

    /// Each event also leaves a line in the log.
    bool LogEvents = false;

    // Loops.
    Ref<SoundEmitter> EngineEmitter;
    Ref<SoundEmitter> ManoeuvreEmitter;
    Ref<SoundEmitter> TargetLockEmitter;
    Ref<SoundEmitter> ChargeEmitter;
    Ref<LoopSoundController> PlayerLoop;

    // Sounds of the player's vessel.
    Ref<SoundPlayer> EngageSound;
    Ref<SoundPlayer> PlayerSoundA;
    Ref<SoundPlayer> PlayerSoundC;
    Ref<SoundPlayer> PlayerSoundD;

    // Sounds of agents.
    Ref<SoundPlayer> HurtSound;
    Ref<SoundPlayer> DeathSound;
    Ref<SoundPlayer> TargetAcquiredSound;
    Ref<SoundPlayer> TargetLostSound;
    Ref<SoundPlayer> ImpactSound;
    Ref<SoundPlayer> FirstMountFireSound;
    Ref<SoundPlayer> SecondMountFireSound;
    Ref<SoundPlayer> VisualFeedbackSound;
    Ref<SoundPlayer> FeedbackSoundA;
    Ref<SoundPlayer> FeedbackSoundB;

    // Sounds that the ship's animations set off.
    Ref<SoundPlayer> EventSoundA;
    Ref<SoundPlayer> EventSoundB;
    Ref<SoundPlayer> EventSoundC;
    Ref<SoundPlayer> EventSoundD;

    /// How the ship moves, in every frame. `thrust` is a part of the greatest one; agents never engage their
    /// lateral drive.
    void Configure(float steering, float thrust, float lateral, bool isLateralEngaged);

    // The player's vessel.

    void PlayEngageSound();
    void PlayPlayerSoundA();
    void PlayPlayerSoundC();
    void PlayPlayerSoundD();
    void StartPlayerLoop();
    /// With its end, if it has one.
    void StopPlayerLoop();
    void StopPlayerLoopImmediately();

    // Agents.

    /// Whether it has a target; only a change is heard.
    void PlayAgentLayered(bool isLocked);
    /// Death. The ship is mute from then on, but for what comes from outside.
    void PlayAgentSoundA();
    /// An impact nearby.
    void PlayAgentSoundB();
    /// A shot from the first mount.
    void PlayAgentSoundC();
    /// A shot from the second mount.
    void PlayAgentSoundD();
    /// Hurt, and still alive.
    void PlayAgentSoundE();
    void PlayVisualFeedbackSound();
    void PlayAgentFeedbackSoundA();
    void PlayAgentFeedbackSoundB();
    /// A charge begins or ends.
    void PlayOnEmitter(bool isOn);

    // Animations.

    void PlayEventSoundA();
    void PlayEventSoundB();
    void PlayEventSoundC();
    void PlayEventSoundD();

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
    FIELDS(Component, LogEvents, EventSoundA, EventSoundB, EventSoundC, EventSoundD)
    CALLS(Component, PlayEventSoundA, PlayEventSoundB, PlayEventSoundC, PlayEventSoundD)

    bool LogEvents = false;
    Ref<SoundPlayer> EventSoundA;
    Ref<SoundPlayer> EventSoundB;
    Ref<SoundPlayer> EventSoundC;
    Ref<SoundPlayer> EventSoundD;

    void PlayEventSoundA();
    void PlayEventSoundB();
    void PlayEventSoundC();
    void PlayEventSoundD();

private:
    void Play(const char* event, const Ref<SoundPlayer>& sound) const;
};

}  // namespace vaylorn
