#pragma once

#include <array>

#include "engine/objects/GameObject.h"
#include "engine/render/Painter.h"

namespace vaylorn {

/// What the objects above have made of the way in which an object is shown.
struct ShownState {
    /// From the object's own space to the painter's positions: pixels, or those of the world.
    Affine2F ToPainter;
    float Alpha = 1;
    /// Where masks let it be seen, in the painter's positions.
    RectF Window;
    bool BlocksRays = true;

    /// The upright rectangle around an area of the object's own space.
    RectF AreaOf(const RectF& area) const;
    /// Nothing outside of the area can be seen.
    void Narrow(const RectF& area);
};

/// Gathers what a canvas shows: neighbours with the same texture are painted in one go.
class CanvasPainter {
public:
    void Begin(Painter& painter) { _painter = &painter; }
    void End();
    float PixelSize() const { return _painter->PixelSize(); }

    /// Corners in the painter's positions: lower left, upper left, upper right, lower right. Without a
    /// texture it is plain.
    void AddQuad(const Texture* texture, const std::array<Vec2F, 4>& corners, const RectF& part, Colour tint);
    /// A rectangle in the object's own space.
    void AddRect(const ShownState& state, const Texture* texture, const RectF& area, const RectF& part,
                 Colour tint);
    /// A shape whose first corner sees all of it, with its corners in order.
    void AddPolygon(const Texture* texture, std::span<const Vertex> corners);
    void PushClip(const RectF& area);
    void PopClip();

private:
    void Flush();

    Painter* _painter = nullptr;
    const Texture* _texture = nullptr;
    std::vector<Vertex> _vertices;
    std::vector<int32_t> _indices;
};

}  // namespace vaylorn
