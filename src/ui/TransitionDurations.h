#pragma once

#include "engine/objects/Routine.h"

namespace vaylorn {

struct TransitionDurations {
    /// Until a page that opened by itself stands, and a moment to take notice of it. In real time: the game
    /// stands still behind it.
    static constexpr Seconds ComingIn = {0.4, ClockKind::Real};

    // How long the screen takes to go dark, in seconds.
    static constexpr float Long = 2;
    static constexpr float Medium = 1;
    static constexpr float Short = 0.5f;
};

}  // namespace vaylorn
