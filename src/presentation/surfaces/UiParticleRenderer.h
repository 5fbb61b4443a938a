#pragma once

#include "engine/render/ParticleSystem.h"
#include "engine/ui/graphics/Graphic.h"

namespace vaylorn {

/// Shows the particles of the system beside it as a part of the interface, where they go on while the game is
/// paused. Cameras no longer show them.
class UiParticleRenderer final : public Graphic {
public:
    FIELDS(Graphic)

    void Awake() override;
    void Update() override { _system->Simulate(Time::UnscaledDelta()); }

protected:
    void Draw(CanvasPainter& painter, const ShownState& state) override;

private:
    Ref<ParticleSystem> _system;
    Ref<Texture> _texture;
};

}  // namespace vaylorn
