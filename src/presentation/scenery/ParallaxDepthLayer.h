#pragma once

#include "presentation/TransformFollower.h"
#include "state/IGameSettings.h"
#include "state/IGameState.h"

namespace vaylorn {

/// A flat layer of scenery that seems to lie deeper than the water's surface: it is drawn together, and goes
/// along with the view by the same part. What is in it keeps its size. It rests until it is told where it
/// stands.
class ParallaxDepthLayer final : public Component, public IDepthLayer {
public:
    FIELDS(Component, Depth, SortingLayerName)

    /// Below 1; 0 is the surface, and less is above it.
    float Depth = 0.1f;
    /// For all that is seen of the layer; when it is empty, each keeps its own.
    std::string SortingLayerName;

    void Refresh() override;
    void SetOrigin(float x, float y);
    /// Off, the layer lies flat at its origin.
    void Apply(bool isScalingOn);
    static void ApplyToAll(bool isScalingOn);

    void Awake() override;
    void Update() override;

private:
    Service<IGameSettings> _settings{this};
    Service<IGameState> _state{this};
    Vec3F _origin;
    /// How much the layer has shrunk, and its children have grown.
    float _shrinking = 1;
    bool _isScalingOn = false;
    bool _isInitialised = false;
};

}  // namespace vaylorn
