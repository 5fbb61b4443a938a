#pragma once

#include <map>

#include "chart/libraries/SerializedRecords.h"
#include "engine/assets/Sprite.h"

namespace vaylorn {

/// A ship that the player can have, under the quality that stands for it.
struct PlayerShip : Described {
    FIELDS(Described, QualityId, PrefabName, Picture, Slots)
    int32_t QualityId = 0;
    Shared<vaylorn::Quality> Quality;
    std::string PrefabName;
    Ref<Sprite> Picture;
    /// How many slots it has of each kind, 70004 to 70010.
    std::map<int32_t, int32_t> Slots;
};

/// The first one stands in for ships that are not in it.
class PlayerShipLibrary final : public QualityLibrary<PlayerShip> {
public:
    FIELDS(Asset, Entries)
};

}  // namespace vaylorn
