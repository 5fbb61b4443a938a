#include "presentation/effects/PhysicsDebris.h"

#include "engine/base/Random.h"
#include "engine/input/Mouse.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "presentation/audio/AudioSourceUtilities.h"

namespace vaylorn {

namespace {

/// Slower pieces hit without a sound.
constexpr float slowestLoudHit = 1;

void Play(const Ref<AudioSource>& source, float lowPitch, float highPitch) {
    if (!source) return;
    AudioSourceUtilities::EnsureDefaultMixerGroup(*source);
    source->Pitch = GameRandom::Shared().Range(lowPitch, highPitch);
    source->Play();
}

std::optional<Vec2F> PointerInWorld() {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return std::nullopt;
    return camera->ScreenToWorld(Mouse::Position()).XY();
}

}  // namespace

void DebrisCollector::AddPiece(int32_t value, int32_t kind) {
    _totalValue += value;
    if (kind == 0) ++_firstKindCount;
    if (kind == 1) ++_secondKindCount;
    Play(Get<AudioSource>(), 2.5f, 3.5f);
}

void PhysicsDebrisPiece::EnableGravity() {
    if (const Ref<RigidBody> body = Get<RigidBody>()) body->GravityScale = 1;
}

void PhysicsDebrisPiece::Grab() {
    _isDragged = true;
    EnableGravity();
    Play(Get<AudioSource>(), 1.5f, 2.5f);
}

void PhysicsDebrisPiece::Release() {
    _isDragged = false;
    const Ref<RigidBody> body = Get<RigidBody>();
    if (!body) return;
    body->Velocity = Vec2F::Zero;
    body->AngularVelocity = 0;
}

void PhysicsDebrisPiece::Update() {
    const std::optional<Vec2F> pointer = PointerInWorld();
    if (!pointer) return;
    const Ref<Collider> shape = Get<Collider>();
    if (Mouse::WentDown(MouseButton::Left) && shape && shape->OverlapsPoint(*pointer)) Grab();
    if (_isDragged) GetTransform().SetWorldPosition(*pointer);
    if (_isDragged && Mouse::WentUp(MouseButton::Left)) Release();
}

void PhysicsDebrisPiece::OnCollisionEnter(const Collision& collision) {
    EnableGravity();
    const Ref<RigidBody> body = Get<RigidBody>();
    if (body && body->Velocity.SquaredLength() > slowestLoudHit) Play(Get<AudioSource>(), 0.5f, 1.5f);
    const Ref<DebrisCollector> collector = collision.Other->Get<DebrisCollector>();
    if (!collector) return;
    collector->AddPiece(ScoreValue, Kind);
    World::Get().Destroy(Object());
}

void CollectedCountLabels::Update() {
    if (!Collector) return;
    const std::string count = std::to_string(Collector->FirstKindCount() + Collector->SecondKindCount());
    for (const Ref<Label>& label : Labels) {
        if (label) label->SetText(count);
    }
}

void CollectionGoalLogger::Update() {
    if (!Collector) return;
    const int32_t first = Collector->FirstKindCount(), second = Collector->SecondKindCount();
    if (first != FirstKindGoal && second != SecondKindGoal) return;
    Log::Info("Collected " + std::to_string(first) + " of the first kind and " + std::to_string(second) +
              " of the second");
}

}  // namespace vaylorn
