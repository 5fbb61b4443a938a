#pragma once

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

private:
    std::unique_ptr<vaylorn::Mesh> _ownMesh;
};

}  // namespace vaylorn
