#pragma once

#include <array>
#include <cstdint>
#include <string_view>

namespace vaylorn {

/// The numbers by which the game names its achievements.
namespace Achievement {
enum : int32_t {
    FiveOfficers = 1,
    KnownAshore = 2,
    AllWaters = 3,
    BeyondHome = 4,
    HundredDays = 5,
    ThousandLeagues = 6,
    FullHold = 7,
    Stations = 8,
    FarQuays = 9,
    Songs = 10,
    Quays = 11,
    Wrecks = 12,
    EndedInTin = 13,
    EndedInInk = 14,
    NameAshore = 15,
    DebtFree = 16,
    Survivor = 17,
    OneTrade = 18,
    Shipwright = 19,
    OwnFlag = 20,
    Letters = 21,
    Heir = 22,
    Admiralty = 23,
    RankTwenty = 24,
    OldSalt = 25,
    Tokens = 26,
    TariffOffice = 27,
    FriendOfPilots = 28,
    FriendOfGulls = 29,
    FriendOfNobody = 30,
    QuietCourse = 31,
};
}  // namespace Achievement

/// One achievement of the store.
struct AchievementEntry {
    std::string_view ApiName;
    /// What has to be reached.
    int32_t Threshold = 0;
    /// The statistic that shows how far the player has come; empty for none. It earns the achievement, which
    /// has the same name.
    std::string_view StatName;
    int32_t Number = 0;

    constexpr bool HasStatName() const { return !StatName.empty(); }
};

inline constexpr std::array TrackedAchievementEntries = {
    AchievementEntry{"RANK", 20, "RANK", Achievement::RankTwenty},
    AchievementEntry{"QUAYS_VISITED", 11, "QUAYS_VISITED", Achievement::Quays},
    AchievementEntry{"STATIONS_VISITED", 9, "STATIONS_VISITED", Achievement::Stations},
    AchievementEntry{"WRECKS_VISITED", 7, "WRECKS_VISITED", Achievement::Wrecks},
    AchievementEntry{"FAR_QUAYS_VISITED", 4, "FAR_QUAYS_VISITED", Achievement::FarQuays},
};

inline constexpr std::array AchievementEntries = {
    AchievementEntry{"SURVIVOR", 1, "", Achievement::Survivor},
    AchievementEntry{"OLD_SALT", 1, "", Achievement::OldSalt},
    AchievementEntry{"FRIEND_OF_NOBODY", 1, "", Achievement::FriendOfNobody},
    AchievementEntry{"FRIEND_OF_GULLS", 1, "", Achievement::FriendOfGulls},
    AchievementEntry{"HEIR", 1, "", Achievement::Heir},
    AchievementEntry{"THOUSAND_LEAGUES", 1, "", Achievement::ThousandLeagues},
    AchievementEntry{"SONGS", 7, "", Achievement::Songs},
    AchievementEntry{"BEYOND_HOME", 1, "", Achievement::BeyondHome},
    AchievementEntry{"FRIEND_OF_PILOTS", 1, "", Achievement::FriendOfPilots},
    AchievementEntry{"ENDED_IN_INK", 20, "", Achievement::EndedInInk},
    AchievementEntry{"LETTERS", 3, "", Achievement::Letters},
    AchievementEntry{"SHIPWRIGHT", 80, "", Achievement::Shipwright},
    AchievementEntry{"ONE_TRADE", 80, "", Achievement::OneTrade},
    AchievementEntry{"FIVE_OFFICERS", 1, "", Achievement::FiveOfficers},
    AchievementEntry{"ADMIRALTY", 0, "", Achievement::Admiralty},
    AchievementEntry{"TARIFF_OFFICE", 90, "", Achievement::TariffOffice},
    AchievementEntry{"KNOWN_ASHORE", 2, "", Achievement::KnownAshore},
    AchievementEntry{"NAME_ASHORE", 7, "", Achievement::NameAshore},
    AchievementEntry{"FULL_HOLD", 50, "", Achievement::FullHold},
    AchievementEntry{"OWN_FLAG", 1, "", Achievement::OwnFlag},
    AchievementEntry{"ALL_WATERS", 4, "", Achievement::AllWaters},
    AchievementEntry{"TOKENS", 7, "", Achievement::Tokens},
    AchievementEntry{"ENDED_IN_TIN", 1, "", Achievement::EndedInTin},
    AchievementEntry{"DEBT_FREE", 1, "", Achievement::DebtFree},
    AchievementEntry{"QUIET_COURSE", 1, "", Achievement::QuietCourse},
    AchievementEntry{"HUNDRED_DAYS", 1, "", Achievement::HundredDays},
};

}  // namespace vaylorn
