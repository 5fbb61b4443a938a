#pragma once

#include <cstdint>
#include <string>

#include "engine/assets/Sprite.h"

namespace vaylorn {

/// What the player's ships look like and can carry. The key is the id of the quality that stands for the
/// ship; the first ship answers for unknown ones.
class IVesselStatSource {
public:
    virtual ~IVesselStatSource() = default;

    /// The ship's picture; empty when there is none.
    virtual Ref<Sprite> GetValue(int32_t key) const = 0;
    /// Of its prefab.
    virtual std::string GetName(int32_t key) const = 0;
    /// How many slots of the kind it has, 70004 to 70010.
    virtual int32_t GetStat(int32_t key, int32_t slotKind) const = 0;
};

}  // namespace vaylorn
