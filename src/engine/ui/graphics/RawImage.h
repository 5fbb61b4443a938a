#pragma once

#include "engine/ui/graphics/Graphic.h"

namespace vaylorn {

/// Shows a texture as it is, or a part of it; without one, its colour.
class RawImage final : public Graphic {
public:
    FIELDS(Graphic, _texture, _part)

    const Ref<vaylorn::Texture>& Texture() const { return _texture; }
    void SetTexture(Ref<vaylorn::Texture> texture) { _texture = std::move(texture); }
    /// Lower left corner and size, where 1 is the whole texture; it repeats beyond its edges.
    const RectF& Part() const { return _part; }
    void SetPart(const RectF& part) { _part = part; }

protected:
    void Draw(CanvasPainter& painter, const ShownState& state) override;

private:
    Ref<vaylorn::Texture> _texture;
    RectF _part = {0, 0, 1, 1};
};

}  // namespace vaylorn
