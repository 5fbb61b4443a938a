#include "chart/voronoi/VoronoiDiagram.h"

#include "chart/voronoi/VoronoiPolygon.h"

namespace vaylorn {
namespace {

using Points = std::vector<Vec2F>;

constexpr RectF Plot{0, 0, 1000, 1000};
constexpr float Infinity = std::numeric_limits<float>::infinity();
constexpr float NotANumber = std::numeric_limits<float>::quiet_NaN();

Points RandomPoints(int count, const RectF& area) {
    GameRandom random(7);
    Points points;
    for (int i = 0; i < count; ++i) {
        const float x = random.Range(area.X, area.XMax());
        points.push_back({x, random.Range(area.Y, area.YMax())});
    }
    return points;
}

TEST(VoronoiDiagramTest, MakesTheEdgesOfATriangleInTheOrderOfTheSweep) {
    const Points sites{{0, 0}, {4, 0}, {2, 3}};
    const VoronoiDiagram diagram(sites, {0, 0, 10, 10});
    struct Expected {
        double A, B, C;
        Vec2F Left, Right;
        VoronoiSide VertexSide;
    };
    const Expected expected[] = {{1, 0, 2, sites[0], sites[1], VoronoiSide::Left},
                                 {2.0 / 3, 1, 13.0 / 6, sites[0], sites[2], VoronoiSide::Right},
                                 {-2.0 / 3, 1, -0.5, sites[1], sites[2], VoronoiSide::Left}};
    ASSERT_EQ(diagram.Edges().size(), 3u);
    for (size_t i = 0; i < 3; ++i) {
        const VoronoiEdge& edge = *diagram.Edges()[i];
        SCOPED_TRACE(edge.ToText());
        EXPECT_DOUBLE_EQ(edge.A(), expected[i].A);
        EXPECT_DOUBLE_EQ(edge.B(), expected[i].B);
        EXPECT_DOUBLE_EQ(edge.C(), expected[i].C);
        EXPECT_EQ(edge.LeftSite()->Coord(), expected[i].Left);
        EXPECT_EQ(edge.RightSite()->Coord(), expected[i].Right);
        EXPECT_FALSE(edge.VertexOn(Other(expected[i].VertexSide)));
        EXPECT_EQ(edge.ClippedEnd(expected[i].VertexSide), Vec2F(2, 5.0f / 6));
    }
    EXPECT_EQ(diagram.ConvexHullPoints(), (Points{{2, 3}, {0, 0}, {4, 0}}));
    EXPECT_EQ(diagram.BoundarySegmentsAt({2, 3}).size(), 2u);
    EXPECT_EQ(diagram.AdjacentSiteCoords({2, 3}).size(), 2u);
}

TEST(VoronoiDiagramTest, ClosesTheRegionsOfTwoSitesTheShorterWayRound) {
    const VoronoiDiagram slanting(Points{{0, 0}, {1, 1}}, {0, 0, 10, 10});
    for (const auto& region : slanting.AllRegions()) {
        EXPECT_EQ(region.Items(), (Points{{1, 0}, {0, 1}, {0, 0}}));
    }
    EXPECT_TRUE(slanting.RegionAt({1, 1}).IsSameList(slanting.RegionAt({1, 1})));

    const VoronoiDiagram upright(Points{{2, 5}, {4, 5}}, {0, 0, 10, 10});
    for (const auto& region : upright.AllRegions()) EXPECT_EQ(region.Items(), (Points{{3, 0}, {3, 10}}));
}

TEST(VoronoiDiagramTest, FillsThePlotWithRegionsAroundTheirSites) {
    // Far from the origin, single precision would not tell which way round a region runs.
    for (const RectF& plot : {Plot, RectF{500000, -500000, 1000, 1000}}) {
        const VoronoiDiagram diagram(RandomPoints(1000, plot), plot);
        double area = 0;
        const Points sites = diagram.SiteCoordinates();
        const auto regions = diagram.AllRegions();
        for (size_t i = 0; i < sites.size(); ++i) {
            area += VoronoiPolygon{regions[i]}.Area();
            const size_t count = regions[i].Count();
            for (size_t k = 0; k < count; ++k) {
                const List<Vec2F> triangle{sites[i], regions[i][k], regions[i][(k + 1) % count]};
                EXPECT_GT(VoronoiPolygon{triangle}.SignedDoubleArea(), -1) << sites[i].X << " " << sites[i].Y;
            }
        }
        EXPECT_NEAR(area, 1e6, 300);
    }
}

TEST(VoronoiDiagramTest, RelaxesTowardsRegionsOfLikeSize) {
    const auto smallestCircle = [](const VoronoiDiagram& diagram) {
        float smallest = Infinity;
        for (const VoronoiCircle& circle : diagram.SiteCircles()) {
            if (circle.Radius > 0) smallest = std::min(smallest, circle.Radius);
        }
        return smallest;
    };
    VoronoiDiagram diagram(RandomPoints(1000, Plot), Plot);
    EXPECT_LT(smallestCircle(diagram), 2);
    diagram.Relax(20);
    EXPECT_GT(smallestCircle(diagram), 8);
    EXPECT_EQ(diagram.SiteCoordinates().size(), 1000u);
    // Regions without an area have no centre.
    const VoronoiDiagram flat(Points{{2, 5}, {4, 5}}, Plot, 1);
    EXPECT_TRUE(flat.SiteCoordinates().empty());
}

TEST(VoronoiDiagramTest, NumbersTheSitesFromBelow) {
    const VoronoiDiagram diagram(Points{{0, 1}, {5, 0}, {3, 1}}, Plot);
    EXPECT_EQ(diagram.SiteCoordinates(), (Points{{5, 0}, {0, 1}, {3, 1}}));
    EXPECT_EQ(diagram.SiteByLocation({5, 0})->Index(), 0);
    EXPECT_EQ(diagram.SiteByLocation({3, 1})->Index(), 2);
}

TEST(VoronoiDiagramTest, NamesBothEndsOfAHullWithoutWidth) {
    const VoronoiDiagram diagram(Points{{3, 3}, {1, 1}, {2, 2}}, Plot);
    EXPECT_EQ(diagram.ConvexHullPoints(), (Points{{1, 1}, {2, 2}, {3, 3}}));
}

TEST(VoronoiDiagramTest, GivesDoubledPointsOneRegion) {
    const VoronoiDiagram diagram(Points{{2, 2}, {8, 2}, {5, 8}, {2, 2}}, {0, 0, 10, 10});
    EXPECT_EQ(diagram.SiteCoordinates().size(), 4u);
    EXPECT_EQ(diagram.Edges().size(), 3u);
    EXPECT_GT(VoronoiPolygon{diagram.RegionAt({2, 2})}.Area(), 25);
    EXPECT_EQ(diagram.AdjacentSiteCoords({2, 2}).size(), 2u);
    EXPECT_EQ(diagram.SiteCircles().size(), 4u);
}

TEST(VoronoiDiagramTest, PassesOverWhatHasNoPlace) {
    constexpr float largest = std::numeric_limits<float>::max();
    struct Case {
        const char* Name;
        Points Sites;
        RectF Bounds;
        size_t SiteCount;
        size_t EdgeCount;
        size_t VisibleCount;
    };
    const Case cases[] = {
        {"no points", {}, Plot, 0, 0, 0},
        {"one point", {{5, 5}}, Plot, 1, 0, 0},
        {"one place", {{5, 5}, {5, 5}, {5, 5}}, Plot, 3, 0, 0},
        {"no place", {{NotANumber, 1}, {1, Infinity}, {1, -Infinity}}, Plot, 0, 0, 0},
        {"one bad of three", {{1, 1}, {NotANumber, NotANumber}, {5, 1}}, Plot, 2, 1, 1},
        {"outside the bounds", {{-50, -50}, {-10, -60}, {-20, -90}}, Plot, 3, 3, 1},
        {"huge", {{-largest, -largest}, {largest, -largest}, {0, largest}, {0, 1e-40f}}, Plot, 4, 6, 0},
        {"bounds without a place", {{1, 1}, {5, 1}}, {0, 0, NotANumber, 10}, 2, 1, 0},
        {"bounds inside out", {{1, 1}, {5, 1}}, {10, 10, -10, -10}, 2, 1, 0},
    };
    for (const Case& bad : cases) {
        SCOPED_TRACE(bad.Name);
        VoronoiDiagram diagram(bad.Sites, bad.Bounds);
        EXPECT_EQ(diagram.SiteCoordinates().size(), bad.SiteCount);
        EXPECT_EQ(diagram.Edges().size(), bad.EdgeCount);
        EXPECT_EQ(diagram.AllVisibleSegments().size(), bad.VisibleCount);
        EXPECT_EQ(diagram.AllRegions().size(), bad.SiteCount);
        EXPECT_TRUE(diagram.RegionAt({NotANumber, 1}).IsEmpty());
        EXPECT_TRUE(diagram.AdjacentSiteCoords({7, 7}).empty());
        diagram.Relax(2);
    }
    EXPECT_THROW(VoronoiDiagram(Points{{5, 5}}, Plot).SiteCircles(), IndexOutOfRange);
}

TEST(VoronoiDiagramTest, UsesReturnedEdgesAgainAndKeepsHeldSites) {
    const Points points = RandomPoints(100, Plot);
    VoronoiDiagram first(points, Plot);
    const Shared<VoronoiSite> held = first.SiteByLocation(points[3]);
    first.Dispose();
    EXPECT_THROW(first.SiteCoordinates(), NullReference);
    EXPECT_THROW(first.Dispose(), NullReference);
    EXPECT_TRUE(first.AllVisibleSegments().empty());

    const int32_t edgesMade = VoronoiEdge().Index();
    const VoronoiDiagram second(points, Plot);
    EXPECT_EQ(VoronoiEdge().Index(), edgesMade + 1);
    EXPECT_EQ(held->Coord(), points[3]);
    EXPECT_TRUE(held->AdjacentSites().empty());
}

}  // namespace
}  // namespace vaylorn
