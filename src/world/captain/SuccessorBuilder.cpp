#include "world/captain/SuccessorBuilder.h"

#include "chart/ChartDealer.h"
#include "content/CategoryCodes.h"
#include "narrative/text/Sentence.h"
#include "world/captain/Succession.h"
#include "world/vessel/fittings/IEquipmentService.h"

namespace vaylorn {

namespace {

constexpr int32_t lightWeapon = EquipmentSlot::LightWeapon, anyWeapon = EquipmentSlot::AnyWeapon;

/// What was used up since the charts were stored doesn't fill again; its place is known from now on.
void KeepEmptied(const ChartRingData& charts, const ChartRingData& latest) {
    const auto isEmptied = [](const Shared<ChartCellRef>& thing) { return thing->IsEmptied; };
    for (const Shared<RegionChart>& chart : latest.Charts) {
        const Shared<RegionChart> stored = charts.FindChartByKey(chart->Key);
        if (!stored) continue;
        for (const Shared<ChartCell>& cell : chart->GetAllCells()) {
            const Shared<ChartCell> place = stored->FindCell(cell->Address);
            if (!place || !cell->Entry || std::ranges::none_of(cell->Entry->CellRefs, isEmptied)) continue;
            place->Entry = MakeShared<ChartEntryInfo>(*cell->Entry);
            place->Visited = true;
        }
        stored->Relink();
    }
}

}  // namespace

void SuccessorBuilder::Give(const Shared<Quality>& quality, int32_t level) const {
    _successor->SetQualityValue(quality, level);
}

void SuccessorBuilder::BeginSuccession(const Shared<CharacterEquipmentModel>& chartSource,
                                       const Shared<CharacterEquipmentModel>& predecessor) {
    _successor = _characters.CreateCharacter(Succession::Get().HeirName, true, false, true);
    _characters.SetCurrent(predecessor);
    Succession::Get().Start->ApplyTo(*_successor, _qualities);

    _successor->ContinueGameOf(*predecessor);
    _successor->ChartSet = chartSource ? chartSource->ChartSet : _charts.BuildChartData();
    KeepEmptied(*_successor->ChartSet, *predecessor->ChartSet);

    for (const Shared<CharacterQuality>& held : _successor->Qualities.Copy()) {
        const int32_t category = held->Quality->Category;
        if (category == lightWeapon || category == anyWeapon || category == Categories::Scout)
            Give(held->Quality, 0);
    }
    for (const Shared<CharacterQuality>& held : predecessor->Qualities) {
        if (held->Quality->Flag2) Give(held->Quality, held->EffectiveAmount());
    }
    HandOverShip(*predecessor);
    MakeWhole();

    _successor->QualityValues = predecessor->QualityValues;
    _successor->VisitedDocks = predecessor->VisitedDocks;
    _successor->History = predecessor->History.Copy();
    _successor->HandledDeeds.Clear();
    for (const int32_t deed : predecessor->HandledDeedsAlt) _successor->HandledDeedsAlt.Add(deed);

    _successor->EquipmentSlots.Clear();
    for (const Shared<EquipmentSlot>& slot : predecessor->EquipmentSlots) {
        _successor->EquipmentSlots.Add(MakeShared<EquipmentSlot>(*slot));
    }
}

void SuccessorBuilder::HandOverShip(const CharacterEquipmentModel& predecessor) {
    const Shared<Quality> slot = _known.ShipSlot();
    const auto shipOf = [&](const CharacterEquipmentModel& character) {
        const Shared<CharacterQuality> held = character.GetEntry(slot);
        return held && held->EquippedEntry ? held->EquippedEntry->Quality : nullptr;
    };
    if (const Shared<Quality> given = shipOf(*_successor)) {
        _successor->Unequip(given, true, true);
        Give(given, 0);
    }
    if (const Shared<Quality> ship = shipOf(predecessor)) {
        Give(ship, 1);
        _successor->Equip(ship, false);
    }
}

bool SuccessorBuilder::MayBeLost(const EquipmentSlot& slot, bool mayLoseWeapon) const {
    if (!slot.Item || slot.SlotKindId == EquipmentSlot::SpecialItem) return false;
    if (slot.IsForWeapons()) return mayLoseWeapon;
    return !(slot.Item->ItemQuality() == _known.DefaultScout());
}

Shared<EquipmentSlot> SuccessorBuilder::TransferLoadout(CharacterEquipmentModel& predecessor,
                                                        bool allowLoss) {
    for (const Shared<EquipmentSlot>& slot : _successor->EquipmentSlots) {
        if (!slot->Item) continue;
        const Shared<Quality> item = slot->Item->ItemQuality();
        _successor->Unequip(slot, false);
        _successor->ChangeQuality(item, -1);
    }
    const List<Shared<EquipmentSlot>>& slots = predecessor.EquipmentSlots;
    const bool mayLoseWeapon = std::count_if(slots.begin(), slots.end(), [](const auto& slot) {
                                   return slot->IsAvailable && slot->IsForWeapons() && slot->Item;
                               }) >= 2;
    std::vector<Shared<EquipmentSlot>> candidates;
    std::copy_if(slots.begin(), slots.end(), std::back_inserter(candidates),
                 [&](const auto& slot) { return MayBeLost(*slot, mayLoseWeapon); });
    const Shared<EquipmentSlot> lost =
        allowLoss && !candidates.empty() ? _random.PickOne(candidates) : nullptr;

    for (size_t i = 0; i < slots.Count() && i < _successor->EquipmentSlots.Count(); ++i) {
        const Ref<IEquippableItem> item = slots[i]->Item;
        if (!item || slots[i] == lost) continue;
        _successor->ChangeQuality(item->ItemQuality(), 1);
        _successor->TryEquip(_successor->EquipmentSlots[i], item, false);
    }
    EnsureScout(*_successor);
    EnsureWeapon(*_successor);
    // Plating adds to what she can take.
    MakeWhole();
    return lost;
}

void SuccessorBuilder::MakeWhole() const {
    Give(_known.Hull(), _successor->GetEffectiveLevel(_known.MostHull()));
    Give(_known.Crew(), _successor->GetEffectiveLevel(_known.MostCrew()));
}

void SuccessorBuilder::EnsureItem(CharacterEquipmentModel& character, const std::vector<int32_t>& kinds,
                                  const Shared<Quality>& item, ItemFinder find) {
    const auto isOfKind = [&](const Shared<Quality>& quality) {
        return std::find(kinds.begin(), kinds.end(), quality->Category) != kinds.end();
    };
    const bool hasOne =
        std::any_of(character.Qualities.begin(), character.Qualities.end(),
                    [&](const auto& held) { return isOfKind(held->Quality) && held->EffectiveAmount() > 0; });
    const auto& putAside = character.QualityValues;
    if (hasOne || std::any_of(putAside.begin(), putAside.end(),
                              [&](const auto& entry) { return isOfKind(entry.Key) && entry.Value > 0; })) {
        return;
    }
    character.SetQualityValue(item, 1);
    const Ref<EquipmentItem> found = (_characters.*find)(character);
    const Shared<EquipmentSlot> slot = character.FindFreeSlotFor(*item);
    if (found && slot) character.TryEquip(slot, found, false);
}

void SuccessorBuilder::EnsureScout(CharacterEquipmentModel& character) {
    EnsureItem(character, {Categories::Scout}, _known.DefaultScout(), &ICharacterProvider::FindSpareScout);
}

void SuccessorBuilder::EnsureWeapon(CharacterEquipmentModel& character) {
    EnsureItem(character, {lightWeapon, anyWeapon}, _known.DefaultWeapon(),
               &ICharacterProvider::FindSpareLightWeapon);
}

void SuccessorBuilder::FitOut() {
    _characters.EquipStartingLoadout();
    if (_characters.GetWeaponInSlot(1) || _characters.GetWeaponInSlot(2)) return;
    _characters.Current()->SetQualityValue(_known.DefaultWeapon(), 1);
    _characters.EquipStartingLoadout();
}

ICharacterProvider::ViewModels SuccessorBuilder::InheritListedQualities(
    const CharacterEquipmentModel& predecessor, const std::vector<int32_t>& qualityIds) {
    ICharacterProvider::ViewModels inherited;
    int32_t allowance = _characters.Current()->InheritanceAllowance;
    for (auto id = qualityIds.rbegin(); id != qualityIds.rend() && allowance > 0; ++id) {
        const Shared<Quality> quality = _qualities.Get(*id);
        if (!quality) continue;
        const int32_t held = predecessor.GetEffectiveLevel(quality);
        const int32_t amount = std::min(held, allowance);
        if (amount < 1) continue;
        _successor->ChangeQuality(quality, amount);
        QualityAmount shown;
        shown.Quality = quality;
        shown.Amount = amount;
        inherited.push_back(HeldQualityViewModel::FromAmount(shown, nullptr, _text));
        // The name alone would promise all of it.
        std::string& name = inherited.back().QualityName;
        if (amount < held) name = Sentence(Succession::Get().Part, {name, amount, held});
        allowance -= amount;
    }
    return inherited;
}

std::string SuccessorBuilder::InheritHalfPurse(const CharacterEquipmentModel& predecessor) {
    const int32_t half = predecessor.GetEffectiveLevel(_known.Money()) / 2;
    _successor->ChangeQuality(_known.Money(), half);
    return Sentence(Succession::Get().Purse, {half});
}

std::string SuccessorBuilder::InheritLevel(const CharacterEquipmentModel& predecessor) {
    const int32_t reached = predecessor.GetEffectiveLevel(_known.Rank());
    const auto record = std::find_if(_levels.Levels.begin(), _levels.Levels.end(),
                                     [&](const LevelRecord& one) { return one.Level == reached; });
    const int32_t experience = std::max(record == _levels.Levels.end() ? 0 : record->InheritedExperience,
                                        predecessor.GetEffectiveLevel(_known.FurtherExperience()));
    const LevelRecord* const level = _progression.GetLevelRecordForExperience(experience);
    Give(_known.Rank(), level ? level->Level : 0);
    Give(_known.Experience(), experience);
    return Sentence(Succession::Get().Rank, {level ? level->Level : 0});
}

}  // namespace vaylorn
