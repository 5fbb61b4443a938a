#include "chart/voronoi/VoronoiDiagram.h"

#include "chart/voronoi/VoronoiEdgeReorderer.h"
#include "chart/voronoi/VoronoiPolygon.h"
#include "chart/voronoi/VoronoiSweep.h"

namespace vaylorn {

namespace {

template <class Test>
std::vector<VoronoiLineSegment> VisibleSegments(const std::vector<VoronoiEdge*>& edges, Test test) {
    std::vector<VoronoiLineSegment> segments;
    for (const VoronoiEdge* edge : edges) {
        if (!edge->IsVisible() || !test(*edge)) continue;
        segments.push_back({edge->ClippedEnd(VoronoiSide::Left), edge->ClippedEnd(VoronoiSide::Right)});
    }
    return segments;
}

}  // namespace

VoronoiDiagram::VoronoiDiagram(std::span<const Vec2F> points, const RectF& plotBounds, int relaxations) {
    Build(points, plotBounds);
    Relax(relaxations);
}

VoronoiDiagram::~VoronoiDiagram() {
    if (_sites) Dispose();
}

void VoronoiDiagram::Build(std::span<const Vec2F> points, const RectF& plotBounds) {
    _sites = MakeShared<VoronoiSiteList>(points, _random);
    _plotBounds = plotBounds;
    _edges = RunSweep(*_sites, plotBounds);
}

void VoronoiDiagram::Relax(int passes) {
    for (int pass = 0; pass < passes; ++pass) {
        std::vector<Vec2F> points;
        for (VoronoiSite& site : *_sites) {
            const List<Vec2F> region = site.RegionPolygon(_plotBounds);
            // The centre of a region without an area is no finite place, so `Build` passes over it.
            if (!region.IsEmpty()) points.push_back(VoronoiPolygon{region}.Centroid());
        }
        const RectF plotBounds = _plotBounds;
        Dispose();
        Build(points, plotBounds);
    }
}

void VoronoiDiagram::Dispose() {
    // Somebody may still hold one of the sites.
    for (VoronoiSite& site : *_sites) site.Clear();
    _sites = nullptr;
    for (VoronoiEdge* edge : _edges) edge->Dispose();
    _edges.clear();
    _plotBounds = {};
}

Shared<VoronoiSite> VoronoiDiagram::SiteByLocation(Vec2F point) const {
    VoronoiSite* site = _sites->Find(point);
    if (!site) return nullptr;
    return std::shared_ptr<VoronoiSite>(_sites.Pointer(), site);
}

std::vector<Vec2F> VoronoiDiagram::SiteCoordinates() const {
    std::vector<Vec2F> coordinates;
    for (const VoronoiSite& site : *_sites) coordinates.push_back(site.Coord());
    return coordinates;
}

std::vector<VoronoiCircle> VoronoiDiagram::SiteCircles() const { return _sites->Circles(); }

std::vector<List<Vec2F>> VoronoiDiagram::AllRegions() const {
    std::vector<List<Vec2F>> regions;
    for (VoronoiSite& site : *_sites) regions.push_back(site.RegionPolygon(_plotBounds));
    return regions;
}

List<Vec2F> VoronoiDiagram::RegionAt(Vec2F point) const {
    const auto site = SiteByLocation(point);
    return site ? site->RegionPolygon(_plotBounds) : List<Vec2F>::Empty();
}

std::vector<Vec2F> VoronoiDiagram::AdjacentSiteCoords(Vec2F point) const {
    std::vector<Vec2F> coordinates;
    if (const auto site = SiteByLocation(point)) {
        for (const VoronoiSite* neighbour : site->AdjacentSites()) coordinates.push_back(neighbour->Coord());
    }
    return coordinates;
}

std::vector<VoronoiLineSegment> VoronoiDiagram::AllVisibleSegments() const {
    return VisibleSegments(_edges, [](const VoronoiEdge&) { return true; });
}

std::vector<VoronoiLineSegment> VoronoiDiagram::BoundarySegmentsAt(Vec2F point) const {
    return VisibleSegments(_edges, [&](const VoronoiEdge& edge) {
        return edge.LeftSite()->Coord() == point || edge.RightSite()->Coord() == point;
    });
}

std::vector<VoronoiEdge*> VoronoiDiagram::ConvexHullEdges() const {
    std::vector<VoronoiEdge*> edges;
    std::ranges::copy_if(_edges, std::back_inserter(edges), &VoronoiEdge::IsOnConvexHull);
    return edges;
}

std::vector<Vec2F> VoronoiDiagram::ConvexHullPoints() const {
    const VoronoiEdgeReorderer hull(ConvexHullEdges(), VoronoiChainCriterion::BySites);
    std::vector<Vec2F> points;
    for (size_t i = 0; i < hull.Edges.size(); ++i) {
        points.push_back(hull.Edges[i]->SiteOn(hull.Sides[i])->Coord());
    }
    if (points.empty()) return points;
    // Sites on one line make no ring: the last one ends it.
    const Vec2F last = hull.Edges.back()->SiteOn(Other(hull.Sides.back()))->Coord();
    if (last != points.front()) points.push_back(last);
    return points;
}

}  // namespace vaylorn
