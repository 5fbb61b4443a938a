#pragma once

#include "engine/objects/GameObject.h"

namespace vaylorn {

/// Shifts the layers of a flat ship sideways, so that it seems to lean.
class ShipParallax final : public Component {
public:
    FIELDS(Component, Layers, MinOffset, MaxOffset, FollowSpeed)

    std::vector<Ref<Transform>> Layers;
    float MinOffset = 0;
    float MaxOffset = 0;
    float FollowSpeed = 1;
    /// From -1 to 1; the layers follow it.
    float TargetValue = 0;

    void Update() override;

private:
    float _currentValue = 0;
};

}  // namespace vaylorn
