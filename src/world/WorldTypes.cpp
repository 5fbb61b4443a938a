#include "world/WorldTypes.h"

#include "engine/objects/Prefab.h"
#include "world/ConditionalActivator.h"

namespace vaylorn {

void RegisterWorldTypes() { RegisterComponent<ConditionalActivator>(); }

}  // namespace vaylorn
