#include "engine/base/Random.h"

#include <chrono>

namespace vaylorn {

// No library distributions: recorded runs must give the same numbers on every machine.

int32_t IRandomSource::Range(int32_t low, int32_t high) {
    if (low >= high) return low;
    const uint64_t span = static_cast<uint64_t>(int64_t{high} - low);
    return static_cast<int32_t>(low + static_cast<int64_t>(NextBits() * span >> 32));
}

float IRandomSource::Range(float low, float high) {
    constexpr uint32_t steps = 1u << 24;
    const float part = static_cast<float>(uint64_t{NextBits()} * (steps + 1) >> 32) / steps;
    return low + (high - low) * part;
}

Vec2F IRandomSource::InCircle(float radius) {
    const float distance = std::sqrt(Value()) * radius;
    return Vec2F::FromAngle(Range(0.0f, 360.0f), distance);
}

std::string NewGuid() {
    thread_local std::mt19937_64 generator = [] {
        std::random_device device;
        std::seed_seq seed{device(), device(), device(), device(), device(), device(), device(), device()};
        return std::mt19937_64(seed);
    }();
    constexpr std::string_view form = "xxxxxxxx-xxxx-4xxx-Vxxx-xxxxxxxxxxxx";
    constexpr std::string_view digits = "0123456789abcdef";
    std::string text(form);
    uint64_t bits = 0;
    int bitsLeft = 0;
    for (char& place : text) {
        if (place != 'x' && place != 'V') continue;
        if (bitsLeft == 0) {
            bits = generator();
            bitsLeft = 64;
        }
        const size_t digit = bits & 15;
        place = digits[place == 'V' ? 8 | (digit & 3) : digit];
        bits >>= 4;
        bitsLeft -= 4;
    }
    return text;
}

GameRandom::GameRandom()
    : _generator(std::random_device{}() ^
                 static_cast<uint64_t>(std::chrono::steady_clock::now().time_since_epoch().count())) {}

GameRandom& GameRandom::Shared() {
    static GameRandom source;
    return source;
}

}  // namespace vaylorn
