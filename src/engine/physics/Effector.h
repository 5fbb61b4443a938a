#pragma once

#include "engine/objects/GameObject.h"

namespace vaylorn {

/// A field of force: pushes every dynamic body with a solid part inside the object's colliders that are
/// marked `IsUsedByEffector`.
class Effector : public Component {
public:
    FIELDS(Component, ForceMagnitude)

    float ForceMagnitude = 0;

    virtual Vec2F ForceAt(Vec2F position) const = 0;
};

enum class ForceMode { Constant, InverseLinear, InverseSquared };
ENUM_NAMES(ForceMode, Constant, InverseLinear, InverseSquared)

/// Pushes away from the object, or towards it when the magnitude is negative.
class PointEffector final : public Effector {
public:
    FIELDS(Effector, Mode)

    /// How the force fades with the distance.
    ForceMode Mode = ForceMode::Constant;

    Vec2F ForceAt(Vec2F position) const override;
};

/// Pushes in one direction: a current, a wind.
class AreaEffector final : public Effector {
public:
    FIELDS(Effector, ForceAngle)

    /// Counts from the object's own x axis.
    float ForceAngle = 0;

    Vec2F ForceAt(Vec2F position) const override;
};

}  // namespace vaylorn
