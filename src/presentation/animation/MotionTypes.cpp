#include "presentation/animation/MotionTypes.h"

#include "presentation/animation/ShipParallax.h"
#include "presentation/animation/SpriteFrameAnimation.h"
#include "presentation/animation/motion/AxisFollowRig.h"
#include "presentation/animation/motion/IkFollower.h"
#include "presentation/animation/motion/MaterialFrameAnimation.h"
#include "presentation/animation/motion/ParallaxFollower.h"
#include "presentation/animation/motion/RandomisedAnimation.h"
#include "presentation/animation/motion/RotationAnimation.h"
#include "presentation/animation/motion/RotationFollower.h"
#include "presentation/animation/motion/SceneMotion.h"
#include "presentation/animation/motion/SpringBones.h"
#include "presentation/animation/motion/WavingMesh.h"

namespace vaylorn {

void RegisterMotionTypes() {
    RegisterComponent<AxisFollowRig>();
    RegisterComponent<BoneAimFollower>();
    RegisterComponent<ClampedTilt>();
    RegisterComponent<ConstantSpin>();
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
    RegisterComponent<ShipParallax>();
    RegisterComponent<SimplePositionFollower>();
    RegisterComponent<SpringBoneManager>();
    RegisterComponent<SpringCollider>();
    RegisterComponent<SpriteFrameAnimation>();
    RegisterComponent<TimeBob>();
    RegisterComponent<TimeBobOffset>();
    RegisterComponent<WavingMesh>();
}

}  // namespace vaylorn
