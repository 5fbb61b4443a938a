#include "demos/movers/Bodies.h"

#include "demos/DemoInput.h"
#include "engine/base/Random.h"
#include "engine/objects/Orientation.h"
#include "engine/time/Time.h"

namespace vaylorn {

namespace {

constexpr float sinkingForce = 0.6f;
/// Of the way to the tilt that it wants.
constexpr float tiltLeftAfterSecond = 0.1f;
constexpr float swingSpeed = 2;

}  // namespace

void TiltingVehicle2D::FixedUpdate() {
    Get<RigidBody>()->AddForce(
        {DemoInput::Horizontal() * DriveForce, DemoInput::Vertical() * DriveForce - sinkingForce});
}

void TiltingVehicle2D::Update() {
    const float goal = std::max(std::min(-TiltFactor * Get<RigidBody>()->Velocity.X, MaxTilt), -MaxTilt);
    _tiltAngle = goal + DeltaAngle(goal, _tiltAngle) * std::pow(tiltLeftAfterSecond, Time::Delta());
    Body->Angle = _tiltAngle;
    CameraTransform->SetWorldPosition(
        {GetTransform().WorldPosition().XY(), CameraTransform->WorldPosition().Z});
    const Vec2F pointer = DemoInput::PointerIn(*CameraTransform->Get<Camera>());
    Turret->SetWorldAngle(GetTransform().InverseTransformPoint(pointer).XY().Angle());
}

void AnchoredBodyMover::Start() {
    _anchor = Get<BodyAnchor>();
    if (!_anchor) return;
    _body = GetTransform().Child(0).Get<RigidBody>();
    _body->Type = BodyType::Kinematic;
}

void MouseDragBody2D::Update() {
    if (const Ref<RigidBody> body = LedBody()) body->MoveTo(DemoInput::PointerIn(*Camera::Main()));
}

void SineVelocityBody2D::Update() {
    _elapsed += Time::Delta();
    if (const Ref<RigidBody> body = LedBody()) body->Velocity = {swingSpeed * std::sin(_elapsed), 0};
}

void TumblingBody::AddTorque(Vec3F torque) { AngularVelocity += torque * Time::FixedDelta(); }

void TumblingBody::Update() {
    const float degrees = AngularVelocity.Length() * RadiansToDegrees * Time::Delta();
    Orientation::Of(Object()).TurnOutsideBy(Turn3F::About(AngularVelocity, degrees));
}

void RandomTorque::Start() {
    const auto draw = [this] { return GameRandom::Shared().Range(-MaxTorque, MaxTorque); };
    Get<TumblingBody>()->AddTorque(Vec3F{draw(), draw(), draw()});
}

}  // namespace vaylorn
