#pragma once

#include "engine/render/Renderer.h"

namespace vaylorn {

/// A line through points of the object's own space.
class LineRenderer : public Renderer {
public:
    FIELDS(Renderer, Points, Width, HasScreenWidth, Tint, IsClosed, Texture, TextureLength)

    std::vector<Vec2F> Points;
    float Width = 1;
    /// The width counts in pixels, however near the camera is.
    bool HasScreenWidth = false;
    Colour Tint;
    bool IsClosed = false;
    Ref<vaylorn::Texture> Texture;
    /// How much of the line one copy of the texture covers, in widths; 0 stretches one copy over all of it.
    float TextureLength = 0;

    void SetCircle(float radius, Vec2F centre = {});

    RectF Bounds() const override;
    void Draw(Painter& painter) override;
};

}  // namespace vaylorn
