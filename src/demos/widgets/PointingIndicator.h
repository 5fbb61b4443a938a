#pragma once

#include "engine/animation/Animator.h"

namespace vaylorn {

/// Points from one thing to another, and ends with either.
class PointingIndicator final : public Component {
public:
    FIELDS(Component, Source, Target, _motion, RequestedLevel)

    Ref<Transform> Source;
    Ref<Transform> Target;
    /// How strongly it shows; reached over time.
    float RequestedLevel = 0;

    void Update() override;

private:
    Ref<Animator> _motion;
};

}  // namespace vaylorn
