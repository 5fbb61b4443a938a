#include "ui/hud/instruments/StatusHudPresenter.h"

#include "presentation/GameUtilities.h"
#include "ui/CreateView.h"

namespace vaylorn {

void StatusHudPresenter::Show() {
    _subscriptions.Dispose();
    const Shared<CharacterEquipmentModel> character = _characters.Current();
    if (!character) return;
    CreateViews();
    _meter->ResetStates();
    _meter->SetScale(Configuration().HeatCapacity);
    ShowHeat(character->Heat());
    MarkFuel();
    _gauges->Initialise(ReadState());
    _gauges->Fuel().SetSlider(character->FuelFraction);
    _gauges->Supplies().SetSlider(character->SuppliesFraction);
    if (character->ChartSet->FindChart()) OnCellEntered(character->ChartSet->GetCell());
    UpdateDate();
    Follow();
}

void StatusHudPresenter::CreateViews() {
    Transform& parent = MainView().HudElement();
    if (!_gauges) _gauges = CreateView<GaugeView>(parent);
    if (!_meter) _meter = CreateView<HudMeterView>(parent);
    _gauges->SetActive(true);
    _meter->SetActive(true);
}

void StatusHudPresenter::Hide() {
    _subscriptions.Dispose();
    if (_gauges) _gauges->SetActive(false);
    if (_meter) _meter->SetActive(false);
}

void StatusHudPresenter::Follow() {
    _subscriptions.Add(_changes.FuelFraction().Subscribe([this](float fraction) {
        MarkFuel();
        // It is told at every step; the bar moves by whole percents.
        if (RoundToInt(fraction * 100) != _gauges->Fuel().SliderPercent())
            _gauges->Fuel().SetSlider(fraction);
    }));
    _subscriptions.Add(_changes.SuppliesFraction().Subscribe(
        [this](float fraction) { _gauges->Supplies().SetSlider(fraction); }));
    _subscriptions.Add(_changes.QualityChanges().Subscribe([this] { Refresh(); }));
    _subscriptions.Add(_changes.Heat().Subscribe([this](int32_t heat) { ShowHeat(heat); }));
    _subscriptions.Add(_changes.FuelCue().Subscribe([this] { _gauges->Fuel().RestartTrail(true); }));
    _subscriptions.Add(_changes.SuppliesCue().Subscribe([this] { _gauges->Supplies().RestartTrail(true); }));
    _subscriptions.Add(GameState().IsUsingGamepad.Subscribe([this] { UpdateEntryState(); }));
    _subscriptions.Add(GameState().IsOverdriveBlocked.Subscribe(
        [this](bool isLocked) { _meter->SetHighlighted(isLocked); }));
    _subscriptions.Add(GameState().IsSceneTransitionActive.Subscribe([this](bool isActive) {
        if (isActive) Hide();
    }));
}

GaugeState StatusHudPresenter::ReadState() const {
    const CharacterEquipmentModel& character = *_characters.Current();
    const auto level = [&](const Shared<Quality>& quality) { return character.GetEffectiveLevel(quality); };
    const int32_t supplies = level(_known.Supplies());
    return {.Fuel = level(_known.Fuel()),
            .Supplies = supplies > 0 ? supplies : level(_known.ReserveSupplies()),
            .Terror = level(_known.Terror()),
            .Tempo = level(_known.MusicLevel()),
            .Hull = level(_known.Hull()),
            .HullLimit = level(_known.MostHull()),
            .Crew = level(_known.Crew()),
            .CrewLimit = level(_known.MostCrew()),
            .Load = level(_known.HoldLoad()),
            .Capacity = level(_known.HoldCapacity())};
}

void StatusHudPresenter::Refresh() {
    if (!_gauges || !_characters.Current()) return;
    MarkFuel();
    _gauges->Show(ReadState());
    UpdateDate();
    UpdateEntryState();
}

void StatusHudPresenter::UpdateDate() {
    const int32_t day = _characters.Current()->GetEffectiveLevel(_known.Day());
    _gauges->SetDate(GameUtilities::FormatGameDate(day, true));
}

void StatusHudPresenter::UpdateEntryState() {
    if (!_gauges || !_characters.Current()) return;
    const Ref<BoostProfile> item = _equipment.GetSpecialItem();
    _gauges->SetGamepadHintHidden(!item || item->CanBeUsedBy(*_characters.Current()));
}

void StatusHudPresenter::ShowHeat(int32_t heat) {
    _meter->SetTarget(heat);
    heat >= Configuration().HeatCapacity ? _meter->EnterPeak() : _meter->LeavePeak();
}

void StatusHudPresenter::MarkFuel() const {
    CharacterEquipmentModel& character = *_characters.Current();
    const bool isOut = character.GetEffectiveLevel(_known.Fuel()) < 1 && character.FuelFraction <= 0;
    if (isOut != character.HasQuality(_known.OutOfFuel()))
        character.SetQualityValue(_known.OutOfFuel(), isOut ? 1 : 0);
}

void StatusHudPresenter::OnCellEntered(const ChartCell& cell) {
    if (!_gauges) return;
    const std::string& region = _characters.Current()->ChartSet->CurrentRegionKey;
    _gauges->SetPlace(_regions.GetRegionLabel(region), cell.Entry ? cell.Entry->ItemName : "");
}

void StatusHudPresenter::NamedCue(const std::string& name) {
    if (_gauges) _gauges->PlayCue(name);
}

void StatusHudPresenter::LateralPuff() {
    if (_gauges) _gauges->Fuel().RestartTrail(false);
}

void StatusHudPresenter::ScoutLaunched() {
    if (_gauges) _gauges->Supplies().RestartTrail(false);
}

}  // namespace vaylorn
