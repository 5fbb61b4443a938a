#include "world/WorldTypes.h"

#include "engine/objects/Prefab.h"
#include "world/VoyageTexts.h"
#include "world/WorldLabels.h"
#include "world/captain/AchievementService.h"
#include "world/captain/SessionCharacter.h"
#include "world/captain/Succession.h"
#include "world/hints/Tutorial.h"
#include "world/shots/CollisionDamageHandler.h"
#include "world/shots/FacingTargetPicker.h"
#include "world/shots/ProjectileMotion.h"
#include "world/shots/ProximitySensor.h"
#include "world/shots/ZoneTriggerNotifier.h"

namespace vaylorn {

void RegisterWorldTypes() {
    Assets::Register<DockLists>();
    Assets::Register<SessionCharacter>();
    Assets::Register<Succession>();
    Assets::Register<TutorialLibrary>();
    Assets::Register<VoyageTexts>();
    RegisterComponent<AimPoint>();
    RegisterComponent<AspectFieldOfView>();
    RegisterComponent<ColliderTextSizeScaler>();
    RegisterComponent<CollisionDamageHandler>();
    RegisterComponent<ImpactIgnoreMarker>();
    RegisterComponent<ProjectileMotion>();
    RegisterComponent<ProximitySensor>();
    RegisterComponent<ZoneTriggerNotifier>();
}

}  // namespace vaylorn
