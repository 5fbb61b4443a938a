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

    /// Empty when there is none.
    virtual Ref<Sprite> GetPicture(int32_t key) const = 0;
    virtual std::string GetPrefabName(int32_t key) const = 0;
    /// Of the kind, 70004 to 70010.
    virtual int32_t GetSlotCount(int32_t key, int32_t slotKind) const = 0;
};

}  // namespace vaylorn
