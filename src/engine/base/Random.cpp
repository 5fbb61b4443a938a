#include "engine/base/Random.h"

#include <chrono>

namespace vaylorn {

RandomSource::RandomSource()
    : _generator(std::random_device{}() ^
                 static_cast<uint64_t>(std::chrono::steady_clock::now().time_since_epoch().count())) {}

int32_t RandomSource::Range(int32_t low, int32_t high) {
    if (low >= high) return low;
    // Not a library distribution: recorded runs must give the same numbers on every machine.
    const uint64_t span = static_cast<uint64_t>(int64_t{high} - low);
    return static_cast<int32_t>(low + static_cast<int64_t>((_generator() >> 32) * span >> 32));
}

float RandomSource::Range(float low, float high) {
    constexpr uint32_t steps = 1u << 24;
    const float factor = static_cast<float>(_generator() % (steps + 1)) / steps;
    return low + (high - low) * factor;
}

Vec2F RandomSource::InCircle(float radius) {
    const float distance = std::sqrt(Value()) * radius;
    return Vec2F::FromAngle(Range(0.0f, 360.0f), distance);
}

RandomSource& RandomSource::Game() {
    static RandomSource source;
    return source;
}

}  // namespace vaylorn
