#pragma once

#include "engine/animation/Animator.h"
#include "presentation/animation/ShipParallax.h"

namespace vaylorn {

class CalmStateAnimator;

/// Moves the rig of an agent's ship, and lets its animations decide when a shot leaves or a wreck is gone.
class AnimatorParameterDriver final : public Component {
public:
    FIELDS(Component, PrimaryMountPoint, SecondaryMountPoint, Animator, Follower)
    CALLS(Component, InvokeCallback, InvokePendingCallback, PlayStoredSound, MarkTargetShown, SetFloat)

    // Where the weapons stand.
    Ref<Transform> PrimaryMountPoint;
    Ref<Transform> SecondaryMountPoint;

    Ref<vaylorn::Animator> Animator;
    /// May be missing.
    Ref<ShipParallax> Follower;
    /// Puts itself here; answers `PlayStoredSound`.
    Ref<CalmStateAnimator> SoundTriggers;

    bool HasTarget = false;
    /// The animator knows of the target.
    bool IsTargetShown = false;
    /// 0 for no damage.
    int32_t DamageStage = 0;

    /// In every frame. `thrust` is a part of the greatest speed.
    void Configure(float turn, float thrust, float lateral);

    void ShowHit();
    /// Death; the animation calls back at its end.
    void SetCallbackAndTrigger(std::function<void()> callback);
    /// The attack with the primary weapon or the secondary one.
    void ShowAttack(bool isPrimary);
    /// The same; the animation calls back once, when the shot leaves. Nothing while another one is awaited.
    void ShowAttackThen(bool isPrimary, std::function<void()> callback);
    bool HasPendingCallback() const { return bool(_pendingCallback); }

    // Named by animations.

    void InvokeCallback();
    void InvokePendingCallback();
    void PlayStoredSound();
    void MarkTargetShown() { IsTargetShown = true; }
    void SetFloat(float value);

    void Update() override;

private:
    void Fire(const char* trigger);

    float _turn = 0;
    float _thrust = 0;
    float _lateral = 0;
    std::function<void()> _callback;
    std::function<void()> _pendingCallback;
};

}  // namespace vaylorn
