#include "presentation/animation/MotionTypes.h"

#include "presentation/animation/AnimatorParameterDriver.h"
#include "presentation/animation/AnimatorStateSetter.h"
#include "presentation/animation/AnimatorTriggerRelay.h"
#include "presentation/animation/AttachSequenceEvents.h"
#include "presentation/animation/DockingAnimatorDriver.h"
#include "presentation/animation/SoundAnimationEvent.h"
#include "presentation/animation/creatures/CreatureSchool.h"
#include "presentation/animation/motion/AxisFollowRig.h"
#include "presentation/animation/motion/IkFollower.h"
#include "presentation/animation/motion/MaterialFrameAnimation.h"
#include "presentation/animation/motion/ParallaxFollower.h"
#include "presentation/animation/motion/RandomisedAnimation.h"
#include "presentation/animation/motion/RotationAnimation.h"
#include "presentation/animation/motion/RotationFollower.h"
#include "presentation/animation/motion/SceneMotion.h"
#include "presentation/animation/motion/ScoutAnimation.h"
#include "presentation/animation/motion/SpringBones.h"
#include "presentation/animation/motion/WavingMesh.h"

namespace vaylorn {

void RegisterMotionTypes() {
    RegisterComponent<AnimatorParameterDriver>();
    RegisterComponent<AnimatorStateSetter>();
    RegisterComponent<AnimatorTriggerRelay>();
    RegisterComponent<AttachSequenceEvents>();
    RegisterComponent<AxisFollowRig>();
    RegisterComponent<BoneAimFollower>();
    RegisterComponent<ClampedTilt>();
    RegisterComponent<ConstantSpin>();
    RegisterComponent<CreatureSchool>();
    RegisterComponent<DockingAnimatorDriver>();
    RegisterComponent<FrameAnimationManager>();
    RegisterComponent<FrameAnimationStarter>();
    RegisterComponent<IkFollower>();
    RegisterComponent<MaterialFrameAnimation>();
    RegisterComponent<ParallaxFollower>();
    RegisterComponent<RandomisedAnimation>();
    RegisterComponent<RotationAnimation>();
    RegisterComponent<RotationAnimationNonCulling>();
    RegisterComponent<RotationFollower>();
    RegisterComponent<RotationLock>();
    RegisterComponent<SchoolCreature>();
    RegisterComponent<ScoutAnimation>();
    RegisterComponent<ShipParallax>();
    RegisterComponent<SimplePositionFollower>();
    RegisterComponent<SoundAnimationEvent>();
    RegisterComponent<SpringBoneManager>();
    RegisterComponent<SpringCollider>();
    RegisterComponent<SpriteFrameAnimation>();
    RegisterComponent<TimeBob>();
    RegisterComponent<TimeBobOffset>();
    RegisterComponent<WavingMesh>();
}

}  // namespace vaylorn
