#pragma once

#include "content/entities/Quality.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/ui/graphics/WorldText.h"

namespace vaylorn {

/// Rises over the player's vessel and tells what it has gained. Those of one batch follow one another.
class QualityGainPopup final : public Component {
public:
    FIELDS(Component, Icon, AmountText, Frame, SpecialFrameSprite, FadeInTime, FadeOutTime, DisplayTime,
           Stagger)

    Ref<SpriteRenderer> Icon;
    Ref<WorldText> AmountText;
    Ref<SpriteRenderer> Frame;
    /// For things of a special kind.
    Ref<Sprite> SpecialFrameSprite;
    float FadeInTime = 0.3f;
    float FadeOutTime = 0.2f;
    /// The whole life of a popup.
    float DisplayTime = 1;
    /// From one popup to the next.
    float Stagger = 1;

    /// `index` is the place in the batch. The popup ends itself.
    void Show(const Quality& quality, int32_t amount, int32_t index);
    void LateUpdate() override;

private:
    void Fade(Colour* tint, float delay);
};

}  // namespace vaylorn
