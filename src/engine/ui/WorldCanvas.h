#pragma once

#include "engine/render/Renderer.h"

namespace vaylorn {

/// Puts the canvas beside it into the world, where cameras show it among other things, instead of on the
/// screen.
class WorldCanvas final : public Renderer {
public:
    FIELDS(Renderer)

    RectF Bounds() const override;
    void Draw(Painter& painter) override;
};

}  // namespace vaylorn
