#include "chart/ChartDealer.h"

#include "chart/IRegionDataLookup.h"

namespace vaylorn {

Shared<ChartRingData> ChartDealer::BuildChartData() {
    const std::vector<Ref<RegionData>>& regions = _regions.GetAllRegionData();
    if (regions.empty()) throw DataError("the configuration has no regions");
    const auto data = MakeShared<ChartRingData>();
    for (const Ref<RegionData>& region : regions) data->AddChart(*region, _configuration);
    data->CurrentRegionKey = regions.front()->Key;
    ChartCell& centre = data->GetCell();
    AssignEntry(centre);
    centre.Visited = true;
    return data;
}

void ChartDealer::AssignEntry(ChartCell& cell) {
    if (cell.Visited) return;
    const Ref<RegionData> region = _regions.GetRegionData(*cell.Chart);
    std::vector<Ref<SceneData>> used;
    for (const Shared<ChartCell>& neighbour : cell.Chart->GetRing(static_cast<size_t>(cell.Address.Ring))) {
        if (neighbour->Entry) used.push_back(_regions.GetSceneData(neighbour->Entry));
    }
    Ref<SceneData> item;
    switch (cell.Address.Ring) {
        case 0:
            item = region->CentreItem;
            break;
        case 1:
            item = PickUnusedItem(region->FirstRingItems, used);
            break;
        case 2:
            item = PickUnusedItem(region->SecondRingItems, used);
            break;
    }
    if (item) cell.Entry = MakeShared<ChartEntryInfo>(cell, *item);
}

void ChartDealer::ReplaceEntry(ChartCell& cell) {
    const bool isKept = std::exchange(cell.Visited, false);
    cell.Entry = nullptr;
    AssignEntry(cell);
    cell.Visited = isKept;
}

void ChartDealer::ReassignUnvisitedCells(RegionChart& chart) {
    std::vector<Shared<ChartCell>> cells = chart.GetAllCells();
    std::erase_if(cells, [](const Shared<ChartCell>& cell) { return cell->Visited; });
    for (const Shared<ChartCell>& cell : cells) cell->Entry = nullptr;
    for (const Shared<ChartCell>& cell : cells) AssignEntry(*cell);
}

Ref<SceneData> ChartDealer::PickUnusedItem(const std::vector<Ref<SceneData>>& items,
                                           const std::vector<Ref<SceneData>>& used) {
    std::vector<Ref<SceneData>> unused;
    std::copy_if(items.begin(), items.end(), std::back_inserter(unused), [&](const Ref<SceneData>& item) {
        return std::find(used.begin(), used.end(), item) == used.end();
    });
    return unused.empty() || items.size() == used.size() ? nullptr : _random.PickOne(unused);
}

}  // namespace vaylorn
