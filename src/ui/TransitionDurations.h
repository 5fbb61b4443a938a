#pragma once

namespace vaylorn {

struct TransitionDurations {
    // How long the screen takes to go dark, in seconds.
    static constexpr float Long = 2;
    static constexpr float Medium = 1;
    static constexpr float Short = 0.5f;
};

}  // namespace vaylorn
