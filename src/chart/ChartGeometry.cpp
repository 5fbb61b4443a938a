#include "chart/ChartGeometry.h"

#include "chart/RegionChart.h"
#include "chart/RegionData.h"

namespace vaylorn {

namespace {

constexpr ChartRing fiveSectors[] = {{6400, 1}, {25600, 5}};
constexpr ChartRing fourSectors[] = {{6400, 1}, {25600, 4}};
constexpr ChartRing discOnly[] = {{12000, 1}};

int32_t SectorWidth(const ChartRing& ring) { return 360 / ring.SectorCount; }

const ChartRing& RingOf(int32_t kind, int32_t ring) {
    const std::span<const ChartRing> table = ChartRingTables::GetTable(kind);
    if (ring < 0 || static_cast<size_t>(ring) >= table.size()) {
        throw IndexOutOfRange("a chart of kind " + std::to_string(kind) + " has no ring " +
                              std::to_string(ring));
    }
    return table[static_cast<size_t>(ring)];
}

void AddOnce(std::vector<ChartCellAddress>& cells, ChartCellAddress address) {
    if (std::find(cells.begin(), cells.end(), address) == cells.end()) cells.push_back(address);
}

}  // namespace

std::span<const ChartRing> ChartRingTables::GetTable(int32_t kind) {
    switch (kind) {
        case 0:
            return fiveSectors;
        case 1:
        case 2:
            return fourSectors;
        case 3:
            return discOnly;
        default:
            return {};
    }
}

float ChartRingTables::GetRingRadius(int32_t kind, int32_t ring) { return RingOf(kind, ring).Radius; }

std::vector<int32_t> ChartRingTables::GetRingIndices(int32_t kind) {
    std::vector<int32_t> indices(GetTable(kind).size());
    std::iota(indices.begin(), indices.end(), 0);
    return indices;
}

float ChartRingTables::GetSectorAngle(int32_t kind, int32_t ring) {
    return 360.0f / static_cast<float>(RingOf(kind, ring).SectorCount);
}

bool ChartRingTables::IsWellInsideCell(int32_t kind, int32_t ring, float radialMargin, float angleMargin,
                                       Vec2F offset) {
    const float distance = offset.Length();
    if (distance > GetRingRadius(kind, ring) - radialMargin) return false;
    if (ring == 0) return true;
    if (GetRingRadius(kind, ring - 1) + radialMargin > distance) return false;
    return AngleBetween(Vec2F::Up, offset) <= GetSectorAngle(kind, ring) * 0.5f - angleMargin;
}

std::string_view ChartRingTables::KindName(int32_t kind) {
    constexpr std::string_view names[] = {"The Home Waters", "The Slack", "The Shallows", "The Far Waters"};
    return kind >= 0 && kind < 4 ? names[kind] : std::string_view();
}

int32_t ChartGeometry::GetRingIndexAt(Vec2F position, const RegionData& region) {
    const float distance = Distance(position, region.Centre);
    const std::span<const ChartRing> rings = ChartRingTables::GetTable(region.Kind);
    auto ring = static_cast<int32_t>(rings.size()) - 1;
    while (ring > 0 && rings[static_cast<size_t>(ring - 1)].Radius > distance) --ring;
    return ring;
}

ChartCellAddress ChartGeometry::GetCellAt(Vec2F position, const RegionData& region) {
    return GetRingIndexAt(position, region) == 0 ? ChartCellAddress() : GetSectorAt(position, region);
}

ChartCellAddress ChartGeometry::GetSectorAt(Vec2F position, const RegionData& region) {
    const int32_t index = GetRingIndexAt(position, region);
    const ChartRing& ring = RingOf(region.Kind, index);
    const int32_t width = SectorWidth(ring);
    float angle = (position - region.Centre).Angle();
    if (angle < 0) angle += 360;
    // From the edge of the sector that points straight up; on an edge the next sector begins.
    angle -= static_cast<float>(90 + width / 2);
    if (angle < 0) angle += 360;
    const int32_t sector = static_cast<int32_t>(angle / static_cast<float>(width)) + 1;
    return {index, sector < ring.SectorCount ? sector : 0};
}

std::vector<ChartCellAddress> ChartGeometry::GetNeighbourCells(ChartCellAddress address,
                                                               const RegionData& region) {
    std::vector<ChartCellAddress> cells;
    if (address.Ring == 0) return cells;
    const ChartRing& ring = RingOf(region.Kind, address.Ring);
    const int32_t width = SectorWidth(ring);
    const float inner = ChartRingTables::GetRingRadius(region.Kind, address.Ring - 1);
    const float thickness = ring.Radius - inner;
    const float middle = thickness * 0.5f + inner;
    const int32_t angle = address.Sector * width;
    const std::pair<int32_t, float> samples[] = {{angle + width, middle},
                                                 {angle - width, middle},
                                                 {angle + width / 2, middle - thickness},
                                                 {angle - width / 2, middle - thickness}};
    for (const auto& [turn, distance] : samples) {
        const Vec2F point = region.Centre + Vec2F{0, distance}.Rotated(static_cast<float>(turn));
        AddOnce(cells, GetCellAt(point, region));
    }
    return cells;
}

Scratch<ChartCellAddress> ChartGeometry::GetCellsAround(Vec2F centre, const RegionData& region,
                                                        int32_t radius) {
    Scratch<ChartCellAddress> cells;
    for (int32_t angle = 0; angle < 360; angle += 45) {
        const Vec2F point = PointAtAngle(centre, static_cast<float>(angle), static_cast<float>(radius));
        AddOnce(cells, GetCellAt(point, region));
    }
    return cells;
}

Vec2F ChartGeometry::PointAtAngle(Vec2F centre, float angleDegrees, float distance) {
    return centre + Vec2F::FromAngle(angleDegrees, distance);
}

Ref<RegionData> ChartGeometry::FindRegionContaining(Vec2F position,
                                                    const std::vector<Ref<RegionData>>& regions) {
    Ref<RegionData> found = regions.empty() ? nullptr : regions.front();
    for (const Ref<RegionData>& region : regions) {
        if (Distance(position, region->Centre) < static_cast<float>(region->Radius)) found = region;
    }
    return found;
}

bool ChartGeometry::IsInsideRegion(Vec2F position, const RegionData& region, int32_t margin) {
    return static_cast<float>(region.Radius) > Distance(position, region.Centre) + static_cast<float>(margin);
}

Ref<RegionData> ChartGeometry::NearestRegion(Vec2F position, const std::vector<Ref<RegionData>>& regions) {
    const auto nearest = std::min_element(regions.begin(), regions.end(), [&](const auto& a, const auto& b) {
        return Distance(position, a->Centre) < Distance(position, b->Centre);
    });
    return nearest == regions.end() ? nullptr : *nearest;
}

Vec2F ChartGeometry::MarkerWorldPosition(const RegionData& region, const ChartCell& cell,
                                         const ChartMarker& marker) {
    return region.Centre + cell.Entry->LocalPosition + marker.Position.Rotated(cell.GetCentreAngle());
}

}  // namespace vaylorn
