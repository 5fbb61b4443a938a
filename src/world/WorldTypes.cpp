#include "world/WorldTypes.h"

#include "engine/objects/Prefab.h"
#include "game/regions/FacingTargetPicker.h"
#include "world/ConditionalActivator.h"
#include "world/RadiusTrigger.h"
#include "world/vessel/QualityGainPopup.h"

namespace vaylorn {

void RegisterWorldTypes() {
    RegisterComponent<AimPoint>();
    RegisterComponent<ConditionalActivator>();
    RegisterComponent<QualityGainPopup>();
    RegisterComponent<RadiusTrigger>();
}

}  // namespace vaylorn
