#include "ui/hud/instruments/GaugeView.h"

#include "narrative/text/Sentence.h"
#include "presentation/audio/SoundSettings.h"
#include "ui/UiHelpers.h"
#include "ui/hud/HudTexts.h"

namespace vaylorn {

namespace {

constexpr int32_t highTerror = 90;
constexpr int32_t calmestTrend = -1;
constexpr float dimSpot = 0.25f;

std::string Pair(int32_t amount, int32_t limit) {
    return std::to_string(amount) + "/" + std::to_string(limit);
}

}  // namespace

void GaugeView::Start() {
    const GaugeTexts& texts = HudTexts::Get().Gauges;
    const auto left = [](const std::string& pattern, const ResourceGauge& gauge) {
        return Sentence(pattern, {gauge.Count(), gauge.SliderPercent()});
    };
    Tooltips().BindText(_hull->Object(), texts.Hull, [this, &texts] {
        return Sentence(texts.HullText, {_state.Hull, _state.HullLimit});
    });
    Tooltips().BindText(_terrorRow, texts.Terror, [this] { return DescribeTerror(); });
    Tooltips().BindText(_fuel->Object(), texts.Fuel,
                        [this, &texts, left] { return left(texts.FuelText, *_fuel); });
    Tooltips().BindText(_supplies->Object(), texts.Supplies,
                        [this, &texts, left] { return left(texts.SuppliesText, *_supplies); });
    Tooltips().BindText(_crewRow, texts.Crew, [this, &texts] {
        return Sentence(texts.CrewText, {_state.Crew, _state.CrewLimit});
    });
    Tooltips().BindText(_holdRow, texts.Hold, [this, &texts] {
        return Sentence(texts.HoldText, {_state.Load, _state.Capacity});
    });
}

std::string GaugeView::DescribeTerror() const {
    const Shared<Quality> tempo = _known->MusicLevel();
    return Sentence(HudTexts::Get().Gauges.TerrorText,
                    {_state.Terror, tempo ? tempo->GetLevelTextOrNumber(_state.Tempo) : ""});
}

void GaugeView::Initialise(const GaugeState& state) {
    _state.Fuel = state.Fuel;
    _fuel->ClearTrail();
    _supplies->ClearTrail();
    Show(state);
}

void GaugeView::Show(const GaugeState& state) {
    const bool burntFuel = state.Fuel < _state.Fuel && !_gameState->IsBannerShown;
    if (burntFuel || state.Supplies < _state.Supplies)
        Sounds().PlayCue(Sounds().CueTable().Terror.GaugeDecrease);
    _state = state;
    _hull->Set(state.Hull, state.HullLimit);
    _fuel->SetCount(state.Fuel);
    _supplies->SetCount(state.Supplies);
    _crew->SetText(Pair(state.Crew, state.CrewLimit));
    _hold->SetText(Pair(state.Load, state.Capacity));
    ShowTerror();
    ShowStranded();
}

void GaugeView::ShowTerror() {
    _terror->SetText(std::to_string(_state.Terror));
    _terrorMarker->Progress = static_cast<float>(_state.Terror) / 100;
    for (size_t i = 0; i < _tempo.size(); ++i) {
        _tempo[i]->SetAlpha(static_cast<int32_t>(i) < _state.Tempo ? 1 : dimSpot);
    }
    if (_state.Terror > highTerror) _achievements->CheckOwnFlag();
}

void GaugeView::Update() {
    ShowConsumption();
    ShowTerrorTrend();
}

void GaugeView::ShowConsumption() {
    const int32_t factor = RoundToInt(_ticker->ConsumptionMultiplier());
    if (std::exchange(_shownConsumption, factor) == factor) return;
    const std::string& pattern = HudTexts::Get().Gauges.Consumption;
    UiHelpers::ShowOrHide(*_consumption, factor > 1 ? Sentence(pattern, {factor}) : "");
}

void GaugeView::ShowTerrorTrend() {
    const int32_t trend = _ticker->TerrorBand();
    if (trend == _shownTrend) return;
    _shownTrend = trend;
    const size_t sign = static_cast<size_t>(trend - calmestTrend);
    _terrorTrend->SetText(sign < TerrorTrends.size() ? TerrorTrends[sign] : "");
}

void GaugeView::SetPlace(const std::string& waters, const std::string& place) {
    _waters->SetText(waters);
    UiHelpers::ShowOrHide(*_place, place.empty() ? "" : Sentence(HudTexts::Get().NearestPlace, {place}));
}

void GaugeView::SetGamepadHintHidden(bool isHidden) {
    _gamepadHint->SetActive(!isHidden && _gameState->IsUsingGamepad);
}

}  // namespace vaylorn
