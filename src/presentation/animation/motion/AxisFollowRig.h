#pragma once

#include "engine/objects/Orientation.h"
#include "presentation/input/PointerHoverHelper.h"

namespace vaylorn {

/// Turns, and tips over, while the player drags over the world. Something, such as a camera, trails after a
/// point that turns along, and that the wheel moves.
class AxisFollowRig final : public Component {
public:
    FIELDS(Component, Target, FollowSpeed, RotateSpeed)
    CALLS(Component, ResetView)

    /// What trails.
    Ref<GameObject> Target;
    float FollowSpeed = 3;
    /// Degrees for ten pixels.
    float RotateSpeed = 6;

    /// As everything was at the start.
    void ResetView();

    void Start() override;
    void Update() override;

private:
    Ref<Transform> _rig;
    Turn3F _startTurn;
    Vec3F _startPosition;
    PointerHoverHelper::Claim _drag;
};

}  // namespace vaylorn
