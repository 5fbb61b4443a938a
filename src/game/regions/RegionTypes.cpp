#include "game/regions/RegionTypes.h"

#include "engine/objects/World.h"
#include "game/regions/ChartCellTracker.h"
#include "game/regions/DockingController.h"
#include "game/regions/FollowOnLoader.h"
#include "game/regions/RegionSceneManager.h"
#include "game/regions/RegionTravelController.h"
#include "game/regions/RenamedPlaces.h"
#include "game/regions/SceneMarker.h"
#include "game/regions/SceneRootPlacer.h"
#include "game/regions/SpawnPointPlacer.h"

namespace vaylorn {

void RegisterRegionTypes() {
    Assets::Register<RenamedPlaces>();
    RegisterComponent<FollowOnLoader>();
    RegisterComponent<RegionAnchor>();
    RegisterComponent<SceneMarker>();
    RegisterComponent<SpawnPointPlacer>();
}

void BindRegionServices(Container& services) {
    services.Bind<SceneRootPlacer>().As<IRegionContentLoader>();
    services.Bind<RegionSceneManager>().As<IChartDiscoveryService>();
    services.Bind<ChartCellTracker>().As<IChartCellTracker>();
    services.Bind<DockingController>().As<IDockService>();
    services.Bind<RegionTravelController>().As<IOutcomeHooks, IVesselPlacer>();
}

}  // namespace vaylorn
