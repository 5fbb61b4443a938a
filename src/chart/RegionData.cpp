#include "chart/RegionData.h"

#include "chart/ChartGeometry.h"
#include "engine/assets/AssetReader.h"

namespace vaylorn {

std::vector<ChartMarker> SceneData::NamedMarkers() const {
    std::vector<ChartMarker> named;
    std::copy_if(ChartMarkers.begin(), ChartMarkers.end(), std::back_inserter(named),
                 [](const ChartMarker& marker) { return !marker.Caption.empty(); });
    return named;
}

std::vector<int32_t> SceneData::GetRingIndexOptions() const { return ChartRingTables::GetRingIndices(Kind); }

Scratch<Ref<SceneData>> RegionData::AllItems() const {
    Scratch<Ref<SceneData>> items;
    items.push_back(CentreItem);
    items.insert(items.end(), FirstRingItems.begin(), FirstRingItems.end());
    items.insert(items.end(), SecondRingItems.begin(), SecondRingItems.end());
    return items;
}

void RegionData::Read(AssetReader& reader) {
    Asset::Read(reader);
    CheckRing(1, FirstRingItems);
    CheckRing(2, SecondRingItems);
}

void RegionData::CheckRing(size_t ring, const std::vector<Ref<SceneData>>& places) const {
    const std::span<const ChartRing> rings = ChartRingTables::GetTable(Kind);
    const auto sectors = ring < rings.size() ? static_cast<size_t>(rings[ring].SectorCount) : 0;
    if (places.size() <= sectors) return;
    throw DataError(Path() + ".json: the region " + Key + " has " + std::to_string(places.size()) +
                    " places for the " + std::to_string(sectors) + " sectors of ring " +
                    std::to_string(ring));
}

int32_t RegionData::SpanOf(int32_t divisor) const {
    if (divisor == 0) throw InvalidArgument("the region " + Key + " has a divisor of 0");
    // The division rounds down, also below zero.
    const int64_t half = SizeMeasure / 2;
    const int64_t quotient = half / divisor;
    const bool isRoundedUp = half % divisor != 0 && (half < 0) != (divisor < 0);
    return static_cast<int32_t>(quotient - (isRoundedUp ? 1 : 0));
}

}  // namespace vaylorn
