#pragma once

#include "world/shots/IFacingTargetPicker.h"

namespace vaylorn {

/// What a shot aims at, when that isn't the middle of the thing itself.
class AimPoint final : public Component {
public:
    FIELDS(Component)
};

class FacingTargetPicker final : public IFacingTargetPicker {
public:
    Ref<Transform> PickFacingTarget(const std::string& layerName, float radius, float coneAngle,
                                    const Transform& origin) const override;
    float GetTurnHeading(float percent, const Transform& from, const Transform& to) const override;

    /// From 0 up to 360.
    static float HeadingTo(Vec2F point, const Transform& from);
    /// From 0 to 180.
    static float AngleOffFacing(const Transform& target, const Transform& observer);
    /// So many percent of the way from a point straight ahead to the target.
    static Vec2F BlendedAimPoint(float ahead, float percent, const Transform& from, const Transform& to);
};

}  // namespace vaylorn
