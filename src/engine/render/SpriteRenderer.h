#pragma once

#include "engine/assets/Sprite.h"
#include "engine/render/Renderer.h"

namespace vaylorn {

class SpriteRenderer : public Renderer {
public:
    FIELDS(Renderer, Sprite, Tint, IsFlippedX, IsFlippedY)

    Ref<vaylorn::Sprite> Sprite;
    Colour Tint;
    bool IsFlippedX = false;
    bool IsFlippedY = false;

    void OnEnable() override;
    RectF Bounds() const override;
    void Draw(Painter& painter) override;

private:
    /// Flipped around the pivot, which is at the object's position.
    Affine2F Place() const;
};

}  // namespace vaylorn
