#pragma once

#include "engine/render/ParticleSystem.h"

namespace vaylorn {

/// Makes all particles on its object and below larger or smaller, and begins anew. They live longer with it,
/// but only half as much.
class ParticleStartScaler final : public Component {
public:
    FIELDS(Component, Scale)
    CALLS(Component, Apply)

    float Scale = 1;

    void Apply() {
        for (const Ref<ParticleSystem>& particles : Object().GetAllInChildren<ParticleSystem>()) {
            particles->SizeMultiplier = Scale;
            particles->SpeedMultiplier = Scale;
            particles->LifetimeMultiplier = (Scale + 1) / 2;
            particles->Clear();
            particles->Play(false);
        }
    }
};

}  // namespace vaylorn
