#include "demos/runner/Runner.h"

#include "demos/DemoInput.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/objects/Orientation.h"
#include "engine/render/Gizmos.h"
#include "engine/time/Time.h"

namespace vaylorn {

namespace {

constexpr float groundMarkRadius = 0.1f;
constexpr Colour groundMarkColour = {1, 0, 1, 1};

void MoveInWorld(Transform& place, Vec3F way) { place.SetWorldPosition(place.WorldPosition() + way); }

}  // namespace

void RunnerSampleController::Start() {
    _body = Get<RigidBody>();
    if (!_body) Log::Write({LogKind::Warning, "a runner needs a rigid body", Describe()});
    if (!GroundCheck) Log::Write({LogKind::Warning, "a runner needs a ground check", Describe()});
}

void RunnerSampleController::FixedUpdate() {
    if (!_body) return;
    if (std::exchange(_isGrounded, false) && Keyboard::IsHeld(Key::Space)) _body->Velocity.Y = JumpSpeed;
    _body->Velocity.X = MoveSpeed * DemoInput::Horizontal();
}

void RunnerSampleController::Update() {
    if (!GroundCheck) return;
    Gizmos::DrawBox(GroundCheck->WorldPosition(), Vec3F(2, 2, 2) * groundMarkRadius, groundMarkColour);
}

void RunnerSampleController::OnCollisionStay(const Collision& collision) {
    if (!GroundCheck) return;
    for (const Vec2F point : collision.Points) _isGrounded |= GroundCheck->WorldPosition().Y > point.Y;
}

void ParallaxScenery::Start() {
    _lastFollowPosition = Follow->WorldPosition();
    AppearAt(GetTransform().WorldPosition().X);
}

void ParallaxScenery::AppearAt(float x) {
    _factor = GameRandom::Shared().Range(MinFactor, MaxFactor);
    GetTransform().SetWorldPosition({x, GetTransform().WorldPosition().Y, BaseDepth - _factor});
}

void ParallaxScenery::Update() {
    const Vec3F followed = Follow->WorldPosition();
    const Vec3F way = followed - std::exchange(_lastFollowPosition, followed);
    if (std::exchange(_isResetRequested, false)) return;
    MoveInWorld(GetTransform(), way.XY() * _factor);
    if (followed.X - LeadDistance > GetTransform().WorldPosition().X) AppearAt(followed.X + LeadDistance);
}

void WrapAroundTrigger::OnTriggerEnter(Collider& other) {
    if (!other.Get<RunnerSampleController>()) return;
    const Vec3F back = {WarpX - other.GetTransform().WorldPosition().X, 0};
    MoveInWorld(other.GetTransform(), back);
    for (const Ref<ParallaxScenery>& piece : Scenery) {
        piece->RequestReset();
        MoveInWorld(piece->GetTransform(), back);
    }
}

void ConstantMover::Update() { MoveInWorld(GetTransform(), {Speed, 0}); }

void LeapfrogMover::Update() {
    if (Watcher->WorldPosition().X >= Marker->WorldPosition().X) MoveInWorld(GetTransform(), Offset);
}

void AxisSpinner::Start() {
    if (AxisKind == SpinAxis::Right) Axis = {1, 0, 0};
    if (AxisKind == SpinAxis::Up) Axis = {0, 1, 0};
    if (AxisKind == SpinAxis::Back) Axis = {0, 0, -1};
    if (Direction != SpinDirection::Random) return;
    Direction = GameRandom::Shared().Range(0, 99) > 49 ? SpinDirection::Reverse : SpinDirection::Forward;
}

void AxisSpinner::Update() {
    const Vec3F axis = Direction == SpinDirection::Forward ? Axis : -Axis;
    Orientation::Of(Object()).TurnBy(Turn3F::About(axis, Time::Delta() * Speed));
}

void RegisterRunnerTypes() {
    RegisterComponent<AxisSpinner>();
    RegisterComponent<ConstantMover>();
    RegisterComponent<LeapfrogMover>();
    RegisterComponent<ParallaxScenery>();
    RegisterComponent<RunnerSampleController>();
    RegisterComponent<WrapAroundTrigger>();
}

}  // namespace vaylorn
