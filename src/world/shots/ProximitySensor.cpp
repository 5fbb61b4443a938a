#include "world/shots/ProximitySensor.h"

#include "engine/objects/World.h"
#include "presentation/ObjectTags.h"

namespace vaylorn {

void ProximitySensor::Create(float radius, float armDelay, float activeTime, float fuseTime) {
    _armDelay = armDelay;
    _activeTime = activeTime;
    _fuseTime = fuseTime;
    _sensor = World::Get().Create("Sensor", GetTransform()).Add<CircleCollider>();
    _sensor->Radius = radius;
    _sensor->IsTrigger = true;
    _sensor->SetEnabled(false);
}

void ProximitySensor::Update() {
    switch (_state) {
        case State::Arming:
            _armDelay -= Time::Delta();
            if (_armDelay > 0) return;
            _state = State::Armed;
            return _sensor->SetEnabled(true);
        case State::Armed:
            _activeTime -= Time::Delta();
            if (_activeTime <= 0) _state = State::Alarmed;
            return;
        case State::Alarmed:
            _fuseTime -= Time::Delta();
            if (_fuseTime <= 0) EndByHit();
    }
}

void ProximitySensor::OnTriggerEnter(Collider& other) {
    const bool isHit = Get<Collider>()->IsTouching(other);
    if (!isHit) {
        if (tags::IsActor(other.Object().Tag)) Trigger();
        return;
    }
    ProjectileMotion::OnTriggerEnter(other);
    if (const auto shot = other.Get<ProjectileMotion>()) shot->EndByHit();
}

}  // namespace vaylorn
