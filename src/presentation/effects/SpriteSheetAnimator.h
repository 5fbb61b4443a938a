#pragma once

#include "engine/render/Renderer.h"

namespace vaylorn {

/// Plays the pictures of a sheet on the surface beside it, which shows the sheet. They lie in rows, from the
/// upper left.
class SpriteSheetAnimator final : public Component {
public:
    FIELDS(Component, Columns, Rows, FramesPerSecond, FrameCount, TextureScale, ScrollSpeed)

    int32_t Columns = 8;
    int32_t Rows = 8;
    int32_t FramesPerSecond = 25;
    int32_t FrameCount = 64;
    /// Of each picture, as is the scrolling, in pictures a second.
    Vec2F TextureScale = {1, 1};
    Vec2F ScrollSpeed;

    void Start() override;
    void Update() override;

private:
    void Split(const Texture& sheet);

    std::vector<std::unique_ptr<Texture>> _frames;
    Ref<Renderer> _renderer;
    double _startTime = 0;
    Vec2F _offset;
};

}  // namespace vaylorn
