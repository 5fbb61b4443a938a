#pragma once

#include "narrative/above/ICharacterProvider.h"
#include "presentation/above/IMusicDirector.h"
#include "presentation/audio/ISoundCueService.h"
#include "ui/PresenterBase.h"
#include "ui/UiUtility.h"
#include "ui/menus/IReportSourceView.h"
#include "ui/menus/options/IOptionsScreen.h"
#include "world/above/IInputDeviceManager.h"
#include "world/above/IScreenStack.h"
#include "world/captain/IUnsavedTime.h"
#include "world/hints/ITutorialTriggers.h"
#include "world/vessel/IVesselProvider.h"

namespace vaylorn {

class PromptedTextPanelView;

/// The pause menu: back to the game, the options, a bug report, and the two ways to the title. Make it before
/// any screen that the pause key closes too: it has to find that screen still open.
class PauseMenuPresenter final : public PresenterBase, public IReportSourceView {
public:
    FIELDS(PresenterBase)

    PauseMenuPresenter(IInputDeviceManager& devices, IScreenStack& screens, ICharacterProvider& characters,
                       IOptionsScreen& options, IMusicDirector& music, ISoundCueService& sounds)
        : _devices(devices),
          _screens(screens),
          _characters(characters),
          _options(options),
          _music(music),
          _sounds(sounds) {}
    /// Without one the menu has no button for it.
    void SetReportScreen(IBugReportScreen* reports) { _reports = reports; }

    /// What the pause key does: opens the menu, closes it, or takes the player back from what is in front.
    void TryTogglePause();
    /// What the menu's own button does: the same, but over whatever is in front.
    void TogglePauseMenu();
    void HidePauseMenu() override;
    void ShowPauseMenu() override;
    bool IsOpen() const { return GameState().IsPauseMenuOpen; }
    /// Tells of the controls, in front of the open menu.
    void OpenPauseSubScreen();

private:
    void OnWired() override;
    void Open();
    void Close();
    void BuildMenu();
    bool CanSave() const { return _vessels->IsMadeFast() && _characters.CanSave(); }
    std::string TellLoss() const;
    /// Whoever closes the window in port or at a mooring keeps what was done there. Where that can't be, he
    /// is asked.
    void SaveOnClosing();
    void AskToLeaveUnsaved(const std::string& reason);
    void AskToLeaveAtSea();
    /// The form would lie over the question.
    void CloseReport();
    void LeaveUnsaved();
    void OpenOptions();
    void OnSubScreenClosed();
    void Ask(const std::string& title, const std::string& question, bool saves);
    void Leave(bool saves);
    void QuitToTitle();
    void ReleasePanel();
    void RestoreSelection();

    IInputDeviceManager& _devices;
    IScreenStack& _screens;
    ICharacterProvider& _characters;
    IOptionsScreen& _options;
    IMusicDirector& _music;
    ISoundCueService& _sounds;
    Service<ITutorialTriggers> _tutorials{this};
    Service<IVesselProvider> _vessels{this};
    Service<IUnsavedTime> _unsaved{this};
    IBugReportScreen* _reports = nullptr;

    Ref<PromptedTextPanelView> _panel;
    Ref<IPopupView> _closingQuestion;
    /// The window, at sea.
    double _closedAt = 0;
    /// The player has decided: there is nothing more to store or to ask.
    bool _isLeaving = false;
    /// Of the options: the selection comes back to it.
    Ref<GameObject> _opener;
    bool _isSubScreenOpen = false;
    // Before it was opened.
    Ref<GameObject> _previousSelection;
    std::function<void()> _previousBack;
    bool _hadScreenOpen = false;
};

}  // namespace vaylorn
