#include "presentation/scenery/SceneryTypes.h"

#include "presentation/scenery/ParallaxDepthLayer.h"
#include "presentation/scenery/TiledBackground.h"
#include "presentation/scenery/Turners.h"

namespace vaylorn {

void RegisterSceneryTypes() {
    RegisterComponent<CameraRelativeBackground>();
    RegisterComponent<ParallaxDepthLayer>();
    RegisterComponent<ScrollingTileStrip>();
    RegisterComponent<SteadyZSpinner>();
    RegisterComponent<TargetFacer>();
}

}  // namespace vaylorn
