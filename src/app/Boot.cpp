#include "app/Boot.h"

#include "app/RecordedSteps.h"
#include "app/WorldSetupCoordinator.h"
#include "demos/Demonstrations.h"
#include "engine/input/Actions.h"
#include "engine/input/Controls.h"
#include "engine/platform/Application.h"
#include "game/SceneFlow.h"
#include "game/store/PlatformSdkManager.h"
#include "ui/developer/DeveloperMenuPresenter.h"
#include "ui/flow/ScreenTypes.h"
#include "ui/hud/hints/EntryListView.h"
#include "ui/menus/PauseMenuPresenter.h"
#include "world/above/IInputDeviceManager.h"

namespace vaylorn {

namespace {

/// All tables, so that a mistake in one is told now and not by a screen that stays empty.
void LoadTexts() {
    for (const std::string& file : Assets::Files("texts")) Assets::Load(file.substr(0, file.rfind('.')));
}

}  // namespace

void Boot::Awake() {
    // Developers can try the lists that the writers have published since the build.
    const IGameConfiguration& configuration = _services->Resolve<IGameConfiguration>();
    if (configuration.DebugMode && !configuration.DataDownloadPrefix.empty()) {
        Guarded("fetching the content", [this] { _content->ReprovisionAllAndReindex(); });
    }
    _content->StartAll();
    // Without a screen the frames race by, and the same seed must give the same game.
    if (Application::IsHeadless()) _content->WaitForAll();
}

void Boot::Start() {
    try {
        BringUp();
    } catch (const std::exception& error) {
        // Nobody else would bring anything into the window.
        Application::GiveUp(error.what());
    }
}

void Boot::BringUp() {
    LoadTexts();
    AddRecordedSteps(*_services);
    CreateInterface(*_services);
    _services->Resolve<IMainUiView>().SetPlatformClient(PlatformSdkManager::Instance());
    // These listen from now on.
    _services->Resolve<PauseMenuPresenter>();
    _services->Resolve<EntryListView>();
    _services->Resolve<DeveloperMenuPresenter>();
    _reports = _services->Resolve<BugReportPresenter>();
    _reports->Initialize();
    const std::string& scene = Application::SceneToTry();
    if (IsDemonstration(scene)) return EnterScene(scene);
    scene.empty() ? EnterScene(SceneNames::Title) : _services->Resolve<WorldSetupCoordinator>().Setup(scene);
}

void Boot::Update() {
    if (_reports) _reports->Tick();
    FollowDevice();
}

void Boot::FollowDevice() {
    const DeviceKind device = Controls::LastUsedDevice();
    // Only on a change: the options and a key switch the mode too, and that must last.
    if (std::exchange(_lastDevice, device) == device) return;
    // That key is no sign that the keyboard is wanted.
    if (Application::IsForDeveloper() && Actions::WentDown(ActionId::SwapDevice)) return;
    const bool usesGamepad = device == DeviceKind::Gamepad;
    if (usesGamepad == _state->IsUsingGamepad) return;
    auto& devices = _services->Resolve<IInputDeviceManager>();
    usesGamepad ? devices.ActivateGamepadMode(false) : devices.DeactivateGamepadMode(false);
}

}  // namespace vaylorn
