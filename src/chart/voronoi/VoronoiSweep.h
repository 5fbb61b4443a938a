#pragma once

#include "chart/voronoi/VoronoiSiteList.h"

namespace vaylorn {

/// Moves a line upwards over the sites and makes the edges between their regions, clipped to the bounds, in
/// the order in which the line finds them.
std::vector<VoronoiEdge*> RunSweep(VoronoiSiteList& sites, const RectF& plotBounds);

}  // namespace vaylorn
