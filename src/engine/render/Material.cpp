#include "engine/render/Material.h"

#include "engine/base/Scratch.h"

namespace vaylorn {

namespace {

std::map<std::string, Ref<Texture>>& SharedTextures() {
    static std::map<std::string, Ref<Texture>> textures;
    return textures;
}

template <class Value>
const Value* Look(const std::map<std::string, Value>& values, const std::string& name) {
    const auto found = values.find(name);
    return found == values.end() ? nullptr : &found->second;
}

}  // namespace

bool SurfaceValues::Has(const std::string& name) const {
    return Numbers.contains(name) || Colours.contains(name) || Textures.contains(name);
}

float SurfaceValues::GetNumber(const std::string& name) const {
    const float* const number = Look(Numbers, name);
    return number ? *number : 0;
}

Colour SurfaceValues::GetColour(const std::string& name) const {
    const Colour* const colour = Look(Colours, name);
    return colour ? *colour : Colour();
}

Ref<Texture> SurfaceValues::GetTexture(const std::string& name) const {
    const SurfaceTexture* const texture = Look(Textures, name);
    return texture ? texture->Texture : Material::SharedTexture(name);
}

void Material::Paint(Painter& painter, const Texture* texture, std::span<const Vertex> vertices,
                     std::span<const int32_t> indices, const SurfaceValues* overrides) const {
    const Colour* tint = overrides ? Look(overrides->Colours, Tint) : nullptr;
    if (!tint) tint = Look(Colours, Tint);
    const SurfaceTexture* main = overrides ? Look(overrides->Textures, MainTexture) : nullptr;
    if (!main) main = Look(Textures, MainTexture);
    if (!texture && main) texture = main->Texture.TryGet();

    const Colour colour = tint ? *tint : Colour();
    const Vec2F offset = main ? main->Offset : Vec2F::Zero;
    const Vec2F scale = main ? main->Scale : Vec2F::One;
    if (colour == Colour() && offset == Vec2F::Zero && scale == Vec2F::One) {
        return painter.DrawTriangles(texture, vertices, indices, Blend);
    }
    Scratch<Vertex> changed(vertices);
    for (Vertex& vertex : changed) {
        vertex.Tint = vertex.Tint * colour;
        vertex.TexturePosition = {vertex.TexturePosition.X * scale.X + offset.X,
                                  vertex.TexturePosition.Y * scale.Y + offset.Y};
    }
    painter.DrawTriangles(texture, changed, indices, Blend);
}

void Material::SetSharedTexture(const std::string& name, Ref<Texture> texture) {
    SharedTextures()[name] = std::move(texture);
}

Ref<Texture> Material::SharedTexture(const std::string& name) {
    const Ref<Texture>* const texture = Look(SharedTextures(), name);
    return texture ? *texture : nullptr;
}

}  // namespace vaylorn
