#pragma once

#include "engine/assets/Assets.h"

namespace vaylorn {

/// What a collider is made of. Game code tells materials apart by their names.
class PhysicsMaterial final : public Asset {
public:
    FIELDS(Asset, Friction, Bounce)

    float Friction = 0.4f;
    /// 0 takes all of an impact, 1 gives it back.
    float Bounce = 0;

    /// The file's name: "Rock" for "materials/Rock".
    std::string Name() const { return Path().substr(Path().rfind('/') + 1); }
};

}  // namespace vaylorn
