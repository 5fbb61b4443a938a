#pragma once

#include <memory_resource>
#include <span>
#include <vector>

#include "chart/voronoi/VoronoiEdge.h"
#include "engine/base/List.h"

namespace vaylorn {

/// One of the points that a diagram is made from, with its region. It outlives its diagram only as a point.
class VoronoiSite {
public:
    /// Few regions have more.
    static constexpr size_t UsualEdgeCount = 8;

    /// The list of its edges lies in `memory`.
    VoronoiSite(Vec2F coord, int32_t index, float weight, std::pmr::memory_resource& memory)
        : _coord(coord), _index(index), _weight(weight), _edges(&memory) {}

    Vec2F Coord() const { return _coord; }
    int32_t Index() const { return _index; }
    /// A random number from 0 to 100.
    float Weight() const { return _weight; }

    /// The edges of its region, first as they were made. Questions about it put them in another order.
    std::span<VoronoiEdge* const> Edges() const { return _edges; }
    void AddEdge(VoronoiEdge& edge);
    /// Forgets edges and region.
    void Clear();

    /// The region inside the bounds, counter-clockwise. It is made once: other bounds later change nothing.
    List<Vec2F> RegionPolygon(const RectF& bounds);
    /// The sites of the neighbouring regions.
    std::vector<VoronoiSite*> AdjacentSites();
    /// Sorts the edges, the one to the nearest site first. Throws `IndexOutOfRange` when there are none.
    VoronoiEdge& FirstEdgeBySiteDistance();

    std::string ToText() const;

private:
    void ChainEdges();
    std::vector<Vec2F> BuildClippedRing(const RectF& bounds) const;
    VoronoiSite* SiteAcross(const VoronoiEdge& edge) const;

    Vec2F _coord;
    int32_t _index;
    float _weight;
    std::pmr::vector<VoronoiEdge*> _edges;
    /// Where the chain of edges enters each of them; empty until they are chained.
    std::vector<VoronoiSide> _sides;
    List<Vec2F> _region;
};

/// A circle around a site that reaches halfway to the nearest other site.
struct VoronoiCircle {
    Vec2F Center;
    float Radius = 0;

    std::string ToText() const;
};

}  // namespace vaylorn
