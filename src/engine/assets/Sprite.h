#pragma once

#include "engine/assets/Texture.h"
#include "engine/base/Alignment.h"

namespace vaylorn {

/// A part of a picture as it stands in the world.
class Sprite : public Asset {
public:
    FIELDS(Asset, Texture, Part, Pivot, PixelsPerUnit, Border)

    Sprite() = default;
    explicit Sprite(Ref<vaylorn::Texture> texture, Vec2F pivot = {0.5f, 0.5f}, float pixelsPerUnit = 1)
        : Texture(std::move(texture)), Pivot(pivot), PixelsPerUnit(pixelsPerUnit) {}

    Ref<vaylorn::Texture> Texture;
    /// In pixels, from the lower left; the whole picture when it has no size.
    RectF Part;
    /// The point of the part that is at the object's position, from 0 to 1.
    Vec2F Pivot = {0.5f, 0.5f};
    float PixelsPerUnit = 1;
    /// In pixels: edges that keep their thickness when the interface stretches the picture.
    Padding Border;

    /// The part in pixels, also when it is the whole picture.
    RectF PixelArea() const;
    /// The part as texture positions, from 0 to 1.
    RectF TextureArea() const;
    /// What it covers around the object's position, in world units.
    RectF Bounds() const;
};

}  // namespace vaylorn
