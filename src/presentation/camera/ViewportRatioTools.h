#pragma once

#include "presentation/camera/CameraViewportRatio.h"

namespace vaylorn {

// Tools for those who build the game, drawn on the screen.

/// One button that eases between 16:9 and 5:4.
class ViewportRatioToggle final : public Component {
public:
    FIELDS(Component, Target, SpeedTo16x9, SpeedTo5x4)

    Ref<CameraViewportRatio> Target;
    float SpeedTo16x9 = 2;
    float SpeedTo5x4 = 10;
    /// Nothing moves before the first press.
    float EaseSpeed = 0;
    Vec2F TargetRatio = {5, 4};
    bool ShowingWide = false;

    void Update() override;

private:
    void EaseTo(Vec2F ratio, float speed);
};

/// Ratios to step through or to type, four groups of components of which one is on, and the colour of the
/// bars.
class ViewportRatioDebugPanel final : public Component {
public:
    FIELDS(Component, Target, GroupOne, GroupTwo, GroupThree, GroupFour, StartPreset, Presets, ShownColour,
           FadedColour)

    using Group = std::vector<Ref<Component>>;

    Ref<CameraViewportRatio> Target;
    Group GroupOne, GroupTwo, GroupThree, GroupFour;
    int32_t StartPreset = 0;
    std::vector<Vec2F> Presets;
    Colour ShownColour;
    Colour FadedColour = {1, 1, 1, 0.2f};
    /// Rises while the pointer is near.
    float Visibility = 1;
    int32_t PresetIndex = 0;

    void Start() override;
    void Update() override;

private:
    void ShowOnly(const Group& shown);
    void StepPreset(int32_t step);
    void EditRatio(Colour tint);
    void EditBackground(Colour tint);
};

}  // namespace vaylorn
