#pragma once

#include "engine/animation/Animator.h"
#include "engine/base/Random.h"

namespace vaylorn {

/// Plays one animation after another, as chance has it.
class RandomAnimationPlayer final : public Component {
public:
    FIELDS(Component, States, IsPlaying)

    /// Of the animator on the same object.
    std::vector<std::string> States;
    bool IsPlaying = false;

    void Update() override;

private:
    Routine Play();

    Service<IRandomSource> _random{this};
    RoutineHandle _play;
};

}  // namespace vaylorn
