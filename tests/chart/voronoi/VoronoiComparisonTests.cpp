// The diagram against that of Boost.Polygon.
#include <boost/polygon/voronoi.hpp>

#include "chart/voronoi/VoronoiDiagram.h"

namespace vaylorn {
namespace {

using SitePair = std::pair<std::pair<float, float>, std::pair<float, float>>;
constexpr Vec2F Nowhere{std::numeric_limits<float>::infinity(), 0};
/// Both ends of the border between two regions; `Nowhere` where it runs on.
using Borders = std::map<SitePair, std::array<Vec2F, 2>>;

SitePair PairOf(Vec2F a, Vec2F b) { return std::minmax(std::pair(a.X, a.Y), std::pair(b.X, b.Y)); }

Borders BordersOf(const VoronoiDiagram& diagram) {
    Borders borders;
    for (const VoronoiEdge* edge : diagram.Edges()) {
        auto& ends = borders[PairOf(edge->LeftSite()->Coord(), edge->RightSite()->Coord())];
        for (const VoronoiSide side : {VoronoiSide::Left, VoronoiSide::Right}) {
            ends[static_cast<size_t>(side)] = edge->VertexOn(side) ? edge->ClippedEnd(side) : Nowhere;
        }
    }
    return borders;
}

Borders ExpectedBorders(const std::vector<Vec2F>& points) {
    std::vector<boost::polygon::point_data<int>> input;
    for (const Vec2F point : points) input.emplace_back(static_cast<int>(point.X), static_cast<int>(point.Y));
    boost::polygon::voronoi_diagram<double> diagram;
    construct_voronoi(input.begin(), input.end(), &diagram);
    Borders borders;
    for (const auto& edge : diagram.edges()) {
        const auto end = [](const auto* vertex) {
            return vertex ? Vec2F{static_cast<float>(vertex->x()), static_cast<float>(vertex->y())} : Nowhere;
        };
        borders[PairOf(points[edge.cell()->source_index()], points[edge.twin()->cell()->source_index()])] = {
            end(edge.vertex0()), end(edge.vertex1())};
    }
    return borders;
}

struct SiteCase {
    const char* Name;
    int Count;
    /// Gets the number of the site and two random numbers from 0 to 1.
    Vec2F (*Place)(int i, float u, float v);
};
void PrintTo(const SiteCase& sites, std::ostream* out) { *out << sites.Name; }

constexpr float Far = 8e6f;
constexpr int Side = 70;
constexpr int Many = Side * Side;
constexpr SiteCase Cases[] = {
    {"Scattered", Many, [](int, float u, float v) { return Vec2F(u, v) * Far; }},
    {"CrowdedFarFromTheOrigin", Many,
     [](int, float u, float v) { return Vec2F(Far + 3000 * u, Far + 3000 * v); }},
    {"ManyDoubled", Many, [](int, float u, float v) { return Vec2F(u, v) * 90; }},
    {"Grid", Many,
     [](int i, float, float) { return Vec2F(100, 0) * (i % Side) + Vec2F(0, 100) * (i / Side); }},
    {"TurnedGrid", Many,
     [](int i, float, float) { return Vec2F(3, 1) * (i % Side) + Vec2F(-1, 3) * (i / Side); }},
    {"Row", Many, [](int, float u, float) { return Vec2F(Far * u, 5); }},
    {"Column", Many, [](int, float u, float) { return Vec2F(5, Far * u); }},
    {"SlantingLine", Many, [](int i, float, float) { return Vec2F(3, -7) * i; }},
    {"NearlyALine", Many, [](int, float u, float) { return Vec2F(Far * u, Far * u / 3); }},
    {"ThreeRows", Many, [](int i, float u, float) { return Vec2F(Far * u, 0) + Vec2F(0, 1) * (i % 3); }},
    {"ThreeColumns", Many, [](int i, float u, float) { return Vec2F(0, Far * u) + Vec2F(1, 0) * (i % 3); }},
    {"Circle", Many, [](int, float u, float) { return Vec2F::FromAngle(360 * u, Far); }},
    {"WideAndFlat", 10, [](int, float u, float v) { return Vec2F(1e9f * u, 20 * v); }},
};

/// Whole coordinates, because the other library takes no others.
std::vector<Vec2F> SitesOf(const SiteCase& sites, GameRandom& random) {
    std::vector<Vec2F> points;
    for (int i = 0; i < sites.Count; ++i) {
        const float u = random.Value();
        const Vec2F place = sites.Place(i, u, random.Value());
        points.push_back({std::round(place.X), std::round(place.Y)});
    }
    return points;
}

/// Points that single precision may not tell apart.
bool AreClose(Vec2F a, Vec2F b) {
    return a == b || Distance(a, b) <= 2 * std::numeric_limits<float>::epsilon() * a.Length();
}

void ExpectTheSameDiagram(const std::vector<Vec2F>& sites) {
    // So wide that clipping moves no vertex near the sites.
    constexpr float reach = 1 << 30;
    const VoronoiDiagram diagram(sites, {-reach, -reach, 2 * reach, 2 * reach});
    const Borders borders = BordersOf(diagram);
    const Borders expected = ExpectedBorders(sites);
    const auto isPoint = [](const auto& ends) { return AreClose(ends[0], ends[1]); };

    for (const auto& [pair, ends] : expected) {
        const auto found = borders.find(pair);
        if (found == borders.end()) {
            EXPECT_TRUE(isPoint(ends)) << "missing neighbours " << testing::PrintToString(pair);
            continue;
        }
        EXPECT_EQ(std::ranges::count(ends, Nowhere), std::ranges::count(found->second, Nowhere));
        for (const Vec2F end : ends) {
            if (std::abs(end.X) >= reach || std::abs(end.Y) >= reach) continue;
            EXPECT_TRUE(AreClose(end, found->second[0]) || AreClose(end, found->second[1]))
                << "missing vertex " << end.X << ", " << end.Y;
        }
    }
    for (const auto& [pair, ends] : borders) {
        EXPECT_TRUE(expected.contains(pair) || isPoint(ends))
            << "false neighbours " << testing::PrintToString(pair);
    }
}

class VoronoiComparisonTest : public testing::TestWithParam<SiteCase> {};

TEST_P(VoronoiComparisonTest, FindsTheSameNeighboursAndVertices) {
    GameRandom random(7);
    for (int done = 0; done < Many; done += GetParam().Count)
        ExpectTheSameDiagram(SitesOf(GetParam(), random));
}

INSTANTIATE_TEST_SUITE_P(Sites, VoronoiComparisonTest, testing::ValuesIn(Cases),
                         [](const auto& info) { return info.param.Name; });

}  // namespace
}  // namespace vaylorn
