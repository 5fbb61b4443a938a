#include "chart/voronoi/VoronoiSite.h"

#include "chart/voronoi/VoronoiEdgeReorderer.h"
#include "chart/voronoi/VoronoiPolygon.h"
#include "engine/base/Text.h"

namespace vaylorn {

namespace {

/// Points of a ring that are closer than this are one.
constexpr float CoincidenceDistance = 0.005f;

bool NearlyCoincide(Vec2F a, Vec2F b) { return Distance(a, b) < CoincidenceDistance; }

std::string PlaceText(Vec2F point) { return "(" + ToText(point.X) + ", " + ToText(point.Y) + ")"; }

/// Adds the corners between two points on the border. To the opposite side it goes the shorter way round.
void AddCorners(std::vector<Vec2F>& ring, Vec2F from, Vec2F to, const RectF& bounds) {
    const float right = bounds.XMax();
    const float top = bounds.YMax();
    const auto isOnLeftOrRight = [&](Vec2F point) { return point.X == bounds.X || point.X == right; };
    const auto isOnLowerOrUpper = [&](Vec2F point) { return point.Y == bounds.Y || point.Y == top; };
    if (isOnLeftOrRight(from)) {
        if (isOnLowerOrUpper(to)) {
            ring.push_back({from.X, to.Y});
        } else if (isOnLeftOrRight(to)) {
            const float y = bounds.Height > from.Y - bounds.Y + (to.Y - bounds.Y) ? bounds.Y : top;
            ring.insert(ring.end(), {{from.X, y}, {to.X, y}});
        }
    } else if (isOnLowerOrUpper(from)) {
        if (isOnLeftOrRight(to)) {
            ring.push_back({to.X, from.Y});
        } else if (isOnLowerOrUpper(to)) {
            const float x = bounds.Width > from.X - bounds.X + (to.X - bounds.X) ? bounds.X : right;
            ring.insert(ring.end(), {{x, from.Y}, {x, to.Y}});
        }
    }
}

}  // namespace

void VoronoiSite::AddEdge(VoronoiEdge& edge) {
    if (_edges.empty()) _edges.reserve(UsualEdgeCount);
    _edges.push_back(&edge);
}

void VoronoiSite::Clear() {
    _edges.clear();
    _sides.clear();
    _region = nullptr;
}

void VoronoiSite::ChainEdges() {
    VoronoiEdgeReorderer chain(_edges, VoronoiChainCriterion::ByVertices);
    _edges.assign(chain.Edges.begin(), chain.Edges.end());
    _sides = std::move(chain.Sides);
}

List<Vec2F> VoronoiSite::RegionPolygon(const RectF& bounds) {
    if (_edges.empty()) return List<Vec2F>::Empty();
    if (_region) return _region;
    ChainEdges();
    _region = List<Vec2F>(BuildClippedRing(bounds));
    const bool isClockwise = VoronoiPolygon{_region}.Winding() == VoronoiWinding::Clockwise;
    if (isClockwise) std::reverse(_region.begin(), _region.end());
    return _region;
}

std::vector<Vec2F> VoronoiSite::BuildClippedRing(const RectF& bounds) const {
    std::vector<Vec2F> ring;
    const auto join = [&](size_t i, bool isClosing) {
        const Vec2F entry = _edges[i]->ClippedEnd(_sides[i]);
        const Vec2F exit = _edges[i]->ClippedEnd(Other(_sides[i]));
        const Vec2F last = ring.back();
        if (!NearlyCoincide(last, entry)) {
            if (last.X != entry.X && last.Y != entry.Y) AddCorners(ring, last, entry, bounds);
            if (isClosing) return;
            ring.push_back(entry);
        }
        if (!NearlyCoincide(ring.front(), exit)) ring.push_back(exit);
    };

    size_t first = 0;
    while (first < _edges.size() && !_edges[first]->IsVisible()) ++first;
    if (first == _edges.size()) return ring;
    ring = {_edges[first]->ClippedEnd(_sides[first]), _edges[first]->ClippedEnd(Other(_sides[first]))};
    for (size_t i = first + 1; i < _edges.size(); ++i) {
        if (_edges[i]->IsVisible()) join(i, false);
    }
    join(first, true);
    return ring;
}

std::vector<VoronoiSite*> VoronoiSite::AdjacentSites() {
    if (_sides.empty()) ChainEdges();
    std::vector<VoronoiSite*> sites;
    for (const VoronoiEdge* edge : _edges) sites.push_back(SiteAcross(*edge));
    return sites;
}

VoronoiSite* VoronoiSite::SiteAcross(const VoronoiEdge& edge) const {
    return edge.LeftSite() == this ? edge.RightSite() : edge.LeftSite();
}

VoronoiEdge& VoronoiSite::FirstEdgeBySiteDistance() {
    if (_edges.empty()) throw IndexOutOfRange("the first edge of " + ToText() + ", which has none");
    std::ranges::stable_sort(_edges, {}, &VoronoiEdge::SiteDistance);
    return *_edges.front();
}

std::string VoronoiSite::ToText() const {
    return "site " + std::to_string(_index) + " at " + PlaceText(_coord);
}

std::string VoronoiCircle::ToText() const {
    return "circle around " + PlaceText(Center) + " with radius " + vaylorn::ToText(Radius);
}

}  // namespace vaylorn
