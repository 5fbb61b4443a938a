#pragma once

#include "engine/ui/graphics/Image.h"
#include "rules/KnownQualities.h"
#include "state/IGameState.h"
#include "ui/UiViewBase.h"
#include "ui/hud/instruments/RatioGauge.h"
#include "ui/hud/instruments/ResourceGauge.h"
#include "world/captain/IAchievementService.h"
#include "world/vessel/VesselHeatSupplyTicker.h"

namespace vaylorn {

/// What the instruments show.
struct GaugeState {
    int32_t Fuel = 0;
    int32_t Supplies = 0;
    /// 0 to 100.
    int32_t Terror = 0;
    /// How pressing the music is, 0 to 5.
    int32_t Tempo = 0;
    int32_t Hull = 0;
    int32_t HullLimit = 0;
    int32_t Crew = 0;
    int32_t CrewLimit = 0;
    int32_t Load = 0;
    int32_t Capacity = 0;
};

/// The instruments: hull, terror, fuel, supplies, crew and hold, besides the place and the date.
class GaugeView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _hull, _fuel, _supplies, _consumption, _terrorRow, _terrorMarker, _terror,
           _terrorTrend, _tempo, _crewRow, _crew, _holdRow, _hold, _motion, _gamepadHint, _waters, _place,
           _date, TerrorTrends)

    /// The signs for terror that falls, stays and rises, faster and faster.
    std::vector<std::string> TerrorTrends;

    /// For another voyage, or other waters. Of all that has changed since, only lost supplies are heard.
    void Initialise(const GaugeState& state);
    void Show(const GaugeState& state);
    ResourceGauge& Fuel() const { return *_fuel; }
    ResourceGauge& Supplies() const { return *_supplies; }

    /// The region, and the place whose part of it the vessel is in; that may be far out of sight, or none.
    void SetPlace(const std::string& waters, const std::string& place);
    void SetDate(const std::string& date) { _date->SetText(date); }
    /// With the gamepad: something on board is beyond the captain.
    void SetGamepadHintHidden(bool isHidden);
    /// Sets off an animation.
    void PlayCue(const std::string& name) { _motion->SetTrigger(name); }

    void Start() override;
    void Update() override;
    void OnEnable() override { ShowStranded(); }

private:
    void ShowTerror();
    void ShowTerrorTrend();
    void ShowConsumption();
    void ShowStranded() { _motion->SetBool("Stranded", _fuel->IsLow() && _supplies->IsLow()); }
    std::string DescribeTerror() const;

    Ref<RatioGauge> _hull;
    Ref<ResourceGauge> _fuel;
    Ref<ResourceGauge> _supplies;
    /// Shown where the crew needs more than usual: how many times as much.
    Ref<Label> _consumption;
    Ref<GameObject> _terrorRow;
    Ref<AnchoredSlide> _terrorMarker;
    Ref<Label> _terror;
    Ref<Label> _terrorTrend;
    /// One spot for each level.
    std::vector<Ref<Image>> _tempo;
    Ref<GameObject> _crewRow;
    Ref<Label> _crew;
    Ref<GameObject> _holdRow;
    Ref<Label> _hold;
    Ref<Animator> _motion;
    Ref<GameObject> _gamepadHint;
    Ref<Label> _waters;
    Ref<Label> _place;
    Ref<Label> _date;

    Service<IGameState> _gameState{this};
    Service<IKnownQualities> _known{this};
    Service<VesselHeatSupplyTicker> _ticker{this};
    Service<IAchievementService> _achievements{this};
    GaugeState _state;
    std::optional<int32_t> _shownTrend;
    int32_t _shownConsumption = 1;
};

}  // namespace vaylorn
