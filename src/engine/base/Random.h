#pragma once

#include <cstdint>
#include <random>
#include <string>
#include <vector>

#include "engine/base/Errors.h"
#include "engine/base/Values.h"

namespace vaylorn {

/// A source of random numbers; seeded by the clock unless a seed is given.
class RandomSource {
public:
    RandomSource();
    explicit RandomSource(uint64_t seed) : _generator(seed) {}
    void Seed(uint64_t seed) { _generator.seed(seed); }

    /// From `low` up to, but not including, `high`; `low` when there is nothing between.
    int32_t Range(int32_t low, int32_t high);
    /// Both ends included.
    float Range(float low, float high);
    /// From 0 to 1, both included.
    float Value() { return Range(0.0f, 1.0f); }
    Vec2F InCircle(float radius = 1);

    template <class Items>
    auto& Pick(Items& items) {
        if (std::empty(items)) throw InvalidArgument("nothing to pick from");
        return items[static_cast<size_t>(Range(0, static_cast<int32_t>(std::size(items))))];
    }
    template <class Item>
    void Shuffle(std::vector<Item>& items) {
        for (size_t left = items.size(); left > 1; --left) {
            std::swap(items[left - 1], items[static_cast<size_t>(Range(0, static_cast<int32_t>(left)))]);
        }
    }

    /// The source that the whole game draws from; main thread only. Tests seed it.
    static RandomSource& Game();

private:
    std::mt19937_64 _generator;
};

/// A new identifier that no other program makes, in the usual form of 32 digits in five groups. Safe on every
/// thread.
std::string NewGuid();

}  // namespace vaylorn
