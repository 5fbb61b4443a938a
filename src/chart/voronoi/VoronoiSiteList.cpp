#include "chart/voronoi/VoronoiSiteList.h"

#include "engine/base/Log.h"

namespace vaylorn {

namespace {

/// An object, because sorting by a function would call it for every comparison.
constexpr auto ComesBefore = [](Vec2F a, Vec2F b) { return a.Y < b.Y || (a.Y == b.Y && a.X < b.X); };

}  // namespace

void VoronoiSiteList::Add(Vec2F coord, int32_t index, float weight) {
    _sites.emplace_back(coord, index, weight);
    _isSorted = false;
}

void VoronoiSiteList::Sort() {
    // Small keys sort several times faster than whole sites.
    struct Key {
        Vec2F Coord;
        size_t Position;
    };
    std::vector<Key> keys;
    std::vector<int32_t> indices;
    keys.reserve(_sites.size());
    indices.reserve(_sites.size());
    for (const VoronoiSite& site : _sites) {
        keys.push_back({site.Coord(), keys.size()});
        indices.push_back(site.Index());
    }
    std::ranges::stable_sort(keys, ComesBefore, &Key::Coord);
    std::ranges::sort(indices);

    std::vector<VoronoiSite> sorted;
    sorted.reserve(_sites.size());
    for (const Key& key : keys) {
        VoronoiSite& site = sorted.emplace_back(std::move(_sites[key.Position]));
        site.SetIndex(indices[sorted.size() - 1]);
    }
    _sites = std::move(sorted);
    _isSorted = true;
}

VoronoiSite* VoronoiSiteList::Next() {
    if (!_isSorted) {
        Log::Error("the sites of a Voronoi diagram must be sorted before they are walked through");
        return nullptr;
    }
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
