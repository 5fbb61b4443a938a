#include "game/GameInstaller.h"

#include "chart/ChartTypes.h"
#include "game/diagnostics/DiagnosticsReport.h"
#include "game/files/PersistentDataManager.h"
#include "game/store/PlatformSdkManager.h"

namespace vaylorn {

namespace {

void RegisterGameTypes() {
    RegisterComponent<PersistentDataManager>();
    RegisterComponent<PersistentPlatformComponent>();
    RegisterComponent<PlatformSdkManager>();
}

}  // namespace

void GameInstaller::Install() {
    DiagnosticsReport::Initialize();
    RegisterTypes();
}

void GameInstaller::Uninstall() { DiagnosticsReport::OnQuitting(); }

void GameInstaller::RegisterTypes() {
    RegisterGameTypes();
    RegisterChartTypes();
}

}  // namespace vaylorn
