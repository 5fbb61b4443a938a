#pragma once

#include "chart/voronoi/VoronoiSite.h"

namespace vaylorn {

/// The moving end of an edge that still grows: where the arcs of two sites meet on the front.
struct VoronoiHalfEdge {
    VoronoiEdge* Edge = nullptr;  ///< null for the two ends of the front
    VoronoiSide Side = VoronoiSide::Left;
    VoronoiHalfEdge* Left = nullptr;
    VoronoiHalfEdge* Right = nullptr;
    /// Number of its event in the queue; 0 for none.
    uint32_t PendingEvent = 0;

    /// The sites whose arcs lie left and right of it.
    VoronoiSite& LeftSite() const { return *Edge->SiteOn(Side); }
    VoronoiSite& RightSite() const { return *Edge->SiteOn(Other(Side)); }
    /// Whether it lies left of the point when the sweep line has reached the point.
    bool LiesLeftOf(Vec2F point) const;

private:
    friend class VoronoiEdgeList;

    // The front is a tree as well. Every node has a higher priority than those below it.
    VoronoiHalfEdge* _parent = nullptr;
    VoronoiHalfEdge* _lower = nullptr;
    VoronoiHalfEdge* _upper = nullptr;
    uint32_t _priority = 0;
};

/// The front of the sweep: the half-edges between the arcs closest to the sweep line, from left to right.
class VoronoiEdgeList {
public:
    VoronoiEdgeList();
    ~VoronoiEdgeList();
    VoronoiEdgeList(const VoronoiEdgeList&) = delete;

    /// Adds a half-edge right of another one.
    VoronoiHalfEdge& Insert(VoronoiHalfEdge& left, VoronoiEdge& edge, VoronoiSide side);
    void Remove(VoronoiHalfEdge& halfEdge);
    /// The last half-edge that lies left of the point, or the left end.
    VoronoiHalfEdge& LeftNeighbourOf(Vec2F point);

private:
    static void RotateUp(VoronoiHalfEdge& node);

    VoronoiHalfEdge _leftEnd;
    VoronoiHalfEdge _rightEnd;
    uint32_t _dice = 1;
};

}  // namespace vaylorn
