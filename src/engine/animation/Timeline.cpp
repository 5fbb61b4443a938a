#include "engine/animation/Timeline.h"

namespace vaylorn {

void Timeline::Play() {
    Clip.Prepare();
    _run.Begin(Clip);
    _startFrame = Time::Frame();
    _isPlaying = true;
}

void Timeline::OnEnable() {
    if (PlaysOnEnable) Play();
    _startFrame = Time::Frame();
}

void Timeline::LateUpdate() {
    double seconds = _startFrame == Time::Frame() ? 0 : Time::Delta(Clock);
    // An event may stop it, play it anew or destroy it.
    int steps = 0;
    while (_isPlaying && IsAlive() && _run.Step(Clip, *this, seconds)) {
        if (++steps >= ClipRun::MostStepsAtOnce) break;
    }
    if (!_isPlaying || !IsAlive()) return;
    _run.Show(Clip, Object(), _run.Time(Clip));
    if (_startFrame == Time::Frame() || !_run.IsOver(Clip)) return;
    _isPlaying = false;
    _ended.Send();
}

}  // namespace vaylorn
