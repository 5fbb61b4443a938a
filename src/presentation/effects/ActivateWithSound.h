#pragma once

#include "engine/render/ParticleSystem.h"
#include "presentation/audio/SoundPlayer.h"

namespace vaylorn {

/// A sound and objects that wake with it, once: a hit. Tells when all of it is over.
class ActivateWithSound final : public Component {
public:
    FIELDS(Component, Sound, ObjectA, ObjectB, WatchedParticles)
    CALLS(Component, Activate)

    // Each may be missing.
    Ref<SoundPlayer> Sound;
    Ref<GameObject> ObjectA;
    Ref<GameObject> ObjectB;
    /// It is not over before these have stopped.
    std::vector<Ref<ParticleSystem>> WatchedParticles;

    std::function<void()> OnFinished;

    void Activate();

private:
    Routine Finish();
    bool IsSeen() const;

    bool _isActivated = false;
};

}  // namespace vaylorn
