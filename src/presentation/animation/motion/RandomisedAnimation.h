#pragma once

#include "engine/animation/Timeline.h"

namespace vaylorn {

/// Plays the animation beside it again and again, at odd times: a fish that leaps.
class RandomisedAnimation final : public Component {
public:
    FIELDS(Component, MinWait, MaxWait)

    /// Seconds from one beginning to the next.
    float MinWait = 0;
    float MaxWait = 0;

    void OnEnable() override;
    void OnDisable() override { StopRoutines(); }

private:
    Routine Replay(Ref<Timeline> animation);
};

}  // namespace vaylorn
