#pragma once

#include "chart/ChartGeometry.h"
#include "chart/RegionData.h"

namespace vaylorn {

class IGameConfiguration;
class RegionChart;
class SceneMarker;

/// An object on the chart, and whether the player has found it.
struct ChartCellRef : Described {
    FIELDS(Described, Target, Flag, IsReported, IsEmptied)
    /// The key of the place that it stands for.
    std::string Target;
    bool Flag = false;
    /// A scout or a text has told of it.
    bool IsReported = false;
    /// And the player hasn't looked at the chart since. Not stored.
    bool IsNews = false;
    /// It could be used once, and was.
    bool IsEmptied = false;

    ChartCellRef() = default;
    explicit ChartCellRef(const ChartMarker& marker) : Target(marker.Target) {}
};

/// The scene that was dealt to a cell.
class ChartEntryInfo : public Described, public Tracked {
public:
    FIELDS(Described, IsFixed, ItemKey, ItemName, LocalPosition, CellRefs, HasAmbientColor, AmbientColor,
           HasAmbientHdrColor, AmbientHdrColor)

    ChartEntryInfo() = default;
    ChartEntryInfo(ChartCell& cell, const SceneData& item, Vec2F localPosition = {}, bool isFixed = false);

    /// Not stored: whoever loads a chart links its cells again.
    Ref<ChartCell> Cell;
    /// The root of the scene while that is loaded.
    Ref<SceneMarker> SpawnedContent;
    bool IsFixed = false;
    std::string ItemKey;
    std::string ItemName;
    /// From the centre of the region.
    Vec2F LocalPosition;
    List<Shared<ChartCellRef>> CellRefs = List<Shared<ChartCellRef>>::Empty();
    bool HasAmbientColor = false;
    Colour AmbientColor;
    bool HasAmbientHdrColor = false;
    Colour AmbientHdrColor;

    /// What is known of the object that stands for that place; empty for nothing.
    Shared<ChartCellRef> FindRef(const std::string& target) const;
    /// The same; one that is new has not been found yet.
    Shared<ChartCellRef> FindOrAddRef(const std::string& target);
};

class ChartCell : public Described, public Tracked {
public:
    FIELDS(Described, Address, Entry, Visited)

    ChartCell() = default;
    ChartCell(RegionChart& chart, ChartCellAddress address);

    /// Not stored either.
    Ref<RegionChart> Chart;
    ChartCellAddress Address;
    Shared<ChartEntryInfo> Entry;
    /// The character has been here or near, or knows the way: from now on the cell keeps its scene.
    bool Visited = false;

    /// The direction of the cell from the region's centre, counter-clockwise from straight up.
    float GetCentreAngle() const;
    /// Puts a place of its scene on the chart before it is found, for the rest of the voyage.
    void Report(const std::string& target);
};

/// What a character knows of one region.
class RegionChart : public Described, public Tracked {
public:
    FIELDS(Described, Key, Cells, FogCells, GridSize, Kind, ChartBlock, SizeMeasure, SpanB, SpanA)

    RegionChart() = default;
    RegionChart(const RegionData& record, const IGameConfiguration& configuration);

    std::string Key;
    /// By ring and sector.
    List<List<Shared<ChartCell>>> Cells = List<List<Shared<ChartCell>>>::Empty();
    /// True where nothing has been seen yet.
    List<int32_t> FogCells = List<int32_t>::Empty();
    int32_t GridSize = 0;
    int32_t Kind = 0;
    std::array<int32_t, 4> ChartBlock{};
    int32_t SizeMeasure = 0;
    int32_t SpanB = 0;
    int32_t SpanA = 0;

    const List<Shared<ChartCell>>& GetRing(size_t index) const { return Cells[index]; }
    const List<Shared<ChartCell>>& GetOuterRing() const { return Cells[Cells.Count() - 1]; }
    /// Ring after ring, each in the order of its sectors.
    std::vector<Shared<ChartCell>> GetAllCells() const;
    ChartCell& CellAt(ChartCellAddress address) const;
    /// Empty for an address that the chart doesn't have.
    Shared<ChartCell> FindCell(ChartCellAddress address) const;
    /// Points the cells at their chart and their entries at their cells, after loading.
    void Relink();
};

/// The charts of a character, where it is, and a second place to return to.
class ChartRingData : public Described, public Tracked {
public:
    FIELDS(Described, Charts, CurrentRegionKey, CurrentSceneName, CurrentPlaceName, CurrentCell,
           SecondRegionKey, SecondSceneName, SecondPlaceName, SecondCell)

    static const std::string DefaultRegionKey;
    /// Empty: a character without a stored scene is at sea.
    static const std::string DefaultSceneName;
    static const std::string DefaultPlaceName;

    List<Shared<RegionChart>> Charts = List<Shared<RegionChart>>::Empty();
    std::string CurrentRegionKey;
    std::string CurrentSceneName;
    std::string CurrentPlaceName;
    ChartCellAddress CurrentCell;
    std::string SecondRegionKey;
    std::string SecondSceneName;
    std::string SecondPlaceName;
    ChartCellAddress SecondCell;

    RegionChart& AddChart(const RegionData& record, const IGameConfiguration& configuration);
    void ReplaceChart(const RegionData& record, const IGameConfiguration& configuration, size_t index);
    /// The chart of the current region; empty when there is none.
    Shared<RegionChart> FindChart() const { return FindChartByKey(CurrentRegionKey); }
    /// Makes the region the current one, and gives its chart.
    Shared<RegionChart> EnterRegion(const std::string& regionKey);
    Shared<RegionChart> FindChartByKey(const std::string& regionKey) const;
    ChartCell& GetCell() const { return FindChart()->CellAt(CurrentCell); }
    /// Makes the region the current one, and gives a cell of it.
    ChartCell& EnterRegionAt(const std::string& regionKey, ChartCellAddress address);
    void EnterCell(ChartCell& cell);
    void ResetCurrentPlace();
    /// Both places.
    void ResetPlaces();

    static bool AreClockwise(Vec2F a, Vec2F b) { return -a.X * b.Y + a.Y * b.X > 0; }
    static bool IsWithinRadius(Vec2F v, int32_t radius);
    static bool IsInsideSector(Vec2F point, Vec2F centre, Vec2F sectorStart, Vec2F sectorEnd, int32_t radius);
};

}  // namespace vaylorn
