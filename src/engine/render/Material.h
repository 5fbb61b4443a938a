#pragma once

#include <map>
#include <string>

#include "engine/render/Painter.h"

namespace vaylorn {

/// A texture as a surface shows it: moved, and repeated `Scale` times.
struct SurfaceTexture : Described {
    FIELDS(Described, Texture, Offset, Scale)
    Ref<vaylorn::Texture> Texture;
    Vec2F Offset;
    Vec2F Scale = {1, 1};
};

/// Named numbers, colours and textures. Drawing looks at two of them, the others are for those who set them.
class SurfaceValues {
public:
    /// Colours what is drawn.
    static constexpr const char* Tint = "Tint";
    /// Shown by whatever has no picture of its own; its offset and scale count for all.
    static constexpr const char* MainTexture = "MainTexture";

    std::map<std::string, float> Numbers;
    std::map<std::string, Colour> Colours;
    std::map<std::string, SurfaceTexture> Textures;

    bool Has(const std::string& name) const;
    /// 0, white or nothing when it was never set.
    float GetNumber(const std::string& name) const;
    Colour GetColour(const std::string& name) const;
    Ref<Texture> GetTexture(const std::string& name) const;
};

/// How surfaces look that share it.
class Material : public Asset, public SurfaceValues {
public:
    FIELDS(Asset, Blend, IsLit, Numbers, Colours, Textures)

    Material() { Colours[Tint] = {1, 1, 1, 1}; }

    BlendMode Blend = BlendMode::Alpha;
    /// Otherwise it looks the same in the dark.
    bool IsLit = true;

    /// Paints triangles as a surface of this material. They show `texture`, or else the material's own. What
    /// `overrides` has goes before the material's values.
    void Paint(Painter& painter, const Texture* texture, std::span<const Vertex> vertices,
               std::span<const int32_t> indices, const SurfaceValues* overrides = nullptr) const;

    /// A texture that all materials have that don't set one of that name.
    static void SetSharedTexture(const std::string& name, Ref<Texture> texture);
    static Ref<Texture> SharedTexture(const std::string& name);
};

}  // namespace vaylorn
