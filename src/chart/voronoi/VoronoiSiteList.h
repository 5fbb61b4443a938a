#pragma once

#include <vector>

#include "chart/voronoi/VoronoiSite.h"
#include "engine/base/Random.h"

namespace vaylorn {

/// The sites of a diagram, sorted by y, then by x, which is how the sweep meets them.
/// Of sites at the same place only the last one gets a region.
class VoronoiSiteList {
public:
    /// Passes over points whose coordinates are no finite numbers.
    VoronoiSiteList(std::span<const Vec2F> points, IRandomSource& random);
    VoronoiSiteList(const VoronoiSiteList&) = delete;

    size_t Count() const { return _sites.size(); }
    auto begin() { return _sites.begin(); }
    auto end() { return _sites.end(); }
    /// The next site that gets a region; null at the end.
    VoronoiSite* Next();
    /// The site with a region at exactly this place, or null.
    VoronoiSite* Find(Vec2F coord);

    /// Sites on the hull, and those without a region, get a radius of 0.
    std::vector<VoronoiCircle> Circles();

private:
    bool HasTwinBehind(size_t position) const;

    /// One stretch for the sites and their lists of edges, which would be scattered otherwise.
    std::pmr::monotonic_buffer_resource _memory;
    std::pmr::vector<VoronoiSite> _sites;
    size_t _next = 0;
};

}  // namespace vaylorn
