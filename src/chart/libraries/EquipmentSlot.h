#pragma once

#include "content/CategoryCodes.h"
#include "content/entities/Quality.h"

namespace vaylorn {

/// Something that fits into a slot of the vessel: a weapon, a scout, a tank.
class IEquippableItem {
public:
    virtual ~IEquippableItem() = default;
    /// Owning it is holding this quality; its `Category` is the kind of slot that it fits.
    virtual const Shared<Quality>& ItemQuality() const = 0;
    virtual bool CanBeUsedBy(const IQualityState& character) const = 0;
};

/// One slot of the vessel.
class EquipmentSlot : public Described, public Tracked {
public:
    FIELDS(Described, Grade, SlotKindId, StoredValue, IsAvailable)

    static constexpr int32_t AnyWeapon = Categories::HeavyWeapon;
    static constexpr int32_t LightWeapon = Categories::LightWeapon;
    static constexpr int32_t SpecialItem = Categories::SpecialFitting;

    EquipmentSlot() = default;
    EquipmentSlot(int32_t kind, int32_t grade) : Grade(grade), SlotKindId(kind) {}

    /// Of two slots of one kind: the first or the second.
    int32_t Grade = 0;
    /// 70004 to 70010.
    int32_t SlotKindId = 0;
    /// The id of the item's quality, as it is stored.
    int32_t StoredValue = 0;
    Ref<IEquippableItem> Item;
    /// The present vessel has it.
    bool IsAvailable = true;

    bool IsForWeapons() const { return SlotKindId == LightWeapon || SlotKindId == AnyWeapon; }
    bool Accepts(const Quality& item) const {
        return item.Category == SlotKindId || (SlotKindId == AnyWeapon && item.Category == LightWeapon);
    }
};

}  // namespace vaylorn
