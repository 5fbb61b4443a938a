#include "app/GameInstaller.h"

#include "ai/agents/AgentTypes.h"
#include "ai/creatures/CreatureTypes.h"
#include "ai/weapons/WeaponTypes.h"
#include "app/Boot.h"
#include "app/GameServices.h"
#include "app/SceneTransitionController.h"
#include "app/WorldDriver.h"
#include "app/WorldServices.h"
#include "app/WorldSetupCoordinator.h"
#include "chart/ChartTypes.h"
#include "content/text/RuleTexts.h"
#include "demos/Demonstrations.h"
#include "engine/objects/World.h"
#include "game/StringDefaultAsset.h"
#include "game/diagnostics/DiagnosticsReport.h"
#include "game/files/PersistentDataManager.h"
#include "game/store/PlatformSdkManager.h"
#include "narrative/text/LineTexts.h"
#include "presentation/PresentationTypes.h"
#include "regions/RegionTypes.h"
#include "ui/UiTypes.h"
#include "ui/chart/ChartScreenTypes.h"
#include "ui/creation/CreationTypes.h"
#include "ui/developer/DeveloperTypes.h"
#include "ui/flow/ScreenTypes.h"
#include "ui/hud/HudTypes.h"
#include "ui/menus/MenuTypes.h"
#include "ui/port/PortTypes.h"
#include "ui/reports/ReportTypes.h"
#include "ui/ship/ShipTypes.h"
#include "ui/story/StoryTypes.h"
#include "ui/upgrades/UpgradeTypes.h"
#include "world/WorldTypes.h"
#include "world/things/ThingTypes.h"
#include "world/vessel/VesselTypes.h"

namespace vaylorn {

namespace {

std::unique_ptr<Container> services;

void RegisterGameTypes() {
    Assets::Register<LineTexts>();
    Assets::Register<RuleTexts>();
    Assets::Register<StringDefaultAsset>();
    RegisterComponent<Boot>();
    RegisterComponent<PersistentDataManager>();
    RegisterComponent<PersistentPlatformComponent>();
    RegisterComponent<PlatformSdkManager>();
    RegisterComponent<SceneTransitionController>();
    RegisterComponent<WorldDriver>();
}

}  // namespace

void GameInstaller::Install() {
    DiagnosticsReport::Initialize();
    RegisterTypes();
    services = std::make_unique<Container>();
    BindServices(*services);
    World::Get().SetServices(services.get());
    // What `Boot` can't do without: a fault here ends the program with its reason.
    services->Resolve<IGameState>();
    services->Resolve<IContentService>();
}

void GameInstaller::BindServices(Container& container) {
    container.BindInstance(container);
    BindGameServices(container);
    BindVesselServices(container);
    BindScreenServices(container);
    BindStoryServices(container);
    BindPortServices(container);
    BindMenuServices(container);
    BindCreationServices(container);
    BindReportServices(container);
    BindDeveloperServices(container);
    BindHudServices(container);
    BindChartScreenServices(container);
    BindShipServices(container);
    BindUpgradeServices(container);
    BindRegionServices(container);
    container.Bind<WorldServices>().As<IActivationGate>();
    container.Bind<WorldSetupCoordinator>();
}

void GameInstaller::Uninstall() {
    services.reset();
    DiagnosticsReport::OnQuitting();
}

void GameInstaller::RegisterTypes() {
    RegisterAgentTypes();
    RegisterDemonstrationTypes();
    RegisterPresentationTypes();
    RegisterGameTypes();
    RegisterWorldTypes();
    RegisterRegionTypes();
    RegisterThingTypes();
    RegisterVesselTypes();
    RegisterChartTypes();
    RegisterChartScreenTypes();
    RegisterCreationTypes();
    RegisterCreatureTypes();
    RegisterScreenTypes();
    RegisterStoryTypes();
    RegisterPortTypes();
    RegisterHudTypes();
    RegisterShipTypes();
    RegisterUpgradeTypes();
    RegisterMenuTypes();
    RegisterReportTypes();
    RegisterDeveloperTypes();
    RegisterUiTypes();
    RegisterWeaponTypes();
}

}  // namespace vaylorn
