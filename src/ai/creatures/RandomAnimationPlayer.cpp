#include "ai/creatures/RandomAnimationPlayer.h"

namespace vaylorn {

void RandomAnimationPlayer::Update() {
    if (IsPlaying == _play.IsRunning()) return;
    if (IsPlaying && !States.empty()) {
        _play = StartRoutine(Play());
    } else {
        _play.Stop();
    }
}

Routine RandomAnimationPlayer::Play() {
    const Ref<Animator> animator = Get<Animator>();
    while (true) {
        animator->Play(_random->PickOne(States), Animator::AnyLayer, 0.0f);
        co_yield Seconds{animator->CurrentLength()};
    }
}

}  // namespace vaylorn
