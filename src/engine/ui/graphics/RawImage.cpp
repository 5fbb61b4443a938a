#include "engine/ui/graphics/RawImage.h"

namespace vaylorn {

void RawImage::Draw(CanvasPainter& painter, const ShownState& state) {
    const vaylorn::Texture* texture = _texture.TryGet();
    RectF part = _part;
    if (Surface() && Surface()->Textures.contains(Material::MainTexture)) {
        const SurfaceTexture& own = Surface()->Textures.at(Material::MainTexture);
        if (!texture) texture = own.Texture.TryGet();
        part = {part.X * own.Scale.X + own.Offset.X, part.Y * own.Scale.Y + own.Offset.Y,
                part.Width * own.Scale.X, part.Height * own.Scale.Y};
    }
    painter.AddRect(state, texture, Rect().Rect(), part, ShownColour(state));
}

}  // namespace vaylorn
