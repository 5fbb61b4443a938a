#pragma once

#include <string_view>

namespace vaylorn {

/// What a storylet does besides its effects, by the word in its `Text5`. A new one joins `All`, too, so that
/// authors may use it.
namespace SpecialActions {

constexpr std::string_view None = "None";

constexpr std::string_view Tell = "Tell";
constexpr std::string_view Refresh = "Refresh";
constexpr std::string_view Forget = "Forget";
constexpr std::string_view FirstNotice = "NoticeOne";
constexpr std::string_view SecondNotice = "NoticeTwo";
/// The tale ends here, and is summed up.
constexpr std::string_view LastPage = "LastPage";

// These leave the story for another place.
constexpr std::string_view BeginAgain = "BeginAgain";
constexpr std::string_view ShipLost = "ShipLost";
constexpr std::string_view EnterWorld = "EnterWorld";
constexpr std::string_view StepDown = "StepDown";
constexpr std::string_view TurnBack = "TurnBack";
/// With the region: "ThroughGate,R2".
constexpr std::string_view ThroughGate = "ThroughGate";

constexpr std::string_view All[] = {None,         Tell,     Refresh,    Forget,   FirstNotice,
                                    SecondNotice, LastPage, BeginAgain, ShipLost, EnterWorld,
                                    StepDown,     TurnBack, ThroughGate};

/// Nothing has come of it yet while its outcome is being read.
constexpr bool IsAwaited(std::string_view action) {
    return action == BeginAgain || action == ShipLost || action == EnterWorld || action == StepDown ||
           action == TurnBack;
}

}  // namespace SpecialActions

}  // namespace vaylorn
