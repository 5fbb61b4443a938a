#include "engine/assets/Sprite.h"

namespace vaylorn {

RectF Sprite::PixelArea() const {
    if (Part.Width > 0 && Part.Height > 0) return Part;
    const Vec2F size = Texture ? Texture->Size() : Vec2F();
    return {0, 0, size.X, size.Y};
}

RectF Sprite::TextureArea() const {
    const Vec2F size = Texture ? Texture->Size() : Vec2F();
    if (size.X == 0 || size.Y == 0) return {};
    const RectF area = PixelArea();
    return {area.X / size.X, area.Y / size.Y, area.Width / size.X, area.Height / size.Y};
}

RectF Sprite::Bounds() const {
    if (PixelsPerUnit <= 0) return {};
    const Vec2F size = PixelArea().Size() / PixelsPerUnit;
    return {-Pivot.X * size.X, -Pivot.Y * size.Y, size.X, size.Y};
}

}  // namespace vaylorn
