#include "presentation/surfaces/SurfaceTypes.h"

#include "presentation/surfaces/MaterialFrameAnimator.h"
#include "presentation/surfaces/PlanarReflectionRenderer.h"
#include "presentation/surfaces/ScreenBlur.h"
#include "presentation/surfaces/ScreenSpaceMaterialFitter.h"
#include "presentation/surfaces/Screenshots.h"
#include "presentation/surfaces/UiParticleRenderer.h"

namespace vaylorn {

void RegisterSurfaceTypes() {
    RegisterComponent<CameraBlitEffect>();
    RegisterComponent<FrostedPane>();
    RegisterComponent<MaterialFrameAnimator>();
    RegisterComponent<PlanarReflectionRenderer>();
    RegisterComponent<ScreenBlurCapture>();
    RegisterComponent<ScreenSpaceMaterialFitter>();
    RegisterComponent<ScreenshotCapture>();
    RegisterComponent<ScreenshotHotkey>();
    RegisterComponent<UiParticleRenderer>();
}

}  // namespace vaylorn
