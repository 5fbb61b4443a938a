#pragma once

#include "world/shots/ProjectileMotion.h"

namespace vaylorn {

/// A mine: it arms itself after a while, and goes off some time after somebody came close, or when it has
/// waited long enough.
class ProximitySensor final : public ProjectileMotion {
public:
    FIELDS(ProjectileMotion)

    /// Seconds until it is armed, on watch, and from the alarm to the explosion.
    void Create(float radius, float armDelay, float activeTime, float fuseTime);
    void Trigger() override { _state = State::Alarmed; }
    void Update() override;
    void OnTriggerEnter(Collider& other) override;

private:
    enum class State { Arming, Armed, Alarmed };

    State _state = State::Arming;
    float _armDelay = 1;
    float _activeTime = 0;
    float _fuseTime = 0;
    Ref<CircleCollider> _sensor;
};

}  // namespace vaylorn
