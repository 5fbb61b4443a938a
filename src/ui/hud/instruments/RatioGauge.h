#pragma once

#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Label.h"
#include "ui/Slides.h"

namespace vaylorn {

/// How much there is of what there could be. A shade follows behind a loss, slowly. Runs on real time.
class RatioGauge final : public Component {
public:
    FIELDS(Component, _marker, _follower, _text, _loss, _gain, FollowerDelay, FollowerRate)

    /// Seconds before the shade follows.
    float FollowerDelay = 1;
    /// Seconds that it takes along the whole gauge.
    float FollowerRate = 5;

    /// Without a limit nothing changes.
    void Set(int32_t amount, int32_t limit);

private:
    Ref<AnchoredSlide> _marker;
    Ref<AnchoredSlide> _follower;
    Ref<Label> _text;
    // Both light up once.
    Ref<Animator> _loss;
    Ref<Animator> _gain;

    /// Absent until it was first set.
    std::optional<float> _part;
    Tween::Handle _sliding;
    Tween::Handle _following;
};

}  // namespace vaylorn
