#include "engine/render/Mesh.h"

#include <algorithm>

#include "engine/base/Scratch.h"
#include "engine/render/WorldPainter.h"

namespace vaylorn {

void Mesh::RecalculateBounds() {
    Bounds = {};
    if (Vertices.empty()) return;
    Vec2F lower = Vertices.front().XY();
    Vec2F upper = lower;
    for (const Vec3F& vertex : Vertices) {
        lower = Vec2F::Min(lower, vertex.XY());
        upper = Vec2F::Max(upper, vertex.XY());
    }
    Bounds = RectF::FromCorners(lower, upper);
}

void Mesh::Read(AssetReader& reader) {
    Asset::Read(reader);
    RecalculateBounds();
}

Mesh& MeshRenderer::OwnMesh() {
    if (!_ownMesh || Mesh != _ownMesh.get()) {
        _ownMesh = std::make_unique<vaylorn::Mesh>(Mesh ? *Mesh : vaylorn::Mesh());
        Mesh = *_ownMesh;
    }
    return *_ownMesh;
}

RectF MeshRenderer::Bounds() const {
    return Transformed(GetTransform().ToWorld(), Mesh ? Mesh->Bounds : RectF());
}

void MeshRenderer::Draw(Painter& painter) {
    if (Mesh) DrawMesh(painter, *Mesh);
}

void MeshRenderer::DrawMesh(Painter& painter, const vaylorn::Mesh& mesh) const {
    const Affine2F place = GetTransform().ToWorld();
    Scratch<Vertex> vertices;
    for (size_t i = 0; i < mesh.Vertices.size(); ++i) {
        const bool isTextured = i < mesh.TexturePositions.size();
        vertices.push_back(
            {place.Apply(mesh.Vertices[i].XY()), isTextured ? mesh.TexturePositions[i] : Vec2F(), Colour()});
    }
    const auto isCorner = [&](int32_t index) { return index >= 0 && index < std::ssize(vertices); };
    if (!std::all_of(mesh.Triangles.begin(), mesh.Triangles.end(), isCorner)) {
        throw IndexOutOfRange("a triangle has a corner that the mesh doesn't have");
    }
    Paint(painter, nullptr, vertices, mesh.Triangles);
}

}  // namespace vaylorn
