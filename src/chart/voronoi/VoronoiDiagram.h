#pragma once

#include <span>

#include "chart/voronoi/VoronoiSiteList.h"
#include "engine/base/Random.h"
#include "engine/base/Shared.h"

namespace vaylorn {

struct VoronoiLineSegment {
    Vec2F Start;
    Vec2F End;

    float Length() const { return Distance(Start, End); }
};

/// Divides the plot bounds into regions: each holds what is closer to its site than to any other.
/// Points without a finite place are passed over. Of points at the same place only the last has a region.
/// Main thread only.
class VoronoiDiagram {
public:
    VoronoiDiagram(std::span<const Vec2F> points, const RectF& plotBounds, int relaxations = 0);
    VoronoiDiagram(const VoronoiDiagram&) = delete;
    ~VoronoiDiagram();

    /// Moves every site to the centre of its region, and that several times. Sites without an area get lost.
    void Relax(int passes);
    /// Gives everything back. Questions about sites throw `NullReference` afterwards.
    void Dispose();

    const RectF& PlotBounds() const { return _plotBounds; }
    const std::vector<VoronoiEdge*>& Edges() const { return _edges; }
    /// Null when no site lies at exactly this place.
    Shared<VoronoiSite> SiteByLocation(Vec2F point) const;
    /// Sites come sorted by y, then by x; so do all other lists with an entry for each site.
    std::vector<Vec2F> SiteCoordinates() const;
    std::vector<VoronoiCircle> SiteCircles() const;

    /// Polygons run counter-clockwise. One that reaches two opposite borders is closed the shorter way round.
    std::vector<List<Vec2F>> AllRegions() const;
    List<Vec2F> RegionAt(Vec2F point) const;
    std::vector<Vec2F> AdjacentSiteCoords(Vec2F point) const;

    std::vector<VoronoiLineSegment> AllVisibleSegments() const;
    std::vector<VoronoiLineSegment> BoundarySegmentsAt(Vec2F point) const;
    std::vector<VoronoiEdge*> ConvexHullEdges() const;
    /// The sites on the hull, one after the other.
    std::vector<Vec2F> ConvexHullPoints() const;

private:
    void Build(std::span<const Vec2F> points, const RectF& plotBounds);

    GameRandom _random;
    Shared<VoronoiSiteList> _sites;
    std::vector<VoronoiEdge*> _edges;
    RectF _plotBounds;
};

}  // namespace vaylorn
