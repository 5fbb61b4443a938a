#pragma once

#include "engine/render/Light.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Image.h"
#include "presentation/input/PointerHoverHelper.h"

namespace vaylorn {

/// Gives lights the colour at which the player points in its picture, and the intensity of the slider below
/// it.
class ColorWheelPicker final : public Component {
public:
    FIELDS(Component, Lights, _shown, _marker)
    CALLS(Component, ApplyColour, ApplyIntensity)
    using NeededTransform = RectTransform;

    std::vector<Ref<Light>> Lights;

    Colour CurrentColour() const { return _shown ? _shown->Colour() : Colour(); }
    float CurrentIntensity() const { return _intensity ? _intensity->Value() : 1; }
    void ApplyColour();
    void ApplyIntensity();

    /// The mouse turns or moves what the lights shine on.
    static bool IsMiddleDragOffUi();

    void Start() override;
    void Update() override;
    void OnDisable() override { _claim.Release(); }

private:
    void PickAt(Vec2F screenPoint);

    /// Has the chosen colour.
    Ref<Graphic> _shown;
    Ref<Transform> _marker;

    Ref<Slider> _intensity;
    PointerHoverHelper::Claim _claim;
};

}  // namespace vaylorn
