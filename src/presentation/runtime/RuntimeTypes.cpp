#include "presentation/runtime/RuntimeTypes.h"

#include "presentation/runtime/DebugOverlay.h"
#include "presentation/runtime/DistanceCullers.h"
#include "presentation/runtime/FrameRate.h"
#include "presentation/runtime/ParticleEmissionScaler.h"
#include "presentation/runtime/PersistentToggle.h"
#include "presentation/runtime/ReferencePoint.h"
#include "presentation/runtime/StaggeredActivator.h"

namespace vaylorn {

void RegisterRuntimeTypes() {
    RegisterComponent<DebugOverlay>();
    RegisterComponent<DistanceBehaviourCuller>();
    RegisterComponent<DistanceChildCuller>();
    RegisterComponent<DistanceLightCuller>();
    RegisterComponent<FrameRateCounter>();
    RegisterComponent<FrameRateDisplay>();
    RegisterComponent<ParticleEmissionScaler>();
    RegisterComponent<PersistentToggle>();
    RegisterComponent<ProximityActivator>();
    RegisterComponent<ReferencePoint>();
    RegisterComponent<StaggeredActivator>();
}

}  // namespace vaylorn
