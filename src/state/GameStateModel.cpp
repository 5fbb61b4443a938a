#include "state/GameStateModel.h"

#include "engine/reactive/RxHelpers.h"
#include "engine/time/Time.h"

namespace vaylorn {

GameStateModel::GameStateModel(IGameSettings& settings) : _settings(settings) {
    IsTextDisplayOptionOn.Set(settings.IsTextDisplayOptionOn());
    FollowScreens();
}

void GameStateModel::FollowScreens() {
    // Subscribing delivers the present "closed", which starts the clock.
    _screens = RxHelpers::CombineTargets(
        IsScreenOpen, [this] { Pause(); }, [this] { Resume(); });
}

bool GameStateModel::IsAnythingBlocking() const {
    return IsMainLayerScreenOpen || IsPopupLayerScreenOpen || IsRowListOpen || IsChartOpen ||
           IsScreenInputPassthrough || IsPhotoModeActive || IsFrontEndScreenShown || IsDialogOpen ||
           IsItemGridOpen || IsRadialMenuOpen;
}

void GameStateModel::Pause() {
    IsPaused = true;
    Time::SetScale(0);
}

void GameStateModel::Resume() {
    IsPaused = false;
    Time::SetScale(1);
}

void GameStateModel::Reset() {
    for (bool* flag :
         {&IsLoading, &IsMainLayerScreenOpen, &IsButtonPopupOpen, &IsTitlePanelOpen, &IsEventScreenActive,
          &IsMenuPanelOpen, &IsPopupPanelOpen, &IsDialogOpen, &IsSceneInputLocked, &IsSelectionPopupPending,
          &IsFrontEndPanelOpen, &IsBranchTaken, &IsDetailPanelOpen, &IsArrivalPending,
          &IsScreenTransitionRunning, &IsVesselObjectAttached, &IsSelectionHeld, &IsSceneExitPending}) {
        *flag = false;
    }
    IsScreenInputPassthrough = false;
    IsPopupLayerScreenOpen = false;
}

void GameStateModel::Reinitialise() {
    for (ReactiveProperty<bool>* flag :
         {&IsSelectionListOpen, &IsChartOpen, &IsItemGridOpen, &IsPhotoModeActive, &IsFrontEndScreenShown,
          &IsRowListOpen, &IsRadialMenuOpen, &IsPopupLayerScreenShown, &IsSceneTransitionActive,
          &IsRegionLoading, &IsScreenOpen, &IsVesselDocked, &IsVesselModeLocked, &IsTitleMenuShown,
          &IsChartHintSeen, &IsSessionStarting}) {
        flag->Renew(false);
    }
    IsUsingGamepad.Renew(IsUsingGamepad.Get());
    IsTextDisplayOptionOn.Renew(_settings.IsTextDisplayOptionOn());
    FollowScreens();
    RegionLoadedEvent.Send();
}

}  // namespace vaylorn
