#pragma once

#include "world/vessel/fittings/IVesselStatSource.h"

namespace vaylorn {

class PlayerShipLibrary;
struct PlayerShip;

class CharacterStatLookup final : public IVesselStatSource {
public:
    explicit CharacterStatLookup(const PlayerShipLibrary& ships) : _ships(ships) {}

    Ref<Sprite> GetPicture(int32_t key) const override;
    std::string GetPrefabName(int32_t key) const override;
    int32_t GetSlotCount(int32_t key, int32_t slotKind) const override;

private:
    /// Null only when there are no ships at all.
    const PlayerShip* Find(int32_t key) const;

    const PlayerShipLibrary& _ships;
};

}  // namespace vaylorn
