#include "presentation/effects/Flicker.h"

#include "engine/base/Random.h"

namespace vaylorn {

namespace {

// Two waves that seldom meet.
constexpr float quickWave = 7;
constexpr float slowWave = 3;

}  // namespace

void ColourFlicker::Start() { _timeOffset = GameRandom::Shared().Value() * quickWave; }

void ColourFlicker::Update() {
    if (!Target) return;
    const auto time = static_cast<float>(Time::Now() + _timeOffset) * Speed;
    const float glow = (std::sin(quickWave * time) + std::sin(slowWave * time)) * Amplitude + Base;
    Target->Tint = {Red * glow, Green * glow, Blue * glow, 1};
}

void LightFlicker::Start() {
    if (!Light) Light = Get<vaylorn::Light>();
}

void LightFlicker::Update() {
    if (!Light) return;
    while (!_recent.empty() && std::ssize(_recent) >= Smoothing) _recent.erase(_recent.begin());
    _recent.push_back(GameRandom::Shared().Range(MinIntensity, MaxIntensity));
    Light->Intensity =
        std::accumulate(_recent.begin(), _recent.end(), 0.0f) / static_cast<float>(_recent.size());
}

}  // namespace vaylorn
