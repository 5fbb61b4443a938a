#include "ai/weapons/WeaponTypes.h"

#include "ai/weapons/AgentWeapon.h"
#include "ai/weapons/AgentWeaponMount.h"
#include "ai/weapons/ChargeAttackBehaviour.h"
#include "world/shots/CollisionDamageHandler.h"
#include "world/shots/ProximitySensor.h"
#include "world/shots/ZoneTriggerNotifier.h"

namespace vaylorn {

void RegisterWeaponTypes() {
    RegisterComponent<AgentWeapon>();
    RegisterComponent<AgentWeaponMount>();
    RegisterComponent<ChargeAttackBehaviour>();
    RegisterComponent<CollisionDamageHandler>();
    RegisterComponent<ImpactIgnoreMarker>();
    RegisterComponent<ProjectileMotion>();
    RegisterComponent<ProximitySensor>();
    RegisterComponent<ZoneTriggerNotifier>();
}

}  // namespace vaylorn
