#include "presentation/PresentationTypes.h"

#include "presentation/TransformFollower.h"
#include "presentation/animation/MotionTypes.h"
#include "presentation/audio/SoundTypes.h"
#include "presentation/camera/AspectLetterbox.h"
#include "presentation/camera/ViewportRatioTools.h"
#include "presentation/effects/EffectTypes.h"
#include "presentation/input/UiPointerBlocker.h"
#include "presentation/relays/RelayTypes.h"
#include "presentation/runtime/RuntimeTypes.h"
#include "presentation/scenery/SceneryTypes.h"
#include "presentation/surfaces/SurfaceTypes.h"

namespace vaylorn {

void RegisterPresentationTypes() {
    RegisterEffectTypes();
    RegisterMotionTypes();
    RegisterRelayTypes();
    RegisterRuntimeTypes();
    RegisterSceneryTypes();
    RegisterSoundTypes();
    RegisterSurfaceTypes();
    RegisterComponent<AspectLetterbox>();
    RegisterComponent<CameraViewportRatio>();
    RegisterComponent<HoverTracker>();
    RegisterComponent<TransformFollower>();
    RegisterComponent<UiPointerBlocker>();
    RegisterComponent<ViewportRatioDebugPanel>();
    RegisterComponent<ViewportRatioToggle>();
}

}  // namespace vaylorn
