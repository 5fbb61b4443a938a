#include "ai/creatures/CreatureTypes.h"

#include "ai/creatures/CalmStateAnimator.h"
#include "ai/creatures/CreatureSchool.h"
#include "ai/creatures/RandomAnimationPlayer.h"
#include "ai/creatures/RangeGatedIkSolver.h"
#include "ai/creatures/SchoolCreature.h"
#include "ai/creatures/SoundCues.h"
#include "ai/creatures/Swarm.h"

namespace vaylorn {

void RegisterCreatureTypes() {
    RegisterComponent<AgentSoundCue>();
    RegisterComponent<AnimationSoundCues>();
    RegisterComponent<CalmStateAnimator>();
    RegisterComponent<CapsuleProximityPoint>();
    RegisterComponent<CreatureSchool>();
    RegisterComponent<RandomAnimationPlayer>();
    RegisterComponent<RandomSoundEmitter>();
    RegisterComponent<RangeGatedIkSolver>();
    RegisterComponent<SchoolCreature>();
    RegisterComponent<SoundCueTrigger>();
    RegisterComponent<SwarmMember>();
    RegisterComponent<SwarmSpawner>();
}

}  // namespace vaylorn
