#include "world/vessel/VesselHeatSupplyTicker.h"

#include "chart/IGameConfiguration.h"

namespace vaylorn {

namespace {

constexpr int32_t mostTerror = 100;
/// A burn rate of this much makes a barrel last its usual time.
constexpr float usualBurnRate = 250;

/// Takes the whole part out of what has added up.
int32_t TakeWhole(float& sum) {
    const float whole = std::floor(sum);
    sum -= whole;
    return TruncateToInt(whole);
}

}  // namespace

void VesselHeatSupplyTicker::Initialise() {
    Dispose();
    _secondsOfDay = 0;
    _subscriptions.Add(_ticks.Ticks().Subscribe([this] {
        if (++_secondsOfDay >= TicksPerDay) {
            _secondsOfDay = 0;
            AdvanceDate();
        }
        ConsumeSuppliesTick();
    }));
    const double coolingPeriod = 1 / std::max(_configuration.CoolingStepsPerSecond, 0.01f);
    _subscriptions.Add(Every(coolingPeriod, coolingPeriod).Subscribe([this] { CoolOnce(); }));
    // The rate also changes with what is fitted, and with the ship.
    _subscriptions.Add(_changes.QualityChanges().Subscribe([this] { UpdateFuelRateFactor(); }));
    UpdateFuelRateFactor();
    _subscriptions.Add(_changes.ObservedNumbers().Subscribe([](int32_t code) {
        if (code == 1 || code == 2)
            Log::Info(code == 1 ? "the first notice is given" : "the second notice is given");
    }));
    _subscriptions.Add(_changes.SlotChanges().Subscribe([this] {
        if (const auto character = _characters.Current()) character->RefreshEquippedItems();
    }));
    _subscriptions.Add(_state.IsSceneTransitionActive.Subscribe([this](bool isActive) {
        if (isActive) Dispose();
    }));
}

bool VesselHeatSupplyTicker::IsBlocked() const {
    return !_characters.Current() || _state.IsPaused || _state.IsRegionLoading;
}

int32_t VesselHeatSupplyTicker::HeatMode() const {
    const auto character = _characters.Current();
    return character ? character->CounterMode : normal;
}

int32_t VesselHeatSupplyTicker::Level(const Shared<Quality>& quality) const {
    return _characters.Current()->GetEffectiveLevel(quality);
}

void VesselHeatSupplyTicker::Set(const Shared<Quality>& quality, int32_t level) const {
    _characters.Current()->SetQualityValue(quality, level);
}

float VesselHeatSupplyTicker::DifficultyDivisor() const {
    return _configuration.DifficultyDivisor(_characters.Current()->DifficultyIndex);
}

void VesselHeatSupplyTicker::AdvanceDate() {
    if (IsAtSea()) _characters.Current()->ChangeQuality(_known.Day(), 1);
}

void VesselHeatSupplyTicker::ConsumeSuppliesTick() {
    if (!IsAtSea()) return;
    const float crew = static_cast<float>(Level(_known.Crew()));
    const float amount = crew * _configuration.SuppliesPerCrew + _configuration.SuppliesPerTick;
    ConsumeSupplies(amount * _consumption / DifficultyDivisor());
}

void VesselHeatSupplyTicker::ConsumeSupplies(float amount) {
    CharacterEquipmentModel& character = *_characters.Current();
    const int32_t supplies = Level(_known.Supplies());
    const int32_t reserve = Level(_known.ReserveSupplies());
    float& fraction = character.SuppliesFraction;
    if (amount < 0) {
        fraction = std::clamp(fraction - amount, 0.0f, 1.0f);
        MarkSupplies(supplies == 0 && reserve == 0 && fraction == 0);
    } else {
        fraction =
            std::max(0.0f, static_cast<float>(supplies) + static_cast<float>(reserve) + fraction - amount);
        const int32_t left = TakeWhole(fraction);
        const int32_t suppliesLeft = std::clamp(ClampToInt(int64_t{left} - reserve), 0, supplies);
        const int32_t reserveLeft = std::min(left, reserve);
        if (suppliesLeft != supplies) Set(_known.Supplies(), suppliesLeft);
        if (reserveLeft != reserve) {
            Set(_known.ReserveSupplies(), reserveLeft);
            character.ChangeQuality(_known.ReserveSuppliesEaten(), reserve - reserveLeft);
        }
        MarkSupplies(left == 0 && fraction == 0);
    }
    _events.OnSuppliesFractionChanged(fraction);
}

void VesselHeatSupplyTicker::MarkSupplies(bool isOut) {
    const bool isMarked = Level(_known.OutOfSupplies()) > 0;
    if (isOut == isMarked) return;
    Set(_known.OutOfSupplies(), isOut ? 1 : 0);
    if (!isOut) Set(_known.StarvingCrew(), 0);
}

float VesselHeatSupplyTicker::SupplyFactor(int32_t burnRate) {
    return burnRate > 0 ? usualBurnRate / static_cast<float>(burnRate) : static_cast<float>(burnRate);
}

void VesselHeatSupplyTicker::UpdateFuelRateFactor() {
    if (const auto character = _characters.Current()) {
        character->FuelRateFactor = SupplyFactor(Level(_known.BurnRate()));
    }
}

void VesselHeatSupplyTicker::BurnFuel(float elapsed) {
    if (IsBlocked()) return;
    const float secondsPerBarrel = _configuration.SecondsPerFuel * _characters.Current()->FuelRateFactor;
    if (secondsPerBarrel > 0) SpendFuel(elapsed / secondsPerBarrel / DifficultyDivisor());
}

void VesselHeatSupplyTicker::SpendFuel(float barrels) {
    const int32_t fuel = Level(_known.Fuel());
    float& fraction = _characters.Current()->FuelFraction;
    fraction = std::max(0.0f, static_cast<float>(fuel) + fraction - barrels);
    const int32_t left = TakeWhole(fraction);
    if (left != fuel) Set(_known.Fuel(), left);
    _events.OnFuelFractionChanged(fraction);
}

void VesselHeatSupplyTicker::SetHeat(int32_t heat) {
    // The character tells its listeners, and the hub is one of them.
    _characters.Current()->SetHeat(heat);
}

void VesselHeatSupplyTicker::EnterHeatMode(int32_t mode) {
    _characters.Current()->CounterMode = mode;
    _heatTime = 0;
    _heatRemoved = 0;
}

int32_t VesselHeatSupplyTicker::VentingCost() const {
    return TruncateToInt(static_cast<float>(Level(_known.MostHull())) * _configuration.OverheatHullCost);
}

bool VesselHeatSupplyTicker::BearsHeat() const {
    return !IsCooling() && (!IsOverheated() || Level(_known.Hull()) > VentingCost());
}

HeatIntake VesselHeatSupplyTicker::AddHeat(int32_t amount, bool evenWhilePaused) {
    const auto character = _characters.Current();
    if (!character || (_state.IsPaused && !evenWhilePaused) || _state.IsRegionLoading) {
        return HeatIntake::Refused;
    }
    if (amount == 0) return HeatIntake::Taken;
    if (!BearsHeat()) return HeatIntake::Refused;
    if (IsOverheated()) {
        const int32_t cost = VentingCost();
        EnterHeatMode(cooling);
        character->ChangeQuality(_known.Hull(), -cost);
        return HeatIntake::Vented;
    }
    const int32_t added = _state.IsOverdriveBlocked ? 2 * amount : amount;
    SetHeat(std::min(character->Heat() + added, _configuration.HeatCapacity));
    // A listener may have cooled the engine, or overheated it.
    if (HeatMode() == normal && character->Heat() == _configuration.HeatCapacity) {
        EnterHeatMode(overheated);
    }
    return HeatIntake::Taken;
}

void VesselHeatSupplyTicker::CoolOnce() {
    if (IsBlocked() || HeatMode() != normal) return;
    const int32_t heat = _characters.Current()->Heat();
    if (heat > 0) SetHeat(std::max(0, heat - (_state.IsOverdriveBlocked ? 2 : 1)));
}

bool VesselHeatSupplyTicker::TickHeatState(float elapsed) {
    _heatTime += elapsed;
    if (IsOverheated()) {
        if (_heatTime < _configuration.OverheatDuration) return false;
        EnterHeatMode(cooling);
        return true;
    }
    const float period = _configuration.CoolingPeriod;
    _heatRemoved += elapsed / period * _configuration.CoolingHeatPoints;
    if (_heatRemoved > 1) {
        const int32_t heat = _characters.Current()->Heat();
        SetHeat(std::max(0, heat - TakeWhole(_heatRemoved)));
    }
    if (_heatTime >= period) EnterHeatMode(normal);
    return false;
}

void VesselHeatSupplyTicker::Tick(float elapsed, int32_t band, bool mitigated) {
    if (IsBlocked()) return;
    if (!IsAtSea()) {
        _terrorBand = 0;
        return;
    }
    _terrorBand = band >= 1 && !mitigated ? band + 1 : band;
    const std::pair<int32_t, float> secondsPerPoint[] = {{-1, _configuration.TerrorPeriodFalling},
                                                         {1, _configuration.TerrorPeriodSlow},
                                                         {2, _configuration.TerrorPeriodMedium},
                                                         {3, _configuration.TerrorPeriodFast}};
    const auto period = std::ranges::find(secondsPerPoint, _terrorBand, &std::pair<int32_t, float>::first);
    if (period == std::end(secondsPerPoint)) return;
    _terror += elapsed / period->second;
    if (_terror > 1) ChangeTerror((_terrorBand < 0 ? -1 : 1) * TakeWhole(_terror));
}

void VesselHeatSupplyTicker::ChangeTerror(int32_t delta) {
    const int32_t terror = Level(_known.Terror());
    if (terror >= mostTerror && delta >= 0) return;
    Set(_known.Terror(), std::clamp(ClampToInt(int64_t{terror} + delta), 0, mostTerror));
}

}  // namespace vaylorn
