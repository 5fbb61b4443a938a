#pragma once

#include "game/regions/IFacingTargetPicker.h"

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
};

}  // namespace vaylorn
