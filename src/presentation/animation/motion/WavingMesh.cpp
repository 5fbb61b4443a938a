#include "presentation/animation/motion/WavingMesh.h"

#include "engine/base/Random.h"

namespace vaylorn {

void WavingMesh::Start() {
    if (!MeshFilter) MeshFilter = Get<MeshRenderer>();
    if (!MeshFilter) return;
    _baseVertices = MeshFilter->OwnMesh().Vertices;
    _randomPhase = static_cast<float>(GameRandom::Shared().Range(-10, 11));
    Apply();
}

void WavingMesh::Update() {
    if (Animate && MeshFilter) Apply();
}

void WavingMesh::Apply() {
    Mesh& mesh = MeshFilter->OwnMesh();
    const float time = static_cast<float>(Time::Now() + _randomPhase) * Speed;
    for (size_t i = 0; i < _baseVertices.size(); ++i) {
        const float part = static_cast<float>(i) / static_cast<float>(_baseVertices.size());
        const float weight = UseSineWeight ? std::sin(std::numbers::pi_v<float> * part) : part;
        const Vec3F& corner = _baseVertices[i];
        mesh.Vertices[i].X = corner.X + std::sin(time + SpatialFrequency * corner.Y) * Amplitude * weight;
    }
    mesh.RecalculateBounds();
}

}  // namespace vaylorn
