#pragma once

#include <cstdint>

namespace vaylorn {

/// What a weapon can do, as descriptions tell it.
struct WeaponFigures {
    int32_t Damage = 0;
    int32_t Projectiles = 1;
    /// Seconds between two shots.
    float Pause = 0;
    int32_t Heat = 0;
    int32_t Range = 0;
};

/// An item that is a weapon.
class IWeaponItem {
public:
    virtual ~IWeaponItem() = default;
    virtual WeaponFigures Figures() const = 0;
};

}  // namespace vaylorn
