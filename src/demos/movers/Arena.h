#pragma once

#include "engine/render/Light.h"
#include "engine/render/SpriteRenderer.h"

namespace vaylorn {

// A ship among rocks, in a square that throws back whatever leaves it.

class ShipBullet final : public Component {
public:
    FIELDS(Component, Velocity, Sprite)

    Vec2F Velocity;
    Ref<SpriteRenderer> Sprite;

    void Update() override;
};

/// Turns and thrusts with the steering keys and fires with Space. F dims its lamp, G switches a component.
class ThrusterShip final : public Component {
public:
    FIELDS(Component, BulletPrefab, TurnSpeed, MaxSpeed, Acceleration, FadingLight, ExhaustLight,
           BulletLightIntensity, ToggledBehaviour, IsFadingLightOn)

    Ref<ShipBullet> BulletPrefab;
    /// Degrees a second.
    float TurnSpeed = 90;
    float MaxSpeed = 5;
    float Acceleration = 1;
    Ref<Light> FadingLight;
    /// May be missing.
    Ref<Light> ExhaustLight;
    float BulletLightIntensity = 0;
    Ref<Component> ToggledBehaviour;
    bool IsFadingLightOn = true;

    Vec2F Velocity() const { return _velocity; }

    void Start() override;
    void Update() override;

private:
    void Fly();
    void Fire();
    void Shine();

    /// Of the next bullet.
    float _hue = 0;
    Vec2F _velocity;
    // As the scene has them.
    float _fadingLightLevel = 0;
    float _exhaustIntensity = 0;
};

class DriftingRock final : public Component {
public:
    FIELDS(Component, Speed)

    float Speed = 3;

    void Start() override;
    void Update() override;

private:
    float _spin = 0;
    Vec2F _velocity;
};

}  // namespace vaylorn
