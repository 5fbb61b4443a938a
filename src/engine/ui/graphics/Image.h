#pragma once

#include "engine/assets/Sprite.h"
#include "engine/ui/graphics/Graphic.h"

namespace vaylorn {

/// Where the shown part of an image grows to; `Clockwise` starts at the top.
enum class FillDirection { Right, Left, Up, Down, Clockwise };
ENUM_NAMES(FillDirection, Right, Left, Up, Down, Clockwise)

/// Shows a sprite stretched over its rectangle, whose border keeps its thickness; without one, a plain
/// colour.
class Image final : public Graphic {
public:
    FIELDS(Graphic, _sprite, _preservesAspect, _fillAmount, _fillDirection)

    const Ref<vaylorn::Sprite>& Sprite() const { return _sprite; }
    void SetSprite(Ref<vaylorn::Sprite> sprite) { _sprite = std::move(sprite); }
    /// Shows the sprite in its own proportions, as large as they fit in.
    void SetPreservesAspect(bool preserves) { _preservesAspect = preserves; }
    /// How much of it is shown, from 0 to 1.
    float FillAmount() const { return _fillAmount; }
    void SetFillAmount(float amount) { _fillAmount = Clamp01(amount); }
    void SetFillDirection(FillDirection direction) { _fillDirection = direction; }

protected:
    void Draw(CanvasPainter& painter, const ShownState& state) override;

private:
    struct Brush;

    RectF ShownArea() const;
    void DrawSliced(const Brush& brush, const RectF& area, const RectF& filled) const;
    void DrawPie(const Brush& brush, const RectF& area) const;

    Ref<vaylorn::Sprite> _sprite;
    bool _preservesAspect = false;
    float _fillAmount = 1;
    FillDirection _fillDirection = FillDirection::Right;
};

}  // namespace vaylorn
