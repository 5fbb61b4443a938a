#include "content/CategoryCodes.h"
#include "content/entities/ContentGroup.h"
#include "content/entities/EntityLists.h"
#include "content/text/RuleTexts.h"
#include "engine/base/Text.h"
#include "rules/session/SessionStateModel.h"

namespace vaylorn {

namespace {

const WearingTexts& Texts() { return RuleTexts::Get().Wearing; }

}  // namespace

std::vector<Shared<Quality>> SessionStateModel::GetEquippedItems() {
    std::vector<Shared<Quality>> items;
    for (const Shared<CharacterQuality>& entry : EquipmentEntries()) {
        if (entry->Quality->Flag3 && entry->EquippedEntry) items.push_back(entry->EquippedEntry->Quality);
    }
    return items;
}

OutcomeWith<Shared<CharacterQuality>> SessionStateModel::FindSlot(const Shared<Quality>& item,
                                                                  bool ignoreGroup) const {
    using Result = OutcomeWith<Shared<CharacterQuality>>;
    if (item->Number7 != Quality::CountedKind) return Result::FromObject(Texts().NotWorn);
    if (!HeldEntry(item) || !item->QualityLink1) return Result::FromObject(Texts().NoPlace);
    const Shared<CharacterQuality> slot = HeldEntry(item->QualityLink1);
    if (!slot) return Result::FromObject(Texts().NoSlot);
    const Shared<ContentGroup>& group = slot->Quality->Group;
    if (group && !ignoreGroup && !(group == CurrentGroup)) {
        const WearingTexts& texts = Texts();
        const std::string what = slot->Text.value_or(slot->Quality->Name.value_or(texts.Equipment));
        return Result::FromObject(ReplaceAll(
            ReplaceAll(texts.OnlyThere, "{0}", group->Name.value_or(texts.AnotherPlace)), "{1}", what));
    }
    return Result::FromValue(slot);
}

OutcomeValue SessionStateModel::Equip(const Shared<Quality>& item, bool ignoreGroup) {
    const auto slot = FindSlot(item, ignoreGroup);
    if (!slot.IsSuccess()) return slot;
    Affected affected = ResetBonuses(GetEquippedItems());
    slot.Value->EquippedEntry = HeldEntry(item);
    ApplyItemEffects(item);
    ApplyBonuses(GetEquippedItems(), std::move(affected));
    RecordInActiveLoadout(item->Category, item);
    Tell([&](ISessionStateListener& listener) { listener.OnEquipped(*this, item); });
    return OutcomeValue::Empty();
}

OutcomeValue SessionStateModel::Unequip(const Shared<Quality>& item, bool recalculate, bool force) {
    if (!force && CategoryCodes::IsGainedOnce(item->Category)) {
        return OutcomeValue::FromObject(Texts().StaysOn);
    }
    // What is gone is gone from its slot anywhere, and so is what was in a slot that is gone.
    const bool isThere = HasQuality(item) && HasQuality(item->QualityLink1);
    const auto slot = FindSlot(item, !isThere);
    if (!slot.IsSuccess()) return slot;
    Affected affected;
    if (recalculate) affected = ResetBonuses(GetEquippedItems());
    slot.Value->EquippedEntry = nullptr;
    RecordInActiveLoadout(item->Category, nullptr);
    if (recalculate) ApplyBonuses(GetEquippedItems(), std::move(affected));
    Tell([&](ISessionStateListener& listener) { listener.OnUnequipped(*this, item); });
    return OutcomeValue::Empty();
}

SessionStateModel::Affected SessionStateModel::ResetBonuses(const std::vector<Shared<Quality>>& items) {
    Affected affected;
    for (const Shared<Quality>& item : items) {
        if (!item->Amounts) continue;
        for (const Shared<QualityAmount>& bonus : item->Amounts) {
            if (std::find(affected.begin(), affected.end(), bonus->Quality) != affected.end()) continue;
            affected.push_back(bonus->Quality);
        }
    }
    // Also what the content no longer gives, or an item gave that went with its slot.
    for (const Shared<CharacterQuality>& entry : Qualities) {
        if (std::exchange(entry->Bonus, 0) == 0) continue;
        if (std::find(affected.begin(), affected.end(), entry->Quality) == affected.end())
            affected.push_back(entry->Quality);
    }
    return affected;
}

bool SessionStateModel::ResetBonusesIfEquipment(const Shared<CharacterQuality>& entry) {
    if (!entry) return false;
    const std::vector<Shared<Quality>> worn = GetEquippedItems();
    if (!entry->Quality->Flag3 && std::ranges::count(worn, entry->Quality->QualityLink1) == 0) return false;
    ResetBonuses(worn);
    return true;
}

void SessionStateModel::ApplyBonusesSilently(const std::vector<Shared<Quality>>& items, Affected& affected) {
    std::vector<std::pair<Shared<Quality>, int32_t>> sums;
    for (const Shared<Quality>& item : items) {
        if (!item->Amounts) continue;
        for (const Shared<QualityAmount>& bonus : item->Amounts) {
            auto sum = std::find_if(sums.begin(), sums.end(),
                                    [&](const auto& known) { return known.first == bonus->Quality; });
            if (sum == sums.end()) sum = sums.insert(sum, {bonus->Quality, 0});
            sum->second = ClampToInt(int64_t{sum->second} + bonus->Amount);
        }
    }
    for (const auto& [quality, sum] : sums) {
        if (const auto entry = HeldEntry(quality)) entry->Bonus = sum;
        if (std::find(affected.begin(), affected.end(), quality) == affected.end())
            affected.push_back(quality);
    }
}

void SessionStateModel::ApplyBonuses(const std::vector<Shared<Quality>>& items, Affected affected) {
    ApplyBonusesSilently(items, affected);
    for (const Shared<Quality>& quality : affected) NotifyEntryChanged(quality);
}

void SessionStateModel::ApplyItemEffects(const Shared<Quality>& item) {
    if (!item || !item->Amounts) return;
    for (const Shared<QualityAmount>& bonus : item->Amounts.Copy()) {
        if (!HeldEntry(bonus->Quality)) continue;
        // A change by nothing still clamps the entry and tells of it.
        const bool isExperience = bonus->Amount >= 1 && bonus->Quality->Category == Categories::Experience;
        ChangeQuality(bonus->Quality, isExperience ? 1 : 0);
    }
}

void SessionStateModel::RecordInActiveLoadout(int32_t slotNumber, const Shared<Quality>& item) {
    const auto active = std::find_if(Loadouts.begin(), Loadouts.end(),
                                     [](const Shared<Loadout>& loadout) { return loadout->IsActive; });
    if (active == Loadouts.end()) return;
    const List<Shared<LoadoutSlot>>& slots = (*active)->Slots;
    slots.RemoveWhere([&](const Shared<LoadoutSlot>& slot) { return slot->SlotNumber == slotNumber; });
    if (!item) return;
    const auto slot = MakeShared<LoadoutSlot>();
    slot->SlotNumber = slotNumber;
    slot->Item = item;
    slots.Add(slot);
}

Shared<Loadout> SessionStateModel::ApplyLoadout(const Shared<Loadout>& loadout) {
    for (const Shared<Loadout>& other : Loadouts) other->IsActive = false;
    const auto found = std::find(Loadouts.begin(), Loadouts.end(), loadout);
    if (found == Loadouts.end()) return nullptr;
    const Shared<Loadout> target = *found;
    std::vector<Shared<CharacterQuality>> slots;
    std::copy_if(Qualities.begin(), Qualities.end(), std::back_inserter(slots),
                 [](const auto& entry) { return entry->Quality->Flag3; });
    for (const Shared<CharacterQuality>& slot : slots) {
        if (slot->EquippedEntry) Unequip(slot->EquippedEntry->Quality, true, false);
    }
    target->IsActive = true;
    for (const Shared<LoadoutSlot>& slot : target->Slots.Copy()) {
        if (slot->Item) Equip(slot->Item, false);
    }
    return target;
}

}  // namespace vaylorn
