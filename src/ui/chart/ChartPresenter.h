#pragma once

#include "chart/IRegionDataLookup.h"
#include "narrative/text/QualityChangeText.h"
#include "ui/PresenterBase.h"
#include "ui/chart/ChartFogTexture.h"
#include "ui/chart/ChartMarkerView.h"
#include "ui/chart/PopupWithPreviewView.h"
#include "world/above/IChartPresenter.h"
#include "world/above/IHudButtonBarPresenter.h"
#include "world/above/IInputDeviceManager.h"
#include "world/above/IScreenStack.h"
#include "world/vessel/IVesselProvider.h"

namespace vaylorn {

/// The chart: a sheet for each region, on which the fog lifts where the vessel sails and marks appear for
/// what was found or heard of. It follows the vessel also while it is closed.
class ChartPresenter final : public PresenterBase, public IChartPresenter {
public:
    FIELDS(PresenterBase)

    /// From the world to the chart.
    static constexpr float Scale = 0.1f;

    void Initialize() override;
    void Dispose() override;
    void Toggle() override;
    void Open();
    void Close();
    /// By its place among the character's charts.
    void ShowRegion(int32_t index);
    void RepaintFog() override;
    /// The sheets show their names instead.
    void SetChartArtHidden(bool isHidden);
    /// False without a vessel.
    bool RefreshPlayerPosition();

    void AddKnownRecords(const std::vector<ChartMarker>& records, bool isSpecial) override;
    const std::vector<ChartMarker>& KnownRecords() const override { return _knownRecords; }
    void AddWorldObjectMarkers(const std::vector<Ref<InteractableBase>>& objects, int32_t maximum,
                               bool isSpecial) override;
    void RemoveWorldObjectMarker(const Ref<InteractableBase>& object) override;
    Ref<ChartMarkerView> GetWorldObjectMarker(const Ref<InteractableBase>& object) const override;
    /// Of the object and of all marks for the same place, until the world is left.
    void SetMarkerState(const Ref<InteractableBase>& object, int32_t state) override;

    /// Where the marks put their tooltips.
    Transform& GetChartRoot() const { return _screen->TooltipRoot(); }
    void DeselectOthers(const ChartMarkerView& marker) const;
    void HideAllMarkerTooltips() const;

    /// Where the sheet of a region lies, in units of the world.
    static Vec2F GetLayoutOffset(const RegionData& region);
    /// A place of the region among the sheets, still in units of the world.
    static Vec2F WorldToChartOffset(const RegionData& region, Vec2F position);
    /// The region whose circle holds the point of the chart; −1 for none.
    int32_t FindRegionIndexAt(Vec2F point) const;

private:
    /// What is drawn for the scene of one cell.
    struct DrawnCell {
        Shared<ChartEntryInfo> Entry;
        Ref<SceneData> Scene;
        /// Holds its pictures and marks.
        Ref<Transform> Root;
        /// By their places in the scene's list; empty for those that are never shown.
        std::map<size_t, Ref<ChartMarkerView>> Markers;
    };
    struct Sheet {
        Shared<RegionChart> Chart;
        Ref<RegionData> Region;
        Ref<ChartFogTexture> Label;
        std::vector<DrawnCell> Cells;
    };
    struct ThingMarker {
        Ref<InteractableBase> Thing;
        Ref<ChartMarkerView> Marker;
        /// The player hasn't looked at the chart since.
        bool IsNews = false;
    };
    struct ChangedState {
        Ref<SceneData> Scene;
        size_t Index;
        int32_t Before;
    };

    const List<Shared<RegionChart>>& Charts() const { return _characters->Current()->ChartSet->Charts; }
    /// Null for a region that is not shown.
    const Sheet* FindSheet(const Shared<RegionChart>& chart) const;
    const Sheet* CurrentSheet() const;
    void OnInputAction(int32_t action);
    void ShowOwnRegion();
    /// The texts of its stories put the places on the chart that they name.
    void AskJournal();
    /// Whatever the player was told of since the chart was last open, and wherever the journal still sends
    /// the player, that is in view.
    void ShowNews();
    void GiveBackInput();

    void BuildCharts();
    void BuildChart(const Shared<RegionChart>& chart);
    Sheet CreateSheet(const Shared<RegionChart>& chart, RegionData& region) const;
    void DrawCircle(Transform& parent, float radius, bool isOutline) const;
    void DrawCells(Sheet& sheet) const;
    void CreateCellPicture(const DrawnCell& drawn, const ChartCell& cell) const;
    void CreateMarkersForCell(DrawnCell& drawn, const Sheet& sheet);
    ChartMarkerView& CreateMarker(Transform& parent, Vec2F position) const;
    std::vector<Ref<ChartMarkerView>> CellMarkers(const Sheet& sheet) const;
    std::vector<Ref<ChartMarkerView>> CellMarkers() const;
    /// Of things that are gone, and of those that have got a lasting mark.
    void DropStaleThingMarkers();
    /// With each mark of each scene on the character's charts.
    void ForEachRecord(const std::function<void(ChartCell&, SceneData&, size_t index)>& visit) const;
    void RecallReports();

    Service<ICharacterProvider> _characters{this};
    Service<IScreenStack> _screens{this};
    Service<IVesselProvider> _vessels{this};
    Service<IInputDeviceManager> _devices{this};
    Service<ITooltipBinder> _tooltips{this};
    Service<IRegionDataLookup> _regions{this};
    Service<IHudButtonBarPresenter> _buttons{this};
    Service<QualityChangeText> _words{this};

    Ref<PopupWithPreviewView> _screen;
    std::vector<Sheet> _sheets;
    std::vector<ChartMarker> _knownRecords;
    std::vector<ThingMarker> _thingMarkers;
    std::vector<ChangedState> _changedStates;
    bool _isArtHidden = false;
    bool _revealsMarkers = false;
    /// Where the vessel was when the chart opened.
    int32_t _currentRegionIndex = -1;
    bool _wasScreenOpen = false;
    Ref<GameObject> _selectionBeforeOpen;
    std::function<void()> _previousBackAction;
    Subscription _backActionReturn;
    Subscriptions _subscriptions;
};

}  // namespace vaylorn
