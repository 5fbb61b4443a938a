#include "engine/render/Renderer.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Scratch.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"

namespace vaylorn {

namespace {

const Material& PlainMaterial() {
    static const Material plain;
    return plain;
}

}  // namespace

Material& Renderer::OwnMaterial(size_t index) {
    if (index >= Materials.size()) Materials.resize(index + 1);
    Ref<Material>& material = Materials[index];
    const auto own = std::find_if(_ownMaterials.begin(), _ownMaterials.end(),
                                  [&](const auto& known) { return material == known.get(); });
    if (own != _ownMaterials.end()) return **own;
    _ownMaterials.push_back(std::make_unique<Material>(material ? *material : PlainMaterial()));
    material = *_ownMaterials.back();
    return *material;
}

bool Renderer::IsSeen() const {
    return IsActiveAndEnabled() && std::ranges::any_of(Instance<Camera>::All(), [&](const Camera* camera) {
               return camera->IsActiveAndEnabled() && camera->Sees(*this);
           });
}

void Renderer::Paint(Painter& painter, const Texture* texture, std::span<const Vertex> vertices,
                     std::span<const int32_t> indices) const {
    Scratch<Vertex> lit;
    const auto paint = [&](const Material& material) {
        // What adds to the colours behind it shines by itself.
        const bool isLit = Light::IsDark() && material.IsLit && material.Blend != BlendMode::Additive;
        if (isLit && lit.empty()) {
            lit.assign(vertices.begin(), vertices.end());
            for (Vertex& vertex : lit) vertex.Tint = vertex.Tint * Light::At(vertex.Position);
        }
        material.Paint(painter, texture, isLit ? lit : vertices, indices, &Overrides);
    };
    if (Materials.empty()) paint(PlainMaterial());
    for (const Ref<Material>& material : Materials) paint(material ? *material : PlainMaterial());
}

}  // namespace vaylorn
