#pragma once

#include "engine/objects/GameObject.h"

namespace vaylorn {

/// Stays at its target and turns after it.
class IkFollower final : public Component {
public:
    FIELDS(Component, Target, RotationSpeed)

    Ref<Transform> Target;
    float RotationSpeed = 1;

    void Update() override;
};

}  // namespace vaylorn
