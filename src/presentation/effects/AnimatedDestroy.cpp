#include "presentation/effects/AnimatedDestroy.h"

#include "engine/objects/World.h"
#include "engine/render/Light.h"

namespace vaylorn {

namespace {

bool IsSeenOrHeard(const Ref<Component>& part) {
    return part.As<Renderer>() || part.As<Light>() || part.As<Animator>() || part.As<AudioSource>();
}

}  // namespace

void AnimatedDestroy::Run() {
    Rest();
    if (EffectType == DestroyEffect::Animation && Animator) {
        Animator->Play(DestroyState);
    } else if (EffectType == DestroyEffect::Effect && Effect) {
        if (Visual) Visual->SetActive(false);
        Effect->OnFinished = [self = Ref<AnimatedDestroy>(*this)] { self->DestroySelf(); };
        Effect->Activate();
    } else {
        DestroySelf();
    }
    if (ExtraObject) ExtraObject->SetActive(false);
}

void AnimatedDestroy::Rest() {
    for (const Ref<Component>& part : Object().GetAllInChildren<Component>()) {
        if (!IsSeenOrHeard(part)) part->SetEnabled(false);
    }
}

void AnimatedDestroy::DestroySelf() { World::Get().Destroy(Object()); }

}  // namespace vaylorn
