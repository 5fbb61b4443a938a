#pragma once

#include "engine/render/ParticleSystem.h"

namespace vaylorn {

/// Changes how much the particle system beside it emits, once: to a half unless the scene says otherwise.
class ParticleEmissionScaler final : public Component {
public:
    FIELDS(Component, Factor)

    Ref<ParticleSystem> System;
    float BaseRate = 0;
    float ScaledRate = 0;
    /// 1 stands for a half.
    float Factor = 1;

    void Awake() override {
        System = Get<ParticleSystem>();
        BaseRate = System->RateMultiplier;
        if (Factor == 1) Factor = 0.5f;
        ScaledRate = BaseRate * Factor;
        System->RateMultiplier = ScaledRate;
    }
};

}  // namespace vaylorn
