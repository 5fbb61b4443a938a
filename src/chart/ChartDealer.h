#pragma once

#include "chart/RegionChart.h"
#include "engine/base/Random.h"

namespace vaylorn {

class IRegionDataLookup;

/// Deals scenes to the cells of charts. A cell that was visited keeps what it has.
class ChartDealer {
public:
    ChartDealer(IRegionDataLookup& regions, const IGameConfiguration& configuration, IRandomSource& random)
        : _regions(regions), _configuration(configuration), _random(random) {}

    /// The charts of a new character, which stands in the middle of the first region.
    Shared<ChartRingData> BuildChartData();
    void AssignEntry(ChartCell& cell);
    /// Deals anew to a cell whose scene is gone from the region, also to one that was visited.
    void ReplaceEntry(ChartCell& cell);
    /// Deals anew to all cells that were not visited; within a ring no scene comes twice.
    void ReassignUnvisitedCells(RegionChart& chart);
    /// Empty when all items are used.
    Ref<SceneData> PickUnusedItem(const std::vector<Ref<SceneData>>& items,
                                  const std::vector<Ref<SceneData>>& used);

private:
    IRegionDataLookup& _regions;
    const IGameConfiguration& _configuration;
    IRandomSource& _random;
};

}  // namespace vaylorn
