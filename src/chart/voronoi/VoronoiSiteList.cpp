#include "chart/voronoi/VoronoiSiteList.h"

namespace vaylorn {

namespace {

constexpr size_t BytesPerSite = sizeof(VoronoiSite) + VoronoiSite::UsualEdgeCount * sizeof(VoronoiEdge*);

bool IsFinite(Vec2F point) { return std::isfinite(point.X) && std::isfinite(point.Y); }

/// An object, because sorting by a function would call it for every comparison.
constexpr auto ComesBefore = [](Vec2F a, Vec2F b) { return a.Y < b.Y || (a.Y == b.Y && a.X < b.X); };

}  // namespace

VoronoiSiteList::VoronoiSiteList(std::span<const Vec2F> points, IRandomSource& random)
    : _memory(1 + points.size() * BytesPerSite), _sites(&_memory) {
    std::vector<Vec2F> places;
    places.reserve(points.size());
    std::ranges::copy_if(points, std::back_inserter(places), IsFinite);
    std::ranges::sort(places, ComesBefore);
    _sites.reserve(places.size());
    for (const Vec2F place : places) {
        _sites.emplace_back(place, static_cast<int32_t>(_sites.size()), 100 * random.Value(), _memory);
    }
}

VoronoiSite* VoronoiSiteList::Next() {
    while (HasTwinBehind(_next)) ++_next;
    return _next < _sites.size() ? &_sites[_next++] : nullptr;
}

VoronoiSite* VoronoiSiteList::Find(Vec2F coord) {
    const auto behind = std::ranges::upper_bound(_sites, coord, ComesBefore, &VoronoiSite::Coord);
    if (behind == _sites.begin()) return nullptr;
    VoronoiSite& site = *std::prev(behind);
    return site.Coord() == coord ? &site : nullptr;
}

std::vector<VoronoiCircle> VoronoiSiteList::Circles() {
    std::vector<VoronoiCircle> circles;
    for (size_t i = 0; i < _sites.size(); ++i) {
        VoronoiCircle& circle = circles.emplace_back(_sites[i].Coord());
        if (HasTwinBehind(i)) continue;
        const VoronoiEdge& nearest = _sites[i].FirstEdgeBySiteDistance();
        if (!nearest.IsOnConvexHull()) circle.Radius = nearest.SiteDistance() / 2;
    }
    return circles;
}

bool VoronoiSiteList::HasTwinBehind(size_t position) const {
    return position + 1 < _sites.size() && _sites[position].Coord() == _sites[position + 1].Coord();
}

}  // namespace vaylorn
