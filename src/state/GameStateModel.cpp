#include "state/GameStateModel.h"

#include "engine/input/Actions.h"
#include "engine/time/Time.h"
#include "engine/ui/events/PressRules.h"

namespace vaylorn {

GameStateModel::GameStateModel(IGameSettings& settings) : _settings(settings) {
    IsTextLarge.Set(settings.IsTextLarge());
    FollowScreens();
}

void GameStateModel::FollowScreens() {
    // Subscribing delivers the present "closed", which starts the clock.
    _screens = IsScreenOpen.Subscribe([this](bool isOpen) {
        isOpen ? Pause() : Resume();
        Actions::LetGo();
    });
    // The stick that points in it would scroll the page that it opens.
    _quickMenu = IsRadialMenuOpen.Subscribe([] { Actions::LetGo(); });
    // The same buttons dock and cast off.
    _docking = IsVesselDocked.Subscribe([] {
        Actions::LetGo();
        PressRules::Get().EndQuickPresses();
    });
}

bool GameStateModel::IsAnythingBlocking() const {
    return IsMainPanelOpen || IsOverlayPanelOpen || IsUpgradeScreenOpen || IsChartOpen ||
           IsDeveloperMenuOpen || IsBugReportOpen || IsDiscardScreenOpen || IsDialogOpen || IsPauseMenuOpen ||
           IsRadialMenuOpen || IsStoryFadingOut;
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
         {&IsTitleActive, &IsMainPanelOpen, &IsBannerShown, &IsTitlePanelOpen, &IsTransferScreenOpen,
          &IsMenuFlowBusy, &IsMessagePopupOpen, &IsDialogOpen, &IsSceneInputLocked, &IsStoryFadingOut,
          &IsIntroShowing, &IsCharacterCreationOpen, &IsFirstUpgradeDue, &IsArrivalPending,
          &IsScreenTransitionRunning, &IsScreenDarkening, &IsBackHeld, &IsSceneExitPending}) {
        *flag = false;
    }
    IsVesselObjectAttached.Set(false);
    IsDeveloperMenuOpen = false;
    IsOverlayPanelOpen = false;
}

void GameStateModel::Reinitialise() {
    for (ReactiveProperty<bool>* flag :
         {&IsPopupListOpen, &IsChartOpen, &IsPauseMenuOpen, &IsBugReportOpen, &IsDiscardScreenOpen,
          &IsUpgradeScreenOpen, &IsRadialMenuOpen, &IsOverlayPanelShown, &IsSceneTransitionActive,
          &IsVesselObjectAttached, &IsRegionLoading, &IsScreenOpen, &IsVesselDocked, &IsOverdriveBlocked,
          &IsInStorylet, &IsChartHintSeen, &IsStoryletTransitionRunning}) {
        flag->Renew(false);
    }
    IsUsingGamepad.Renew(IsUsingGamepad.Get());
    IsTextLarge.Renew(_settings.IsTextLarge());
    FollowScreens();
    RegionLoadedEvent.Send();
}

}  // namespace vaylorn
