#include "rules/session/CharacterEquipmentModel.h"

#include "content/CategoryCodes.h"
#include "content/entities/ContentGroup.h"
#include "content/entities/StoryContext.h"
#include "content/entities/Storylet.h"
#include "content/text/RuleTexts.h"
#include "rules/session/Offers.h"

namespace vaylorn {

DEFINE_FIELDS(CharacterEquipmentModel, SessionStateModel, SessionKey, EquipmentSlots, ChartSet, CellName,
              HintState, QualityValueIds, VisitedDocks, History, ContextRecords, DrawnRecords, HandledDeeds,
              HandledDeedsAlt, SummaryFlag, NewCharacter, ResumeAtMarker, BerthName, LiesReversed,
              AreLampsOut, HasSeenChartHint, NewsOnChart, TutorialStepOneDone, TutorialStepTwoDone,
              FuelFraction, SuppliesFraction, FuelRateFactor, DifficultyIndex, EnemyLevel, PlayerLevel,
              UpgradeCounters, InheritanceAllowance, CounterMode, _notifiedCounter)

CharacterEquipmentModel::CharacterEquipmentModel() = default;

void CharacterEquipmentModel::ContinueGameOf(const CharacterEquipmentModel& predecessor) {
    SessionKey = predecessor.SessionKey;
    SummaryFlag = predecessor.SummaryFlag;
    DifficultyIndex = predecessor.DifficultyIndex;
    EnemyLevel = predecessor.EnemyLevel;
    PlayerLevel = predecessor.PlayerLevel;
    HasSeenChartHint = predecessor.HasSeenChartHint;
    TutorialStepOneDone = predecessor.TutorialStepOneDone;
    HintState = predecessor.HintState;
}

void CharacterEquipmentModel::SetHeat(int32_t value) {
    Tell([value](ISessionStateListener& listener) { listener.OnHeatChanged(value); });
    _notifiedCounter = value;
}

Shared<QualityChangeEntry> CharacterEquipmentModel::ApplyEffect(const QualityEffect& effect,
                                                                const Shared<IdentifiedEntity>& source) {
    const Shared<QualityChangeEntry> change = SessionStateModel::ApplyEffect(effect, source);
    if (CategoryCodes::IsSlotKind(effect.Quality->Category)) TakeOutLost(effect.Quality);
    return change;
}

void CharacterEquipmentModel::TakeOutLost(const Shared<Quality>& item) {
    int32_t left = GetEffectiveLevel(item);
    // A slot that the present vessel lacks may still name what has been fitted elsewhere.
    for (const bool isAvailable : {true, false}) {
        for (const Shared<EquipmentSlot>& slot : EquipmentSlots) {
            const bool holdsIt =
                slot->IsAvailable == isAvailable && slot->Item && slot->Item->ItemQuality() == item;
            if (holdsIt && --left < 0) Unequip(slot, false);
        }
    }
}

OutcomeValue CharacterEquipmentModel::TryEquip(const Shared<EquipmentSlot>& slot,
                                               const Ref<IEquippableItem>& item, bool silent) {
    const Shared<Quality> quality = item->ItemQuality();
    if (!HasQuality(quality)) return OutcomeValue::FromObject(RuleTexts::Get().Fitting.NotHeld);
    const bool isEmptySpecialSlot = slot->SlotKindId == EquipmentSlot::SpecialItem && !slot->Item;
    if (!item->CanBeUsedBy(*this) && !isEmptySpecialSlot) {
        return OutcomeValue::FromObject(RuleTexts::Get().Fitting.NotAble);
    }
    if (!slot->Accepts(*quality)) return OutcomeValue::FromObject(RuleTexts::Get().Fitting.DoesNotFit);
    const std::vector<Shared<EquipmentSlot>> slots = GetAvailableSlots();
    const auto inUse = std::count_if(slots.begin(), slots.end(), [&](const Shared<EquipmentSlot>& other) {
        return other->Item && other->Item->ItemQuality() == quality;
    });
    if (inUse >= GetEffectiveLevel(quality))
        return OutcomeValue::FromObject(RuleTexts::Get().Fitting.AllFitted);

    Affected affected = ResetBonuses(GetEquippedItems());
    slot->Item = item;
    ApplyItemEffects(quality);
    ApplyBonuses(GetEquippedItems(), std::move(affected));
    if (!silent) Tell([&](ISessionStateListener& listener) { listener.OnSlotChanged(slot); });
    return OutcomeValue::Empty();
}

OutcomeValue CharacterEquipmentModel::Unequip(const Shared<EquipmentSlot>& slot, bool silent) {
    Affected affected = ResetBonuses(CachedEquippedItems());
    slot->Item = nullptr;
    slot->StoredValue = 0;
    ApplyBonuses(GetEquippedItems(), std::move(affected));
    if (!silent) Tell([&](ISessionStateListener& listener) { listener.OnSlotChanged(slot); });
    return OutcomeValue::Empty();
}

std::vector<Shared<EquipmentSlot>> CharacterEquipmentModel::GetAvailableSlots() const {
    std::vector<Shared<EquipmentSlot>> slots(EquipmentSlots.begin(), EquipmentSlots.end());
    std::erase_if(slots, [](const Shared<EquipmentSlot>& slot) { return !slot->IsAvailable; });
    return slots;
}

Shared<EquipmentSlot> CharacterEquipmentModel::FindFreeSlotFor(const Quality& item) const {
    std::vector<Shared<EquipmentSlot>> slots = GetAvailableSlots();
    std::erase_if(slots, [&](const auto& slot) { return slot->Item || !slot->Accepts(item); });
    const auto first = std::ranges::min_element(slots, {}, [](const auto& slot) { return slot->Grade; });
    return first == slots.end() ? nullptr : *first;
}

std::vector<Shared<EquipmentSlot>> CharacterEquipmentModel::GetSlotsWithUnusableItems() const {
    std::vector<Shared<EquipmentSlot>> slots = GetAvailableSlots();
    std::erase_if(slots, [this](const auto& slot) { return !slot->Item || slot->Item->CanBeUsedBy(*this); });
    return slots;
}

void CharacterEquipmentModel::RefreshEquippedItems() {
    std::vector<Shared<Quality>> items;
    for (const Shared<EquipmentSlot>& slot : GetAvailableSlots()) {
        if (slot->Item) items.push_back(slot->Item->ItemQuality());
    }
    for (Shared<Quality>& item : SessionStateModel::GetEquippedItems()) items.push_back(std::move(item));
    _equippedItems = std::move(items);
}

std::vector<Shared<Quality>> CharacterEquipmentModel::GetEquippedItems() {
    RefreshEquippedItems();
    return _equippedItems;
}

void CharacterEquipmentModel::Recalculate() {
    const std::vector<Shared<Quality>> items = GetEquippedItems();
    Affected affected = ResetBonuses(items);
    ApplyBonusesSilently(items, affected);
}

std::vector<Shared<CharacterQuality>> CharacterEquipmentModel::GetCargo() const {
    std::vector<Shared<CharacterQuality>> entries;
    std::copy_if(Qualities.begin(), Qualities.end(), std::back_inserter(entries),
                 [](const auto& entry) { return entry->Quality->Category == Categories::Cargo; });
    return entries;
}

}  // namespace vaylorn
