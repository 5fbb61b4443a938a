#include "demos/movers/Arena.h"

#include "demos/DemoInput.h"
#include "engine/base/Random.h"
#include "engine/objects/World.h"
#include "engine/time/Time.h"

namespace vaylorn {

namespace {

constexpr float arenaReach = 10;
constexpr float bulletSpeedFactor = 3;
constexpr float bulletSeconds = 5;
constexpr float hueStep = 0.15f;
constexpr float lightFadeSpeed = 30;

/// Goes one frame's way; beyond an edge it turns back.
void Drift(Transform& place, Vec2F& velocity) {
    const Vec3F position = place.WorldPosition() + velocity * Time::Delta();
    place.SetWorldPosition(position);
    if (std::abs(position.X) > arenaReach) velocity.X = -velocity.X;
    if (std::abs(position.Y) > arenaReach) velocity.Y = -velocity.Y;
}

/// Wanders smoothly between 0 and 1, with a slope by chance at each whole number.
float GradientNoise(double place, uint32_t row) {
    const auto slope = [row](int32_t at) {
        uint32_t bits = (static_cast<uint32_t>(at) + row * 0x85EBCA6Bu) * 0x9E3779B1u;
        bits = (bits ^ bits >> 15) * 0xC2B2AE35u;
        return static_cast<float>(bits >> 16) / 0x7FFF - 1;
    };
    const int32_t cell = TruncateToInt(std::floor(place));
    const auto t = static_cast<float>(place - cell);
    return Clamp01(0.5f + Lerp(slope(cell) * t, slope(cell + 1) * (t - 1), t * t * (3 - 2 * t)));
}

}  // namespace

void ShipBullet::Update() {
    GetTransform().SetWorldPosition(GetTransform().WorldPosition() + Velocity * Time::Delta());
}

void ThrusterShip::Start() {
    _fadingLightLevel = FadingLight->Intensity;
    if (ExhaustLight) _exhaustIntensity = ExhaustLight->Intensity;
}

void ThrusterShip::Update() {
    Fly();
    if (Keyboard::WentDown(Key::Space)) Fire();
    if (Keyboard::WentDown(Key::G)) ToggledBehaviour->SetEnabled(!ToggledBehaviour->IsEnabled());
    if (Keyboard::WentDown(Key::F)) IsFadingLightOn = !IsFadingLightOn;
    Shine();
}

void ThrusterShip::Fly() {
    Transform& place = GetTransform();
    place.Angle -= Time::Delta() * DemoInput::Horizontal() * TurnSpeed;
    _velocity += place.Up() * (Time::Delta() * DemoInput::Vertical() * Acceleration);
    _velocity = _velocity.ClampedTo(MaxSpeed);
    Drift(place, _velocity);
}

void ThrusterShip::Fire() {
    ShipBullet& bullet = World::Get().Instantiate(BulletPrefab);
    bullet.GetTransform().Position = GetTransform().WorldPosition();
    bullet.GetTransform().Angle = 0;
    bullet.Velocity = GetTransform().Up() * (MaxSpeed * bulletSpeedFactor);
    Light& light = *bullet.Get<Light>();
    light.Intensity = BulletLightIntensity;
    light.Tint = bullet.Sprite->Tint = Colour::FromHsv(_hue, 1, 1);
    _hue = std::fmod(_hue + hueStep, 1.0f);
    World::Get().Destroy(bullet.Object(), bulletSeconds);
}

void ThrusterShip::Shine() {
    const float step = (IsFadingLightOn ? lightFadeSpeed : -lightFadeSpeed) * Time::Delta();
    FadingLight->Intensity = std::max(std::min(FadingLight->Intensity + step, _fadingLightLevel), 0.0f);
    if (!ExhaustLight) return;
    const float flicker = 0.75f + 0.25f * GradientNoise(20 * Time::Now(), 0);
    ExhaustLight->Intensity = std::abs(DemoInput::Vertical()) * _exhaustIntensity * flicker;
    ExhaustLight->Tint = Colour::FromHsv(0.08f + 0.07f * GradientNoise(5 * Time::Now(), 1), 1, 1);
}

void DriftingRock::Start() {
    IRandomSource& random = GameRandom::Shared();
    const float side = random.Value() > 0.5f ? -1.0f : 1.0f;
    _spin = random.Range(10.0f, 20.0f) * side;
    _velocity = random.InCircle().Normalized() * Speed;
}

void DriftingRock::Update() {
    GetTransform().Angle += Time::Delta() * _spin;
    Drift(GetTransform(), _velocity);
}

}  // namespace vaylorn
