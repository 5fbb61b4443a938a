#pragma once

#include "engine/objects/GameObject.h"

namespace vaylorn {

/// Trails a chain of parts behind its object, each turning after the one before, with a wave running through
/// them: a tail, a rope.
class RotationFollower final : public Component {
public:
    FIELDS(Component, Segments, RotationSpeed, Swing, Lag, PhaseSpeed, DestroyRequested)

    /// From the object outwards.
    std::vector<Ref<Transform>> Segments;
    float RotationSpeed = 1;
    /// Of the wave, in degrees.
    float Swing = 8;
    /// Radians by which a part comes after the one before.
    float Lag = 0.5f;
    /// Radians a second.
    float PhaseSpeed = 1.5f;
    /// The chain goes, the object stays.
    bool DestroyRequested = false;

    void Awake() override;
    void OnEnable() override { SetShown(true); }
    void Start() override;
    void Update() override;
    void OnDisable() override { SetShown(false); }
    void OnDestroy() override;

private:
    void SetShown(bool isShown);

    /// Holds the parts, which leave their object so that they don't turn with it.
    Ref<GameObject> _container;
    /// How high each part hangs above the one before.
    std::vector<float> _heights;
    float _randomPhase = 0;
    float _phase = 0;
};

}  // namespace vaylorn
