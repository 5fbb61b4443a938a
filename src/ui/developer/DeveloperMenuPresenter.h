#pragma once

#include "chart/IRegionDataLookup.h"
#include "chart/RegionChart.h"
#include "content/storage/Repositories.h"
#include "game/IContentService.h"
#include "narrative/above/ICharacterProvider.h"
#include "rules/KnownQualities.h"
#include "ui/PresenterBase.h"
#include "ui/above/IChartCellTracker.h"
#include "ui/above/IRegionContentLoader.h"
#include "world/above/IChartDiscoveryService.h"
#include "world/above/IChartPresenter.h"
#include "world/above/IInputDeviceManager.h"
#include "world/above/IScreenStack.h"
#include "world/vessel/IVesselProvider.h"

namespace vaylorn {

class DeveloperMenuView;

/// For those who make the game, when it was started with `--developer`: sets any quality of the captain,
/// takes the vessel to any port, lifts the fog, and shows what agents think. The game stands still behind it.
class DeveloperMenuPresenter final : public PresenterBase {
public:
    FIELDS(PresenterBase)

    /// Entries of this quality are listed apart.
    static constexpr int32_t SpecialQualityId = 13999;

    DeveloperMenuPresenter(IContentService& content, IQualityRepository& qualities, IKnownQualities& known,
                           ICharacterProvider& characters, IChartDiscoveryService& travel,
                           IChartCellTracker& cells, IRegionContentLoader& loader, IRegionDataLookup& regions,
                           IChartPresenter& chart, IVesselProvider& vessels, IInputDeviceManager& devices)
        : _content(content),
          _qualities(qualities),
          _known(known),
          _characters(characters),
          _travel(travel),
          _cells(cells),
          _loader(loader),
          _regions(regions),
          _chart(chart),
          _vessels(vessels),
          _devices(devices) {}

    bool IsOpen() const { return static_cast<bool>(_view); }
    void Toggle();
    /// `closed` runs once, at the next `Close`.
    void Open(std::function<void()> closed = {});
    void Close();
    /// Brings the content lists up to date first.
    void Reopen();
    /// From the gamepad to the mouse, or the other way.
    void UpdateInputMode();

    void RebuildQualityList();
    void SetQuality(const Shared<Quality>& quality, int32_t level);
    void ChangeQuality(const Shared<Quality>& quality, int32_t amount);
    void SubtractQuality(const Shared<Quality>& quality, int32_t amount);

    void BuildRegionList();
    /// Of all regions: no fog, and everything found.
    void RevealChart();
    /// Deals all cells of the region anew, one after the other, but for the one that the vessel is in.
    Routine VisitChartCells();

private:
    void OnWired() override;
    void BuildView();
    void WireDisplays();
    /// All that needs a captain.
    void WireCharacter();

    // DeveloperMenuActions.cpp

    void OfferQualities();
    void AddQualityEntry(Transform& list, const Shared<Quality>& quality, std::string_view label);
    void SelectQuality(const Shared<Quality>& quality);
    /// Gives the captain one of what is selected.
    void ApplyChosenItem();
    void WireAmountPanel(const Shared<Quality>& quality);
    void ShowCell();
    void TravelTo(const Shared<RegionChart>& chart, const Shared<ChartCell>& cell, Vec2F position);

    IContentService& _content;
    IQualityRepository& _qualities;
    IKnownQualities& _known;
    ICharacterProvider& _characters;
    IChartDiscoveryService& _travel;
    IChartCellTracker& _cells;
    IRegionContentLoader& _loader;
    IRegionDataLookup& _regions;
    IChartPresenter& _chart;
    IVesselProvider& _vessels;
    IInputDeviceManager& _devices;
    Service<IScreenStack> _screens{this};

    Ref<DeveloperMenuView> _view;
    Ref<GameObject> _previousSelection;
    Shared<Quality> _chosen;
    bool _hadScreenOpen = false;
    std::function<void()> _closed;
};

}  // namespace vaylorn
