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
    /// The heading that turns `from` so many percent of the way towards `to`; 0 is up, counter-clockwise.
    virtual float GetTurnHeading(float percent, const Transform& from, const Transform& to) const = 0;
};

}  // namespace vaylorn
