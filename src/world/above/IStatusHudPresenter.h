#pragma once

#include "chart/RegionChart.h"
#include "world/vessel/IVesselCueSink.h"

namespace vaylorn {

/// The instruments: gauges, date and place.
class IStatusHudPresenter : public IVesselCueSink {
public:
    virtual void Show() = 0;
    virtual void Hide() = 0;
    /// The vessel is in another cell.
    virtual void OnCellEntered(const ChartCell& cell) = 0;
};

}  // namespace vaylorn
