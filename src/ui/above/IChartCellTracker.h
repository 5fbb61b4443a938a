#pragma once

#include "chart/RegionChart.h"

namespace vaylorn {

/// Follows the vessel from cell to cell: their scenes, names, messages and music.
class IChartCellTracker {
public:
    virtual ~IChartCellTracker() = default;
    /// At each start of the world. `skip`: `Activate` comes later.
    virtual void Initialize(bool skip) = 0;
    virtual void Activate() = 0;
    virtual void Dispose() = 0;
    virtual void EnterCell(ChartCell& cell) = 0;
};

}  // namespace vaylorn
