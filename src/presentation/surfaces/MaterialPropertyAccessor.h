#pragma once

#include "engine/render/Material.h"

namespace vaylorn {

/// One named value of materials. Asking a missing material is an error.
template <class Value>
struct MaterialProperty {
    const char* Name;

    Value Get(const Ref<Material>& material) const {
        if constexpr (std::is_same_v<Value, float>)
            return material->GetNumber(Name);
        else if constexpr (std::is_same_v<Value, Colour>)
            return material->GetColour(Name);
        else
            return material->GetTexture(Name);
    }
    void Set(const Ref<Material>& material, const Value& value) const {
        if constexpr (std::is_same_v<Value, float>)
            material->Numbers[Name] = value;
        else if constexpr (std::is_same_v<Value, Colour>)
            material->Colours[Name] = value;
        else
            material->Textures[Name].Texture = value;
    }
};

/// The values that code sets in materials, so that nobody has to spell their names:
/// `MaterialPropertyAccessor::Tint.Set(material, red)`.
struct MaterialPropertyAccessor {
    static constexpr MaterialProperty<Ref<Texture>> MainTexture{Material::MainTexture};
    /// What the camera saw, blurred; all materials share it.
    static constexpr MaterialProperty<Ref<Texture>> BlurredScreen{"BlurredScreen"};

    static constexpr MaterialProperty<Colour> Tint{Material::Tint};
    /// Red and green are speeds, blue and alpha how far the waves have come.
    static constexpr MaterialProperty<Colour> WaveOffset{"WaveOffset"};
    static constexpr MaterialProperty<Colour> Glow{"Glow"};
    static constexpr MaterialProperty<Colour> Outline{"Outline"};

    // Of frosted panes: from -1 for black to 1 for white, how much larger than life, and pixels to the side.
    static constexpr MaterialProperty<float> Brightness{"Brightness"};
    static constexpr MaterialProperty<float> Magnification{"Magnification"};
    static constexpr MaterialProperty<float> Shift{"Shift"};
    /// How many pixels the first pass of a blur reaches.
    static constexpr MaterialProperty<float> Spread{"Spread"};
    static constexpr MaterialProperty<float> GlowStrength{"GlowStrength"};
    static constexpr MaterialProperty<float> OutlineWidth{"OutlineWidth"};
};

}  // namespace vaylorn
