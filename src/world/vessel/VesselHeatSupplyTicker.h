#pragma once

#include "narrative/above/ICharacterProvider.h"
#include "rules/KnownQualities.h"
#include "state/IGameState.h"
#include "world/TickSource.h"
#include "world/captain/GameEventHub.h"

namespace vaylorn {

class IGameConfiguration;

/// What the engine does with more heat.
enum class HeatIntake {
    Refused,
    Taken,
    /// It was overheated: that cost hull, and now it cools down.
    Vented,
};

/// What a voyage uses up, and what it does to ship and crew: days, supplies, fuel, heat and terror. Nothing
/// passes while the game is paused or a region is being loaded.
class VesselHeatSupplyTicker final {
public:
    static constexpr int32_t TicksPerDay = 60;

    VesselHeatSupplyTicker(IGameEventSink& events, IQualityChangeSource& changes, IKnownQualities& known,
                           ITickSource& ticks, IGameState& state, IGameConfiguration& configuration,
                           ICharacterProvider& characters)
        : _events(events),
          _changes(changes),
          _known(known),
          _ticks(ticks),
          _state(state),
          _configuration(configuration),
          _characters(characters) {}

    /// Begins anew; runs until the game returns to the title.
    void Initialise();
    void Dispose() { _subscriptions.Dispose(); }

    /// From the supplies, then from the reserve. A negative amount gives some back.
    void ConsumeSupplies(float amount);
    /// For seconds at full steam.
    void BurnFuel(float elapsed);
    void SpendFuel(float barrels);
    /// How long a barrel lasts by the burn rate of the engine.
    static float SupplyFactor(int32_t burnRate);

    HeatIntake AddHeat(int32_t amount, bool evenWhilePaused);
    /// Not while it cools down, nor when the hull wouldn't outlast it.
    bool BearsHeat() const;
    /// While it is hot. True when it begins to cool down.
    bool TickHeatState(float elapsed);
    bool IsOverheated() const { return HeatMode() == overheated; }
    bool IsCooling() const { return HeatMode() == cooling; }

    /// Terror by the band of the zone, -1 to 2; light and company mitigate it.
    void Tick(float elapsed, int32_t band, bool mitigated);
    void ChangeTerror(int32_t delta);
    /// The band that terror moves by: -1 falls, 0 stays, 1 to 3 rises.
    int32_t TerrorBand() const { return _terrorBand; }

    /// Zones can make the voyage dearer.
    void SetConsumptionMultiplier(float multiplier) { _consumption = multiplier; }
    float ConsumptionMultiplier() const { return _consumption; }

private:
    static constexpr int32_t normal = 0, overheated = 1, cooling = 2;

    bool IsBlocked() const;
    bool IsAtSea() const {
        return !IsBlocked() && !_state.IsVesselDocked && !_characters.Current()->ResumeAtMarker;
    }
    int32_t HeatMode() const;
    int32_t Level(const Shared<Quality>& quality) const;
    void Set(const Shared<Quality>& quality, int32_t level) const;
    void SetHeat(int32_t heat);
    void EnterHeatMode(int32_t mode);
    /// Of more heat for an engine that is overheated, in hull.
    int32_t VentingCost() const;
    float DifficultyDivisor() const;

    void AdvanceDate();
    void ConsumeSuppliesTick();
    void CoolOnce();
    void UpdateFuelRateFactor();
    void MarkSupplies(bool isOut);

    IGameEventSink& _events;
    IQualityChangeSource& _changes;
    IKnownQualities& _known;
    ITickSource& _ticks;
    IGameState& _state;
    IGameConfiguration& _configuration;
    ICharacterProvider& _characters;
    Subscriptions _subscriptions;
    int32_t _secondsOfDay = 0;
    float _consumption = 1;
    float _terror = 0;
    int32_t _terrorBand = 0;
    float _heatTime = 0;
    float _heatRemoved = 0;
};

}  // namespace vaylorn
