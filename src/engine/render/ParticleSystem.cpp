#include "engine/render/ParticleSystem.h"

#include <algorithm>

#include "engine/base/Random.h"
#include "engine/base/Scratch.h"
#include "engine/render/Quad.h"
#include "engine/render/WorldPainter.h"
#include "engine/time/Time.h"

namespace vaylorn {

namespace {

GameRandom chance(1);

/// Of one system, whatever its file says: more would take all memory.
constexpr int32_t mostParticles = 100'000;

int32_t Limited(int32_t count) { return std::clamp(count, 0, mostParticles); }

float Between(Vec2F range, float multiplier = 1) { return chance.Range(range.X, range.Y) * multiplier; }

}  // namespace

template <class Action>
void ParticleSystem::ForEachSystem(bool withChildren, Action action) {
    action(*this);
    if (!withChildren) return;
    for (const Ref<ParticleSystem>& system : Object().GetAllInChildren<ParticleSystem>()) {
        if (system != this) action(*system);
    }
}

void ParticleSystem::Play(bool withChildren) {
    ForEachSystem(withChildren, [](ParticleSystem& system) {
        system._isSimulatedByHand = false;
        if (std::exchange(system._isEmitting, true)) return;
        system._playTime = 0;
        system._due = static_cast<float>(system.Burst);
    });
}

void ParticleSystem::Stop(bool withChildren) {
    ForEachSystem(withChildren, [](ParticleSystem& system) { system._isEmitting = false; });
}

void ParticleSystem::Clear() { _particles.clear(); }

void ParticleSystem::Simulate(float seconds) {
    _isSimulatedByHand = true;
    Advance(seconds);
}

void ParticleSystem::OnEnable() {
    if (PlaysOnEnable) Play(false);
}

void ParticleSystem::OnDisable() {
    Stop(false);
    Clear();
}

void ParticleSystem::Update() {
    if (!_isSimulatedByHand) Advance(Time::Delta(RunsOnRealTime ? ClockKind::Real : ClockKind::Game));
}

void ParticleSystem::Advance(float seconds) {
    for (Particle& particle : _particles) {
        particle.Age += seconds;
        particle.Position += particle.Velocity * seconds;
        particle.Angle += particle.Spin * seconds;
    }
    std::erase_if(_particles, [](const Particle& particle) { return particle.Age >= particle.Lifetime; });
    if (!_isEmitting) return;

    const float left = Loops ? seconds : std::min(seconds, Duration - _playTime);
    _playTime += seconds;
    _due += std::max(0.0f, left * Rate * RateMultiplier);
    const int32_t most = Limited(MaximumCount);
    const float count = std::floor(std::min(_due, static_cast<float>(most)));
    if (count > 0 && _particles.capacity() == 0) _particles.reserve(UsualCount());
    for (float i = 0; i < count && std::ssize(_particles) < most; ++i) Emit(seconds * i / count);
    _due -= std::floor(_due);
    if (!Loops && _playTime >= Duration) _isEmitting = false;
}

size_t ParticleSystem::UsualCount() const {
    const float living = static_cast<float>(Burst) + Rate * Lifetime.Y + 1;
    return static_cast<size_t>(std::clamp(RoundToInt(living), 0, Limited(MaximumCount)));
}

void ParticleSystem::Emit(float age) {
    Particle particle;
    particle.Lifetime = Between(Lifetime, LifetimeMultiplier);
    particle.StartSize = Between(Size, SizeMultiplier);
    particle.Spin = Between(Spin);
    particle.Velocity =
        Vec2F::FromAngle(Direction + chance.Range(-Spread, Spread), Between(Speed, SpeedMultiplier));
    particle.Position = chance.InCircle(Radius);
    if (!IsLocal) {
        const Transform& transform = GetTransform();
        particle.Position = transform.ToWorld().Apply(particle.Position);
        particle.Velocity = particle.Velocity.Rotated(transform.WorldAngle());
        particle.Angle = transform.WorldAngle();
    }
    particle.Position += particle.Velocity * age;
    particle.Age = age;
    if (particle.Age < particle.Lifetime) _particles.push_back(particle);
}

float ParticleSystem::SizeOf(const Particle& particle) const {
    return particle.StartSize * Lerp(1, EndSize, particle.Progress());
}

Colour ParticleSystem::TintOf(const Particle& particle) const {
    return Lerp(StartTint, EndTint, particle.Progress());
}

RectF ParticleSystem::TextureAreaOf(const Particle& particle) const {
    const RectF whole = Sprite ? Sprite->TextureArea() : RectF{0, 0, 1, 1};
    const int32_t columns = std::max(Columns, 1);
    const int32_t rows = std::max(Rows, 1);
    const int32_t count = Row < 0 ? columns * rows : columns;
    const float progress = vaylorn::Repeat(particle.Progress() * Cycles, 1);
    const int32_t frame = TruncateToInt(progress * static_cast<float>(count)) + std::max(Row, 0) * columns;
    const float width = whole.Width / static_cast<float>(columns);
    const float height = whole.Height / static_cast<float>(rows);
    return {whole.X + static_cast<float>(frame % columns) * width,
            whole.Y + static_cast<float>(frame / columns % rows) * height, width, height};
}

RectF ParticleSystem::Bounds() const {
    if (_particles.empty()) return {};
    Vec2F lower = _particles.front().Position;
    Vec2F upper = lower;
    float largest = 0;
    for (const Particle& particle : _particles) {
        lower = Vec2F::Min(lower, particle.Position);
        upper = Vec2F::Max(upper, particle.Position);
        largest = std::max(largest, SizeOf(particle));
    }
    const Vec2F margin = Vec2F::One * largest;
    const RectF area = RectF::FromCorners(lower - margin, upper + margin);
    return IsLocal ? Transformed(GetTransform().ToWorld(), area) : area;
}

void ParticleSystem::Draw(Painter& painter) {
    const Affine2F place = IsLocal ? GetTransform().ToWorld() : Affine2F();
    Scratch<Vertex> vertices;
    Scratch<int32_t> triangles;
    for (const Particle& particle : _particles) {
        const auto first = static_cast<int32_t>(vertices.size());
        for (const int32_t corner : QuadTriangles) triangles.push_back(first + corner);
        const float size = SizeOf(particle);
        for (Vertex corner :
             QuadCorners({-size / 2, -size / 2, size, size}, TextureAreaOf(particle), TintOf(particle))) {
            corner.Position = place.Apply(particle.Position + corner.Position.Rotated(particle.Angle));
            vertices.push_back(corner);
        }
    }
    Paint(painter, Sprite ? Sprite->Texture.TryGet() : nullptr, vertices, triangles);
}

}  // namespace vaylorn
