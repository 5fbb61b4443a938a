#pragma once

#include "engine/base/Fields.h"

namespace vaylorn {

/// How a list moves when it jumps or snaps.
enum class ScrollTween {
    Immediate,
    Linear,
    Spring,
    EaseInQuad,
    EaseOutQuad,
    EaseInOutQuad,
    EaseInCubic,
    EaseOutCubic,
    EaseInOutCubic,
    EaseInQuart,
    EaseOutQuart,
    EaseInOutQuart,
    EaseInQuint,
    EaseOutQuint,
    EaseInOutQuint,
    EaseInSine,
    EaseOutSine,
    EaseInOutSine,
    EaseInExpo,
    EaseOutExpo,
    EaseInOutExpo,
    EaseInCirc,
    EaseOutCirc,
    EaseInOutCirc,
    EaseInBounce,
    EaseOutBounce,
    EaseInOutBounce,
    EaseInBack,
    EaseOutBack,
    EaseInOutBack,
    EaseInElastic,
    EaseOutElastic,
    EaseInOutElastic
};
ENUM_NAMES(ScrollTween, Immediate, Linear, Spring, EaseInQuad, EaseOutQuad, EaseInOutQuad, EaseInCubic,
           EaseOutCubic, EaseInOutCubic, EaseInQuart, EaseOutQuart, EaseInOutQuart, EaseInQuint, EaseOutQuint,
           EaseInOutQuint, EaseInSine, EaseOutSine, EaseInOutSine, EaseInExpo, EaseOutExpo, EaseInOutExpo,
           EaseInCirc, EaseOutCirc, EaseInOutCirc, EaseInBounce, EaseOutBounce, EaseInOutBounce, EaseInBack,
           EaseOutBack, EaseInOutBack, EaseInElastic, EaseOutElastic, EaseInOutElastic)

/// Where the list is after `part` of the time, from 0 to 1.
float TweenedPosition(ScrollTween tween, float start, float end, float part);

}  // namespace vaylorn
