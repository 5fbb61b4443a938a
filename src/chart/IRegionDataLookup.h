#pragma once

#include "chart/RegionChart.h"

namespace vaylorn {

/// Finds the records of regions and scenes behind a character's charts.
class IRegionDataLookup {
public:
    virtual ~IRegionDataLookup() = default;

    virtual const std::vector<Ref<RegionData>>& GetAllRegionData() = 0;
    /// Empty, with an error in the log, for a chart whose region is gone.
    virtual Ref<RegionData> GetRegionData(const RegionChart& chart) = 0;
    virtual Ref<SceneData> GetSceneData(const Shared<ChartEntryInfo>& entry) = 0;
    /// The region's title.
    virtual std::string GetRegionLabel(const std::string& regionKey) = 0;
    virtual int32_t GetSizeMeasure(const RegionChart& chart) = 0;
    virtual int32_t GetSpanA(const RegionChart& chart) = 0;
    virtual int32_t GetSpanB(const RegionChart& chart) = 0;
};

}  // namespace vaylorn
