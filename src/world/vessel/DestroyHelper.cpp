#include "world/vessel/DestroyHelper.h"

#include "engine/objects/World.h"

namespace vaylorn {

void DestroyHelper::DestroySelf() { World::Get().Destroy(Object()); }

}  // namespace vaylorn
