#pragma once

#include "engine/render/Light.h"
#include "engine/render/SpriteRenderer.h"

namespace vaylorn {

/// Lets a sprite glow like a flame, each one out of step with the others.
class ColourFlicker final : public Component {
public:
    FIELDS(Component, Amplitude, Base, Speed, Red, Green, Blue, Target)

    float Amplitude = 0.15f;
    float Base = 0.8f;
    float Speed = 0.4f;
    float Red = 1;
    float Green = 1;
    float Blue = 1;
    Ref<SpriteRenderer> Target;

    void Start() override;
    void Update() override;

private:
    float _timeOffset = 0;
};

/// Lets a light flicker.
class LightFlicker final : public Component {
public:
    FIELDS(Component, Light, MinIntensity, MaxIntensity, Smoothing)
    CALLS(Component, Reset)

    /// Without one, that on the same object.
    Ref<vaylorn::Light> Light;
    float MinIntensity = 0;
    float MaxIntensity = 1;
    /// Few for sparks, many for a lantern.
    int32_t Smoothing = 5;

    void Reset() { _recent.clear(); }

    void Start() override;
    void Update() override;

private:
    /// The light shows their average.
    std::vector<float> _recent;
};

}  // namespace vaylorn
