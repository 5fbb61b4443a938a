#pragma once

#include "engine/audio/AudioSource.h"

namespace vaylorn {

/// Plays one of its clips now and then: gulls, a creaking beam.
class RandomIntervalSoundPlayer final : public Component {
public:
    FIELDS(Component, Clips, DelayRange, PlayOneShot, PlayImmediately)
    CALLS(Component, StartLoop, StopLoop, PlayRandomClip)

    std::vector<Ref<AudioClip>> Clips;
    /// Seconds of game time from one to the next: from, to.
    Vec2F DelayRange = {1, 1};
    /// Sounds overlap.
    bool PlayOneShot = true;
    /// The first one doesn't wait.
    bool PlayImmediately = true;

    void StartLoop();
    void StopLoop();
    void PlayRandomClip();

    void Start() override { StartLoop(); }
    void Update() override;

private:
    float NextDelay() const;

    Ref<AudioSource> _source;
    bool _isRunning = false;
    float _timeLeft = 0;
};

}  // namespace vaylorn
