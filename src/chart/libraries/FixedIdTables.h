#pragma once

#include <array>
#include <cstdint>
#include <numeric>

namespace vaylorn {

/// Numbers of the upgrades that a captain can buy with experience beyond the last level.
struct FixedIdTables {
    /// The storylets whose branches are the upgrades.
    static constexpr std::array<int32_t, 2> UpgradeStoryletIds = {271312, 271197};
    /// Price of each further upgrade of one kind.
    static constexpr std::array<int32_t, 10> UpgradePrices = {10000, 12000, 14000, 16000, 18000,
                                                              20000, 22000, 24000, 26000, 28000};
    /// Price of all up to there.
    static constexpr std::array<int32_t, 10> UpgradePriceSums = [] {
        std::array<int32_t, 10> sums{};
        std::partial_sum(UpgradePrices.begin(), UpgradePrices.end(), sums.begin());
        return sums;
    }();
};

}  // namespace vaylorn
