#include "chart/RegionChart.h"

#include "chart/IGameConfiguration.h"

namespace vaylorn {

const std::string ChartRingData::DefaultRegionKey = "R0";
const std::string ChartRingData::DefaultSceneName;
const std::string ChartRingData::DefaultPlaceName = "Tern Landing";

ChartEntryInfo::ChartEntryInfo(ChartCell& cell, const SceneData& item, Vec2F localPosition, bool isFixed)
    : Cell(cell),
      IsFixed(isFixed),
      ItemKey(item.Key),
      ItemName(item.Path().substr(item.Path().rfind('/') + 1)),
      LocalPosition(localPosition),
      HasAmbientColor(item.HasAmbientColor),
      AmbientColor(item.AmbientColor),
      HasAmbientHdrColor(item.HasAmbientHdrColor),
      AmbientHdrColor(item.AmbientHdrColor) {
    for (const ChartMarker& marker : item.ChartMarkers) CellRefs.Add(MakeShared<ChartCellRef>(marker));
}

Shared<ChartCellRef> ChartEntryInfo::FindRef(const std::string& target) const {
    const auto found = std::ranges::find(CellRefs, target, [](const auto& known) { return known->Target; });
    return found == CellRefs.end() ? nullptr : *found;
}

Shared<ChartCellRef> ChartEntryInfo::FindOrAddRef(const std::string& target) {
    if (const Shared<ChartCellRef> known = FindRef(target)) return known;
    const auto added = MakeShared<ChartCellRef>();
    added->Target = target;
    CellRefs.Add(added);
    return added;
}

ChartCell::ChartCell(RegionChart& chart, ChartCellAddress address) : Chart(chart), Address(address) {}

float ChartCell::GetCentreAngle() const {
    return ChartRingTables::GetSectorAngle(Chart->Kind, Address.Ring) * static_cast<float>(Address.Sector);
}

void ChartCell::Report(const std::string& target) {
    ChartCellRef& place = *Entry->FindOrAddRef(target);
    place.IsReported = place.IsNews = true;
    // It is never dealt anew.
    Visited = true;
}

RegionChart::RegionChart(const RegionData& record, const IGameConfiguration& configuration)
    : Key(record.Key),
      Kind(record.Kind),
      ChartBlock(record.ChartBlock),
      SizeMeasure(record.SizeMeasure),
      SpanB(record.SpanB()),
      SpanA(record.SpanA()) {
    int32_t ringIndex = 0;
    for (const ChartRing& ring : ChartRingTables::GetTable(Kind)) {
        const List<Shared<ChartCell>> cells = List<Shared<ChartCell>>::Empty();
        for (int32_t sector = 0; sector < ring.SectorCount; ++sector) {
            cells.Add(MakeShared<ChartCell>(*this, ChartCellAddress(ringIndex, sector)));
        }
        Cells.Add(cells);
        ++ringIndex;
    }
    if (configuration.ChartFogCellSize <= 0) {
        throw InvalidArgument("the configuration's ChartFogCellSize must be above 0");
    }
    GridSize = TruncateToInt(2.0f * static_cast<float>(record.Radius) /
                             static_cast<float>(configuration.ChartFogCellSize));
    FogCells.Items().assign(static_cast<size_t>(GridSize) * static_cast<size_t>(GridSize), 1);
}

std::vector<Shared<ChartCell>> RegionChart::GetAllCells() const {
    std::vector<Shared<ChartCell>> all;
    for (const List<Shared<ChartCell>>& ring : Cells) all.insert(all.end(), ring.begin(), ring.end());
    return all;
}

ChartCell& RegionChart::CellAt(ChartCellAddress address) const {
    return *Cells[static_cast<size_t>(address.Ring)][static_cast<size_t>(address.Sector)];
}

Shared<ChartCell> RegionChart::FindCell(ChartCellAddress address) const {
    for (const Shared<ChartCell>& cell : GetAllCells()) {
        if (cell->Address == address) return cell;
    }
    return nullptr;
}

void RegionChart::Relink() {
    for (const Shared<ChartCell>& cell : GetAllCells()) {
        cell->Chart = *this;
        if (cell->Entry) cell->Entry->Cell = *cell;
    }
}

RegionChart& ChartRingData::AddChart(const RegionData& record, const IGameConfiguration& configuration) {
    Charts.Add(MakeShared<RegionChart>(record, configuration));
    return *Charts[Charts.Count() - 1];
}

void ChartRingData::ReplaceChart(const RegionData& record, const IGameConfiguration& configuration,
                                 size_t index) {
    Charts[index] = MakeShared<RegionChart>(record, configuration);
}

Shared<RegionChart> ChartRingData::EnterRegion(const std::string& regionKey) {
    CurrentRegionKey = regionKey;
    return FindChart();
}

Shared<RegionChart> ChartRingData::FindChartByKey(const std::string& regionKey) const {
    for (const Shared<RegionChart>& chart : Charts) {
        if (chart->Key == regionKey) return chart;
    }
    return nullptr;
}

ChartCell& ChartRingData::EnterRegionAt(const std::string& regionKey, ChartCellAddress address) {
    return EnterRegion(regionKey)->CellAt(address);
}

void ChartRingData::EnterCell(ChartCell& cell) {
    CurrentRegionKey = cell.Chart->Key;
    CurrentCell = cell.Address;
    cell.Visited = true;
}

void ChartRingData::ResetCurrentPlace() {
    CurrentRegionKey = DefaultRegionKey;
    CurrentSceneName = DefaultSceneName;
    CurrentPlaceName = DefaultPlaceName;
    CurrentCell = {};
}

void ChartRingData::ResetPlaces() {
    ResetCurrentPlace();
    SecondRegionKey = DefaultRegionKey;
    SecondSceneName = DefaultSceneName;
    SecondPlaceName = DefaultPlaceName;
    SecondCell = {};
}

bool ChartRingData::IsWithinRadius(Vec2F v, int32_t radius) {
    return double{1} * radius * radius >= double{v.X * v.X + v.Y * v.Y};
}

bool ChartRingData::IsInsideSector(Vec2F point, Vec2F centre, Vec2F sectorStart, Vec2F sectorEnd,
                                   int32_t radius) {
    const Vec2F offset = point - centre;
    return !AreClockwise(sectorStart, offset) && AreClockwise(sectorEnd, offset) &&
           IsWithinRadius(offset, radius);
}

}  // namespace vaylorn
