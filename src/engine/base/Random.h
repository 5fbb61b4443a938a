#pragma once

#include <algorithm>
#include <cstdint>
#include <optional>
#include <random>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/Errors.h"
#include "engine/base/Values.h"

namespace vaylorn {

/// Where random numbers come from. Everything that is drawn by chance draws here, so a test that gives the
/// bits decides it all.
class IRandomSource {
public:
    virtual ~IRandomSource() = default;

    /// From 0 up to, but not including, `limit`; 0 when that is below 1.
    int32_t Next(int32_t limit) { return Range(0, limit); }
    /// From `low` up to, but not including, `high`; `low` when there is nothing between.
    int32_t Range(int32_t low, int32_t high);
    /// Both ends included.
    float Range(float low, float high);
    /// From 0 to 1, both included.
    float Value() { return Range(0.0f, 1.0f); }
    /// From 0 to 100, both included.
    int32_t Percent() { return Next(101); }
    bool CoinFlip() { return Next(2) == 1; }
    Vec2F InCircle(float radius = 1);

    template <class Items>
    auto& PickOne(Items&& items) {
        if (std::empty(items)) throw InvalidArgument("nothing to pick from");
        return items[static_cast<size_t>(Next(static_cast<int32_t>(std::size(items))))];
    }
    /// By weight and item; none when the weights add up to nothing.
    template <class Item>
    std::optional<Item> PickWeighted(const std::vector<std::pair<int32_t, Item>>& items) {
        int32_t sum = 0;
        for (const auto& [weight, item] : items) sum += std::max(weight, 0);
        int32_t draw = Next(sum);
        for (const auto& [weight, item] : items) {
            draw -= std::max(weight, 0);
            if (draw < 0) return item;
        }
        return std::nullopt;
    }
    /// A new list in random order.
    template <class Item>
    std::vector<Item> Shuffle(std::vector<Item> items) {
        std::vector<std::pair<float, size_t>> order;
        for (size_t i = 0; i < items.size(); ++i) order.emplace_back(Value(), i);
        std::stable_sort(order.begin(), order.end(), [](auto a, auto b) { return a.first < b.first; });
        std::vector<Item> shuffled;
        for (const auto& [key, index] : order) shuffled.push_back(std::move(items[index]));
        return shuffled;
    }

protected:
    virtual uint32_t NextBits() = 0;
};

/// The source that the game draws from; seeded by the clock unless a seed is given. Main thread only.
class GameRandom final : public IRandomSource {
public:
    GameRandom();
    explicit GameRandom(uint64_t seed) : _generator(seed) {}
    void Seed(uint64_t seed) { _generator.seed(seed); }

    /// The one that all share; tests and `--seed` seed it.
    static GameRandom& Shared();

protected:
    uint32_t NextBits() override { return static_cast<uint32_t>(_generator() >> 32); }

private:
    std::mt19937_64 _generator;
};

/// A new identifier that no other program makes, in the usual form of 32 digits in five groups. Safe on every
/// thread.
std::string NewGuid();

}  // namespace vaylorn
