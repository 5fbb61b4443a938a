#include "chart/RegionRecordFinder.h"

#include "chart/IGameConfiguration.h"
#include "content/text/RuleTexts.h"
#include "engine/base/Log.h"

namespace vaylorn {

namespace {

bool HasItem(const std::vector<Ref<SceneData>>& items, const std::string& key) {
    return std::any_of(items.begin(), items.end(),
                       [&](const auto& item) { return item && item->Key == key; });
}

}  // namespace

const std::vector<Ref<RegionData>>& RegionRecordFinder::GetAllRegionData() { return _configuration.Regions; }

Ref<RegionData> RegionRecordFinder::GetRegionData(const RegionChart& chart) {
    for (const Ref<RegionData>& region : GetAllRegionData()) {
        if (region->Key == chart.Key) return region;
    }
    Log::Error("there is no region \"" + chart.Key + "\"");
    return nullptr;
}

std::string RegionRecordFinder::GetRegionLabel(const std::string& regionKey) {
    for (const Ref<RegionData>& region : GetAllRegionData()) {
        if (region->Key == regionKey) return region->Title;
    }
    return RuleTexts::Get().UnknownRegion;
}

Ref<RegionData> RegionRecordFinder::FindRegionContaining(const std::string& itemKey) {
    const auto find = [&](auto itemsOf) -> Ref<RegionData> {
        for (const Ref<RegionData>& region : GetAllRegionData()) {
            if (HasItem(itemsOf(*region), itemKey)) return region;
        }
        return nullptr;
    };
    if (const auto region = find([](const RegionData& r) { return std::vector{r.CentreItem}; }))
        return region;
    if (const auto region = find([](const RegionData& r) { return r.FirstRingItems; })) return region;
    return find([](const RegionData& r) { return r.SecondRingItems; });
}

std::vector<Ref<SceneData>> RegionRecordFinder::GetItemsOfCell(const ChartCell& cell) {
    return GetRegionData(*cell.Chart)->AllItems();
}

std::vector<Ref<SceneData>> RegionRecordFinder::GetItemsContaining(const std::string& itemKey) {
    if (const Ref<RegionData> region = FindRegionContaining(itemKey)) return region->AllItems();
    Log::Info("no region has a scene \"" + itemKey + "\"");
    return {};
}

Ref<SceneData> RegionRecordFinder::GetSceneData(const Shared<ChartEntryInfo>& entry) {
    if (!entry || !entry->Cell) {
        Log::Info(entry ? "the scene \"" + entry->ItemName + "\" belongs to no cell" : "a cell has no scene");
        return nullptr;
    }
    const Ref<RegionData> region =
        _state.IsStandaloneScene ? FindRegionContaining(entry->ItemKey) : GetRegionData(*entry->Cell->Chart);
    if (region) {
        for (const Ref<SceneData>& item : region->AllItems()) {
            if (item && item->Key == entry->ItemKey) return item;
        }
    }
    Log::Info("no record for the scene \"" + entry->ItemName + "\"");
    return nullptr;
}

}  // namespace vaylorn
