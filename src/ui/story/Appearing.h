#pragma once

#include "engine/time/Tween.h"
#include "engine/ui/CanvasGroup.h"

namespace vaylorn {

/// What is new on the story screen can be read at once, and does not jump at the reader.
inline void FadeIn(const Tracked& owner, CanvasGroup& group) {
    constexpr float seconds = 0.3f;
    group.SetAlpha(0);
    Tween::To<float>([&group] { return group.Alpha(); }, [&group](float alpha) { group.SetAlpha(alpha); }, 1,
                     seconds)
        .Play(owner, ClockKind::Real);
}

}  // namespace vaylorn
