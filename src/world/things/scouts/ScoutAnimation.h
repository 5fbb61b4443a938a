#pragma once

#include "engine/animation/Animator.h"

namespace vaylorn {

/// The scout leaves the vessel, or comes back to it; then its object is gone.
class ScoutAnimation final : public Component {
public:
    // Of the animator, which begins at rest.
    static constexpr const char* RestState = "Rest";
    static constexpr const char* LaunchState = "Launch";
    static constexpr const char* ReturnState = "Return";

    FIELDS(Component)

    void Setup(bool isReturning, const Ref<Transform>& target);
    void LateUpdate() override;

private:
    Ref<Animator> _animator;
    Ref<Transform> _target;
    bool _isFinished = false;
};

}  // namespace vaylorn
