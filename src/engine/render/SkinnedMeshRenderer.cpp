#include "engine/render/SkinnedMeshRenderer.h"

#include "engine/render/WorldPainter.h"

namespace vaylorn {

Mesh SkinnedMeshRenderer::Bake() const {
    if (!Mesh) return {};
    vaylorn::Mesh baked = *Mesh;
    const Affine2F toOwn = GetTransform().ToWorld().Inverse();
    std::vector<Affine2F> moves;
    for (size_t i = 0; i < Bones.size(); ++i) {
        const Affine2F toBone = i < Mesh->BindPoses.size() ? Mesh->BindPoses[i] : Affine2F();
        moves.push_back(Bones[i] ? toOwn * Bones[i]->ToWorld() * toBone : Affine2F());
    }
    for (size_t i = 0; i < std::min(baked.Vertices.size(), Mesh->BoneWeights.size()); ++i) {
        const vaylorn::Mesh::BoneWeight& weight = Mesh->BoneWeights[i];
        Vec2F place;
        for (size_t part = 0; part < weight.Weights.size(); ++part) {
            if (weight.Weights[part] == 0) continue;
            place += moves.at(static_cast<size_t>(weight.Bones[part])).Apply(Mesh->Vertices[i].XY()) *
                     weight.Weights[part];
        }
        baked.Vertices[i] = {place, Mesh->Vertices[i].Z};
    }
    baked.RecalculateBounds();
    return baked;
}

RectF SkinnedMeshRenderer::Bounds() const { return Transformed(GetTransform().ToWorld(), Bake().Bounds); }

}  // namespace vaylorn
