#include "world/vessel/fittings/EquipmentSlotController.h"

#include "content/CategoryCodes.h"
#include "content/text/RuleTexts.h"
#include "narrative/text/Sentence.h"

namespace vaylorn {

namespace {

/// Of one item; a voyage may state any number, and each piece takes memory.
constexpr int32_t mostPieces = 1000;

constexpr int32_t lightWeapon = EquipmentSlot::LightWeapon, anyWeapon = EquipmentSlot::AnyWeapon;
/// A kind of older sessions, now part of the scouts.
constexpr int32_t retiredKind = 106;

const FittingTexts& Texts() { return RuleTexts::Get().Fitting; }

struct KindCount {
    int32_t Kind, Count;
};
constexpr KindCount triples[] = {
    {Categories::Bridge, 3}, {Categories::EngineRoom, 3}, {Categories::Plating, 3}};

bool IsKind(const Ref<IEquippableItem>& item, int32_t kind) {
    return item && item->ItemQuality()->Category == kind;
}

Shared<EquipmentSlot> ClosedSlot(int32_t kind, int32_t grade = 1) {
    const auto slot = MakeShared<EquipmentSlot>(kind, grade);
    slot->IsAvailable = false;
    return slot;
}

}  // namespace

void EquipmentSlotController::OnWired() {
    _following = _changes->QualityChanges().Subscribe(
        [this](const Shared<CharacterQuality>& entry) { AdjustSlotsOfKind(entry->Quality->Id); });
}

std::vector<Shared<EquipmentSlot>> EquipmentSlotController::DefaultLayout() const {
    Slots slots;
    const auto add = [&](int32_t kind, int32_t grade) {
        slots.push_back(MakeShared<EquipmentSlot>(kind, grade));
    };
    for (const int32_t grade : {1, 2}) {
        add(anyWeapon, grade);
        add(lightWeapon, grade);
    }
    for (const KindCount& triple : triples) {
        for (int32_t i = 0; i < triple.Count; ++i) add(triple.Kind, 1);
    }
    add(Categories::Scout, 1);
    add(EquipmentSlot::SpecialItem, 1);
    return slots;
}

EquipmentSlotController::Slots EquipmentSlotController::SlotsOfKind(int32_t kind) const {
    Slots slots;
    if (const Shared<CharacterEquipmentModel> character = Current()) {
        std::copy_if(character->EquipmentSlots.begin(), character->EquipmentSlots.end(),
                     std::back_inserter(slots),
                     [kind](const auto& slot) { return slot->SlotKindId == kind; });
    }
    return slots;
}

EquipmentSlotController::Slots EquipmentSlotController::UsableSlots() const {
    const Shared<CharacterEquipmentModel> character = Current();
    return character ? character->GetAvailableSlots() : Slots();
}

void EquipmentSlotController::EnsureDefaultSlots() {
    const Shared<CharacterEquipmentModel> character = Current();
    if (!character) return;
    const List<Shared<EquipmentSlot>>& slots = character->EquipmentSlots;
    if (slots.Count() >= DefaultLayout().size() && SlotsOfKind(retiredKind).empty()) {
        return;
    }
    for (const int32_t kind : {anyWeapon, lightWeapon}) {
        const Slots pair = SlotsOfKind(kind);
        if (pair.size() == 1) slots.Add(ClosedSlot(kind, pair.front()->Grade == 1 ? 2 : 1));
        if (!pair.empty()) continue;
        slots.Add(ClosedSlot(kind, 1));
        slots.Add(ClosedSlot(kind, 2));
    }
    const auto fillUp = [&](KindCount wanted) {
        for (size_t i = SlotsOfKind(wanted.Kind).size(); i < static_cast<size_t>(wanted.Count); ++i) {
            slots.Add(ClosedSlot(wanted.Kind));
        }
    };
    fillUp({Categories::Scout, 1});
    ReplaceRetiredSlot(*character);
    for (const KindCount& triple : triples) fillUp(triple);
    fillUp({EquipmentSlot::SpecialItem, 1});
}

void EquipmentSlotController::ReplaceRetiredSlot(CharacterEquipmentModel& character) {
    const Slots retired = SlotsOfKind(retiredKind);
    if (retired.empty()) return;
    Unequip(retired.front());
    character.EquipmentSlots.Remove(retired.front());
    for (const Ref<EquipmentItem>& item : GetUnequippedItems(character)) {
        if (item->Category() != Categories::Scout) continue;
        Equip(SlotsOfKind(Categories::Scout).front(), item);
        return;
    }
}

void EquipmentSlotController::Initialize() {
    _pairedItem = nullptr;
    _pendingItems.clear();
    const Shared<CharacterEquipmentModel> character = Current();
    if (!character) return;
    for (const Shared<EquipmentSlot>& slot : character->EquipmentSlots) {
        if (slot->Grade != 1 || !slot->Item) continue;
        if (IsKind(slot->Item, lightWeapon)) _pairedItem = slot->Item;
        break;
    }
    for (const Shared<EquipmentSlot>& slot : character->EquipmentSlots) slot->IsAvailable = true;
    for (const int32_t kind :
         {anyWeapon, lightWeapon, Categories::Bridge, Categories::EngineRoom, Categories::Plating})
        AdjustSlotsOfKind(kind);
}

int32_t EquipmentSlotController::CapacityFor(int32_t kind) const {
    const Shared<CharacterQuality> ship = Current()->GetEntry(_qualities.ShipSlot());
    const int32_t key = ship && ship->EquippedEntry ? ship->EquippedEntry->Quality->Id : 0;
    return _ships.GetSlotCount(key, kind);
}

void EquipmentSlotController::Close(const Shared<EquipmentSlot>& slot) {
    // Out of port the item stays in its closed slot until the vessel is fitted anew.
    if (slot->Item) Unequip(slot);
    slot->IsAvailable = false;
}

void EquipmentSlotController::CloseGrade(const Slots& slots, int32_t grade) {
    const auto slot = std::ranges::find(slots, grade, &EquipmentSlot::Grade);
    if (slot != slots.end()) Close(*slot);
}

void EquipmentSlotController::CloseLast(const Slots& slots, int32_t count) {
    auto slot = slots.rbegin();
    for (; count > 0 && slot != slots.rend(); --count) Close(*slot++);
}

void EquipmentSlotController::PutAside(const Slots& slots) {
    for (const Shared<EquipmentSlot>& slot : slots) {
        if (slot->Item) _pendingItems.push_back(slot->Item);
    }
}

void EquipmentSlotController::PutAsideLightGuns(const Slots& slots) {
    for (const Shared<EquipmentSlot>& slot : slots) {
        if (IsKind(slot->Item, lightWeapon)) _pendingItems.push_back(slot->Item);
    }
}

void EquipmentSlotController::AdjustSlotsOfKind(int32_t kind) {
    const Slots slots = SlotsOfKind(kind);
    if (slots.empty()) return;
    const int32_t excess = static_cast<int32_t>(slots.size()) - CapacityFor(kind);
    if (kind == anyWeapon) return AdjustHeavyMounts(slots, excess);
    if (kind == lightWeapon) return AdjustLightMounts(slots, excess);
    CloseLast(slots, excess);
}

// A ship has two mounts for guns: two heavy ones, two light ones, or one of each. There are slots for all
// four, and a light gun also goes into a heavy mount. So when the captain changes ships, the light guns go
// where the mounts are. The heavy mounts come first: what they put aside is handed out when the light ones
// are adjusted.

void EquipmentSlotController::AdjustHeavyMounts(const Slots& mounts, int32_t excess) {
    if (CapacityFor(anyWeapon) == 2) PutAside(mounts);
    if (excess == 1) return CloseGrade(mounts, 2);
    if (excess == 2) PutAsideLightGuns(mounts);
    CloseLast(mounts, excess);
}

void EquipmentSlotController::AdjustLightMounts(const Slots& mounts, int32_t excess) {
    if (excess == 1) {
        CloseGrade(mounts, 1);
        if (_pairedItem) EquipInFirst(anyWeapon, 1, _pairedItem);
        return;
    }
    if (excess == 2) PutAside(mounts);
    CloseLast(mounts, excess);
    RestorePendingItems(anyWeapon);
    if (excess == 0) RestorePendingItems(lightWeapon);
}

void EquipmentSlotController::EquipInFirst(int32_t kind, int32_t grade, const Ref<IEquippableItem>& item) {
    const Slots slots = SlotsOfKind(kind);
    const auto slot =
        std::find_if(slots.begin(), slots.end(), [&](const auto& one) { return one->Grade == grade; });
    if (slot != slots.end()) Equip(*slot, item);
}

void EquipmentSlotController::RestorePendingItems(int32_t kind) {
    const std::vector<Ref<IEquippableItem>> items = _pendingItems;
    if (!items.empty()) EquipInFirst(kind, 1, items[0]);
    if (items.size() > 1) EquipInFirst(kind, 2, items[1]);
}

OutcomeValue EquipmentSlotController::EquipWithoutDockCheck(const Shared<EquipmentSlot>& slot,
                                                            const Ref<IEquippableItem>& item) {
    const Shared<CharacterEquipmentModel> character = Current();
    if (!character) return OutcomeValue::FromObject(Texts().NobodyToFit);
    const OutcomeValue outcome = character->TryEquip(slot, item, false);
    character->Recalculate();
    return outcome;
}

OutcomeValue EquipmentSlotController::Equip(const Shared<EquipmentSlot>& slot,
                                            const Ref<IEquippableItem>& item) {
    if (Current() && !_gameState.IsVesselDocked) {
        return OutcomeValue::FromObject(Texts().OnlyInPort);
    }
    return EquipWithoutDockCheck(slot, item);
}

OutcomeValue EquipmentSlotController::Unequip(const Shared<EquipmentSlot>& slot) {
    const Shared<CharacterEquipmentModel> character = Current();
    if (!character) return OutcomeValue::FromObject(Texts().NobodyToTakeOut);
    if (!_gameState.IsVesselDocked) return OutcomeValue::FromObject(Texts().NotTakenOutAtSea);
    if (slot->SlotKindId == EquipmentSlot::SpecialItem) {
        return OutcomeValue::FromObject(Texts().Indispensable);
    }
    const OutcomeValue outcome = character->Unequip(slot, false);
    character->Recalculate();
    return outcome;
}

OutcomeValue EquipmentSlotController::EquipEntityById(const Quality& entity, bool bypassDockCheck) {
    const int32_t kind = entity.Category;
    if (!CategoryCodes::IsSlotKind(kind)) {
        return OutcomeValue::FromObject(Sentence(Texts().NoEquipment, {entity.Name.value_or(Texts().That)}));
    }
    Slots slots = SlotsOfKind(kind);
    std::erase_if(slots, [](const Shared<EquipmentSlot>& slot) { return !slot->IsAvailable; });
    if (slots.empty()) return OutcomeValue::FromObject(Texts().NoSlot);
    const Ref<EquipmentItem> item = _catalog.Get(entity.Id);
    if (!item) return OutcomeValue::FromObject(Sentence(Texts().Unknown, {entity.Id}));
    return bypassDockCheck ? EquipWithoutDockCheck(slots.front(), item) : Equip(slots.front(), item);
}

IEquipmentService::Items EquipmentSlotController::GetOwnedItems(CharacterEquipmentModel& character) const {
    Items items;
    std::copy_if(_catalog.All().begin(), _catalog.All().end(), std::back_inserter(items),
                 [&](const Ref<EquipmentItem>& item) { return character.HasQuality(item->Quality); });
    return items;
}

IEquipmentService::Items EquipmentSlotController::GetUnequippedItems(
    CharacterEquipmentModel& character) const {
    Items items, further;
    for (const Ref<EquipmentItem>& item : GetOwnedItems(character)) {
        const int32_t equipped = CountEquipped(character, item->QualityId);
        const int32_t left = std::min(character.GetEffectiveLevel(item->Quality), mostPieces) - equipped;
        if (equipped == 0) items.push_back(item);
        for (int32_t i = equipped == 0 ? 1 : 0; i < left; ++i) further.push_back(item);
    }
    items.insert(items.end(), further.begin(), further.end());
    return items;
}

int32_t EquipmentSlotController::CountEquipped(const CharacterEquipmentModel& character,
                                               int32_t qualityId) const {
    const Slots slots = character.GetAvailableSlots();
    return static_cast<int32_t>(std::count_if(slots.begin(), slots.end(), [&](const auto& slot) {
        return slot->Item && slot->Item->ItemQuality()->Id == qualityId;
    }));
}

std::vector<Shared<Quality>> EquipmentSlotController::FittingsWithoutRoom(const Quality& ship) const {
    std::vector<Shared<Quality>> items;
    for (const KindCount& triple : triples) {
        const Slots slots = SlotsOfKind(triple.Kind);
        // The last ones are closed.
        for (size_t i = 0; i < slots.size(); ++i) {
            const bool hasRoom = std::cmp_less(i, _ships.GetSlotCount(ship.Id, triple.Kind));
            if (!hasRoom && slots[i]->IsAvailable && slots[i]->Item)
                items.push_back(slots[i]->Item->ItemQuality());
        }
    }
    return items;
}

bool EquipmentSlotController::HasSlotOfKind(int32_t kind) const {
    const Slots slots = UsableSlots();
    return std::any_of(slots.begin(), slots.end(), [kind](const auto& slot) {
        return slot->SlotKindId == kind || (kind == lightWeapon && slot->SlotKindId == anyWeapon);
    });
}

bool EquipmentSlotController::HasScout() const {
    for (const Shared<EquipmentSlot>& slot : UsableSlots()) {
        if (slot->SlotKindId == Categories::Scout) return bool(slot->Item);
    }
    return false;
}

Ref<BoostProfile> EquipmentSlotController::GetSpecialItem() const {
    const Shared<CharacterEquipmentModel> character = Current();
    if (!character) return nullptr;
    for (const Shared<EquipmentSlot>& slot : character->EquipmentSlots) {
        if (slot->IsAvailable && slot->SlotKindId == EquipmentSlot::SpecialItem) {
            return Ref<BoostProfile>(dynamic_cast<BoostProfile*>(slot->Item.TryGet()));
        }
    }
    return nullptr;
}

}  // namespace vaylorn
