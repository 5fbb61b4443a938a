#include "ui/scrolling/ScrollTween.h"

#include "engine/time/Easing.h"

namespace vaylorn {

namespace {

/// In the order of `ScrollTween`; both have "in", "out" and "in and out" of a family side by side.
constexpr Easing easingFamilies[] = {Easing::InQuad, Easing::InCubic,  Easing::InQuart, Easing::InQuint,
                                     Easing::InSine, Easing::InExpo,   Easing::InCirc,  Easing::InBounce,
                                     Easing::InBack, Easing::InElastic};
constexpr int easingsInFamily = 3;

/// Swings around the end, faster and faster and less and less.
float SpringWay(float t) {
    const float swing = std::sin(t * std::numbers::pi_v<float> * (0.2f + 2.5f * t * t * t));
    return (swing * std::pow(1 - t, 2.2f) + t) * (1 + 1.2f * (1 - t));
}

float WayDone(ScrollTween tween, float part) {
    if (tween == ScrollTween::Immediate) return 1;
    if (tween == ScrollTween::Linear) return Clamp01(part);
    if (tween == ScrollTween::Spring) return SpringWay(Clamp01(part));
    const int index = static_cast<int>(tween) - static_cast<int>(ScrollTween::EaseInQuad);
    const int family = static_cast<int>(easingFamilies[index / easingsInFamily]);
    return Ease(static_cast<Easing>(family + index % easingsInFamily), part);
}

}  // namespace

float TweenedPosition(ScrollTween tween, float start, float end, float part) {
    return start + (end - start) * WayDone(tween, part);
}

}  // namespace vaylorn
