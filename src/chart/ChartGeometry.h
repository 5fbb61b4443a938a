#pragma once

#include <compare>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/base/Fields.h"
#include "engine/base/Scratch.h"

namespace vaylorn {

class ChartCell;
class RegionData;
struct ChartMarker;

/// A cell of a region's chart: ring 0 is the disc in the middle, sectors count counter-clockwise from
/// straight up.
struct ChartCellAddress : Described {
    FIELDS(Described, Ring, Sector)
    int32_t Ring = 0;
    int32_t Sector = 0;

    ChartCellAddress() = default;
    ChartCellAddress(int32_t ring, int32_t sector) : Ring(ring), Sector(sector) {}
    bool operator==(const ChartCellAddress& other) const {
        return Ring == other.Ring && Sector == other.Sector;
    }
};

struct ChartRing {
    /// The distance of its outer edge from the centre.
    float Radius;
    int32_t SectorCount;
};

/// The four kinds of charts that regions have.
namespace RegionKind {

constexpr int32_t HomeWaters = 0, Slack = 1, Shallows = 2, FarWaters = 3;

}  // namespace RegionKind

/// How the charts of each kind are divided.
class ChartRingTables {
public:
    /// Innermost first; none for another kind.
    static std::span<const ChartRing> GetTable(int32_t kind);
    static float GetRingRadius(int32_t kind, int32_t ring);
    static std::vector<int32_t> GetRingIndices(int32_t kind);
    /// Degrees that a sector of the ring spans.
    static float GetSectorAngle(int32_t kind, int32_t ring);
    /// Whether an offset from the centre lies inside the ring's cell that points straight up, and by how
    /// much.
    static bool IsWellInsideCell(int32_t kind, int32_t ring, float radialMargin, float angleMargin,
                                 Vec2F offset);
    /// For the player: "The Home Waters".
    static std::string_view KindName(int32_t kind);
};

/// Which cells of a region's chart lie where in the world. A place outside the chart counts to its outer
/// ring.
class ChartGeometry {
public:
    static ChartCellAddress GetCellAt(Vec2F position, const RegionData& region);
    static ChartCellAddress GetSectorAt(Vec2F position, const RegionData& region);
    static int32_t GetRingIndexAt(Vec2F position, const RegionData& region);
    /// The cells beside this one and inwards of it; none for the central disc.
    static std::vector<ChartCellAddress> GetNeighbourCells(ChartCellAddress address,
                                                           const RegionData& region);
    /// The cells under eight points around the centre.
    static Scratch<ChartCellAddress> GetCellsAround(Vec2F centre, const RegionData& region, int32_t radius);
    /// Measured from the right, unlike sectors.
    static Vec2F PointAtAngle(Vec2F centre, float angleDegrees, float distance);

    /// The last region that contains the place, else the first one; empty only without regions.
    static Ref<RegionData> FindRegionContaining(Vec2F position, const std::vector<Ref<RegionData>>& regions);
    static bool IsInsideRegion(Vec2F position, const RegionData& region, int32_t margin);
    static Ref<RegionData> NearestRegion(Vec2F position, const std::vector<Ref<RegionData>>& regions);
    /// Where a marker of a cell's scene stands in the world.
    static Vec2F MarkerWorldPosition(const RegionData& region, const ChartCell& cell,
                                     const ChartMarker& marker);
};

}  // namespace vaylorn
