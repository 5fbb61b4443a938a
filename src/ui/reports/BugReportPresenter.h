#pragma once

#include "engine/platform/IFileStorage.h"
#include "engine/platform/ReportClient.h"
#include "narrative/above/ICharacterProvider.h"
#include "rules/session/ISessionService.h"
#include "ui/PresenterBase.h"
#include "ui/menus/IReportSourceView.h"
#include "world/above/IInputDeviceManager.h"
#include "world/above/IScreenStack.h"

namespace vaylorn {

class FeedbackReportPanel;

/// Lets the player report a fault from anywhere in the game. The game stands still while its picture is taken
/// and the form is filled in; the report takes along the session, the settings and the logs.
class BugReportPresenter final : public PresenterBase, public IBugReportScreen {
public:
    FIELDS(PresenterBase)

    BugReportPresenter(ISessionService& sessions, ICharacterProvider& characters, IScreenStack& screens,
                       IFileStorage& files, IInputDeviceManager& devices, IReportClient& client)
        : _sessions(sessions),
          _characters(characters),
          _screens(screens),
          _files(files),
          _devices(devices),
          _client(client) {}

    /// Makes the form, and listens for the key from then on.
    void Initialize();
    /// Once a frame.
    void Tick() { _client.Update(); }
    void Dispose();

    void Open(const Ref<IReportSourceView>& source) override;
    void Submit();
    void ReturnToEditing();
    void Close() override;

private:
    enum class Step { Closed, Capturing, Creating, Editing, Sending, Finished };

    void OnPreviewCaptured(const std::string& png);
    void OnReportCreated(const Shared<Report>& report);
    void OnSendProgress(float progress);
    void OnSendFinished(bool isSent);
    /// A callback for the client that does nothing once the present report has been closed.
    template <class Answer>
    std::function<void(Answer)> WhileOpen(void (BugReportPresenter::*handler)(Answer));

    void FillIn();
    void AttachFiles();
    void AttachSession();
    /// What is missing or can't be read is left out.
    void Attach(const std::string& name, const std::function<std::optional<std::string>()>& read);
    void AddDimensions();

    ISessionService& _sessions;
    ICharacterProvider& _characters;
    IScreenStack& _screens;
    IFileStorage& _files;
    IInputDeviceManager& _devices;
    IReportClient& _client;

    Subscription _key;
    Ref<FeedbackReportPanel> _form;
    Step _step = Step::Closed;
    /// Counts the reports that were closed.
    int32_t _closings = 0;
    Shared<Report> _report;
    /// In real time.
    double _sendStart = 0;

    // As they were when the form opened.
    Ref<IReportSourceView> _source;
    Ref<GameObject> _previousSelection;
    float _previousTimeScale = 1;
    bool _hadScreenOpen = false;
    bool _hadGamepad = false;
};

}  // namespace vaylorn
