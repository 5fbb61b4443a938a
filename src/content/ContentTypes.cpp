#include "content/ContentTypes.h"

#include "content/runtime/DebugOverlay.h"
#include "content/runtime/DistanceCullers.h"
#include "content/runtime/FrameRate.h"
#include "content/runtime/ParticleEmissionScaler.h"
#include "content/runtime/PersistentToggle.h"
#include "content/runtime/ReferencePoint.h"
#include "content/runtime/StaggeredActivator.h"

namespace vaylorn {

void RegisterContentTypes() {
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
