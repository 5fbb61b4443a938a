#include "chart/voronoi/VoronoiEdge.h"

#include "chart/voronoi/VoronoiPool.h"
#include "chart/voronoi/VoronoiSite.h"

namespace vaylorn {

namespace {

// Unsigned, so that they come round instead of overflowing.
uint32_t nextVertexIndex = 0;
uint32_t nextEdgeIndex = 1;

struct Range {
    double Low;
    double High;
};

}  // namespace

void VoronoiVertex::AssignIndex() { Index = static_cast<int32_t>(nextVertexIndex++); }

std::string VoronoiVertex::ToText() const { return "vertex " + std::to_string(Index); }

VoronoiEdge::VoronoiEdge() : _index(static_cast<int32_t>(nextEdgeIndex++)) {}

VoronoiEdge& VoronoiEdge::CreateBisector(VoronoiSite& left, VoronoiSite& right) {
    const double x = left.Coord().X;
    const double y = left.Coord().Y;
    const double dx = right.Coord().X - x;
    const double dy = right.Coord().Y - y;
    const double larger = std::abs(dx) > std::abs(dy) ? dx : dy;

    VoronoiEdge& edge = VoronoiPool<VoronoiEdge>::Take();
    edge._a = dx / larger;
    edge._b = dy / larger;
    edge._c = (x * dx + y * dy + (dx * dx + dy * dy) / 2) / larger;
    edge._sites = {&left, &right};
    left.AddEdge(edge);
    right.AddEdge(edge);
    return edge;
}

void VoronoiEdge::Dispose() {
    _sites = {};
    _vertices = {};
    _isVisible = false;
    VoronoiPool<VoronoiEdge>::Return(*this);
}

float VoronoiEdge::SiteDistance() const { return Distance(LeftSite()->Coord(), RightSite()->Coord()); }

void VoronoiEdge::ClipTo(const RectF& bounds) {
    const Range xs{bounds.X, bounds.XMax()};
    const Range ys{bounds.Y, bounds.YMax()};
    if (!(xs.Low <= xs.High && ys.Low <= ys.High)) return;

    // `run` goes along the axis that the line is closer to, `rise` along the other one.
    const bool isSteep = _a == 1;
    const Range runs = isSteep ? ys : xs;
    const Range rises = isSteep ? xs : ys;
    const double slope = isSteep ? _b : _a;
    const auto runOf = [&](const VoronoiVertex& vertex) { return isSteep ? vertex.Y : vertex.X; };

    const VoronoiSide startSide = isSteep && _b >= 0 ? VoronoiSide::Right : VoronoiSide::Left;
    const VoronoiVertex* start = VertexOn(startSide);
    const VoronoiVertex* end = VertexOn(Other(startSide));
    double startRun = start ? std::max(runOf(*start), runs.Low) : runs.Low;
    double endRun = end ? std::min(runOf(*end), runs.High) : runs.High;
    if (startRun > runs.High || endRun < runs.Low) return;

    double startRise = _c - slope * startRun;
    double endRise = _c - slope * endRun;
    if (std::min(startRise, endRise) > rises.High || std::max(startRise, endRise) < rises.Low) return;
    const auto cut = [&](double& run, double& rise) {
        if (rise >= rises.Low && rise <= rises.High) return;
        rise = std::clamp(rise, rises.Low, rises.High);
        run = (_c - rise) / slope;
    };
    cut(startRun, startRise);
    cut(endRun, endRise);

    const auto point = [&](double run, double rise) {
        const auto [x, y] = isSteep ? std::pair(rise, run) : std::pair(run, rise);
        return Vec2F{static_cast<float>(x), static_cast<float>(y)};
    };
    const bool startsLeft = start == VertexOn(VoronoiSide::Left);
    _clippedEnds[startsLeft ? 0 : 1] = point(startRun, startRise);
    _clippedEnds[startsLeft ? 1 : 0] = point(endRun, endRise);
    _isVisible = true;
}

std::string VoronoiEdge::ToText() const {
    const auto site = [&](VoronoiSide side) { return SiteOn(side) ? SiteOn(side)->ToText() : "no site"; };
    const auto end = [&](VoronoiSide side) { return VertexOn(side) ? VertexOn(side)->ToText() : "infinity"; };
    return "edge " + std::to_string(_index) + " between " + site(VoronoiSide::Left) + " and " +
           site(VoronoiSide::Right) + ", from " + end(VoronoiSide::Left) + " to " + end(VoronoiSide::Right);
}

}  // namespace vaylorn
