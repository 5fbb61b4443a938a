#include "presentation/scenery/SceneryTypes.h"

#include "presentation/scenery/ParallaxDepthLayer.h"
#include "presentation/scenery/TiledBackground.h"

namespace vaylorn {

void RegisterSceneryTypes() {
    RegisterComponent<CameraRelativeBackground>();
    RegisterComponent<ParallaxDepthLayer>();
    RegisterComponent<ScrollingTileStrip>();
}

}  // namespace vaylorn
