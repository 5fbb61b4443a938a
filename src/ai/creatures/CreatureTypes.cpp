#include "ai/creatures/CreatureTypes.h"

#include "ai/creatures/RandomAnimationPlayer.h"
#include "ai/creatures/RangeGatedIkSolver.h"
#include "ai/creatures/Swarm.h"

namespace vaylorn {

void RegisterCreatureTypes() {
    RegisterComponent<RandomAnimationPlayer>();
    RegisterComponent<RangeGatedIkSolver>();
    RegisterComponent<SwarmMember>();
    RegisterComponent<SwarmSpawner>();
}

}  // namespace vaylorn
