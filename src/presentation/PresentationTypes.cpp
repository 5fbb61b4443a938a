#include "presentation/PresentationTypes.h"

#include "presentation/ScreenFlowForwarder.h"
#include "presentation/TransformFollower.h"
#include "presentation/animation/MotionTypes.h"
#include "presentation/audio/SoundTypes.h"
#include "presentation/camera/ViewportRatioTools.h"
#include "presentation/effects/EffectTypes.h"
#include "presentation/input/InputActionBinder.h"
#include "presentation/input/PopupAutoClose.h"
#include "presentation/input/UiPointerBlocker.h"
#include "presentation/relays/RelayTypes.h"
#include "presentation/scenery/SceneryTypes.h"
#include "presentation/surfaces/SurfaceTypes.h"
#include "presentation/switches/CanvasGroupFocusToggle.h"
#include "presentation/switches/CheckForwarder.h"
#include "presentation/switches/HideWhenChartSeen.h"
#include "presentation/switches/SettingVariantSwitch.h"

namespace vaylorn {

void RegisterPresentationTypes() {
    RegisterEffectTypes();
    RegisterMotionTypes();
    RegisterRelayTypes();
    RegisterSceneryTypes();
    RegisterSoundTypes();
    RegisterSurfaceTypes();
    RegisterComponent<CameraViewportRatio>();
    RegisterComponent<CanvasGroupFocusToggle>();
    RegisterComponent<CheckForwarder>();
    RegisterComponent<HideWhenChartSeen>();
    RegisterComponent<HoverTracker>();
    RegisterComponent<InputActionBinder>();
    RegisterComponent<PopupAutoClose>();
    RegisterComponent<ScreenFlowForwarder>();
    RegisterComponent<SettingVariantSwitch>();
    RegisterComponent<TransformFollower>();
    RegisterComponent<UiPointerBlocker>();
    RegisterComponent<ViewportRatioDebugPanel>();
    RegisterComponent<ViewportRatioToggle>();
}

}  // namespace vaylorn
