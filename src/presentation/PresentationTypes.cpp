#include "presentation/PresentationTypes.h"

#include "presentation/camera/ViewportRatioTools.h"

namespace vaylorn {

void RegisterPresentationTypes() {
    RegisterComponent<CameraViewportRatio>();
    RegisterComponent<ViewportRatioDebugPanel>();
    RegisterComponent<ViewportRatioToggle>();
}

}  // namespace vaylorn
