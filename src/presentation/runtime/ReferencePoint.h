#pragma once

#include "engine/objects/GameObject.h"

namespace vaylorn {

/// Where distances are measured from: the place of one object, which is found by its name.
class ReferencePoint final : public Component {
public:
    FIELDS(Component)

    static constexpr const char* TargetName = "ReferenceTarget";

    /// As of the last frame in which the target was there.
    static inline Vec3F Position;
    static inline Ref<Transform> Target;

    void Awake() override;
    void Start() override { FindTarget(); }
    void Update() override;

    /// Looks for the target unless it is known.
    static void FindTarget();
};

}  // namespace vaylorn
