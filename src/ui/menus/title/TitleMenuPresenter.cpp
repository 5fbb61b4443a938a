#include "ui/menus/title/TitleMenuPresenter.h"

#include "engine/platform/Application.h"
#include "engine/platform/Files.h"
#include "engine/ui/events/EventSystem.h"
#include "engine/ui/events/UiSelection.h"
#include "game/SceneFlow.h"
#include "narrative/text/Sentence.h"
#include "ui/CreateView.h"
#include "ui/TransitionDurations.h"
#include "ui/menus/title/SaveVersions.h"
#include "ui/menus/title/TitleMenuView.h"

namespace vaylorn {

void TitleMenuPresenter::Initialize(TitleMenuView& view) {
    Dispose();
    _view = view;
    _characters.SetCurrent(nullptr);
    GameState().IsTitlePanelOpen = false;
    BuildMenu();
    ShowMainMenu();
    _subscriptions.Add(GameState().IsUsingGamepad.Subscribe([this] { RefreshPrompts(); }));
    _subscriptions.Add(Input().PressEvents(ActionId::Back).Subscribe([this] { CloseCredits(); }));
    _subscriptions.Add(Input().PressEvents(ActionId::Pause).Subscribe([this] {
        CloseCredits();
        if (_newGamePanel || _difficulty || _sessionPanel) _devices.HandleBack();
    }));
    const auto holdCredits = [this](bool isHeld) {
        return [this, isHeld](const InputActionEvent& event) {
            const bool isMeant = event.Action == ActionId::Thrust || event.Action == ActionId::SecondChoice;
            if (isMeant && GameState().IsTitlePanelOpen) _credits->SetFast(isHeld);
        };
    };
    _subscriptions.Add(Input().PressEvents().Subscribe(holdCredits(true)));
    _subscriptions.Add(Input().ReleaseEvents().Subscribe(holdCredits(false)));
}

void TitleMenuPresenter::BuildMenu() {
    _menu = CreateView<VersionLabel>(MainView().MenuRoot());
    _menu->SetVersion(Sentence(TitleTexts::Get().Version, {Application::Version()}));
    _continue = AddEntry(TitleTexts::Get().Continue, &TitleMenuPresenter::Continue);
    _newGame = AddEntry(TitleTexts::Get().NewGame, &TitleMenuPresenter::BeginNewGame);
    _load = AddEntry(TitleTexts::Get().Load, &TitleMenuPresenter::OpenSessionPanel);
    AddEntry(TitleTexts::Get().Options, &TitleMenuPresenter::OpenOptions)
        .SetInteractable(_options != nullptr);
    AddEntry(TitleTexts::Get().Credits, &TitleMenuPresenter::OpenCredits)
        .SetInteractable(_credits != nullptr);
    AddEntry(TitleTexts::Get().Quit, &TitleMenuPresenter::Quit);
}

ClipButtonItemView& TitleMenuPresenter::AddEntry(const std::string& label,
                                                 void (TitleMenuPresenter::*action)()) {
    ClipButtonItemView& entry = CreateView<ClipButtonItemView>(_menu->Content());
    entry.Object().Name = label;
    entry.SetLabel(label);
    entry.Clicks().Subscribe(entry, [this, action] {
        if (!std::exchange(_isBusy, true)) (this->*action)();
    });
    return entry;
}

void TitleMenuPresenter::ShowMainMenu() {
    ClosePanels();
    _isBusy = _isStarting = false;
    EventSystem::Get().SetNavigation(true);
    _view->PlaySound();
    _view->SetMenuShown(true);
    _menu->SetActive(true);
    const int32_t stored = _sessions.CountSessions();
    _continue->SetInteractable(CanContinue());
    _newGame->SetInteractable(stored < MostSessions);
    _menu->SetNote(FindNote(stored));
    _load->SetInteractable(stored > 0);
    _devices.BackAction = nullptr;
    const Ref<Selectable> chosen = _chosen ? _chosen->Get<Selectable>() : nullptr;
    chosen && chosen->IsInteractable() ? Select(*chosen) : SelectDefaultEntry();
}

void TitleMenuPresenter::HideMainMenu() {
    _chosen = UiSelection::GetSelected();
    _view->SetMenuShown(false);
    _menu->SetActive(false);
}

bool TitleMenuPresenter::CanContinue() {
    const std::string key = _sessions.LatestKey();
    if (key.empty()) return false;
    const std::optional<SessionSummary> latest = _sessions.GetSummary(key);
    if (!latest) Log::Warning("the latest session, " + key + ", can't be continued: nothing tells of it");
    return latest && SaveVersions::IsCompatible(latest->Version);
}

std::string TitleMenuPresenter::FindNote(int32_t stored) const {
    const TitleTexts& texts = TitleTexts::Get();
    const std::string folder = _sessions.SessionsPath();
    const std::string reason = WhyUnwritable(folder, 0);
    if (!reason.empty()) return Sentence(texts.FolderProblem, {folder, reason});
    if (_view->HasOldContent()) return texts.OldContent;
    if (stored > 0 && !_sessions.GetSummary(_sessions.LatestKey())) return texts.LastUnreadable;
    return stored < MostSessions ? "" : Sentence(texts.NoRoom, {MostSessions});
}

void TitleMenuPresenter::SelectDefaultEntry() {
    if (_isBusy || !_menu) return;
    for (const Ref<ClipButtonItemView>& entry : {_continue, _newGame, _load}) {
        if (entry->Button().IsInteractable()) return Select(entry->Button());
    }
}

void TitleMenuPresenter::Select(const Selectable& control) {
    _devices.SelectAndRemember(control.Object());
    _devices.Reselect();
}

void TitleMenuPresenter::OpenOptions() {
    HideMainMenu();
    _options->Open([this] { ShowMainMenu(); });
}

void TitleMenuPresenter::OpenCredits() {
    HideMainMenu();
    GameState().IsTitlePanelOpen = true;
    _credits->Show([this] {
        GameState().IsTitlePanelOpen = false;
        ShowMainMenu();
    });
}

void TitleMenuPresenter::CloseCredits() {
    if (GameState().IsTitlePanelOpen) _credits->FadeOut();
}

void TitleMenuPresenter::Quit() { Application::Quit(); }

void TitleMenuPresenter::ShowPrompts(const Ref<ButtonPromptBar>& bar, bool canChoose, bool hasBack) const {
    if (!bar) return;
    bar->HideAll();
    if (!GameState().IsUsingGamepad) return;
    const PromptState state = StateOf(canChoose);
    bar->Show(PromptKind::Move, TitleTexts::Get().Select, state);
    bar->Show(PromptKind::Choose, TitleTexts::Get().Choose, state);
    if (hasBack) bar->Show(PromptKind::Back, TitleTexts::Get().Back);
    bar->RebuildLayout();
}

void TitleMenuPresenter::RefreshPrompts() {
    if (_menu) ShowPrompts(_menu->Prompts(), true, false);
    if (_newGamePanel) ShowPrompts(_newGamePanel->Prompts(), !_isStarting, true);
    if (_sessionPanel) ShowPrompts(_sessionPanel->Prompts(), _sessionPanel->Count() > 0, true);
    if (_back) _back->SetActive(!GameState().IsUsingGamepad);
}

void TitleMenuPresenter::AddBackButton(Transform& parent, Action action) {
    _back = CreateView<LabelButtonItemView>(parent);
    _back->SetLabel(TitleTexts::Get().Back);
    _back->Clicks().Subscribe(*_back, action);
    _devices.BackAction = std::move(action);
}

void TitleMenuPresenter::ClosePanels() {
    if (_newGamePanel) _newGamePanel->Close();
    if (_difficulty) _difficulty->Close();
    if (_sessionPanel) _sessionPanel->Close();
}

void TitleMenuPresenter::BeginNewGame() {
    GameState().IsStartingFromTitle = false;
    EventSystem::Get().SetNavigation(false);
    MainView().FadeOutAndIn(TransitionDurations::Short,
                            [this] { Try(TitleTexts::Get().StartProblem, [this] { OpenNewGamePanel(); }); });
}

void TitleMenuPresenter::OpenNewGamePanel() {
    HideMainMenu();
    EventSystem::Get().SetNavigation(true);
    _newGamePanel = CreateView<SpawnedPreviewView>(MainView().ScreenRoot());
    const TitleTexts& texts = TitleTexts::Get();
    _newGamePanel->SetTexts(texts.NewGameTitle, texts.NewGameText, texts.WithHeirsText,
                            texts.WithoutHeirsText);
    if (const std::optional<SessionSummary> latest = _sessions.GetSummary(_sessions.LatestKey()))
        _newGamePanel->ShowSummary(*latest, _sessions.LoadSessionImage(latest->Key));
    Selectables choices;
    for (const auto& [label, withHeirs] :
         {std::pair(TitleTexts::Get().WithHeirs, true), std::pair(TitleTexts::Get().WithoutHeirs, false)}) {
        LabelButtonItemView& choice = CreateView<LabelButtonItemView>(_newGamePanel->Choices());
        choice.SetLabel(label);
        choice.Clicks().Subscribe(choice, [this, heirs = withHeirs] { ChooseKind(heirs); });
        choices.emplace_back(choice.Button());
    }
    AddBackButton(_newGamePanel->Footer(), [this] {
        if (std::exchange(_isStarting, true)) return;
        MainView().FadeOutAndIn(TransitionDurations::Short, [this] { ShowMainMenu(); });
    });
    const Ref<Selectable> back = _back->Button();
    UiUtility::SetExplicitNavigation(*choices[0], nullptr, choices[1], nullptr, back);
    UiUtility::SetExplicitNavigation(*choices[1], choices[0], nullptr, nullptr, back);
    UiUtility::SetExplicitNavigation(*back, nullptr, nullptr, choices[0], nullptr);
    RefreshPrompts();
    Select(*choices[0]);
}

void TitleMenuPresenter::ChooseKind(bool withHeirs) {
    if (std::exchange(_isStarting, true)) return;
    _view->FadeSound();
    _newGamePanel->SetInteractable(false);
    RefreshPrompts();
    _view->RunWhenContentLoaded([this, withHeirs] {
        Try(TitleTexts::Get().StartProblem, [this, withHeirs] { AskDifficulty(withHeirs); });
    });
}

void TitleMenuPresenter::AskDifficulty(bool withHeirs) {
    if (_newGamePanel) _newGamePanel->Close();
    _characters.StartNewCharacter("", withHeirs, "", true);
    _difficulty = CreateView<ThreeChoiceDialogView>(MainView().ScreenRoot());
    const auto cancel = [this] {
        _characters.SetCurrent(nullptr);
        GameState().IsPrologue = false;
        ShowMainMenu();
    };
    _difficulty->Setup(
        TitleTexts::Get().Difficulty, _characters.Current(),
        [this] { Try(TitleTexts::Get().StartProblem, [this] { StartNewGame(); }); }, cancel);
}

void TitleMenuPresenter::StartNewGame() {
    _characters.SaveCurrent();
    LeaveTitle();
}

void TitleMenuPresenter::StartWithSession(const Shared<CharacterEquipmentModel>& successor) {
    Dispose();
    GameState().IsStartingFromTitle = true;
    LeaveWorld(GameState());
    _creation->Open(
        successor, [this] { LoadFollowOnScene(GameState()); }, true, nullptr);
}

void TitleMenuPresenter::Continue() { LoadSession(_sessions.LatestKey()); }

void TitleMenuPresenter::LeaveTitle() {
    _view->FadeSound();
    GameState().IsTitleActive = false;
    EventSystem::Get().SetNavigation(false);
    MainView().FadeOut(TransitionDurations::Long, [this] {
        Dispose();
        EnterScene(SceneNames::Game);
    });
}

void TitleMenuPresenter::Try(const std::string& problem, const Action& action) {
    try {
        action();
    } catch (const std::exception& error) {
        Log::Error("the title: " + std::string(error.what()));
        ShowProblem(problem + "\n\n" + error.what());
    }
}

void TitleMenuPresenter::ShowProblem(const std::string& text) {
    GameState().IsStartingFromTitle = false;
    ShowMainMenu();
    Dialogs().ShowMessage(TitleTexts::Get().ProblemTitle, text);
}

void TitleMenuPresenter::Dispose() {
    _subscriptions.Dispose();
    ClosePanels();
    if (_menu) _menu->Close();
    _isBusy = _isStarting = false;
    _devices.BackAction = nullptr;
    EventSystem::Get().SetNavigation(true);
}

}  // namespace vaylorn
