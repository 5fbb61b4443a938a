#include "presentation/effects/EdgeMeshBuilder.h"

#include "engine/objects/World.h"

namespace vaylorn {

namespace {

/// Where level ground ends below.
constexpr float flatBottomY = -5;
/// The border lies before the strip.
constexpr float edgeZ = -0.01f;

/// For each point itself, then the one below it.
std::vector<Vec3F> StripOf(const std::vector<Vec3F>& points, float bottomY) {
    std::vector<Vec3F> strip;
    for (const Vec3F& point : points) {
        strip.push_back(point);
        strip.emplace_back(point.X, bottomY);
    }
    return strip;
}

/// From the right end to the left, two for each pair of neighbours.
std::vector<int32_t> TrianglesOf(size_t corners) {
    std::vector<int32_t> triangles;
    for (auto last = static_cast<int32_t>(corners) - 1; last > 2; last -= 2) {
        const int32_t first = last - 3;
        triangles.insert(triangles.end(), {first, first + 2, last, last, first + 1, first});
    }
    return triangles;
}

void Fill(Mesh& mesh, std::vector<Vec3F> corners, std::vector<Vec2F> texturePositions) {
    mesh.Triangles = TrianglesOf(corners.size());
    mesh.Vertices = std::move(corners);
    mesh.TexturePositions = std::move(texturePositions);
    mesh.RecalculateBounds();
}

}  // namespace

void EdgeMeshBuilder::Start() {
    Initialise(PointCount, bool(Get<EdgeCollider>()), 0);
    BuildFromCurve();
}

void EdgeMeshBuilder::MeasureCurve() {
    if (Profile.Keys.size() < 2) {
        Profile.AddKey({0, 0});
        Profile.AddKey({1, 0});
    }
    _curveSpan = Profile.EndTime() - Profile.Keys.front().Time;
}

void EdgeMeshBuilder::Initialise(int32_t count, bool updateCollider, float flatHeight) {
    PointCount = count;
    MeasureCurve();
    _collider = updateCollider ? Get<EdgeCollider>() : nullptr;
    _strip = Object().GetOrAdd<MeshRenderer>();
    Ref<Transform> child = GetTransform().FindChild(EdgeChildName);
    if (!child) child = World::Get().Create(EdgeChildName, GetTransform()).GetTransform();
    _edge = child->Object().GetOrAdd<MeshRenderer>();
    Fill(_edge->OwnMesh(), {}, {});

    _points.clear();
    for (int32_t i = 0; i < count; ++i) {
        _points.emplace_back(Length() / static_cast<float>(count) * static_cast<float>(i), flatHeight);
    }
    std::vector<Vec3F> strip = StripOf(_points, flatBottomY);
    std::vector<Vec2F> texturePositions;
    for (const Vec3F& corner : strip) texturePositions.emplace_back(corner.X, corner.Y == 0 ? 0.0f : 1.0f);
    Fill(_strip->OwnMesh(), std::move(strip), std::move(texturePositions));
    UpdateCollider();
}

void EdgeMeshBuilder::BuildFromCurve() {
    MeasureCurve();
    const float start = Profile.Keys.front().Time;
    std::vector<Vec3F> points;
    for (int32_t i = 0; i < PointCount; ++i) {
        const float way = InverseLerp(0, static_cast<float>(PointCount - 1), static_cast<float>(i));
        // Its end is the curve's length, not the time of its last key.
        const float time = start + (_curveSpan - start) * way;
        points.emplace_back(Length() * way, HeightScale * Profile.Evaluate(time));
    }
    SetPoints(std::move(points));
}

void EdgeMeshBuilder::SetPoints(std::vector<Vec3F> points) {
    _points = std::move(points);
    std::vector<Vec3F> strip = StripOf(_points, BottomY);
    BuildEdge(strip);
    std::vector<Vec2F> texturePositions = StripTexturePositions(strip);
    Fill(_strip->OwnMesh(), std::move(strip), std::move(texturePositions));
    UpdateCollider();
}

Vec2F EdgeMeshBuilder::TextureScale() const {
    const Ref<Material> material = StripMaterial();
    const Ref<Texture> texture = material ? material->GetTexture(Material::MainTexture) : nullptr;
    if (!texture) return Vec2F::One;
    const auto pixels = static_cast<float>(PixelsPerUnit);
    return {pixels / texture->Size().X, pixels / texture->Size().Y};
}

std::vector<Vec2F> EdgeMeshBuilder::StripTexturePositions(const std::vector<Vec3F>& strip) const {
    const Vec2F scale = TextureScale();
    std::vector<Vec2F> positions;
    float way = 0;
    for (size_t i = 0; i < strip.size(); ++i) {
        const Vec3F& corner = strip[i];
        const bool isBottom = corner.Y == BottomY;
        if (!isBottom) way = InverseLerp(0, static_cast<float>(strip.size()) - 2, static_cast<float>(i));
        positions.push_back(UvMode == StripUvMode::Tiled ? Vec2F{corner.X * scale.X, corner.Y * scale.Y}
                                                         : Vec2F{way, isBottom ? 0.0f : 1.0f});
    }
    return positions;
}

void EdgeMeshBuilder::BuildEdge(const std::vector<Vec3F>& strip) {
    const Vec2F scale = TextureScale();
    std::vector<Vec3F> corners = strip;
    std::vector<Vec2F> positions;
    // It hangs one texture deep below the profile.
    for (size_t i = 0; i < strip.size(); ++i) {
        const bool isBottom = i > 0 && strip[i].Y == BottomY;
        if (isBottom) corners[i].Y = strip[i - 1].Y - 1 / scale.Y;
        positions.push_back({strip[i].X * scale.X, isBottom ? 0.0f : 1.0f});
    }
    Fill(_edge->OwnMesh(), std::move(corners), std::move(positions));
    _edge->GetTransform().Position = {0, EdgeOffsetY, edgeZ};
}

std::vector<Vec2F> EdgeMeshBuilder::GetColliderPoints() const {
    std::vector<Vec2F> points;
    for (const Vec3F& point : _points) points.push_back(point.XY());
    return points;
}

void EdgeMeshBuilder::UpdateCollider() {
    if (_collider) _collider->Points = GetColliderPoints();
}

Ref<Material> EdgeMeshBuilder::MaterialOf(const Ref<MeshRenderer>& renderer) {
    return renderer && !renderer->Materials.empty() ? renderer->Materials.front() : nullptr;
}

void EdgeMeshBuilder::SetMaterial(const Ref<MeshRenderer>& renderer, const Ref<Material>& material) {
    if (renderer) renderer->Materials = {material};
}

}  // namespace vaylorn
