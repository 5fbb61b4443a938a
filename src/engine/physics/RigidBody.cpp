#include "engine/physics/PhysicsWorld.h"

namespace vaylorn {

namespace {

constexpr float smallestMass = 0.0001f;

}  // namespace

void RigidBody::MoveTo(Vec2F position) {
    if (!IsInWorld(position)) throw InvalidArgument("a body can't move out of the world");
    _target = position;
}

void RigidBody::AddImpulse(Vec2F impulse) {
    if (Type == BodyType::Dynamic) Velocity += impulse / UsableMass();
}

float RigidBody::UsableMass() const { return Mass > smallestMass ? Mass : smallestMass; }

void RigidBody::Sleep() {
    Velocity = {};
    AngularVelocity = 0;
    _force = {};
    _torque = 0;
    _target.reset();
    if (_state) _state->InBox2D.Body->SetAwake(false);
}

void RigidBody::Wake() {
    if (_state) _state->InBox2D.Body->SetAwake(true);
}

bool RigidBody::IsAwake() const { return _state && _state->InBox2D.Body->IsAwake(); }

void RigidBody::OnEnable() { PhysicsWorld::Get().Add(*this); }
void RigidBody::OnDisable() { PhysicsWorld::Get().Remove(*this); }

}  // namespace vaylorn
