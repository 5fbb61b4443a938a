#include "engine/time/Easing.h"

namespace vaylorn {

namespace {

constexpr float pi = std::numbers::pi_v<float>;
constexpr float overshoot = 1.70158f;
/// Each half of the way overshoots by a tenth of the whole.
constexpr float twoWayOvershoot = overshoot * 1.525f;

float InBack(float t, float amount) { return t * t * ((amount + 1) * t - amount); }

float InBounce(float t) {
    constexpr float steepness = 7.5625f;
    const float left = 1 - t;
    const float rest = left < 1 / 2.75f   ? steepness * left * left
                       : left < 2 / 2.75f ? steepness * (left - 1.5f / 2.75f) * (left - 1.5f / 2.75f) + 0.75f
                       : left < 2.5f / 2.75f
                           ? steepness * (left - 2.25f / 2.75f) * (left - 2.25f / 2.75f) + 0.9375f
                           : steepness * (left - 2.625f / 2.75f) * (left - 2.625f / 2.75f) + 0.984375f;
    return 1 - rest;
}

/// The curves that start slowly; the others are made of them.
float EaseIn(int family, float t) {
    switch (family) {
        case 0:
            return 1 - std::cos(t * pi / 2);
        case 1:
            return t * t;
        case 2:
            return t * t * t;
        case 3:
            return t * t * t * t;
        case 4:
            return t * t * t * t * t;
        case 5:
            return t <= 0 ? 0 : std::pow(2.0f, 10 * (t - 1));
        case 6:
            return 1 - std::sqrt(1 - t * t);
        case 7:
            return InBack(t, overshoot);
        case 8:
            return t <= 0 || t >= 1 ? t
                                    : -std::pow(2.0f, 10 * (t - 1)) * std::sin((t - 1.075f) * 2 * pi / 0.3f);
        default:
            return InBounce(t);
    }
}

}  // namespace

float Ease(Easing easing, float part) {
    const float t = Clamp01(part);
    if (easing == Easing::Linear) return t;
    if (easing == Easing::InOutBack) {
        return t < 0.5f ? InBack(2 * t, twoWayOvershoot) / 2 : 1 - InBack(2 - 2 * t, twoWayOvershoot) / 2;
    }
    const int family = (static_cast<int>(easing) - 1) / 3;
    switch ((static_cast<int>(easing) - 1) % 3) {
        case 0:
            return EaseIn(family, t);
        case 1:
            return 1 - EaseIn(family, 1 - t);
        default:
            return t < 0.5f ? EaseIn(family, 2 * t) / 2 : 1 - EaseIn(family, 2 - 2 * t) / 2;
    }
}

}  // namespace vaylorn
