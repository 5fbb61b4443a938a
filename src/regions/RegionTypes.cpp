#include "regions/RegionTypes.h"

#include "engine/objects/World.h"
#include "regions/AnimatedBannerView.h"
#include "regions/ChartCellTracker.h"
#include "regions/DockingController.h"
#include "regions/FollowOnLoader.h"
#include "regions/RegionSceneManager.h"
#include "regions/RegionTravelController.h"
#include "regions/RenamedPlaces.h"
#include "regions/SceneRootPlacer.h"
#include "regions/SpawnPointPlacer.h"
#include "regions/VideoPanelView.h"

namespace vaylorn {

void RegisterRegionTypes() {
    Assets::Register<RenamedPlaces>();
    RegisterComponent<AnimatedBannerView>();
    RegisterComponent<DualBannerView>();
    RegisterComponent<FollowOnLoader>();
    RegisterComponent<RegionAnchor>();
    RegisterComponent<SpawnPointPlacer>();
    RegisterComponent<VideoPanelView>();
}

void BindRegionServices(Container& services) {
    services.Bind<SceneRootPlacer>().As<IRegionContentLoader>();
    services.Bind<RegionSceneManager>().As<IChartDiscoveryService>();
    services.Bind<ChartCellTracker>().As<IChartCellTracker>();
    services.Bind<DockingController>().As<IDockService>();
    services.Bind<RegionTravelController>().As<IOutcomeHooks, IVesselPlacer>();
}

}  // namespace vaylorn
