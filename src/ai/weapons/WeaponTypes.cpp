#include "ai/weapons/WeaponTypes.h"

#include "ai/weapons/AgentWeapon.h"
#include "ai/weapons/AgentWeaponMount.h"
#include "ai/weapons/ChargeAttackBehaviour.h"

namespace vaylorn {

void RegisterWeaponTypes() {
    RegisterComponent<AgentWeapon>();
    RegisterComponent<AgentWeaponMount>();
    RegisterComponent<ChargeAttackBehaviour>();
}

}  // namespace vaylorn
