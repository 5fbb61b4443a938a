#pragma once

#include "ai/movement/AgentMovementBase.h"
#include "engine/base/Random.h"
#include "presentation/audio/SoundPlayer.h"
#include "world/vessel/IVesselProvider.h"

// What is heard of creatures. Animations name the methods; a cue that is left empty is silent.

namespace vaylorn {

class SoundCueTrigger final : public Component {
public:
    FIELDS(Component, Cue)
    CALLS(Component, Play)

    Ref<SoundPlayer> Cue;

    void Play();
};

class AnimationSoundCues final : public Component {
public:
    FIELDS(Component, Cue1, Cue2, Cue3, Cue4, Cue5, Cue6)
    CALLS(Component, PlayCue1, PlayCue2, PlayCue3, PlayCue4, PlayCue5, PlayCue6)

    Ref<SoundPlayer> Cue1, Cue2, Cue3, Cue4, Cue5, Cue6;

    void PlayCue1();
    void PlayCue2();
    void PlayCue3();
    void PlayCue4();
    void PlayCue5();
    void PlayCue6();
};

/// Silent once the agent is dead.
class AgentSoundCue final : public Component {
public:
    FIELDS(Component, Cue, Agent)
    CALLS(Component, Play)

    Ref<SoundPlayer> Cue;
    Ref<AgentMovementBase> Agent;

    void Play();
};

/// Besides its cues it makes a sound of its own every few seconds.
class RandomSoundEmitter final : public Component {
public:
    FIELDS(Component, CueA, CueB, CueC, CueD, CueE, AmbientCue)
    CALLS(Component, PlayCueA, PlayCueB, PlayCueC, PlayCueD, PlayCueE)

    Ref<SoundPlayer> CueA, CueB, CueC, CueD, CueE;
    Ref<SoundPlayer> AmbientCue;

    void Update() override;

    void PlayCueA();
    void PlayCueB();
    void PlayCueC();
    void PlayCueD();
    void PlayCueE();

private:
    Service<IRandomSource> _random{this};
    float _ambientTimer = 0;
    float _nextAmbientDelay = 4;
};

/// Stays at that point of a long body that is nearest to the player's vessel: from there the body is heard.
class CapsuleProximityPoint final : public Component {
public:
    FIELDS(Component, Capsule)

    /// A lying one that doesn't move; by default the nearest one above.
    Ref<CapsuleCollider> Capsule;

    void Start() override;
    void Update() override;

    static Vec3F ClosestPointOnSegment(Vec3F a, Vec3F b, Vec3F point);

private:
    Service<IVesselProvider> _vessels{this};
    // The ends of the capsule's core.
    Vec3F _start;
    Vec3F _end;
};

}  // namespace vaylorn
