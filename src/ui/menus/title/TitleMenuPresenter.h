#pragma once

#include "narrative/above/ICharacterProvider.h"
#include "state/IGameSettings.h"
#include "ui/PresenterBase.h"
#include "ui/creation/IStoryletBranchesPresenter.h"
#include "ui/menus/IRollingScreen.h"
#include "ui/menus/options/IOptionsScreen.h"
#include "ui/menus/title/ClipButtonItemView.h"
#include "ui/menus/title/SpawnedPreviewView.h"
#include "ui/menus/title/StepListView.h"
#include "ui/menus/title/ThreeChoiceDialogView.h"
#include "ui/menus/title/TwoLineTextItemView.h"
#include "ui/menus/title/VersionLabel.h"
#include "ui/widgets/LabelButtonItemView.h"
#include "world/above/IInputDeviceManager.h"

namespace vaylorn {

class TitleMenuView;

/// The menu of the title: a new game, the stored ones, and the way out. Whatever goes wrong on the way into a
/// game is told, and leads back to the menu.
class TitleMenuPresenter final : public PresenterBase {
public:
    FIELDS(PresenterBase)

    /// A game can be begun while fewer are stored.
    static constexpr int32_t MostSessions = 6;

    TitleMenuPresenter(ICharacterProvider& characters, ISessionService& sessions,
                       IInputDeviceManager& devices)
        : _characters(characters), _sessions(sessions), _devices(devices) {}
    /// For `StartWithSession`.
    void SetCreation(IStoryletBranchesPresenter* creation) { _creation = creation; }
    /// An entry whose screen is missing can't be chosen.
    void SetScreens(IOptionsScreen* options, IRollingScreen* credits) {
        _options = options;
        _credits = credits;
    }

    /// Each time the title is shown.
    void Initialize(TitleMenuView& view);
    /// When the gamepad has lost the selection.
    void SelectDefaultEntry();
    void ShowMainMenu();
    /// Says what has gone wrong and goes back to the menu.
    void ShowProblem(const std::string& text);
    /// Has the heir made, and enters the world anew with them. The title need not be there.
    void StartWithSession(const Shared<CharacterEquipmentModel>& successor);
    /// Before the title goes.
    void Dispose();

private:
    using Action = std::function<void()>;

    /// Also with the mouse, so that the keyboard can go on from there.
    void Select(const Selectable& control);

    // The menu.

    void BuildMenu();
    ClipButtonItemView& AddEntry(const std::string& label, void (TitleMenuPresenter::*action)());
    void HideMainMenu();
    bool CanContinue();
    /// Why an entry can't be chosen, or what will go wrong; usually empty.
    std::string FindNote(int32_t stored) const;
    void OpenOptions();
    void OpenCredits();
    void CloseCredits();
    void Quit();
    void ShowPrompts(const Ref<ButtonPromptBar>& bar, bool canChoose, bool hasBack) const;
    /// The button that the mouse has for it; the gamepad has a prompt.
    void AddBackButton(Transform& parent, Action action);
    void RefreshPrompts();

    // A new game.

    void BeginNewGame();
    void OpenNewGamePanel();
    void ChooseKind(bool withHeirs);
    void AskDifficulty(bool withHeirs);
    void StartNewGame();

    // The stored ones.

    void Continue();
    void OpenSessionPanel();
    void AddSessionEntry(const SessionSummary& session, Selectables& controls);
    void AskToDelete(const Ref<TwoLineTextItemView>& entry, const std::string& key);
    void DeleteSession(const Ref<TwoLineTextItemView>& entry, const std::string& key);
    /// Warns of an old one first.
    void LoadSession(const std::string& key);
    void ResumeSession(const std::string& key, bool dealCharts);
    void LinkSessions();
    void ShowNote();

    void ClosePanels();
    void LeaveTitle();
    /// Runs it, and tells what it throws.
    void Try(const std::string& problem, const Action& action);

    ICharacterProvider& _characters;
    ISessionService& _sessions;
    IInputDeviceManager& _devices;
    IStoryletBranchesPresenter* _creation = nullptr;
    IOptionsScreen* _options = nullptr;
    IRollingScreen* _credits = nullptr;

    Ref<TitleMenuView> _view;
    Ref<VersionLabel> _menu;
    Ref<ClipButtonItemView> _continue;
    Ref<ClipButtonItemView> _newGame;
    Ref<ClipButtonItemView> _load;
    /// The entry that was selected when the menu made way for a panel.
    Ref<GameObject> _chosen;

    Ref<SpawnedPreviewView> _newGamePanel;
    Ref<ThreeChoiceDialogView> _difficulty;
    Ref<StepListView> _sessionPanel;
    Ref<LabelButtonItemView> _back;

    Subscriptions _subscriptions;
    /// From the choice of an entry until the menu is shown again.
    bool _isBusy = false;
    /// A game is being started, or the menu comes back: the panels stay as they are.
    bool _isStarting = false;
    /// Sessions that the open list leaves out.
    int32_t _unreadable = 0;
};

}  // namespace vaylorn
