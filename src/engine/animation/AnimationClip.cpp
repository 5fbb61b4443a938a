#include "engine/animation/AnimationClip.h"

namespace vaylorn {

namespace {

/// A shorter one would come round thousands of times in a frame.
constexpr float shortestLoop = 0.001f;

}  // namespace

void AnimationClip::Prepare() {
    if (!(Length > 0) || !std::isfinite(Length)) Length = 0;
    if (Length < shortestLoop) Loops = false;
    for (AnimationEvent& event : Events) event.At = event.At > 0 ? std::min(event.At, Length) : 0;
    std::stable_sort(Events.begin(), Events.end(),
                     [](const AnimationEvent& a, const AnimationEvent& b) { return a.At < b.At; });
}

}  // namespace vaylorn
