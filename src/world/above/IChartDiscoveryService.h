#pragma once

#include <functional>

#include "chart/RegionChart.h"
#include "engine/objects/Transform.h"

namespace vaylorn {

/// Brings the regions and the scenes in their cells, and takes them away.
class IChartDiscoveryService {
public:
    virtual ~IChartDiscoveryService() = default;

    /// A new character's charts of all regions.
    virtual Shared<ChartRingData> BuildChartData() = 0;
    /// Deals every cell that nobody has visited another scene.
    virtual void ReassignUnvisitedCells(RegionChart& chart) = 0;
    virtual void AssignEntry(ChartCell& cell) = 0;

    /// Reveals what is in the cell, outwards from the reference.
    virtual void AddVisibleCell(ChartCell& cell, const Ref<Transform>& reference) = 0;
    /// Hides it over several frames.
    virtual void RemoveVisibleCell(ChartCell& cell) = 0;
    virtual const std::vector<ChartCellAddress>& VisibleCellAddresses() const = 0;
    virtual void RemoveVisibleAddress(ChartCellAddress address) = 0;

    /// Behind the loading view: `onSwitching` before the old one goes, and not when it is the same one;
    /// `onClosed` when the new one is there, and the view begins to leave. Nothing while the view is open.
    virtual void ChangeRegion(const Shared<RegionChart>& target, std::function<void()> onSwitching,
                              std::function<void()> onClosed, bool includeSecondaryScene) = 0;

    /// At the start and the end of a world: no region is there, and none comes any more.
    virtual void Reset() = 0;
};

}  // namespace vaylorn
