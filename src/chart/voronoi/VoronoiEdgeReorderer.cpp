#include "chart/voronoi/VoronoiEdgeReorderer.h"

#include <deque>

namespace vaylorn {

VoronoiEdgeReorderer::VoronoiEdgeReorderer(std::span<VoronoiEdge* const> edges,
                                           VoronoiChainCriterion criterion) {
    if (edges.empty()) return;
    const auto endOn = [&](const VoronoiEdge& edge, VoronoiSide side) -> const void* {
        if (criterion == VoronoiChainCriterion::ByVertices) return edge.VertexOn(side);
        return edge.SiteOn(side);
    };

    using enum VoronoiSide;
    std::deque<std::pair<VoronoiEdge*, VoronoiSide>> chain{{edges.front(), Left}};
    const void* first = endOn(*edges.front(), Left);
    const void* last = endOn(*edges.front(), Right);
    const auto join = [&](VoronoiEdge* edge) {
        const void* left = endOn(*edge, Left);
        const void* right = endOn(*edge, Right);
        if (left == last) {
            last = right;
            chain.emplace_back(edge, Left);
        } else if (right == first) {
            first = left;
            chain.emplace_front(edge, Left);
        } else if (left == first) {
            first = right;
            chain.emplace_front(edge, Right);
        } else if (right == last) {
            last = left;
            chain.emplace_back(edge, Right);
        } else {
            return false;
        }
        return true;
    };
    std::vector<VoronoiEdge*> waiting(edges.begin() + 1, edges.end());
    while (std::erase_if(waiting, join) > 0) {
    }

    for (const auto& [edge, side] : chain) {
        Edges.push_back(edge);
        Sides.push_back(side);
    }
}

}  // namespace vaylorn
