#pragma once

#include "engine/wiring/Service.h"
#include "narrative/above/ICharacterProvider.h"
#include "rules/KnownQualities.h"
#include "state/IGameState.h"
#include "world/captain/GameEventHub.h"
#include "world/vessel/fittings/IEquipmentService.h"
#include "world/vessel/fittings/IVesselStatSource.h"

namespace vaylorn {

class EquipmentSlotController final : public IEquipmentService, public Wired {
public:
    EquipmentSlotController(IEquipmentCatalog& catalog, IGameState& gameState, IVesselStatSource& ships,
                            IKnownQualities& qualities)
        : _catalog(catalog), _gameState(gameState), _ships(ships), _qualities(qualities) {}

    std::vector<Shared<EquipmentSlot>> DefaultLayout() const override;
    void EnsureDefaultSlots() override;
    void Initialize() override;
    /// Closes the slots that the vessel hasn't got, and puts what lay in them elsewhere if it can.
    void AdjustSlotsOfKind(int32_t kind);

    OutcomeValue Equip(const Shared<EquipmentSlot>& slot, const Ref<IEquippableItem>& item) override;
    OutcomeValue EquipWithoutDockCheck(const Shared<EquipmentSlot>& slot,
                                       const Ref<IEquippableItem>& item) override;
    OutcomeValue Unequip(const Shared<EquipmentSlot>& slot) override;
    OutcomeValue EquipEntityById(const Quality& entity, bool bypassDockCheck) override;

    Items GetUnequippedItems(CharacterEquipmentModel& character) const override;
    Items GetOwnedItems(CharacterEquipmentModel& character) const override;
    int32_t CountEquipped(const CharacterEquipmentModel& character, int32_t qualityId) const override;
    std::vector<Shared<Quality>> FittingsWithoutRoom(const Quality& ship) const override;
    bool HasSlotOfKind(int32_t kind) const override;
    bool HasScout() const override;
    Ref<BoostProfile> GetSpecialItem() const override;

private:
    /// Follows the qualities that stand for kinds of slots.
    void OnWired() override;
    using Slots = std::vector<Shared<EquipmentSlot>>;

    Shared<CharacterEquipmentModel> Current() const { return _characters ? _characters->Current() : nullptr; }
    /// All that the current character has, of one kind.
    Slots SlotsOfKind(int32_t kind) const;
    Slots UsableSlots() const;
    int32_t CapacityFor(int32_t kind) const;
    void AdjustLightMounts(const Slots& mounts, int32_t excess);
    void AdjustHeavyMounts(const Slots& mounts, int32_t excess);
    void Close(const Shared<EquipmentSlot>& slot);
    void CloseGrade(const Slots& slots, int32_t grade);
    void CloseLast(const Slots& slots, int32_t count);
    void PutAside(const Slots& slots);
    void PutAsideLightGuns(const Slots& slots);
    void EquipInFirst(int32_t kind, int32_t grade, const Ref<IEquippableItem>& item);
    void RestorePendingItems(int32_t kind);
    void ReplaceRetiredSlot(CharacterEquipmentModel& character);

    IEquipmentCatalog& _catalog;
    IGameState& _gameState;
    IVesselStatSource& _ships;
    IKnownQualities& _qualities;
    Service<ICharacterProvider> _characters{this};
    Service<IQualityChangeSource> _changes{this};
    Subscription _following;
    /// A light weapon from the first of a pair of slots.
    Ref<IEquippableItem> _pairedItem;
    std::vector<Ref<IEquippableItem>> _pendingItems;
};

}  // namespace vaylorn
