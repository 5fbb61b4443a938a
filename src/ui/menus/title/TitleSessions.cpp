// The stored sessions of the title menu.

#include "engine/ui/events/EventSystem.h"
#include "narrative/text/Sentence.h"
#include "ui/CreateView.h"
#include "ui/menus/title/SaveVersions.h"
#include "ui/menus/title/SessionTexts.h"
#include "ui/menus/title/TitleMenuPresenter.h"
#include "ui/menus/title/TitleMenuView.h"

namespace vaylorn {

void TitleMenuPresenter::OpenSessionPanel() {
    HideMainMenu();
    _sessionPanel = CreateView<StepListView>(MainView().ScreenRoot());
    Selectables controls;
    const std::vector<SessionSummary> sessions = _sessions.GetSessions();
    const int32_t stored = _sessions.CountSessions();
    for (const SessionSummary& session : sessions) AddSessionEntry(session, controls);
    _unreadable = stored - static_cast<int32_t>(sessions.size());
    _sessionPanel->Setup(TitleTexts::Get().Load, controls);
    ShowNote();
    AddBackButton(_sessionPanel->Footer(), [this] {
        if (!_isStarting) ShowMainMenu();
    });
    LinkSessions();
    RefreshPrompts();
    controls.empty() ? Select(_back->Button()) : Select(*controls.front());
}

void TitleMenuPresenter::LinkSessions() {
    const std::vector<Selectables> rows = _sessionPanel->Rows();
    UiUtility::LinkRows(rows);
    // Also while the gamepad hides it.
    if (!rows.empty()) UiUtility::LinkVertical(rows.back(), {_back->Button()});
}

void TitleMenuPresenter::ShowNote() {
    _sessionPanel->SetNote(
        _unreadable > 0 ? Sentence(TitleTexts::Get().Unreadable, {_unreadable, _sessions.SessionsPath()})
        : _sessions.CountSessions() == 0 ? TitleTexts::Get().NoSessions
                                         : "");
}

void TitleMenuPresenter::AddSessionEntry(const SessionSummary& session, Selectables& controls) {
    const Ref<TwoLineTextItemView> entry = CreateView<TwoLineTextItemView>(_sessionPanel->Content());
    entry->Setup(SessionTexts::Title(session), SessionTexts::Details(session));
    entry->SetPicture(_sessions.LoadSessionImage(session.Key));
    const auto addButton = [&](const std::string& label, Action action) -> LabelButtonItemView& {
        LabelButtonItemView& button = CreateView<LabelButtonItemView>(entry->ButtonParent());
        button.SetLabel(label);
        button.Clicks().Subscribe(button, std::move(action));
        controls.emplace_back(button.Button());
        return button;
    };
    addButton(TitleTexts::Get().LoadSession, [this, key = session.Key] {
        if (!_isStarting) LoadSession(key);
    }).SetInteractable(SaveVersions::IsCompatible(session.Version));
    addButton(TitleTexts::Get().DeleteSession, [this, entry, key = session.Key] {
        if (!_isStarting) AskToDelete(entry, key);
    });
}

void TitleMenuPresenter::AskToDelete(const Ref<TwoLineTextItemView>& entry, const std::string& key) {
    Dialogs().ShowQuestion(TitleTexts::Get().DeleteTitle, TitleTexts::Get().DeleteText,
                           TitleTexts::Get().DeleteAction, TitleTexts::Get().KeepAction, [this, entry, key] {
                               Try(TitleTexts::Get().DeleteProblem, [&] { DeleteSession(entry, key); });
                           });
}

void TitleMenuPresenter::DeleteSession(const Ref<TwoLineTextItemView>& entry, const std::string& key) {
    CharacterEquipmentModel blank;
    blank.SessionKey = key;
    _sessions.DeleteSession(blank);
    if (entry) entry->Close();
    if (!_sessionPanel) return;
    _sessionPanel->Refresh();
    LinkSessions();
    ShowNote();
    RefreshPrompts();
    if (_sessionPanel->Count() == 0) Select(_back->Button());
}

void TitleMenuPresenter::LoadSession(const std::string& key) {
    _isStarting = true;
    const std::optional<SessionSummary> session = _sessions.GetSummary(key);
    const std::string version = session ? session->Version : "";
    const bool isOld = !SaveVersions::IsCompatible(version);
    const bool isWarned = isOld || SaveVersions::IsTrial(version);
    const auto resume = [this, key, isWarned] {
        EventSystem::Get().SetNavigation(false);
        _view->RunWhenContentLoaded([this, key, isWarned] {
            Try(TitleTexts::Get().LoadProblem, [this, key, isWarned] { ResumeSession(key, isWarned); });
        });
    };
    if (!isWarned) return resume();
    Dialogs().ShowMessage(
        "", isOld ? TitleTexts::Get().OldSessionWarning : TitleTexts::Get().EarlySessionWarning, resume);
}

void TitleMenuPresenter::ResumeSession(const std::string& key, bool dealCharts) {
    GameState().IsStartingFromTitle = true;
    if (!_characters.LoadSession(key, dealCharts)) return ShowProblem(TitleTexts::Get().LoadProblem);
    if (!_sessions.HasFallenBack(key)) return LeaveTitle();
    Dialogs().ShowMessage("", TitleTexts::Get().OlderSave, [this] { LeaveTitle(); });
}

}  // namespace vaylorn
