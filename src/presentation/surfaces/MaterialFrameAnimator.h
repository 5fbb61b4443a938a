#pragma once

#include "engine/render/Renderer.h"

namespace vaylorn {

/// Shows one texture after the other in materials, and so on every surface that shares them.
class MaterialFrameAnimator final : public Component {
public:
    FIELDS(Component, Frames, IsPlaying, FrameTime, Materials)
    CALLS(Component, NextFrame)

    std::vector<Ref<Texture>> Frames;
    bool IsPlaying = true;
    /// Seconds of game time; 0 and less for a texture in each frame.
    float FrameTime = -1;
    /// Without any, those of the renderer beside it.
    std::vector<Ref<Material>> Materials;

    /// Lets this frame's time pass.
    void Advance();
    void NextFrame();
    /// A material without a main texture gets none.
    void ApplyTo(Material& material) const;

    void Start() override;
    void Update() override;

private:
    size_t _frame = 0;
    float _timer = 0;
};

}  // namespace vaylorn
