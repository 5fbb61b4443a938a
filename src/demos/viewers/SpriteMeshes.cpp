#include "demos/viewers/SpriteMeshes.h"

namespace vaylorn {

namespace {

/// The two nearest bones share a corner; the nearer one gets much more of it.
Mesh::BoneWeight WeighCorner(Vec2F corner, const std::vector<Ref<Transform>>& bones) {
    std::vector<std::pair<float, int32_t>> pulls;
    for (int32_t i = 0; i < std::ssize(bones); ++i) {
        const float distance = SquaredDistance(corner, bones[static_cast<size_t>(i)]->WorldPosition().XY());
        pulls.emplace_back(1 / std::max(distance * distance, 1e-9f), i);
    }
    std::ranges::sort(pulls, std::greater());
    pulls.resize(2);
    const float sum = pulls[0].first + pulls[1].first;
    return {{pulls[0].second, pulls[1].second}, {pulls[0].first / sum, pulls[1].first / sum}};
}

std::vector<Affine2F> RestPoses(const std::vector<Ref<Transform>>& bones, const Transform& mesh) {
    std::vector<Affine2F> poses;
    for (const Ref<Transform>& bone : bones) poses.push_back(bone->ToWorld().Inverse() * mesh.ToWorld());
    return poses;
}

}  // namespace

void SpriteMeshInstance::Awake() {
    const Ref<SkinnedMeshRenderer> skin = Skin();
    if (!skin) return;
    if (skin->Bones.empty() || Segments < 1) throw DataError("a piece needs a bone and a segment at least");
    const RectF area = Sprite->Bounds();
    const RectF part = Sprite->TextureArea();
    for (int32_t i = 0; i <= Segments; ++i) {
        const float along = static_cast<float>(i) / static_cast<float>(Segments);
        for (const float up : {0.0f, 1.0f}) {
            const Vec3F corner = {area.X + area.Width * along, area.Y + area.Height * up};
            _mesh.Vertices.push_back(corner);
            _mesh.TexturePositions.push_back({part.X + part.Width * along, part.Y + part.Height * up});
            _mesh.BoneWeights.push_back(WeighCorner(GetTransform().TransformPoint(corner).XY(), skin->Bones));
        }
        if (i == Segments) break;
        for (const int32_t corner : {0, 1, 3, 3, 2, 0}) _mesh.Triangles.push_back(2 * i + corner);
    }
    _mesh.BindPoses = RestPoses(skin->Bones, GetTransform());
    _mesh.RecalculateBounds();
    skin->Mesh = _mesh;
    skin->Overrides.Textures[Material::MainTexture].Texture = Sprite->Texture;
}

void SpriteMeshTextureBinder::Combine() {
    _mesh = Mesh();
    std::vector<Ref<Transform>> bones;
    for (const Ref<SpriteMeshInstance>& piece : Pieces) {
        if (!piece->Skin()) continue;
        Append(*piece->Skin(), bones);
        piece->Object().SetActive(false);
    }
    _mesh.BindPoses = RestPoses(bones, GetTransform());
    _mesh.RecalculateBounds();

    SkinnedMeshRenderer& merged = Object().GetOrAdd<SkinnedMeshRenderer>();
    merged.Mesh = _mesh;
    merged.Bones = std::move(bones);
    if (!Pieces.empty() && Pieces.front()->Skin()) merged.Materials = Pieces.front()->Skin()->Materials;
}

void SpriteMeshTextureBinder::Append(const SkinnedMeshRenderer& piece, std::vector<Ref<Transform>>& bones) {
    const Mesh posed = piece.Bake();
    const Affine2F toOwn = GetTransform().ToWorld().Inverse() * piece.GetTransform().ToWorld();
    const auto firstCorner = static_cast<int32_t>(_mesh.Vertices.size());
    for (const int32_t corner : posed.Triangles) _mesh.Triangles.push_back(firstCorner + corner);
    for (const Vec3F& corner : posed.Vertices) _mesh.Vertices.emplace_back(toOwn.Apply(corner.XY()));
    std::ranges::copy(posed.TexturePositions, std::back_inserter(_mesh.TexturePositions));
    for (Mesh::BoneWeight weight : posed.BoneWeights) {
        for (int32_t& bone : weight.Bones) bone += static_cast<int32_t>(bones.size());
        _mesh.BoneWeights.push_back(weight);
    }
    std::ranges::copy(piece.Bones, std::back_inserter(bones));
}

void SpriteMeshTextureBinder::ApplyTexture() const {
    const Ref<SkinnedMeshRenderer> merged = Get<SkinnedMeshRenderer>();
    if (!merged || Pieces.empty()) return;
    merged->Overrides.Textures[Material::MainTexture].Texture = Pieces.front()->Sprite->Texture;
}

}  // namespace vaylorn
