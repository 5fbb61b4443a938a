#include "presentation/PresentationTypes.h"

#include "presentation/ScreenFlowForwarder.h"
#include "presentation/TransformFollower.h"
#include "presentation/audio/LevelMusicLibrary.h"
#include "presentation/audio/SoundSettings.h"
#include "presentation/camera/ViewportRatioTools.h"
#include "presentation/input/InputActionBinder.h"
#include "presentation/input/PopupAutoClose.h"
#include "presentation/input/UiPointerBlocker.h"
#include "presentation/switches/CanvasGroupFocusToggle.h"
#include "presentation/switches/CheckForwarder.h"
#include "presentation/switches/HideWhenChartSeen.h"
#include "presentation/switches/SettingVariantSwitch.h"

namespace vaylorn {

void RegisterPresentationTypes() {
    Assets::Register<LevelMusicLibrary>();
    Assets::Register<SoundSettings>();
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
