#include "demos/viewers/ViewerTypes.h"

#include "demos/viewers/BlurPanels.h"
#include "demos/viewers/ModelPreviewStage.h"
#include "demos/viewers/SpriteMeshes.h"
#include "demos/viewers/Tally.h"
#include "demos/viewers/VariantSwitcher.h"
#include "demos/viewers/ViewShelf.h"

namespace vaylorn {

void RegisterViewerTypes() {
    RegisterComponent<BlurCaptureTuningPanel>();
    RegisterComponent<ListEntryNameLabel>();
    RegisterComponent<MaterialTuningPanel>();
    RegisterComponent<MaterialValuesLoop>();
    RegisterComponent<ModelLights>();
    RegisterComponent<ModelPreviewStage>();
    RegisterComponent<NamedEntryList>();
    RegisterComponent<NumberLimits>();
    RegisterComponent<PauseToggle>();
    RegisterComponent<SpriteMeshInstance>();
    RegisterComponent<SpriteMeshTextureBinder>();
    RegisterComponent<SurfaceReadout>();
    RegisterComponent<Tally>();
    RegisterComponent<VariantSwitcher>();
    RegisterComponent<ViewShelf>();
}

}  // namespace vaylorn
