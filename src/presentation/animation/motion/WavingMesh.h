#pragma once

#include "engine/render/Mesh.h"

namespace vaylorn {

/// Lets its mesh sway: flags, weeds.
class WavingMesh final : public Component {
public:
    FIELDS(Component, MeshFilter, Amplitude, Speed, SpatialFrequency, UseSineWeight, Animate)

    Ref<MeshRenderer> MeshFilter;
    float Amplitude = 3;
    float Speed = 1;
    /// How much later it moves with each unit of height.
    float SpatialFrequency = 0.2f;
    /// The middle corners move most; otherwise the last ones.
    bool UseSineWeight = false;
    bool Animate = true;

    void Start() override;
    void Update() override;

private:
    void Apply();

    std::vector<Vec3F> _baseVertices;
    float _randomPhase = 0;
};

}  // namespace vaylorn
