#pragma once

#include "engine/assets/Sprite.h"
#include "engine/render/Renderer.h"

namespace vaylorn {

/// One of a particle system's specks.
struct Particle {
    /// In the world, or in the object's own space when the system is local.
    Vec2F Position;
    Vec2F Velocity;
    float Angle = 0;
    float Spin = 0;
    float StartSize = 0;
    float Lifetime = 0;
    float Age = 0;

    /// From 0 to 1.
    float Progress() const { return Lifetime > 0 ? Clamp01(Age / Lifetime) : 1; }
};

/// Throws out small pictures that move, change and fade. It goes on while nobody sees it, and draws its
/// chances from a source of its own, so it never changes how the game goes.
class ParticleSystem : public Renderer {
public:
    FIELDS(Renderer, Sprite, PlaysOnEnable, Loops, Duration, Rate, Burst, MaximumCount, Lifetime, Size, Speed,
           Spin, Direction, Spread, Radius, StartTint, EndTint, EndSize, IsLocal, RunsOnRealTime,
           RateMultiplier, SizeMultiplier, SpeedMultiplier, LifetimeMultiplier, Columns, Rows, Row, Cycles)

    Ref<vaylorn::Sprite> Sprite;
    bool PlaysOnEnable = true;
    bool Loops = true;
    /// How long one that doesn't loop emits.
    float Duration = 5;
    /// Particles a second, and at once when it begins to play.
    float Rate = 10;
    int32_t Burst = 0;
    int32_t MaximumCount = 1000;

    // From, to.
    Vec2F Lifetime = {1, 1};
    Vec2F Size = {10, 10};
    Vec2F Speed = {50, 50};
    Vec2F Spin;

    /// Degrees from the object's x axis, and how far to both sides.
    float Direction = 90;
    float Spread = 180;
    /// Of the circle in which they appear.
    float Radius = 0;
    Colour StartTint;
    Colour EndTint = {1, 1, 1, 0};
    /// What is left of the size at the end of a particle's life; more than 1 for one that grows.
    float EndSize = 1;
    /// Particles move along with the object.
    bool IsLocal = false;
    bool RunsOnRealTime = false;

    float RateMultiplier = 1;
    float SizeMultiplier = 1;
    float SpeedMultiplier = 1;
    float LifetimeMultiplier = 1;

    // The frames of a sprite that has several: from the left, and from the lowest row.
    int32_t Columns = 1;
    int32_t Rows = 1;
    /// The only row that is shown; -1 for all in turn.
    int32_t Row = -1;
    /// How often they are gone through in a particle's life.
    float Cycles = 1;

    void Play(bool withChildren = true);
    /// No more are thrown out; those that are there live on.
    void Stop(bool withChildren = true);
    void Clear();
    bool IsEmitting() const { return _isEmitting; }
    /// It throws out none, and none is left.
    bool IsStopped() const { return !_isEmitting && _particles.empty(); }
    size_t LiveCount() const { return _particles.size(); }
    const std::vector<Particle>& Particles() const { return _particles; }

    /// Moves it on by hand; from then on it doesn't go by itself until it is played anew.
    void Simulate(float seconds);

    // How a particle looks at its age.
    float SizeOf(const Particle& particle) const;
    Colour TintOf(const Particle& particle) const;
    /// As texture positions.
    RectF TextureAreaOf(const Particle& particle) const;

    void OnEnable() override;
    void OnDisable() override;
    void Update() override;
    RectF Bounds() const override;
    void Draw(Painter& painter) override;

private:
    template <class Action>
    void ForEachSystem(bool withChildren, Action action);
    void Advance(float seconds);
    /// How many live at once, without the multipliers.
    size_t UsualCount() const;
    /// One that has been there for that long.
    void Emit(float age);

    std::vector<Particle> _particles;
    float _playTime = 0;
    /// Parts of particles that are due.
    float _due = 0;
    bool _isEmitting = false;
    bool _isSimulatedByHand = false;
};

}  // namespace vaylorn
