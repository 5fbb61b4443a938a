#pragma once

#include "engine/physics/Collider.h"
#include "engine/render/Mesh.h"

namespace vaylorn {

enum class StripUvMode {
    /// The texture once over the whole length.
    Stretch,
    Tiled
};
ENUM_NAMES(StripUvMode, Stretch, Tiled)

/// Makes ground from a profile: a strip that is filled down to a line, a border along its top, and the edge
/// on which things stand, if there is a collider for it.
class EdgeMeshBuilder final : public Component {
public:
    FIELDS(Component, PointCount, BottomY, HeightScale, Profile, UvMode, PixelsPerUnit, EdgeOffsetY,
           UnitsPerCurveTime, EdgeChildName)

    int32_t PointCount = 50;
    float BottomY = -5;
    float HeightScale = 11;
    Curve Profile;
    StripUvMode UvMode = StripUvMode::Stretch;
    int32_t PixelsPerUnit = 32;
    /// How far the border stands above the profile.
    float EdgeOffsetY = 0.1f;
    float UnitsPerCurveTime = 25;
    /// The object with the border; made when it is missing.
    std::string EdgeChildName = "Edge";

    /// Level ground of so many points. With `updateCollider` the object needs an edge collider.
    void Initialise(int32_t count, bool updateCollider, float flatHeight);
    void BuildFromCurve();
    /// From left to right.
    void SetPoints(std::vector<Vec3F> points);

    std::vector<Vec2F> GetColliderPoints() const;
    Vec3F EndPoint() const { return _points.empty() ? Vec3F() : _points.back(); }
    const Mesh& BuiltMesh() const { return _strip->OwnMesh(); }

    // Empty where there is nothing to show it.
    Ref<Material> StripMaterial() const { return MaterialOf(_strip); }
    void SetStripMaterial(const Ref<Material>& material) { SetMaterial(_strip, material); }
    Ref<Material> EdgeMaterial() const { return MaterialOf(_edge); }
    void SetEdgeMaterial(const Ref<Material>& material) { SetMaterial(_edge, material); }

    void Start() override;

private:
    static Ref<Material> MaterialOf(const Ref<MeshRenderer>& renderer);
    static void SetMaterial(const Ref<MeshRenderer>& renderer, const Ref<Material>& material);

    void MeasureCurve();
    float Length() const { return UnitsPerCurveTime * _curveSpan; }
    /// How much of the texture a unit of the world shows.
    Vec2F TextureScale() const;
    std::vector<Vec2F> StripTexturePositions(const std::vector<Vec3F>& strip) const;
    void BuildEdge(const std::vector<Vec3F>& strip);
    void UpdateCollider();

    Ref<MeshRenderer> _strip;
    Ref<MeshRenderer> _edge;
    Ref<EdgeCollider> _collider;
    std::vector<Vec3F> _points;
    float _curveSpan = 0;
};

}  // namespace vaylorn
