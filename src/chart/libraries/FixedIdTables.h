#pragma once

#include <array>
#include <cstdint>
#include <numeric>

namespace vaylorn {

/// The storylets that the code opens by their ids: the content has to have them.
struct FixedStorylets {
    /// What a new captain was, and has brought along.
    static constexpr int32_t Past = 271197, Possession = 275932;
    static constexpr int32_t Promotion = 271312;
    /// At the edge of the charts, at that of the far waters, and beyond a thing's own radius.
    static constexpr int32_t Edge = 290109, FarEdge = 307193, Boundary = 305676;
    static constexpr std::array<int32_t, 6> All = {Past, Possession, Promotion, Edge, FarEdge, Boundary};
};

/// Numbers of the upgrades that a captain can buy with experience beyond the last level.
struct FixedIdTables {
    /// The storylets whose branches are the upgrades.
    static constexpr std::array<int32_t, 2> UpgradeStoryletIds = {FixedStorylets::Promotion,
                                                                  FixedStorylets::Past};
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
