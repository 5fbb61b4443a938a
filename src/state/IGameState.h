#pragma once

#include "engine/base/Values.h"
#include "engine/reactive/ReactiveProperty.h"

namespace vaylorn {

/// A plain flag whose setting does something more.
class LinkedFlag {
public:
    explicit LinkedFlag(std::function<void(bool)> onSet) : _onSet(std::move(onSet)) {}
    LinkedFlag(const LinkedFlag&) = delete;
    LinkedFlag& operator=(const LinkedFlag&) = delete;
    LinkedFlag& operator=(bool value) {
        _value = value;
        _onSet(value);
        return *this;
    }
    operator bool() const { return _value; }

private:
    bool _value = false;
    std::function<void(bool)> _onSet;
};

/// What the game is doing at this moment: which screens and modes are up, what is being loaded, what the
/// vessel is doing. Whoever owns a screen or mode sets its flag, and every input gate reads those of all the
/// others.
class IGameState {
public:
    virtual ~IGameState() = default;

    /// The title or front end is up, or a blocking scene load runs.
    bool IsTitleActive = false;
    bool IsMainPanelOpen = false;
    /// Setting it also tells the subscribers of `IsOverlayPanelShown`, each time.
    LinkedFlag IsOverlayPanelOpen{[this](bool value) { IsOverlayPanelShown.SetAndNotify(value); }};
    /// An animated banner is up and holds the game back.
    bool IsBannerShown = false;
    bool IsTitlePanelOpen = false;
    /// The transfer screen is open; it moves added entries only then.
    bool IsTransferScreenOpen = false;
    /// A menu flow, such as naming a vessel, holds the screens' input.
    bool IsMenuFlowBusy = false;
    /// The message with two texts is shown.
    bool IsMessagePopupOpen = false;
    /// A dialog, popup panel or the radial menu holds the input.
    bool IsDialogOpen = false;
    /// The popup list of an options row is open.
    ReactiveProperty<bool> IsPopupListOpen;
    /// From leaving the game's scenes until the next scene stands.
    bool IsSceneInputLocked = false;
    /// The story screen fades out towards the notice list, until that list closes.
    bool IsStoryFadingOut = false;
    bool IsIntroShowing = false;
    bool IsCharacterCreationOpen = false;
    ReactiveProperty<bool> IsChartOpen;
    ReactiveProperty<bool> IsPauseMenuOpen;
    ReactiveProperty<bool> IsBugReportOpen;
    ReactiveProperty<bool> IsDiscardScreenOpen;
    ReactiveProperty<bool> IsUpgradeScreenOpen;
    ReactiveProperty<bool> IsRadialMenuOpen;
    /// Follows `IsOverlayPanelOpen`; never write it.
    ReactiveProperty<bool> IsOverlayPanelShown;

    /// Something is open over the game, so nothing else may open.
    virtual bool IsAnythingBlocking() const = 0;
    /// For whoever has closed: the game goes on, unless something else is still open over it.
    void EndScreen() {
        if (!IsAnythingBlocking()) IsScreenOpen.Set(false);
    }

    /// Scenes are being swapped. Also goes on and off within one call when the world is entered.
    ReactiveProperty<bool> IsSceneTransitionActive;
    /// A character was created over another one, and the upgrade screen has not been offered yet.
    bool IsFirstUpgradeDue = false;
    /// The world is being entered, and the game scene has not handled the arrival yet.
    bool IsArrivalPending = false;
    /// Where the vessel was when the world was entered.
    Vec3F LastVesselPosition;
    /// The title's intro has been played in this run.
    bool HasShownTitleIntro = false;
    ReactiveProperty<bool> IsRegionLoading;
    /// A full-screen fade runs, or one has left the screen black.
    bool IsScreenTransitionRunning = false;
    /// The picture is darkening, and what the player has decided is done once it is dark.
    bool IsScreenDarkening = false;
    /// An object of the scene, such as a gate, has taken the vessel over.
    ReactiveProperty<bool> IsVesselObjectAttached;
    Subject<> RegionLoadedEvent;
    ReactiveProperty<bool> IsUsingGamepad;
    /// A full screen covers the game. True pauses the game and false resumes it, before anybody else is told.
    ReactiveProperty<bool> IsScreenOpen;
    ReactiveProperty<bool> IsTextLarge;
    /// Between `Pause` and `Resume`.
    bool IsPaused = false;
    /// The back action is held by a dialog, a popup list or a flow; dialogs put the old value back.
    bool IsBackHeld = false;
    /// With `IsSceneInputLocked`; back does nothing on a focused story screen.
    bool IsSceneExitPending = false;
    /// The pointer is over the interface, so the vessel ignores it.
    bool IsPointerOverUi = false;
    /// Statistics of the store client can be used.
    bool IsPlatformClientReady = false;
    /// The store client was started.
    bool IsAchievementCheckAllowed = false;
    bool IsFollowUpPending = false;
    /// The vessel was exchanged in port; docks ignore requests until it stands there again.
    bool IsExchangePending = false;
    /// The vessel's own objects are off: touching agents does not provoke them, and prompts stay away.
    bool AreShipObjectsOff = false;
    bool IsOverdriveMode = false;
    /// Also after casting off. It decides what the port offers.
    bool IsInHomePort = false;
    /// The vessel is in port. Never set it for another hold: saving, equipping and using items depend on it.
    ReactiveProperty<bool> IsVesselDocked;
    /// A slot holds an item that the character may not use, so overdrive may not engage.
    ReactiveProperty<bool> IsOverdriveBlocked;
    /// A storylet is being played and may not be left.
    ReactiveProperty<bool> IsInStorylet;
    ReactiveProperty<bool> IsChartHintSeen;
    /// A storylet's page is moving, from the choice of a branch until its outcome is shown.
    ReactiveProperty<bool> IsStoryletTransitionRunning;
    /// A stored session is being started from the title.
    bool IsStartingFromTitle = false;
    bool IsPrologue = false;
    /// The developer menu is open: the vessel takes input under a screen. True also opens `IsScreenOpen`;
    /// false leaves it.
    LinkedFlag IsDeveloperMenuOpen{[this](bool value) {
        if (value) IsScreenOpen.SetAndNotify(true);
    }};
    /// A region's scene runs on its own, without the game scene.
    bool IsStandaloneScene = false;
    bool AreAgentLabelsShown = false;

    /// Stop and start the game's time. They don't nest.
    virtual void Pause() = 0;
    virtual void Resume() = 0;
};

}  // namespace vaylorn
