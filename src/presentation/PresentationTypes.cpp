#include "presentation/PresentationTypes.h"

#include "presentation/camera/ViewportRatioTools.h"
#include "presentation/input/InputActionBinder.h"
#include "presentation/input/PopupAutoClose.h"
#include "presentation/input/UiPointerBlocker.h"

namespace vaylorn {

void RegisterPresentationTypes() {
    RegisterComponent<CameraViewportRatio>();
    RegisterComponent<HoverTracker>();
    RegisterComponent<InputActionBinder>();
    RegisterComponent<PopupAutoClose>();
    RegisterComponent<UiPointerBlocker>();
    RegisterComponent<ViewportRatioDebugPanel>();
    RegisterComponent<ViewportRatioToggle>();
}

}  // namespace vaylorn
