#include "regions/RenamedPlaces.h"

namespace vaylorn {

void RenamedPlaces::Repair(ChartRingData& charts) const {
    for (const RenamedPlace& place : Places) {
        if (place.Region != charts.CurrentRegionKey || place.OldName != charts.CurrentSceneName) continue;
        charts.CurrentSceneName = place.NewName;
        return;
    }
}

}  // namespace vaylorn
