#pragma once

#include "engine/render/Mesh.h"

namespace vaylorn {

/// Shows a mesh that bones bend: each of its corners follows up to four of them.
class SkinnedMeshRenderer : public MeshRenderer {
public:
    FIELDS(MeshRenderer, Bones)

    std::vector<Ref<Transform>> Bones;

    /// The mesh as the bones hold it now, in the object's own space.
    vaylorn::Mesh Bake() const;

    RectF Bounds() const override;
    void Draw(Painter& painter) override { DrawMesh(painter, Bake()); }
};

}  // namespace vaylorn
