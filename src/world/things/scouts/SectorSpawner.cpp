#include "world/things/scouts/SectorSpawner.h"

#include "engine/input/Actions.h"
#include "engine/objects/World.h"
#include "engine/reactive/RxHelpers.h"
#include "engine/time/Timers.h"
#include "presentation/audio/SoundSettings.h"
#include "world/things/SceneMarker.h"
#include "world/things/ThingTexts.h"
#include "world/things/messages/WorldTextPopup.h"

namespace vaylorn {

namespace {

/// Of a scout: finds appear on the chart in the second way.
constexpr int32_t specialMode = 2;

// State codes of the chart's marks.
constexpr int32_t unnamedKinds[] = {6, 7};
constexpr int32_t secretKinds[] = {9, 12};

bool IsOneOf(std::span<const int32_t> codes, int32_t code) {
    return std::find(codes.begin(), codes.end(), code) != codes.end();
}

Vec2F PlaceOf(const Ref<Transform>& vessel) { return vessel->WorldPosition().XY(); }

}  // namespace

void SectorSpawner::Initialize() {
    Dispose();
    _subscriptions.Add(_input.PressEvents(ActionId::Scout).Subscribe([this] { TryLaunchScout(); }));
    _subscriptions.Add(_changes->SuppliesFraction().Subscribe([this](float left) {
        if (left <= 0 && !FeedsItself()) Recall();
    }));
    _subscriptions.Add(RxHelpers::WhereSelect(
        _state.IsSceneTransitionActive, [this] { Dispose(); }, true));
}

void SectorSpawner::Dispose() {
    _subscriptions.Dispose();
    Recall();
}

void SectorSpawner::TryLaunchScout() {
    if (!CanLaunch()) return;
    const CharacterEquipmentModel& character = *_characters.Current();
    const int32_t whole = character.GetEffectiveLevel(_known->Supplies()) +
                          character.GetEffectiveLevel(_known->ReserveSupplies());
    const float supplies = static_cast<float>(whole) + character.SuppliesFraction;
    if (!FeedsItself() && _configuration.ScoutLaunchCost >= supplies) {
        return ShowMessage(ThingTexts::Get().NoSuppliesForScout);
    }
    const Ref<Scout> scout = GetEquippedScout();
    if (!scout) return ShowMessage(ThingTexts::Get().NoScout);
    Log::Info("the scout goes out: " + scout->Path());
    _cues->ScoutLaunched();
    if (!FeedsItself()) _supplies->ConsumeSupplies(_configuration.ScoutLaunchCost);
    ShowScoutAtVessel(*scout);
    _sounds->PlayCue(scout->ReleaseCue);
    _return = After(scout->Delay).Subscribe([this, scout] { Report(*scout); });
}

bool SectorSpawner::CanLaunch() const {
    // In port the gamepad's button for it goes ashore.
    if (_state.IsVesselDocked && Actions::WentDown(ActionId::PortMenu)) return false;
    return !IsScoutOut() && !_state.IsPaused && !_state.IsDeveloperMenuOpen && !_screens.AnyFocusedSide() &&
           !_screens.AnyFocusedMain() && _characters.Current();
}

bool SectorSpawner::FeedsItself() const {
    const Shared<CharacterEquipmentModel> character = _characters.Current();
    return character && character->GetEffectiveLevel(_known->FreeScouting()) > 0;
}

Ref<Scout> SectorSpawner::GetEquippedScout() const {
    if (!_equipment.HasScout()) return nullptr;
    for (const Ref<Scout>& scout : _scouts->Scouts) {
        if (_equipment.CountEquipped(*_characters.Current(), scout->QualityId) > 0) return scout;
    }
    return nullptr;
}

void SectorSpawner::ShowScoutAtVessel(const Scout& scout) {
    if (_scout) World::Get().Destroy(_scout->Object());
    const Ref<Transform> vessel = _vessels.VesselTransform();
    if (!scout.Prefab || !vessel) return;
    GameObject& object = World::Get().Instantiate(*scout.Prefab);
    object.GetTransform().SetWorldPosition(vessel->WorldPosition());
    object.GetTransform().SetWorldAngle(_random.Value() * 360);
    _scout = object.Get<ScoutAnimation>();
    if (_scout) _scout->Setup(false, vessel);
}

void SectorSpawner::Report(const Scout& scout) {
    const float radius =
        scout.RadiusChoice == 1 ? _configuration.ScoutRadiusNear : _configuration.ScoutRadiusFar;
    const int32_t wanted =
        scout.CountChoice == 1 ? _configuration.ScoutCountFew : _configuration.ScoutCountMany;
    const bool isSpecial = scout.ModeChoice == specialMode;
    const std::vector<ChartMarker> markers = FindMarkers(radius, wanted);
    _chart.AddKnownRecords(markers, isSpecial);
    int32_t found = static_cast<int32_t>(markers.size());
    if (found < wanted) {
        const std::vector<Ref<InteractableBase>> things = ClaimThings(radius, wanted - found);
        _chart.AddWorldObjectMarkers(things, wanted - found, isSpecial);
        for (const Ref<InteractableBase>& thing : things) KeepOnChart(*thing);
        found += static_cast<int32_t>(things.size());
    }
    Log::Info("the scout is back; new marks on the chart: " + std::to_string(found));
    if (found > 0) {
        _tutorials->AddFinds(found);
        _buttons->AddToBadge(found);
    }
    Tell(found > 0 ? scout.SuccessMessages : scout.NoAgentMessages, found > 0);
    Recall();
}

void SectorSpawner::Tell(const std::vector<MessageEntry>& table, bool hasFound) {
    MessagePick pick = GameUtilities::PickEntryByKey(table, _random, *_characters.Current());
    if (pick.Lines.empty() || pick.Lines.front().empty()) pick = {{ThingTexts::Get().ScoutIsBack}, false};
    _messages.Show(pick.Lines, pick.IsDated, hasFound ? nullptr : _sounds->CueTable().General.NoAgents);
}

std::vector<ChartMarker> SectorSpawner::FindMarkers(float radius, int32_t count) const {
    std::vector<ChartMarker> found;
    const Shared<CharacterEquipmentModel> character = _characters.Current();
    const Shared<RegionChart> chart = character ? character->ChartSet->FindChart() : nullptr;
    const Ref<RegionData> region = chart ? _regions.GetRegionData(*chart) : nullptr;
    const Ref<Transform> vessel = _vessels.VesselTransform();
    if (!region || !vessel) return found;
    for (const Shared<ChartCell>& cell : chart->GetAllCells()) {
        const Ref<SceneData> scene = cell->Entry ? _regions.GetSceneData(cell->Entry) : nullptr;
        if (!scene) continue;
        for (const ChartMarker& marker : scene->ChartMarkers) {
            if (static_cast<int32_t>(found.size()) >= count) return found;
            const Vec2F place = ChartGeometry::MarkerWorldPosition(*region, *cell, marker);
            if (Distance(PlaceOf(vessel), place) <= radius && IsNews(*cell->Entry, marker))
                found.push_back(marker);
        }
    }
    return found;
}

bool SectorSpawner::IsNews(const ChartEntryInfo& entry, const ChartMarker& marker) const {
    if (IsOneOf(secretKinds, marker.StateCode)) return false;
    if (marker.Caption.empty() && !IsOneOf(unnamedKinds, marker.StateCode)) return false;
    const auto isCharted = [&](const Shared<ChartCellRef>& place) {
        return place->Target == marker.Target && (place->Flag || place->IsReported);
    };
    const auto isKnown = [&](const ChartMarker& known) { return known.Target == marker.Target; };
    const std::vector<ChartMarker>& known = _chart.KnownRecords();
    return std::none_of(entry.CellRefs.begin(), entry.CellRefs.end(), isCharted) &&
           std::none_of(known.begin(), known.end(), isKnown);
}

std::vector<Ref<InteractableBase>> SectorSpawner::ClaimThings(float radius, int32_t count) const {
    std::vector<Ref<InteractableBase>> claimed;
    const Ref<Transform> vessel = _vessels.VesselTransform();
    if (!vessel) return claimed;
    const Shared<RegionChart> chart = _characters.Current()->ChartSet->FindChart();
    const auto isReported = [&](const std::string& place) {
        return chart && std::ranges::any_of(chart->GetAllCells(), [&](const Shared<ChartCell>& cell) {
                   const Shared<ChartCellRef> known = cell->Entry ? cell->Entry->FindRef(place) : nullptr;
                   return known && known->IsReported;
               });
    };
    for (const Ref<InteractableBase>& thing : World::Get().FindAll<InteractableBase>()) {
        // The others are for the next flight.
        if (static_cast<int32_t>(claimed.size()) >= count) break;
        if (IsOneOf(secretKinds, thing->StateCode) || thing->Discovered || thing->Charted) continue;
        if (Distance(thing->GetTransform().WorldPosition().XY(), PlaceOf(vessel)) >= radius) continue;
        if (isReported(thing->LocationKey)) continue;
        thing->Charted = true;
        claimed.push_back(thing);
    }
    return claimed;
}

void SectorSpawner::KeepOnChart(const InteractableBase& thing) {
    const Ref<SceneMarker> place = thing.GetInParents<SceneMarker>();
    if (thing.LocationKey.empty() || !place || !place->Owner || !place->Owner->Cell) return;
    place->Owner->Cell->Report(thing.LocationKey);
}

void SectorSpawner::Recall() {
    _return.Dispose();
    if (_scout) World::Get().Destroy(_scout->Object());
    _scout = nullptr;
}

void SectorSpawner::ShowMessage(const std::string& text) {
    if (_refusal && _refusal->IsActiveAndEnabled()) return;
    // A refusal is no entry of the log, and takes no date.
    _refusal = _messages.Show({text}, true);
    if (_refusal) _refusal->WhenFinished([this] { _refusal = nullptr; });
}

}  // namespace vaylorn
