#pragma once

#include <array>
#include <cstdint>
#include <string_view>

namespace vaylorn {

/// One achievement of the store.
struct AchievementEntry {
    std::string_view ApiName;
    /// What has to be reached.
    int32_t Threshold = 0;
    /// The statistic that shows how far the player has come; empty for none.
    std::string_view StatName;
    int32_t Number = 0;

    constexpr bool HasStatName() const { return !StatName.empty(); }
};

inline constexpr std::array TrackedAchievementEntries = {
    AchievementEntry{"RANK_20", 20, "RANK", 24},
    AchievementEntry{"TOKENS_AND_SONGS", 11, "KEEPSAKES", 11},
    AchievementEntry{"STATIONS", 9, "STATIONS_VISITED", 8},
    AchievementEntry{"TOKENS", 7, "TOKENS_FOUND", 12},
    AchievementEntry{"ALL_WATERS", 4, "WATERS_SAILED", 9},
};

inline constexpr std::array AchievementEntries = {
    AchievementEntry{"SURVIVOR", 1, "", 17},
    AchievementEntry{"OLD_SALT", 1, "", 25},
    AchievementEntry{"FRIEND_OF_GULLS", 1, "", 30},
    AchievementEntry{"FRIEND_OF_PILOTS", 1, "", 29},
    AchievementEntry{"HEIR", 1, "", 22},
    AchievementEntry{"THOUSAND_LEAGUES", 1, "", 6},
    AchievementEntry{"SONGS", 7, "", 10},
    AchievementEntry{"BEYOND_HOME", 1, "", 4},
    AchievementEntry{"FRIEND_OF_NOBODY", 1, "", 28},
    AchievementEntry{"ENDED_IN_INK", 20, "", 14},
    AchievementEntry{"LETTERS", 3, "", 21},
    AchievementEntry{"SHIPWRIGHT", 80, "", 19},
    AchievementEntry{"ONE_TRADE", 80, "", 18},
    AchievementEntry{"FIVE_OFFICERS", 1, "", 1},
    AchievementEntry{"ADMIRALTY", 0, "", 23},
    AchievementEntry{"TARIFF_OFFICE", 90, "", 27},
    AchievementEntry{"KNOWN_ASHORE", 2, "", 2},
    AchievementEntry{"NAME_ASHORE", 7, "", 15},
    AchievementEntry{"FULL_HOLD", 50, "", 7},
    AchievementEntry{"OWN_FLAG", 1, "", 20},
    AchievementEntry{"FOUR_QUAYS", 4, "", 3},
    AchievementEntry{"SEVEN_WRECKS", 7, "", 26},
    AchievementEntry{"ENDED_IN_TIN", 1, "", 13},
    AchievementEntry{"DEBT_FREE", 1, "", 16},
    AchievementEntry{"QUIET_COURSE", 1, "", 31},
    AchievementEntry{"HUNDRED_DAYS", 1, "", 5},
};

}  // namespace vaylorn
