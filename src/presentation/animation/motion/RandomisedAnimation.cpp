#include "presentation/animation/motion/RandomisedAnimation.h"

#include "engine/base/Random.h"

namespace vaylorn {

void RandomisedAnimation::OnEnable() {
    if (const Ref<Timeline> animation = Get<Timeline>()) StartRoutine(Replay(animation));
}

Routine RandomisedAnimation::Replay(Ref<Timeline> animation) {
    while (animation) {
        animation->Play();
        co_yield Seconds{GameRandom::Shared().Range(MinWait, MaxWait)};
    }
}

}  // namespace vaylorn
