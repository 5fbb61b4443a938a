#pragma once

// For the sources of this folder only.

#include "engine/base/Scratch.h"
#include "engine/objects/GameObject.h"
#include "engine/render/Painter.h"

namespace vaylorn {

/// Takes positions in the world and paints them where a camera shows them. Neighbours that look alike go to
/// the display card together.
class WorldPainter final : public Painter {
public:
    WorldPainter(Painter& target, const Affine2F& toPixels);

    Vec2F TargetSize() const override { return _target.TargetSize(); }
    float PixelSize() const override { return _pixelSize; }
    void DrawTriangles(const Texture* texture, std::span<const Vertex> vertices,
                       std::span<const int32_t> indices, BlendMode blend) override;
    void PushClip(const RectF& area) override;
    void PopClip() override;
    /// Hands on what was gathered; at the latest when all is painted.
    void Flush();

private:
    Painter& _target;
    Affine2F _toPixels;
    float _pixelSize;
    const Texture* _texture = nullptr;
    BlendMode _blend = BlendMode::Alpha;
    Scratch<Vertex> _vertices;
    Scratch<int32_t> _indices;
};

/// The smallest upright rectangle around an area that was moved and turned.
RectF Transformed(const Affine2F& change, const RectF& area);

}  // namespace vaylorn
