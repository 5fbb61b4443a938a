#include "ui/reports/BugReportPresenter.h"

#include "engine/platform/Files.h"
#include "engine/ui/events/UiSelection.h"
#include "game/diagnostics/DiagnosticsReport.h"
#include "narrative/text/Sentence.h"
#include "ui/CreateView.h"
#include "ui/reports/FeedbackReportPanel.h"

namespace vaylorn {

namespace {

constexpr int32_t screenshotSize = 2048;
constexpr int32_t previewSize = 512;
constexpr size_t longestSummary = 64;
constexpr const char* attachmentType = "application/octet-stream";
/// In the player's folder.
constexpr const char* settingsFiles[] = {"preferences.json", "controls.json", "achievements.json"};

std::string Shortened(const std::string& summary) {
    if (Utf16Length(summary) <= longestSummary) return summary;
    return std::string(Utf16Prefix(summary, longestSummary - 1)) + "…";
}

/// What a link leads to isn't the game's to show to others.
std::optional<std::string> ReadIfThere(const std::filesystem::path& path) {
    const bool isThere = std::filesystem::exists(path) && !std::filesystem::is_symlink(path);
    return isThere ? std::optional(ReadWholeFile(path)) : std::nullopt;
}

std::string DeviceFact(const Report& report, std::string_view name) {
    const auto fact = std::ranges::find(report.DeviceMetadata, name, &ReportValue::Name);
    return fact == report.DeviceMetadata.end() ? "unknown" : fact->Value;
}

}  // namespace

template <class Answer>
std::function<void(Answer)> BugReportPresenter::WhileOpen(void (BugReportPresenter::*handler)(Answer)) {
    return [self = Ref(*this), closings = _closings, handler](Answer answer) {
        if (self && self->_closings == closings) (*self.*handler)(answer);
    };
}

void BugReportPresenter::Initialize() {
    if (_form) return;
    _client.Configure({});
    _form = CreateView<FeedbackReportPanel>(MainView().ReportRoot());
    _form->SubmitButton().Clicked().Subscribe(*this, [this] { Submit(); });
    _key = Input().PressEvents(ActionId::BugReport).Subscribe([this] { Open(nullptr); });
}

void BugReportPresenter::Dispose() {
    Close();
    _key.Dispose();
    if (_form) _form->Close();
}

void BugReportPresenter::Open(const Ref<IReportSourceView>& source) {
    if (!_form || _step != Step::Closed) return;
    _step = Step::Capturing;
    IGameState& state = GameState();
    // The quick menu goes with the gamepad. It must give back the input and the clock before the form takes
    // them.
    if (state.IsRadialMenuOpen) _devices.DeactivateGamepadMode(false);
    state.IsBugReportOpen.Set(true);
    _previousSelection = UiSelection::GetSelected();
    _previousTimeScale = Time::Scale();
    _hadScreenOpen = state.IsScreenOpen;
    _hadGamepad = state.IsUsingGamepad;
    if (!_hadScreenOpen) state.IsScreenOpen.SetAndNotify(true);
    Time::SetScale(0);
    if (_hadGamepad) _devices.DeactivateGamepadMode(true);
    Input().DisableInput();

    _form->Open([this] { Close(); });
    _source = source;
    if (_source) _source->HidePauseMenu();
    _client.ClearScreenshots();
    _client.TakeScreenshot(screenshotSize, screenshotSize);
    _client.TakeScreenshot(previewSize, previewSize, WhileOpen(&BugReportPresenter::OnPreviewCaptured));
}

void BugReportPresenter::OnPreviewCaptured(const std::string& png) {
    auto preview = std::make_unique<Texture>(1, 1);
    if (png.empty() || !preview->DecodePng(png)) preview.reset();
    _form->Show(std::move(preview), [this] { Close(); });
    _step = Step::Creating;
    _form->SubmitButton().SetInteractable(false);
    _client.CreateReport(WhileOpen(&BugReportPresenter::OnReportCreated));
}

void BugReportPresenter::OnReportCreated(const Shared<Report>& report) {
    _report = report;
    _step = Step::Editing;
    _form->SubmitButton().SetInteractable(true);
}

void BugReportPresenter::Submit() {
    if (_step != Step::Editing) return;
    FillIn();
    AttachFiles();
    AddDimensions();
    _step = Step::Sending;
    _sendStart = Time::UnscaledNow();
    OnSendProgress(0);
    _client.Send(_report, WhileOpen(&BugReportPresenter::OnSendProgress),
                 WhileOpen(&BugReportPresenter::OnSendFinished));
}

void BugReportPresenter::FillIn() {
    const ReportCategory& category = _form->SelectedCategory();
    const std::string text(Trim(_form->Description()));
    _report->Summary = Shortened("[" + category.Code + "] " + text);
    _report->Fields = {{"Category", category.Name}, {"Description", "The player writes: " + text}};
}

void BugReportPresenter::AttachFiles() {
    _report->Attachments.clear();
    AttachSession();
    for (const char* const name : settingsFiles) {
        Attach(name, [&] { return ReadIfThere(UserPath(name)); });
    }
    DiagnosticsReport::WriteScreenSection();
    DiagnosticsReport::WriteCultureSection();
    DiagnosticsReport::WriteQualitySection();
    DiagnosticsReport::WriteScenesSection();
    DiagnosticsReport::FlushLog();
    for (const auto& log : {DiagnosticsReport::CurrentLogPath(), DiagnosticsReport::PreviousLogPath()}) {
        Attach(log.filename().string(), [&] { return ReadIfThere(log); });
    }
}

void BugReportPresenter::AttachSession() {
    const Shared<CharacterEquipmentModel> character = _characters.Current();
    if (!character) return;
    if (!GameState().IsTitleActive && !GameState().IsStandaloneScene) {
        std::string key = character->SessionKey;
        if (key.starts_with('/')) key.erase(0, 1);
        for (const auto pathOf : {&ISessionService::StateFilePath, &ISessionService::SummaryFilePath}) {
            Guarded("the stored session for a report", [&] {
                const std::string path = (_sessions.*pathOf)(key, true);
                Attach((_sessions.*pathOf)(key, false), [&] {
                    return _files.Exists(path) ? std::optional(_files.ReadAllBytes(path)) : std::nullopt;
                });
            });
        }
    }
    Attach("present session.json", [&] { return _sessions.SnapshotSession(*character); });
}

void BugReportPresenter::Attach(const std::string& name,
                                const std::function<std::optional<std::string>()>& read) {
    Guarded("a report's " + name, [&] {
        if (std::optional<std::string> bytes = read()) {
            _report->Attachments.push_back({name, name, attachmentType, std::move(*bytes)});
        }
    });
}

void BugReportPresenter::AddDimensions() {
    _report->Dimensions = {
        {"Platform.Version", DeviceFact(*_report, "Platform") + "." + DeviceFact(*_report, "Version")},
        {"Category", _form->SelectedCategory().Name}};
}

void BugReportPresenter::OnSendProgress(float progress) {
    if (!_form) return;
    const ReportTexts& texts = ReportTexts::Get();
    std::string text = Sentence(texts.Progress, {TruncateToInt(Clamp01(progress) * 100)});
    if (progress >= 1) text += texts.Finishing;
    _form->ShowMessage(text, Time::UnscaledNow() - _sendStart >= _form->MinimumWait, [this] { Close(); });
}

void BugReportPresenter::OnSendFinished(bool isSent) {
    _step = Step::Finished;
    _form->ShowResult(isSent, _report->Place, [this, isSent] { isSent ? Close() : ReturnToEditing(); });
}

void BugReportPresenter::ReturnToEditing() {
    _form->ShowForm();
    _step = Step::Editing;
}

void BugReportPresenter::Close() {
    if (std::exchange(_step, Step::Closed) == Step::Closed) return;
    ++_closings;
    _report = nullptr;
    if (_form) _form->Hide();
    if (const Ref<IReportSourceView> source = std::exchange(_source, nullptr)) source->ShowPauseMenu();
    Input().EnableInput();
    IGameState& state = GameState();
    if (_hadGamepad && state.IsUsingGamepad) _devices.ActivateGamepadMode(true);
    state.IsBugReportOpen.Set(false);
    _screens.GiveBackSelection(std::exchange(_previousSelection, nullptr));
    if (!_hadScreenOpen && !state.IsDeveloperMenuOpen) {
        state.IsScreenOpen.SetAndNotify(false);
    } else if (state.IsScreenOpen) {
        // Some screens let the time run.
        Time::SetScale(_previousTimeScale);
    }
}

}  // namespace vaylorn
