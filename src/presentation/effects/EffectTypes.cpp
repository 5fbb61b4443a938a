#include "presentation/effects/EffectTypes.h"

#include "presentation/effects/AnimateParticles.h"
#include "presentation/effects/AnimatedDestroy.h"
#include "presentation/effects/EdgeMeshBuilder.h"
#include "presentation/effects/Flicker.h"
#include "presentation/effects/MaterialMotion.h"
#include "presentation/effects/PhysicsDebris.h"
#include "presentation/effects/SoundAndParticlesTrigger.h"
#include "presentation/effects/SpriteSheetAnimator.h"

namespace vaylorn {

void RegisterEffectTypes() {
    RegisterComponent<ActivateWithSound>();
    RegisterComponent<AnimateParticles>();
    RegisterComponent<AnimatedDestroy>();
    RegisterComponent<CollectedCountLabels>();
    RegisterComponent<CollectionGoalLogger>();
    RegisterComponent<ColourFlicker>();
    RegisterComponent<DebrisCollector>();
    RegisterComponent<EdgeMeshBuilder>();
    RegisterComponent<LightFlicker>();
    RegisterComponent<MaterialColorPulse>();
    RegisterComponent<MaterialFloatDriver>();
    RegisterComponent<PhysicsDebrisPiece>();
    RegisterComponent<SoundAndParticlesTrigger>();
    RegisterComponent<SpriteSheetAnimator>();
    RegisterComponent<UvScroller>();
}

}  // namespace vaylorn
