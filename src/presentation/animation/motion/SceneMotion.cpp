#include "presentation/animation/motion/SceneMotion.h"

namespace vaylorn {

namespace {

constexpr double degreesASecond = 90;

float SineOfTime(float frequency = 1) { return static_cast<float>(std::sin(frequency * Time::Now())); }

}  // namespace

void TimeBob::Update() {
    const float way = SineOfTime() * Amplitude;
    GetTransform().SetWorldPosition(_basePosition + Vec3F(BobX ? way : 0, BobY ? way : 0));
}

void TimeBobOffset::Update() {
    GetTransform().SetWorldPosition(_basePosition + Vec3F(SineOfTime(Frequency) * Amplitude, 0));
}

void ConstantSpin::Update() {
    GetTransform().SetWorldAngle(static_cast<float>(std::fmod(degreesASecond * Time::Now(), 360)));
}

void ClampedTilt::Update() {
    Angle = std::clamp(Angle, MinAngle, std::max(MinAngle, MaxAngle));
    if (Target) Target->GetTransform().Angle = static_cast<float>(Angle);
}

}  // namespace vaylorn
