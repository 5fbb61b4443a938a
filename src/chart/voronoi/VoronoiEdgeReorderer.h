#pragma once

#include <span>
#include <vector>

#include "chart/voronoi/VoronoiEdge.h"

namespace vaylorn {

/// What neighbours in a chain have in common.
enum class VoronoiChainCriterion { ByVertices, BySites };

/// Puts edges end to end. Those that don't join the chain of the first one are left out.
struct VoronoiEdgeReorderer {
    std::vector<VoronoiEdge*> Edges;
    /// The side on which the chain enters each edge.
    std::vector<VoronoiSide> Sides;

    VoronoiEdgeReorderer(std::span<VoronoiEdge* const> edges, VoronoiChainCriterion criterion);
};

}  // namespace vaylorn
