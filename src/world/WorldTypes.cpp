#include "world/WorldTypes.h"

#include "engine/objects/Prefab.h"
#include "game/regions/FacingTargetPicker.h"
#include "world/VoyageTexts.h"
#include "world/captain/AchievementService.h"
#include "world/captain/Succession.h"
#include "world/things/ConditionalActivator.h"
#include "world/things/RadiusTrigger.h"
#include "world/vessel/QualityGainPopup.h"

namespace vaylorn {

void RegisterWorldTypes() {
    Assets::Register<Succession>();
    Assets::Register<DockLists>();
    Assets::Register<VoyageTexts>();
    RegisterComponent<AimPoint>();
    RegisterComponent<ConditionalActivator>();
    RegisterComponent<QualityGainPopup>();
    RegisterComponent<RadiusTrigger>();
}

}  // namespace vaylorn
