#pragma once

#include "engine/animation/Animator.h"
#include "presentation/animation/ShipParallax.h"

namespace vaylorn {

/// Moves the rig of the player's ship: it leans, its engines burn, its gauge shows the heat.
class AnimatorStateSetter final : public Component {
public:
    FIELDS(Component, PrimaryMountPoint, SecondaryMountPoint, MainAnimator, SecondAnimator, Follower, Engaged)
    CALLS(Component, InvokeCallback, ShowTravelled)

    // Where the weapons stand.
    Ref<Transform> PrimaryMountPoint;
    Ref<Transform> SecondaryMountPoint;

    Ref<Animator> MainAnimator;
    /// The gauge's; may be missing, as may the follower.
    Ref<Animator> SecondAnimator;
    Ref<ShipParallax> Follower;
    /// A switch of the rig that only files and animations set.
    bool Engaged = false;

    // In every frame.

    /// `thrustFraction` is a part of the greatest speed, `lateral` 1, -1 or 0, `gauge` from 0 to 1.
    void ShowMotion(float turn, float thrustFraction, float lateral, float gauge);
    /// Straight ahead at full thrust: the ship is being carried.
    void ShowCarried(float gauge) { ShowMotion(0, 1, 0, gauge); }
    void ShowOverdriveChange(bool isCharging, bool isWindingDown);

    // Once.

    void ShowOverdrive();
    void ShowOverdriveEnd();
    /// Or that it has cooled; only a change counts.
    void ShowOverheated(bool isOn);
    /// The animation of arrival calls back.
    void SetCallbackAndTrigger(std::function<void()> callback);

    // Named by animations.

    void InvokeCallback();
    void ShowTravelled();

    void Update() override;

private:
    void FireOnGauge(const char* trigger);

    float _turn = 0;
    float _thrustFraction = 0;
    float _lateral = 0;
    float _gauge = 0;
    bool _isCharging = false;
    bool _isWindingDown = false;
    bool _isTriggerOnceFired = false;
    std::function<void()> _callback;
};

}  // namespace vaylorn
