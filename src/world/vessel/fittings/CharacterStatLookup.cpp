#include "world/vessel/fittings/CharacterStatLookup.h"

#include "chart/libraries/PlayerShipLibrary.h"
#include "engine/base/Log.h"

namespace vaylorn {

const PlayerShip* CharacterStatLookup::Find(int32_t key) const {
    const std::vector<PlayerShip>& ships = _ships.Entries;
    const auto found =
        std::find_if(ships.begin(), ships.end(), [&](const auto& ship) { return ship.QualityId == key; });
    if (found != ships.end()) return &*found;
    return ships.empty() ? nullptr : &ships.front();
}

Ref<Sprite> CharacterStatLookup::GetPicture(int32_t key) const {
    const PlayerShip* const ship = Find(key);
    if (!ship) Log::Warning("there is no picture of the ship " + std::to_string(key));
    return ship ? ship->Picture : nullptr;
}

std::string CharacterStatLookup::GetPrefabName(int32_t key) const {
    const PlayerShip* const ship = Find(key);
    return ship ? ship->PrefabName : "";
}

int32_t CharacterStatLookup::GetSlotCount(int32_t key, int32_t slotKind) const {
    const PlayerShip* const ship = Find(key);
    if (!ship) return 0;
    const auto slots = ship->Slots.find(slotKind);
    return slots == ship->Slots.end() ? 0 : slots->second;
}

}  // namespace vaylorn
