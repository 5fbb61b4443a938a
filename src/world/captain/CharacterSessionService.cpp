#include "world/captain/CharacterSessionService.h"

#include "chart/IGameConfiguration.h"
#include "chart/libraries/FixedTexts.h"
#include "content/CategoryCodes.h"
#include "content/entities/ContentGroup.h"
#include "content/entities/StoryContext.h"
#include "content/entities/Storylet.h"
#include "engine/base/Log.h"
#include "state/Gate.h"
#include "world/captain/Succession.h"

namespace vaylorn {

namespace {

/// A wreck is towed home with this much hull.
constexpr int32_t salvagedHull = 7;
/// Whoever has one life wakes up with these, where she would be lost again without them.
constexpr int32_t lastHands = 3, lastBarrels = 3, bearableTerror = 70;
constexpr int32_t mostTerror = 100;
constexpr size_t historyLength = 7;
constexpr int32_t farWatersDays = 12;
/// Among the facets, the first one shows the second in its place, once the character has it.
constexpr int32_t replaceable = 137167, replacement = 137629;

bool IsWeapon(const Quality& item) {
    return item.Category == EquipmentSlot::LightWeapon || item.Category == EquipmentSlot::AnyWeapon;
}

template <class Test>
Shared<EquipmentSlot> FindSlot(const CharacterEquipmentModel& character, Test test) {
    const auto found = std::find_if(character.EquipmentSlots.begin(), character.EquipmentSlots.end(),
                                    [&](const Shared<EquipmentSlot>& slot) { return test(*slot); });
    return found == character.EquipmentSlots.end() ? nullptr : *found;
}

}  // namespace

void CharacterSessionService::SetCurrent(const Shared<CharacterEquipmentModel>& character) {
    if (_current) _current->ClearListeners();
    _current = character;
    _savedAt = Time::UnscaledNow();
    if (!character) return;
    character->AddListener(Ref<ISessionStateListener>(&_events));
    _equipment->EnsureDefaultSlots();
    _equipment->Initialize();
    RecomputeItemBonuses();
    if (!character->GetEntry(_known.BurnRate())) {
        // The whole rate is the ship's bonus, and a bonus needs an entry to stand on.
        for (const int32_t level : {1, 0}) Set(_known.BurnRate(), level);
    }
    // A new character's ship was put into its slot without what it gives.
    character->Recalculate();
}

void CharacterSessionService::FillGauges(CharacterEquipmentModel& character) const {
    character.SetQualityValue(_known.Hull(), character.GetEffectiveLevel(_known.MostHull()));
    character.SetQualityValue(_known.Crew(), character.GetEffectiveLevel(_known.MostCrew()));
}

void CharacterSessionService::NameShip(CharacterEquipmentModel& character, const std::string& name) const {
    const Shared<CharacterQuality> slot = character.GetEntry(_known.ShipSlot());
    if (slot && slot->EquippedEntry) slot->EquippedEntry->Text = name;
}

Shared<CharacterEquipmentModel> CharacterSessionService::CreateCharacter(const std::string& name,
                                                                         bool withHeirs,
                                                                         bool skipStartingSetup,
                                                                         bool skipDefaultItem) {
    const auto character = MakeShared<CharacterEquipmentModel>();
    character->Name = name;
    character->CharacterRecord = MakeShared<Character>(name);
    character->SummaryFlag = withHeirs;
    character->InheritanceAllowance = Succession::Get().Allowance;
    if (!skipStartingSetup) {
        const Ref<SessionCharacter> start = _templates.Get(_configuration.StartingPresetId);
        if (start) start->ApplyTo(*character, _qualities);
    }
    character->CurrentContext = _contexts.Get(_configuration.DefaultStoryContextId);
    character->CurrentGroup = _groups.Get(_configuration.DefaultContentGroupId);
    if (!skipStartingSetup) FillGauges(*character);
    character->ActionPoints = character->ActionPointCap();
    character->ChartSet = _charts.BuildChartData();
    for (const Shared<EquipmentSlot>& slot : _equipment->DefaultLayout()) character->EquipmentSlots.Add(slot);
    if (!skipStartingSetup) NameShip(*character, _random.PickOne(FlavourTextTable::Get().Lines));
    SetCurrent(character);
    if (!skipDefaultItem) GrantDefaultSpecialItem();
    return character;
}

void CharacterSessionService::StartNewCharacter(const std::string& name, bool withHeirs,
                                                const std::string& sessionKey, bool prologueStart) {
    CreateCharacter(name, withHeirs, prologueStart, false);
    _current->SessionKey = sessionKey.empty() ? _sessions.NextFreeKey() : sessionKey;
    if (prologueStart) {
        const Ref<SessionCharacter> start = _templates.Get(_configuration.ProloguePresetId);
        if (start) start->ApplyTo(*_current, _qualities);
        Set(_known.PrologueRuns(), 1);
        Set(_known.PrologueHasRun(), 1);
        _current->FuelFraction = _configuration.PrologueFuelFraction;
        _current->SuppliesFraction = _configuration.PrologueSuppliesFraction;
        NameShip(*_current, _configuration.PrologueShipText);
        _state.IsPrologue = true;
    } else {
        FillGauges(*_current);
    }
    SyncLevel();
    EquipStartingLoadout();
    _current->NewCharacter = true;
}

bool CharacterSessionService::IsShipBeingLost() const {
    const Shared<Storylet>& story = _current->CurrentStorylet;
    return story && story->CanLoseShip();
}

void CharacterSessionService::RepairQualities() {
    if (Level(_known.Hull()) < 1) Set(_known.Hull(), salvagedHull);
    // With heirs the loss leads on.
    if (!_current->SummaryFlag && !_current->HasQuality(_known.PrologueRuns())) {
        // Earlier versions stored her in the middle of it.
        if (IsShipBeingLost()) _current->LeaveStorylet();
        if (Level(_known.Crew()) < 1) Set(_known.Crew(), lastHands);
        // Where none is sold. One takes her through a gate, and another one home.
        const bool isStranded = !_current->CurrentContext->Market && Level(_known.Fuel()) < 2;
        if (isStranded) Set(_known.Fuel(), lastBarrels);
        if (Level(_known.Terror()) >= mostTerror) Set(_known.Terror(), bearableTerror);
    }
    // Left over from a loss whose end was never stored, it would keep her from ever sinking.
    if (!IsShipBeingLost() && Level(_known.ShipIsLost()) > 0) Set(_known.ShipIsLost(), 0);
    const int32_t owed = Level(_known.LoadToggle());
    if (owed > 0) Set(_known.LoadToggle(), -owed);
    // Earlier versions left a ship nameless when the window was closed at the painter's question.
    const Shared<CharacterQuality> slot = _current->GetEntry(_known.ShipSlot());
    if (slot && slot->EquippedEntry && slot->EquippedEntry->Text.value_or("").empty())
        NameShip(*_current, _random.PickOne(FlavourTextTable::Get().Lines));
}

bool CharacterSessionService::LoadSession(const std::string& sessionKey, bool resetChart) {
    const Shared<CharacterEquipmentModel> character = LoadSessionCharacter(sessionKey);
    if (!character) return false;
    if (resetChart) character->ChartSet = _charts.BuildChartData();
    SetCurrent(character);
    character->SessionKey = sessionKey;
    RepairQualities();
    if (std::exchange(character->HintState.HintsHidden, false)) {
        _settings->SetHintsHidden(true);
        _settings->Commit();
    }
    GrantDefaultSpecialItem();
    RecomputeCargoLoad();
    SyncLevel();
    character->Recalculate();
    return true;
}

bool CharacterSessionService::LoadLatestSession(bool resetChart) {
    return LoadSession(_sessions.LatestKey(), resetChart);
}

Shared<CharacterEquipmentModel> CharacterSessionService::LoadSessionCharacter(const std::string& sessionKey) {
    Shared<CharacterEquipmentModel> character;
    if (!sessionKey.empty()) character = _sessions.LoadSession(sessionKey);
    if (!character) Log::Error("there is no session to load: \"" + sessionKey + "\"");
    return character;
}

Shared<CharacterEquipmentModel> CharacterSessionService::LoadLatestCharacter() {
    return LoadSessionCharacter(_sessions.LatestKey());
}

std::optional<SessionChartSummary> CharacterSessionService::GetSessionChartSummary(
    const std::string& sessionKey) {
    const Shared<CharacterEquipmentModel> character = LoadSessionCharacter(sessionKey);
    if (!character) return std::nullopt;
    const ChartRingData& charts = *character->ChartSet;
    return SessionChartSummary{charts.SecondRegionKey, charts.SecondSceneName, charts.SecondPlaceName,
                               charts.SecondCell};
}

bool CharacterSessionService::CanSave() const {
    static const Gate gate = {&IGameState::IsScreenDarkening, &IGameState::IsSceneTransitionActive,
                              &IGameState::IsVesselObjectAttached};
    return _current && gate.IsOpen(_state) && (_current->SummaryFlag || !IsShipBeingLost());
}

void CharacterSessionService::SaveCurrent() {
    if (!_current) return Log::Error("nobody is played, so nothing was stored");
    _sessions.SaveSession(*_current, _current->SessionKey);
    _savedAt = Time::UnscaledNow();
}

void CharacterSessionService::EquipStartingLoadout() {
    for (const Ref<EquipmentItem>& item : _equipment->GetUnequippedItems(*_current)) {
        if (!IsWeapon(*item->Quality) && item->Category() != Categories::Scout) continue;
        const Shared<EquipmentSlot> slot = _current->FindFreeSlotFor(*item->Quality);
        if (slot) _current->TryEquip(slot, item, false);
    }
}

void CharacterSessionService::ReapplySpecialSlot(ISpecialSlotListener* listener) {
    if (!_current) return;
    const auto slot = FindSlot(
        *_current, [](const EquipmentSlot& one) { return one.SlotKindId == EquipmentSlot::SpecialItem; });
    if (slot && slot->Item) {
        const Ref<IEquippableItem> item = slot->Item;
        _current->Unequip(slot, true);
        _current->TryEquip(slot, item, true);
    }
    if (listener) listener->SpecialSlotRefreshed();
}

Ref<IEquippableItem> CharacterSessionService::GetWeaponInSlot(int32_t mount) const {
    if (!_current) return nullptr;
    const auto slot = FindSlot(*_current, [mount](const EquipmentSlot& one) {
        return one.IsAvailable && one.Item && one.Grade == mount && one.IsForWeapons();
    });
    return slot ? slot->Item : nullptr;
}

Ref<EquipmentItem> CharacterSessionService::FindSpareScout(CharacterEquipmentModel& character) const {
    for (const Ref<EquipmentItem>& item : _equipment->GetUnequippedItems(character)) {
        if (item->Category() == Categories::Scout) return item;
    }
    return nullptr;
}

Ref<EquipmentItem> CharacterSessionService::FindSpareLightWeapon(CharacterEquipmentModel& character) const {
    for (const Ref<EquipmentItem>& item : _equipment->GetUnequippedItems(character)) {
        if (item->Category() == EquipmentSlot::LightWeapon) return item;
    }
    return nullptr;
}

void CharacterSessionService::GrantDefaultSpecialItem() {
    const std::vector<Shared<Quality>> equipped = _current->GetEquippedItems();
    const bool hasOne = std::any_of(equipped.begin(), equipped.end(), [](const Shared<Quality>& item) {
        return item->Category == EquipmentSlot::SpecialItem;
    });
    if (hasOne) return;
    const Shared<Quality> item = _known.DefaultSpecialItem();
    Set(item, 1);
    _equipment->EquipEntity(*item);
}

void CharacterSessionService::ApplyChartRegionFlags() {
    const Shared<RegionChart> chart = _current->ChartSet->FindChart();
    if (!chart) return;
    const Shared<Quality> flags[] = {_known.HomeWaters(), _known.TheSlack(), _known.FarWaters(),
                                     _known.TheShallows()};
    constexpr int32_t here = 10;
    // Whoever continues a voyage there has been there before.
    const bool wasInFarWaters = Level(_known.FarWaters()) == here;
    for (const Shared<Quality>& flag : flags) Set(flag, Level(flag) > 0 ? 1 : 0);
    switch (chart->Kind) {
        case 0:
            return Set(_known.HomeWaters(), here);
        case 1:
            return Set(_known.TheSlack(), here);
        case 2:
            return Set(_known.TheShallows(), here);
        case 3:
            Set(_known.FarWaters(), here);
            if (!wasInFarWaters)
                Set(_known.DayOfFarArrival(), ClampToInt(int64_t{Level(_known.Day())} + farWatersDays));
            return Set(_known.KnownInFarWaters(), 1);
        default:
            return;
    }
}

void CharacterSessionService::SyncLevel() { Set(_known.Seniority(), Level(_known.RanksTakenUp())); }

void CharacterSessionService::RecordHistoryEntry(int32_t value) {
    const auto entry = MakeShared<HistoryEntry>();
    entry->Day = Level(_known.Day());
    entry->Value = value;
    _current->History.Add(entry);
    if (_current->History.Count() > historyLength) _current->History.RemoveAt(0);
}

void CharacterSessionService::RecomputeItemBonuses() {
    Dictionary<Shared<Quality>, int32_t> bonuses;
    for (const Shared<CharacterQuality>& held : _current->Qualities) {
        if (held->Amount < 1 || !held->Quality->Possessions) continue;
        for (const auto& part : held->Quality->Possessions) {
            int32_t& bonus = bonuses[part->Quality];
            bonus = ClampToInt(bonus + int64_t{part->Amount} * held->EffectiveAmount());
        }
    }
    for (const auto& [quality, total] : bonuses) {
        const bool isNew = !_current->GetEntry(quality);
        // This makes the entry.
        if (isNew) Set(quality, 1);
        const Shared<CharacterQuality> held = _current->GetEntry(quality);
        if (!held) continue;
        if (isNew) {
            held->Amount = std::max(total, 0);
        } else if (held->Amount < total) {
            // Too low to have the items' share in it: what there is was gained besides, and theirs comes on
            // top.
            held->Amount = ClampToInt(int64_t{held->Amount} + total);
        }
    }
}

void CharacterSessionService::RecomputeCargoLoad() {
    auto load = static_cast<int64_t>(_equipment->GetUnequippedItems(*_current).size());
    for (const Shared<CharacterQuality>& held : _current->Qualities) {
        const int32_t category = held->Quality->Category;
        if (category == Categories::Cargo || category == Categories::FixedCargo)
            load += held->EffectiveAmount();
    }
    if (Level(_known.HoldLoad()) != ClampToInt(load)) Set(_known.HoldLoad(), ClampToInt(load));
}

HeldQualityViewModel CharacterSessionService::Show(const Shared<CharacterQuality>& held) const {
    return HeldQualityViewModel(held, _current.TryGet(), _text);
}

template <class Test>
ICharacterProvider::ViewModels CharacterSessionService::ShowWhere(Test test) const {
    ViewModels shown;
    for (const Shared<CharacterQuality>& held : _current->Qualities) {
        if (test(*held->Quality)) shown.push_back(Show(held));
    }
    return shown;
}

ICharacterProvider::ViewModels CharacterSessionService::BuildAmountViewModels(
    const Dictionary<int32_t, int32_t>& amounts) const {
    ViewModels shown;
    for (const auto& [id, amount] : amounts) {
        shown.push_back(GetQualityViewModel(_qualities.Get(id)));
        shown.back().Level = amount;
    }
    return shown;
}

ICharacterProvider::ViewModels CharacterSessionService::BuildFacetViewModels() const {
    ViewModels shown;
    std::optional<size_t> place;
    Shared<CharacterQuality> first, second;
    for (const Shared<CharacterQuality>& held : _current->Qualities) {
        const Quality& quality = *held->Quality;
        if (quality.Id == replaceable) {
            place = shown.size();
            first = held;
        } else if (quality.Id == replacement) {
            second = held;
        } else if (held->EffectiveAmount() > 0 && quality.Id != IKnownQualities::FuelId &&
                   quality.Text6 == FacetHeading) {
            shown.push_back(Show(held));
        }
    }
    if (place) {
        shown.insert(shown.begin() + static_cast<std::ptrdiff_t>(*place), Show(second ? second : first));
    }
    return shown;
}

HeldQualityViewModel CharacterSessionService::GetQualityViewModel(const Shared<Quality>& quality) const {
    return Show(quality ? _current->GetEntry(quality) : nullptr);
}

HeldQualityViewModel CharacterSessionService::GetSlotContentViewModel(const Shared<Quality>& slot) const {
    const Shared<CharacterQuality> held = _current->GetEntry(slot);
    return Show(held ? held->EquippedEntry : nullptr);
}

ICharacterProvider::ViewModels CharacterSessionService::GetHoldingsOfGroup(
    const Shared<Quality>& group) const {
    return ShowWhere([&](const Quality& quality) { return group && quality.QualityLink1 == group; });
}

ICharacterProvider::ViewModels CharacterSessionService::GetHoldingsInCategories(
    const std::vector<int32_t>& categories) const {
    return ShowWhere([&](const Quality& quality) {
        return std::find(categories.begin(), categories.end(), quality.Category) != categories.end();
    });
}

ICharacterProvider::ViewModels CharacterSessionService::GetHoldingsLinkedTo(int32_t qualityId) const {
    return ShowWhere([&](const Quality& quality) {
        return quality.Category == Categories::JournalEntry && quality.QualityLink3 &&
               quality.QualityLink3->Id == qualityId;
    });
}

std::vector<Shared<CharacterQuality>> CharacterSessionService::FindUnknownQualities(
    const SessionSummary& session) {
    std::vector<Shared<CharacterQuality>> unknown;
    const Shared<CharacterEquipmentModel> character = LoadSessionCharacter(session.Key);
    if (!character) return unknown;
    std::copy_if(character->Qualities.begin(), character->Qualities.end(), std::back_inserter(unknown),
                 [this](const auto& held) { return !_qualities.Get(held->Quality->Id); });
    return unknown;
}

}  // namespace vaylorn
