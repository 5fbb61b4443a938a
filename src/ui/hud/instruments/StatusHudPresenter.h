#pragma once

#include "chart/IRegionDataLookup.h"
#include "ui/PresenterBase.h"
#include "ui/hud/instruments/GaugeView.h"
#include "ui/hud/instruments/HudMeterView.h"
#include "world/above/IStatusHudPresenter.h"
#include "world/vessel/fittings/IEquipmentService.h"

namespace vaylorn {

/// Keeps the instruments in step with the character and the vessel.
class StatusHudPresenter final : public PresenterBase, public IStatusHudPresenter {
public:
    FIELDS(PresenterBase)

    StatusHudPresenter(IQualityChangeSource& changes, ICharacterProvider& characters,
                       IEquipmentService& equipment, IKnownQualities& known, IRegionDataLookup& regions)
        : _changes(changes),
          _characters(characters),
          _equipment(equipment),
          _known(known),
          _regions(regions) {}

    /// Again also for another character.
    void Show() override;
    void Hide() override;
    void OnCellEntered(const ChartCell& cell) override;

    void ChargeStarted(float ratio) override { TellMeter(&HudMeterView::ShowCharging, ratio); }
    void ChargeLost() override { TellMeter(&HudMeterView::ShowChargeLost); }
    void OverdriveEngaged() override { TellMeter(&HudMeterView::ShowEngaged); }
    void WindDownStarted() override { TellMeter(&HudMeterView::ShowWindingDown); }
    void WindDownCancelled() override { TellMeter(&HudMeterView::ShowResumed); }
    void HeatVented() override { TellMeter(&HudMeterView::ShowVented); }
    void SetBoostLevel(float level) override { TellMeter(&HudMeterView::SetProgress, level); }
    void NamedCue(const std::string& name) override;
    void LateralPuff() override;
    void ScoutLaunched() override;
    void ShipChanged() override { Refresh(); }
    void SpecialSlotRefreshed() override { UpdateEntryState(); }

private:
    template <class... Arguments>
    void TellMeter(void (HudMeterView::*operation)(Arguments...), Arguments... arguments) {
        if (_meter) ((*_meter).*operation)(arguments...);
    }
    void CreateViews();
    void Follow();
    GaugeState ReadState() const;
    void Refresh();
    void UpdateDate();
    void UpdateEntryState();
    void ShowHeat(int32_t heat);
    /// The character is out of fuel when the last barrel is empty.
    void MarkFuel() const;

    IQualityChangeSource& _changes;
    ICharacterProvider& _characters;
    IEquipmentService& _equipment;
    IKnownQualities& _known;
    IRegionDataLookup& _regions;
    Ref<GaugeView> _gauges;
    Ref<HudMeterView> _meter;
    Subscriptions _subscriptions;
};

}  // namespace vaylorn
