#pragma once

#include "engine/objects/GameObject.h"

namespace vaylorn {

/// Finds what a shot may follow.
class IFacingTargetPicker {
public:
    virtual ~IFacingTargetPicker() = default;
    /// The best target on the layer within the radius and a cone ahead, in degrees; empty when there is none.
    virtual Ref<Transform> PickFacingTarget(const std::string& layerName, float radius, float coneAngle,
                                            const Transform& origin) const = 0;
};

}  // namespace vaylorn
