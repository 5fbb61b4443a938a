#pragma once

#include "engine/animation/ClipRun.h"
#include "engine/reactive/Stream.h"
#include "engine/time/Time.h"

namespace vaylorn {

/// Plays one clip from beginning to end: the course of a scene, or a video, which is a clip of sprites whose
/// first event starts the sound. One with nothing to play ends in the next frame, so whoever waits for it
/// goes on.
class Timeline : public Component {
public:
    static constexpr int UpdateOrder = -1000;
    FIELDS(Component, Clip, Clock, PlaysOnEnable)

    AnimationClip Clip;
    ClockKind Clock = ClockKind::Game;
    bool PlaysOnEnable = false;

    /// From the beginning.
    void Play();
    /// Not an end: `Ended` doesn't send.
    void Stop() { _isPlaying = false; }
    bool IsPlaying() const { return _isPlaying; }
    float Length() const { return Clip.Length; }
    /// A clip that loops has no end.
    Subject<>& Ended() { return _ended; }

    void OnEnable() override;
    void LateUpdate() override;
    void OnDisable() override { Stop(); }

private:
    ClipRun _run;
    Subject<> _ended;
    int64_t _startFrame = 0;
    bool _isPlaying = false;
};

}  // namespace vaylorn
