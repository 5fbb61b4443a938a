#pragma once

#include "chart/RegionChart.h"

namespace vaylorn {

/// A scene to load for a region, and where to put it.
struct RegionBoundsRecord {
    /// The cell content that the scene is; empty for the scenes of the region itself.
    Ref<ChartEntryInfo> Owner;
    std::string SceneName;
    Vec2F Position;
    float Rotation = 0;
};

}  // namespace vaylorn
