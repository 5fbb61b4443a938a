#pragma once

#include "engine/ui/graphics/Graphic.h"

namespace vaylorn {

/// Tells the material of the graphic beside it how large the screen is, and where and how large the graphic
/// is on it.
class ScreenSpaceMaterialFitter final : public Component {
public:
    FIELDS(Component, InstanceMaterial)
    using NeededTransform = RectTransform;

    /// Names of numbers in the material.
    static constexpr std::array<const char*, 6> Names = {"ScreenHeight", "ScreenWidth",  "PositionX",
                                                         "PositionY",    "ScaledHeight", "ScaledWidth"};

    /// The graphic gets a copy of its material, so that others who share it are left alone.
    bool InstanceMaterial = false;

    void Start() override;
    void Update() override;

private:
    std::unique_ptr<Material> _copy;
    Ref<Material> _material;
    std::array<float, Names.size()> _written{};
};

}  // namespace vaylorn
