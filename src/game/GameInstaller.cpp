#include "game/GameInstaller.h"

#include "chart/ChartTypes.h"
#include "content/runtime/DebugOverlay.h"
#include "content/runtime/DistanceCullers.h"
#include "content/runtime/ParticleEmissionScaler.h"
#include "content/runtime/PersistentToggle.h"
#include "content/runtime/ReferencePoint.h"
#include "content/runtime/StaggeredActivator.h"
#include "engine/objects/World.h"
#include "game/Boot.h"
#include "game/GameServices.h"
#include "game/diagnostics/DiagnosticsReport.h"
#include "game/files/PersistentDataManager.h"
#include "game/store/PlatformSdkManager.h"

namespace vaylorn {

namespace {

std::unique_ptr<Container> services;

template <class... Components>
void Register() {
    (RegisterComponent<Components>(), ...);
}

}  // namespace

void GameInstaller::Install() {
    DiagnosticsReport::Initialize();
    RegisterTypes();
    services = std::make_unique<Container>();
    BindGameServices(*services);
    World::Get().SetServices(services.get());
}

void GameInstaller::Uninstall() {
    services.reset();
    DiagnosticsReport::OnQuitting();
}

void GameInstaller::RegisterTypes() {
    Register<Boot, PersistentDataManager, PersistentPlatformComponent, PlatformSdkManager>();
    Register<DebugOverlay, DistanceBehaviourCuller, DistanceChildCuller, DistanceLightCuller,
             ParticleEmissionScaler, PersistentToggle, ProximityActivator, ReferencePoint,
             StaggeredActivator>();
    RegisterChartTypes();
}

}  // namespace vaylorn
