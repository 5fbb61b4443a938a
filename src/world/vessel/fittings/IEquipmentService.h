#pragma once

#include "chart/libraries/EquipmentLibrary.h"
#include "rules/session/CharacterEquipmentModel.h"

namespace vaylorn {

/// What the player's vessel carries. It changes only in port, unless a call says otherwise; a refusal gives
/// its reason.
class IEquipmentService {
public:
    using Items = std::vector<Ref<EquipmentItem>>;

    virtual ~IEquipmentService() = default;

    /// The slots of a new character.
    virtual std::vector<Shared<EquipmentSlot>> DefaultLayout() const = 0;
    /// Adds what the slots of an older session lack.
    virtual void EnsureDefaultSlots() = 0;
    /// Fits the slots to the present vessel.
    virtual void Initialize() = 0;

    virtual OutcomeValue Equip(const Shared<EquipmentSlot>& slot, const Ref<IEquippableItem>& item) = 0;
    virtual OutcomeValue EquipWithoutDockCheck(const Shared<EquipmentSlot>& slot,
                                               const Ref<IEquippableItem>& item) = 0;
    virtual OutcomeValue Unequip(const Shared<EquipmentSlot>& slot) = 0;
    /// Puts the item of a quality into the first slot of its kind.
    virtual OutcomeValue EquipEntityById(const Quality& entity, bool bypassDockCheck) = 0;
    void EquipEntity(const Quality& entity) { EquipEntityById(entity, true); }

    /// What the character has of the items, one entry for each piece that lies in no slot.
    virtual Items GetUnequippedItems(CharacterEquipmentModel& character) const = 0;
    virtual Items GetOwnedItems(CharacterEquipmentModel& character) const = 0;
    /// How many pieces of the item lie in slots.
    virtual int32_t CountEquipped(const CharacterEquipmentModel& character, int32_t qualityId) const = 0;
    /// What would come off if the character changed to that ship. Guns find another mount.
    virtual std::vector<Shared<Quality>> FittingsWithoutRoom(const Quality& ship) const = 0;
    virtual bool HasSlotOfKind(int32_t kind) const = 0;
    virtual bool HasScout() const = 0;
    virtual Ref<BoostProfile> GetSpecialItem() const = 0;
};

}  // namespace vaylorn
