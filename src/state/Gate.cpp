#include "state/Gate.h"

namespace vaylorn {

bool Gate::IsOpen(const IGameState& state) const {
    return std::ranges::none_of(_flags, [&](const StateFlag& flag) { return flag.IsSet(state); });
}

Gate Gate::With(const Gate& other) const {
    Gate both = *this;
    both._flags.insert(both._flags.end(), other._flags.begin(), other._flags.end());
    return both;
}

Gate Gate::Without(const Gate& other) const {
    Gate rest = *this;
    std::erase_if(rest._flags, [&](const StateFlag& flag) { return std::ranges::count(other._flags, flag); });
    return rest;
}

const Gate& Gate::OfPanels() {
    static const Gate gate = {
        &IGameState::IsScreenTransitionRunning, &IGameState::IsBannerShown,
        &IGameState::IsDeveloperMenuOpen,       &IGameState::IsBugReportOpen,
        &IGameState::IsVesselObjectAttached,    &IGameState::IsRegionLoading,
        &IGameState::IsSceneTransitionActive,   &IGameState::IsTitleActive,
        &IGameState::IsTitlePanelOpen,
    };
    return gate;
}

const Gate& Gate::OfScreens() {
    static const Gate gate =
        Gate{
            &IGameState::IsCharacterCreationOpen,
            &IGameState::IsUpgradeScreenOpen,
            &IGameState::IsChartOpen,
            &IGameState::IsSceneInputLocked,
            &IGameState::IsDiscardScreenOpen,
            &IGameState::IsIntroShowing,
            &IGameState::IsDialogOpen,
            &IGameState::IsPauseMenuOpen,
            &IGameState::IsRadialMenuOpen,
            &IGameState::IsStoryFadingOut,
            &IGameState::IsMenuFlowBusy,
        }
            .With(OfPanels());
    return gate;
}

}  // namespace vaylorn
