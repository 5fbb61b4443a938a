#pragma once

#include "engine/assets/Sprite.h"
#include "engine/render/SkinnedMeshRenderer.h"

namespace vaylorn {

/// A piece of a figure: gives the skinned renderer beside it a mesh that shows a sprite, and bends with the
/// nearest of the renderer's bones. They stand at rest when it wakes.
class SpriteMeshInstance final : public Component {
public:
    FIELDS(Component, Sprite, Segments)

    Ref<vaylorn::Sprite> Sprite;
    /// Along the sprite's width; the more, the rounder it bends.
    int32_t Segments = 8;

    /// Empty when there is none.
    Ref<SkinnedMeshRenderer> Skin() const { return Get<SkinnedMeshRenderer>(); }

    void Awake() override;

private:
    Mesh _mesh;
};

/// Makes one mesh of the pieces of a figure, which is then drawn in one go. Their sprites lie on one texture.
class SpriteMeshTextureBinder final : public Component {
public:
    FIELDS(Component, Pieces)

    std::vector<Ref<SpriteMeshInstance>> Pieces;

    /// The figure as it stands now is the new mesh's rest. The pieces are switched off.
    void Combine();
    /// Nothing happens before there is a merged mesh.
    void ApplyTexture() const;

    void Start() override {
        Combine();
        ApplyTexture();
    }

private:
    void Append(const SkinnedMeshRenderer& piece, std::vector<Ref<Transform>>& bones);

    Mesh _mesh;
};

}  // namespace vaylorn
