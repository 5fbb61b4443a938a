#pragma once

#include <array>

#include "engine/reactive/Stream.h"

namespace vaylorn {

/// What happens in a frame, in this order; `FixedUpdate` and `Physics` repeat for each fixed step that is
/// due.
enum class FramePhase {
    Input,
    InterfaceEvents,
    Start,
    FixedUpdate,
    Physics,
    BetweenSteps,
    Update,
    Routines,
    Timers,
    Tweens,
    LateUpdate,
    Layout,
    Draw,
    EndOfFrame,
    Free,
    Count
};

/// The heart beat: each part of the engine joins the phases that it works in.
class FrameLoop {
public:
    static FrameLoop& Get();

    Subject<>& During(FramePhase phase) { return _phases[static_cast<size_t>(phase)]; }
    void RunFrame(float unscaledDelta);

private:
    FrameLoop() = default;

    std::array<Subject<>, static_cast<size_t>(FramePhase::Count)> _phases;
};

}  // namespace vaylorn
