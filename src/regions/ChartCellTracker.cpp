#include "regions/ChartCellTracker.h"

#include "engine/reactive/RxHelpers.h"

namespace vaylorn {

void ChartCellTracker::Initialize(bool skip) {
    _content.Reset();
    DealCells();
    ChartRingData& charts = Charts();
    _content.ChangeRegion(charts.FindChart(), {}, {},
                          _characters.Current()->HasQuality(_known.PrologueRuns()));
    _subscriptions.Dispose();
    _subscriptions.Add(_loader.ScenePlaced().Subscribe([this] { Tick(); }));
    _subscriptions.Add(_ticks.Ticks().Subscribe([this] {
        // In a gate the charts are those of the next region before the vessel is there.
        if (_state.IsRegionLoading || _state.IsVesselObjectAttached) return;
        Tick();
        PlayCurrentCellTrack();
    }));
    // The game may pause before the next tick.
    PlayCurrentCellTrack();
    if (!skip) Activate();
}

void ChartCellTracker::DealCells() {
    for (const Shared<RegionChart>& chart : Charts().Charts) {
        const Ref<RegionData> region = _regions.GetRegionData(*chart);
        if (region && (region->IsShown || _configuration.DebugMode)) _content.ReassignUnvisitedCells(*chart);
    }
}

void ChartCellTracker::Activate() {
    // The cell in which the vessel is in the end counts too.
    _transition = RxHelpers::WhereSelect(
        _state.IsSceneTransitionActive, [this] { Tick(); }, true);
}

void ChartCellTracker::Dispose() {
    _subscriptions.Dispose();
    _transition.Dispose();
}

void ChartCellTracker::Tick() {
    if (_state.IsStandaloneScene || !_characters.Current()) return;
    const Ref<Transform> vessel = _vessels.VesselTransform();
    UpdateVisibleCells(vessel);
    if (!vessel) return;
    ChartRingData& charts = Charts();
    const Shared<RegionChart> chart = charts.FindChart();
    const ChartCellAddress address =
        ChartGeometry::GetCellAt(vessel->WorldPosition().XY(), *_regions.GetRegionData(*chart));
    if (address != charts.CurrentCell) EnterCell(chart->CellAt(address));
}

void ChartCellTracker::UpdateVisibleCells(const Ref<Transform>& vessel) {
    if (_isUpdating) return;
    struct Updating {
        explicit Updating(bool& flag) : Flag(flag) { Flag = true; }
        ~Updating() { Flag = false; }
        bool& Flag;
    } const updating(_isUpdating);

    const Shared<RegionChart> chart = Charts().FindChart();
    Scratch<ChartCellAddress> visible;
    if (vessel) {
        visible = ChartGeometry::GetCellsAround(vessel->WorldPosition().XY(), *_regions.GetRegionData(*chart),
                                                _configuration.ChartRevealRadius);
    }
    const Scratch<ChartCellAddress> previous(_content.VisibleCellAddresses());
    const auto has = [](const auto& cells, ChartCellAddress one) {
        return std::ranges::find(cells, one) != cells.end();
    };
    for (const ChartCellAddress& address : previous) {
        if (has(visible, address)) continue;
        if (const Shared<ChartCell> cell = chart->FindCell(address)) {
            _content.RemoveVisibleCell(*cell);
        } else {
            _content.RemoveVisibleAddress(address);
        }
    }
    for (const ChartCellAddress& address : visible) {
        if (has(previous, address)) continue;
        ChartCell& cell = chart->CellAt(address);
        // Its shores may be seen and charted from here.
        cell.Visited = true;
        _content.AddVisibleCell(cell, vessel);
    }
}

void ChartCellTracker::EnterCell(ChartCell& cell) {
    const Ref<SceneData> place = cell.Entry ? _regions.GetSceneData(cell.Entry) : nullptr;
    if (cell.Entry) _characters.Current()->CellName = cell.Entry->ItemName;
    if (place) ShowCellMessage(*place);
    Charts().EnterCell(cell);
    PlayCurrentCellTrack();
    _hud.OnCellEntered(cell);
}

void ChartCellTracker::ShowCellMessage(const SceneData& place) {
    if (place.CellMessages.empty() || (_message && _message->IsActiveAndEnabled())) return;
    _message = _messages.Show({_random.PickOne(place.CellMessages)});
    // The popup may show something else by then.
    if (_message) _message->WhenFinished([tracker = Ref(*this)] { tracker->_message = nullptr; });
}

void ChartCellTracker::PlayCurrentCellTrack() {
    const ChartCell& cell = Charts().GetCell();
    const Ref<SceneData> place = cell.Entry ? _regions.GetSceneData(cell.Entry) : nullptr;
    if (place) _sounds.PlayMusicClip(place->MusicTrack, 1);
}

}  // namespace vaylorn
