#pragma once

#include "engine/render/Renderer.h"

namespace vaylorn {

/// Shows one texture after the other on the surface beside it.
class MaterialFrameAnimation final : public Component {
public:
    FIELDS(Component, Frames, PingPong)

    std::vector<Ref<Texture>> Frames;
    /// Back and forth, instead of beginning anew.
    bool PingPong = false;

    void OnEnable() override;
    void OnDisable() override { StopRoutines(); }

private:
    Routine ShowFrames(Ref<Renderer> renderer);
};

}  // namespace vaylorn
