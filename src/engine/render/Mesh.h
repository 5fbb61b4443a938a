#pragma once

#include <array>

#include "engine/render/Renderer.h"

namespace vaylorn {

/// Triangles over the plane. `RecalculateBounds` after the corners have changed, or cameras miss them.
class Mesh : public Asset {
public:
    FIELDS(Asset, Vertices, TexturePositions, Triangles)

    std::vector<Vec3F> Vertices;
    /// One for each corner, or none.
    std::vector<Vec2F> TexturePositions;
    /// Three corners each.
    std::vector<int32_t> Triangles;
    RectF Bounds;

    /// Which bones a corner follows, and how much; the weights add up to 1.
    struct BoneWeight {
        std::array<int32_t, 4> Bones{};
        std::array<float, 4> Weights{};
    };
    /// For a mesh that bones bend, one for each corner.
    std::vector<BoneWeight> BoneWeights;
    /// For each bone, the way from the mesh to it while the mesh is as it was made.
    std::vector<Affine2F> BindPoses;

    void RecalculateBounds();
    void Read(AssetReader& reader) override;
};

class MeshRenderer : public Renderer {
public:
    FIELDS(Renderer, Mesh)

    /// In the object's own space. Whoever makes one keeps it.
    Ref<vaylorn::Mesh> Mesh;
    /// A copy of the mesh for this renderer alone, made when it is first asked for.
    vaylorn::Mesh& OwnMesh();

    RectF Bounds() const override;
    void Draw(Painter& painter) override;

protected:
    void DrawMesh(Painter& painter, const vaylorn::Mesh& mesh) const;

private:
    std::unique_ptr<vaylorn::Mesh> _ownMesh;
};

}  // namespace vaylorn
