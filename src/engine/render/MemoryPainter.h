#pragma once

#include "engine/render/Painter.h"
#include "engine/render/PixelClip.h"

namespace vaylorn {

/// Paints into the pixels of a picture, without any device and the same on every machine. `Texture::Apply`
/// shows them to others.
class MemoryPainter final : public Painter {
public:
    explicit MemoryPainter(Texture& target) : _target(target), _clip(target.Width(), target.Height()) {}

    Vec2F TargetSize() const override { return _target.Size(); }
    void DrawTriangles(const Texture* texture, std::span<const Vertex> vertices,
                       std::span<const int32_t> indices, BlendMode blend) override;
    void PushClip(const RectF& area) override { _clip.Push(area); }
    void PopClip() override { _clip.Pop(); }

private:
    Texture& _target;
    PixelClip _clip;
};

}  // namespace vaylorn
