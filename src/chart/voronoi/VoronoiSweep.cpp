#include "chart/voronoi/VoronoiSweep.h"

#include <optional>
#include <queue>

#include "chart/voronoi/VoronoiEdgeList.h"
#include "chart/voronoi/VoronoiPool.h"

namespace vaylorn {

namespace {

/// An arc shrinks to nothing, and the half-edges on both sides of it meet in a vertex.
struct CircleEvent {
    double EventY = 0;  ///< where the sweep line is then
    double X = 0;
    double Y = 0;
    uint32_t Number = 0;
    VoronoiHalfEdge* HalfEdge = nullptr;  ///< the left one

    bool IsPending() const { return HalfEdge->PendingEvent == Number; }
    bool ComesAfter(const CircleEvent& other) const {
        if (EventY != other.EventY) return EventY > other.EventY;
        if (X != other.X) return X > other.X;
        return Number < other.Number;
    }
};

/// The circle events to come, the lowest first. Those that were called off stay in until they are the lowest.
class EventQueue {
public:
    void Insert(VoronoiHalfEdge& halfEdge, CircleEvent event) {
        event.Number = ++_lastNumber;
        event.HalfEdge = &halfEdge;
        halfEdge.PendingEvent = event.Number;
        _events.push(event);
    }
    /// Null when there is none.
    const CircleEvent* Min() {
        while (!_events.empty() && !_events.top().IsPending()) _events.pop();
        return _events.empty() ? nullptr : &_events.top();
    }

private:
    struct Later {
        bool operator()(const CircleEvent& a, const CircleEvent& b) const { return a.ComesAfter(b); }
    };
    std::priority_queue<CircleEvent, std::vector<CircleEvent>, Later> _events;
    uint32_t _lastNumber = 0;
};

/// Where two neighbouring half-edges will meet; nothing when they don't.
std::optional<CircleEvent> IntersectBisectors(const VoronoiHalfEdge& left, const VoronoiHalfEdge& right) {
    if (!left.Edge || !right.Edge) return std::nullopt;
    const Vec2F origin = left.RightSite().Coord();
    const double ax = double{left.LeftSite().Coord().X} - origin.X;
    const double ay = double{left.LeftSite().Coord().Y} - origin.Y;
    const double bx = double{right.RightSite().Coord().X} - origin.X;
    const double by = double{right.RightSite().Coord().Y} - origin.Y;
    // The arc between them shrinks only where the three sites turn left.
    const double turn = 2 * (bx * ay - by * ax);
    if (!(turn > 0)) return std::nullopt;

    const double a = ax * ax + ay * ay;
    const double b = bx * bx + by * by;
    const double x = (b * ay - a * by) / turn;
    const double y = (a * bx - b * ax) / turn;
    const double radius = std::sqrt(x * x + y * y);
    // Nearly level sites lie on top of a huge circle: there the plain sum would lose all digits.
    const double top = y < 0 ? x * x / (radius - y) : y + radius;
    if (!std::isfinite(top)) return std::nullopt;
    return CircleEvent{origin.Y + top, origin.X + x, origin.Y + y};
}

class Sweep {
public:
    explicit Sweep(VoronoiSiteList& sites) : _sites(sites) {
        // There are never more.
        Edges.reserve(3 * sites.Count());
        Vertices.reserve(2 * sites.Count());
    }

    void Run() {
        _bottomSite = _sites.Next();
        VoronoiSite* site = _sites.Next();
        for (;;) {
            const CircleEvent* event = _events.Min();
            if (site && (!event || IsBefore(*site, *event))) {
                OnSite(*site);
                site = _sites.Next();
            } else if (event) {
                OnCircle(*event);
            } else {
                return;
            }
        }
    }

    std::vector<VoronoiEdge*> Edges;
    std::vector<VoronoiVertex*> Vertices;

private:
    static bool IsBefore(const VoronoiSite& site, const CircleEvent& event) {
        const Vec2F coord = site.Coord();
        return coord.Y < event.EventY || (coord.Y == event.EventY && coord.X < event.X);
    }

    /// The arc below the new site gives way to three: its left part, the new one and its right part.
    void OnSite(VoronoiSite& site) {
        VoronoiHalfEdge& left = _front.LeftNeighbourOf(site.Coord());
        VoronoiSite& below = left.Edge ? left.RightSite() : *_bottomSite;
        VoronoiEdge& edge = CreateEdge(below, site);
        VoronoiHalfEdge& leftHalf = _front.Insert(left, edge, VoronoiSide::Left);
        VoronoiHalfEdge& rightHalf = _front.Insert(leftHalf, edge, VoronoiSide::Right);
        PlanEvent(left);
        PlanEvent(rightHalf);
    }

    /// The edges on both sides of a vanished arc end in a vertex, and a new one starts there.
    void OnCircle(const CircleEvent& event) {
        VoronoiVertex& vertex = VoronoiPool<VoronoiVertex>::Take();
        vertex.X = event.X;
        vertex.Y = event.Y;
        vertex.AssignIndex();
        Vertices.push_back(&vertex);

        VoronoiHalfEdge& left = *event.HalfEdge;
        VoronoiHalfEdge& right = *left.Right;
        left.Edge->SetVertexOn(left.Side, vertex);
        right.Edge->SetVertexOn(right.Side, vertex);
        VoronoiSite* lower = &left.LeftSite();
        VoronoiSite* upper = &right.RightSite();
        VoronoiSide side = VoronoiSide::Left;
        if (lower->Coord().Y > upper->Coord().Y) {
            std::swap(lower, upper);
            side = VoronoiSide::Right;
        }
        VoronoiEdge& edge = CreateEdge(*lower, *upper);
        edge.SetVertexOn(Other(side), vertex);

        // The new edge grows on in the place of the left one.
        _front.Remove(right);
        left.Edge = &edge;
        left.Side = side;
        PlanEvent(*left.Left);
        PlanEvent(left);
    }

    VoronoiEdge& CreateEdge(VoronoiSite& lower, VoronoiSite& upper) {
        return *Edges.emplace_back(&VoronoiEdge::CreateBisector(lower, upper));
    }

    /// Looks anew whether the arc right of a half-edge will vanish.
    void PlanEvent(VoronoiHalfEdge& halfEdge) {
        halfEdge.PendingEvent = 0;
        const auto event = IntersectBisectors(halfEdge, *halfEdge.Right);
        if (event) _events.Insert(halfEdge, *event);
    }

    VoronoiSiteList& _sites;
    VoronoiSite* _bottomSite = nullptr;
    VoronoiEdgeList _front;
    EventQueue _events;
};

}  // namespace

std::vector<VoronoiEdge*> RunSweep(VoronoiSiteList& sites, const RectF& plotBounds) {
    Sweep sweep(sites);
    sweep.Run();
    for (VoronoiEdge* edge : sweep.Edges) edge->ClipTo(plotBounds);
    for (VoronoiVertex* vertex : sweep.Vertices) VoronoiPool<VoronoiVertex>::Return(*vertex);
    return std::move(sweep.Edges);
}

}  // namespace vaylorn
