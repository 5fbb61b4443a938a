#pragma once

#include <vector>

#include "chart/voronoi/VoronoiSite.h"

namespace vaylorn {

/// The sites of a diagram: as they were added, or sorted by y, then by x, which is how the sweep meets them.
/// Of sites at the same place only the last one has a region.
class VoronoiSiteList {
public:
    void Add(Vec2F coord, int32_t index, float weight);
    size_t Count() const { return _sites.size(); }
    auto begin() { return _sites.begin(); }
    auto end() { return _sites.end(); }

    /// Sorts the sites and hands out their indices anew, in that order. No site moves in memory afterwards.
    void Sort();
    /// The next site that has a region; null at the end. The list must be sorted.
    VoronoiSite* Next();
    void ResetIteration() { _next = 0; }
    /// The site with a region at exactly this place, or null. The list must be sorted.
    VoronoiSite* Find(Vec2F coord);

    /// Sites on the hull, and those that share their place, get a radius of 0.
    std::vector<VoronoiCircle> Circles();

private:
    bool HasTwinBehind(size_t position) const;

    std::vector<VoronoiSite> _sites;
    size_t _next = 0;
    bool _isSorted = false;
};

}  // namespace vaylorn
