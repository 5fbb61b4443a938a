#pragma once

#include "ai/agents/IAgentSpawner.h"
#include "ai/navigation/AiLocationRegistry.h"
#include "chart/ChartDealer.h"
#include "presentation/audio/ISoundCueService.h"
#include "regions/AnimatedBannerView.h"
#include "regions/VideoPanelView.h"
#include "state/IGameState.h"
#include "ui/above/IRegionContentLoader.h"
#include "world/above/IChartDiscoveryService.h"
#include "world/above/IMainUiView.h"

namespace vaylorn {

class RegionSceneManager final : public Tracked, public IChartDiscoveryService {
public:
    RegionSceneManager(IRegionDataLookup& regions, IRegionContentLoader& content, ChartDealer& dealer,
                       IRandomSource& random, ISoundCueService& sounds, AiLocationRegistry& locations,
                       IAgentSpawner& agents, IGameState& state, IMainUiView& mainView)
        : _regions(regions),
          _content(content),
          _dealer(dealer),
          _random(random),
          _sounds(sounds),
          _locations(locations),
          _agents(agents),
          _state(state),
          _mainView(mainView) {}

    Shared<ChartRingData> BuildChartData() override { return _dealer.BuildChartData(); }
    void ReassignUnvisitedCells(RegionChart& chart) override { _dealer.ReassignUnvisitedCells(chart); }
    void AssignEntry(ChartCell& cell) override { _dealer.AssignEntry(cell); }

    void AddVisibleCell(ChartCell& cell, const Ref<Transform>& reference) override;
    void RemoveVisibleCell(ChartCell& cell) override;
    const std::vector<ChartCellAddress>& VisibleCellAddresses() const override { return _activeCells; }
    void RemoveVisibleAddress(ChartCellAddress address) override { std::erase(_activeCells, address); }

    void ChangeRegion(const Shared<RegionChart>& target, std::function<void()> onSwitching,
                      std::function<void()> onClosed, bool includeSecondaryScene) override;
    void Reset() override;
    /// The region goes on without it.
    void UnloadSecondaryScene();

private:
    /// What goes on in a cell: its objects appear, or they go.
    struct CellChange {
        Subscriptions Reveals;
        RoutineHandle Hiding;
    };
    using Requests = std::vector<RegionBoundsRecord>;

    void SwitchRegion();
    void LeaveRegion();
    Requests RequestsFor(const RegionChart& chart);
    void OnLoadProgress(float progress);
    /// `isCovered`: behind a black screen.
    void Close(bool isCovered);
    void ForgetCells();

    float RevealDelay(const GameObject& object, float speed, const Ref<Transform>& reference);
    static Routine HideCell(Ref<RegionSceneManager> manager, Ref<SceneMarker> marker,
                            ChartCellAddress address);

    IRegionDataLookup& _regions;
    IRegionContentLoader& _content;
    ChartDealer& _dealer;
    IRandomSource& _random;
    ISoundCueService& _sounds;
    AiLocationRegistry& _locations;
    IAgentSpawner& _agents;
    IGameState& _state;
    IMainUiView& _mainView;

    /// The region that the world is in.
    Shared<RegionChart> _currentChart;
    /// The one that it goes to while the loading view is open.
    Shared<RegionChart> _targetChart;
    std::function<void()> _onSwitching;
    std::function<void()> _onClosed;
    bool _includesSecondaryScene = false;
    bool _isOpen = false;
    Ref<DualBannerView> _loadingView;
    Ref<VideoPanelView> _progressView;

    /// Cells whose content is there to see.
    std::vector<ChartCellAddress> _activeCells;
    std::unordered_map<Ref<ChartCell>, CellChange> _changes;
};

}  // namespace vaylorn
