#include "ui/menus/PauseMenuPresenter.h"

#include "engine/platform/Application.h"
#include "engine/ui/events/EventSystem.h"
#include "engine/ui/events/UiSelection.h"
#include "game/SceneFlow.h"
#include "narrative/text/Sentence.h"
#include "state/Gate.h"
#include "ui/TransitionDurations.h"
#include "ui/menus/MenuTexts.h"
#include "ui/menus/PromptedTextPanelView.h"
#include "ui/menus/options/ControlsNoticeView.h"

namespace vaylorn {

namespace {

constexpr float musicFadeTime = 1;
/// Longer than a double click on the window's own button, and than it takes until a held key is repeated.
constexpr double closingPause = 1;

/// The pause key does nothing at all.
const Gate& KeyGate() {
    static const Gate gate = {&IGameState::IsArrivalPending, &IGameState::IsRegionLoading,
                              &IGameState::IsChartOpen};
    return gate;
}

/// The menu stays as it is.
const Gate& ToggleGate() {
    static const Gate gate = {&IGameState::IsSceneInputLocked,      &IGameState::IsDialogOpen,
                              &IGameState::IsDiscardScreenOpen,     &IGameState::IsScreenTransitionRunning,
                              &IGameState::IsVesselObjectAttached,  &IGameState::IsRadialMenuOpen,
                              &IGameState::IsSceneTransitionActive, &IGameState::IsTitleActive,
                              &IGameState::IsStoryFadingOut,        &IGameState::IsBannerShown};
    return gate;
}

}  // namespace

void PauseMenuPresenter::OnWired() {
    Input().PressEvents(ActionId::Pause).Subscribe(*this, [this] { TryTogglePause(); });
    Application::Closing().Subscribe(*this, [this] { SaveOnClosing(); });
}

void PauseMenuPresenter::TryTogglePause() {
    const IGameState& state = GameState();
    // Nobody goes back from a story, also with another screen beside it.
    const bool isScreenInFront = (state.IsMainPanelOpen || state.IsOverlayPanelOpen) && !state.IsInStorylet;
    const bool isAnythingInFront =
        state.IsMessagePopupOpen || state.IsUpgradeScreenOpen || state.IsDiscardScreenOpen || isScreenInFront;
    if (IsOpen() || !isAnythingInFront) return TogglePauseMenu();
    if (KeyGate().IsOpen(state)) _devices.HandleBack();
}

void PauseMenuPresenter::TogglePauseMenu() {
    const IGameState& state = GameState();
    if (_isSubScreenOpen || !KeyGate().IsOpen(state) || !ToggleGate().IsOpen(state)) return;
    IsOpen() ? Close() : Open();
}

void PauseMenuPresenter::Open() {
    _previousSelection = UiSelection::GetSelected();
    _previousBack = _devices.BackAction;
    BuildMenu();
    GameState().IsPauseMenuOpen.Set(true);
    _hadScreenOpen = GameState().IsScreenOpen;
    if (!_hadScreenOpen) GameState().IsScreenOpen.SetAndNotify(true);
}

void PauseMenuPresenter::BuildMenu() {
    const PauseTexts& texts = MenuTexts::Get().Pause;
    PromptedTextPanelView& panel = CreateView<PromptedTextPanelView>(MainView().ScreenRoot());
    _panel = panel;
    panel.Setup(texts.Title, true);

    std::vector<Selectables> rows;
    const auto add = [&](const std::string& label, std::function<void()> action) -> Button& {
        Button& button = panel.AddButton(label, std::move(action));
        rows.push_back({button});
        return button;
    };
    Button& resume = add(texts.Resume, [this] { TryTogglePause(); });
    add(texts.Options, [this] { OpenOptions(); });
    if (_reports) add(texts.Report, [this] { _reports->Open(*this); });
    const bool canSave = CanSave() && !GameState().IsInStorylet;
    Button& save = panel.AddButton(
        texts.SaveAndQuit, [this, &texts] { Ask(texts.SaveAndQuit, texts.SaveAndQuitQuestion, true); });
    Button& quit = panel.AddButton(texts.Quit, [this, &texts] { Ask(texts.Quit, TellLoss(), false); });
    save.SetInteractable(canSave);
    quit.SetInteractable(!canSave);
    if (!canSave) panel.SetNote(texts.OnlyInPort);
    rows.push_back({canSave ? save : quit});
    UiUtility::LinkRows(rows);

    _devices.BackAction = [this] { TryTogglePause(); };
    _devices.SelectAndRemember(resume.Object());
}

std::string PauseMenuPresenter::TellLoss() const {
    const PauseTexts& texts = MenuTexts::Get().Pause;
    const auto minutes = static_cast<int32_t>(std::ceil(_unsaved->UnsavedTime() / 60));
    return minutes > 1 ? Sentence(texts.QuitQuestion, {minutes}) : texts.QuitSoonQuestion;
}

void PauseMenuPresenter::SaveOnClosing() {
    const Ref<IPlayerVessel> vessel = _vessels->Vessel();
    if (_isLeaving || !vessel) return;
    vessel->FinishMoving();
    if (!CanSave()) return AskToLeaveAtSea();
    try {
        // A storylet goes on at the page that was open.
        _characters.SaveCurrent();
    } catch (const std::exception& error) {
        Log::Error(std::string("the voyage could not be saved before the end: ") + error.what());
        if (Application::Stay()) AskToLeaveUnsaved(error.what());
    }
}

void PauseMenuPresenter::AskToLeaveAtSea() {
    // Closing the window once more is an answer, but not while it is closed again and again.
    const double lastClosedAt = std::exchange(_closedAt, Time::UnscaledNow());
    const bool isAnswer = _closingQuestion && _closedAt >= lastClosedAt + closingPause;
    if (isAnswer || !Application::Stay() || _closingQuestion) return;
    CloseReport();
    const PauseTexts& texts = MenuTexts::Get().Pause;
    _closingQuestion =
        Dialogs().ShowQuestion(texts.Quit, TellLoss(), "", texts.Stay, [this] { LeaveUnsaved(); });
}

void PauseMenuPresenter::LeaveUnsaved() {
    _isLeaving = true;
    Application::Quit();
}

void PauseMenuPresenter::CloseReport() {
    if (_reports) _reports->Close();
}

void PauseMenuPresenter::AskToLeaveUnsaved(const std::string& reason) {
    CloseReport();
    const PauseTexts& texts = MenuTexts::Get().Pause;
    Dialogs().Close(std::exchange(_closingQuestion, nullptr));
    _closingQuestion =
        Dialogs().ShowChoice(texts.CloseFailedTitle, Sentence(texts.CloseFailed, {reason}),
                             {.Label = texts.Quit, .Action = [this] { LeaveUnsaved(); }},
                             {.Label = texts.TryAgain, .Action = [] { Application::Close(); }});
}

void PauseMenuPresenter::Close() {
    GameState().IsPauseMenuOpen.Set(false);
    if (!_hadScreenOpen && !GameState().IsDeveloperMenuOpen) GameState().IsScreenOpen.SetAndNotify(false);
    ReleasePanel();
    RestoreSelection();
    // The options may have brought hints back.
    _tutorials->Evaluate();
}

void PauseMenuPresenter::ReleasePanel() {
    if (_panel) _panel->Close();
    _panel = nullptr;
}

void PauseMenuPresenter::RestoreSelection() {
    _screens.GiveBackSelection(std::exchange(_previousSelection, nullptr));
    _devices.BackAction = std::exchange(_previousBack, nullptr);
}

void PauseMenuPresenter::HidePauseMenu() {
    if (_panel) _panel->SetActive(false);
}

void PauseMenuPresenter::ShowPauseMenu() {
    if (_panel) _panel->SetActive(true);
}

void PauseMenuPresenter::OpenOptions() {
    _opener = UiSelection::GetSelected();
    _options.Open([this] { OnSubScreenClosed(); });
    _isSubScreenOpen = true;
    HidePauseMenu();
}

void PauseMenuPresenter::OpenPauseSubScreen() {
    _opener = UiSelection::GetSelected();
    _isSubScreenOpen = true;
    HidePauseMenu();
    ControlsNoticeView& notice = CreateView<ControlsNoticeView>(MainView().ScreenRoot());
    notice.Show([this, view = Ref(notice)] {
        view->Close();
        OnSubScreenClosed();
    });
}

void PauseMenuPresenter::OnSubScreenClosed() {
    _isSubScreenOpen = false;
    ShowPauseMenu();
    if (_opener) _devices.SelectAndRemember(_opener);
    _devices.BackAction = [this] { TryTogglePause(); };
}

void PauseMenuPresenter::Ask(const std::string& title, const std::string& question, bool saves) {
    Dialogs().ShowQuestion(title, question, "", MenuTexts::Get().Pause.Stay, [this, saves] { Leave(saves); });
}

void PauseMenuPresenter::Leave(bool saves) {
    try {
        if (saves) _characters.SaveCurrent();
    } catch (const std::exception& error) {
        Log::Error(std::string("the game goes on, because it could not be saved: ") + error.what());
        const PauseTexts& texts = MenuTexts::Get().Pause;
        Dialogs().ShowMessage(texts.SaveAndQuit, Sentence(texts.SaveFailed, {error.what()}));
        return;
    }
    _isLeaving = true;
    EventSystem::Get().SetNavigation(false);
    MainView().FadeOutAndIn(TransitionDurations::Long, [this] { QuitToTitle(); });
}

void PauseMenuPresenter::QuitToTitle() {
    _isLeaving = false;
    _sounds.FadeOutMusic(musicFadeTime);
    _music.FadeOutMusic(musicFadeTime);
    MainView().ClosePanel(IMainUiView::MainSlot);
    MainView().ClosePanel(IMainUiView::RightSlot);
    GameState().IsSceneTransitionActive.SetAndNotify(true);
    ReleasePanel();
    RestoreSelection();
    GameState().IsPauseMenuOpen.Set(false);
    EventSystem::Get().SetNavigation(true);
    EnterScene(SceneNames::Title);
}

}  // namespace vaylorn
