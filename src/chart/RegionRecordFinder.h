#pragma once

#include "chart/IRegionDataLookup.h"
#include "state/IGameState.h"

namespace vaylorn {

/// Answers from the regions of the game's configuration.
class RegionRecordFinder final : public IRegionDataLookup {
public:
    RegionRecordFinder(const IGameConfiguration& configuration, const IGameState& state)
        : _configuration(configuration), _state(state) {}

    const std::vector<Ref<RegionData>>& GetAllRegionData() override;
    Ref<RegionData> GetRegionData(const RegionChart& chart) override;
    Ref<SceneData> GetSceneData(const Shared<ChartEntryInfo>& entry) override;
    std::string GetRegionLabel(const std::string& regionKey) override;
    int32_t GetSizeMeasure(const RegionChart& chart) override { return GetRegionData(chart)->SizeMeasure; }
    int32_t GetSpanA(const RegionChart& chart) override { return GetRegionData(chart)->SpanA(); }
    int32_t GetSpanB(const RegionChart& chart) override { return GetRegionData(chart)->SpanB(); }

    /// The region that has the scene in its centre, else in its first, else in its second ring.
    Ref<RegionData> FindRegionContaining(const std::string& itemKey);
    std::vector<Ref<SceneData>> GetItemsOfCell(const ChartCell& cell);
    std::vector<Ref<SceneData>> GetItemsContaining(const std::string& itemKey);

private:
    const IGameConfiguration& _configuration;
    const IGameState& _state;
};

}  // namespace vaylorn
