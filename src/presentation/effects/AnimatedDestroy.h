#pragma once

#include "engine/animation/Animator.h"
#include "presentation/effects/ActivateWithSound.h"

namespace vaylorn {

enum class DestroyEffect {
    Effect,
    /// The animation calls `DestroySelf` at its end.
    Animation
};
ENUM_NAMES(DestroyEffect, Effect, Animation)

/// Lets a thing go to pieces: it does nothing more, its end is seen and heard, then it is gone.
class AnimatedDestroy final : public Component {
public:
    /// Of the animator.
    static constexpr const char* DestroyState = "Destroy";

    FIELDS(Component, EffectType, Effect, Visual, ExtraObject, Animator)
    CALLS(Component, Run, DestroySelf)

    DestroyEffect EffectType = DestroyEffect::Effect;
    Ref<ActivateWithSound> Effect;
    /// Hidden when the effect begins.
    Ref<GameObject> Visual;
    /// Switched off either way.
    Ref<GameObject> ExtraObject;
    Ref<vaylorn::Animator> Animator;

    void Run();
    void DestroySelf();

private:
    /// All that it does by itself; what is seen and heard of it stays.
    void Rest();
};

}  // namespace vaylorn
