#include "presentation/PresentationTypes.h"

#include "presentation/ScreenFlowForwarder.h"
#include "presentation/TransformFollower.h"
#include "presentation/camera/ViewportRatioTools.h"
#include "presentation/switches/CanvasGroupFocusToggle.h"
#include "presentation/switches/CheckForwarder.h"
#include "presentation/switches/HideWhenChartSeen.h"
#include "presentation/switches/SettingVariantSwitch.h"

namespace vaylorn {

void RegisterPresentationTypes() {
    RegisterComponent<CameraViewportRatio>();
    RegisterComponent<CanvasGroupFocusToggle>();
    RegisterComponent<CheckForwarder>();
    RegisterComponent<HideWhenChartSeen>();
    RegisterComponent<ScreenFlowForwarder>();
    RegisterComponent<SettingVariantSwitch>();
    RegisterComponent<TransformFollower>();
    RegisterComponent<ViewportRatioDebugPanel>();
    RegisterComponent<ViewportRatioToggle>();
}

}  // namespace vaylorn
