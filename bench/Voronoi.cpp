// Building a diagram, beside Boost.Polygon on the same points.
#include <benchmark/benchmark.h>

#include <boost/polygon/voronoi.hpp>

#include "chart/voronoi/VoronoiDiagram.h"

namespace vaylorn {
namespace {

constexpr float Extent = 8e6f;

enum Shape { Scattered, OnCircle, OnColumn };

/// Whole numbers, because the other library takes no others.
std::vector<Vec2F> MakePoints(Shape shape, int64_t count) {
    GameRandom random(7);
    std::vector<Vec2F> points;
    for (int64_t i = 0; i < count; ++i) {
        Vec2F point{random.Range(0.0f, Extent), random.Range(0.0f, Extent)};
        if (shape == OnCircle) point = Vec2F::FromAngle(random.Range(0.0f, 360.0f), Extent);
        if (shape == OnColumn) point.X = static_cast<float>(i % 3);
        points.push_back({std::round(point.X), std::round(point.Y)});
    }
    return points;
}

void BuildDiagram(benchmark::State& state, Shape shape) {
    const auto points = MakePoints(shape, state.range(0));
    for (auto _ : state) {
        const VoronoiDiagram diagram(points, {0, 0, Extent, Extent});
        benchmark::DoNotOptimize(diagram.Edges().data());
    }
    state.SetComplexityN(state.range(0));
}

void BuildWithBoost(benchmark::State& state, Shape shape) {
    std::vector<boost::polygon::point_data<int>> points;
    for (const Vec2F point : MakePoints(shape, state.range(0))) {
        points.emplace_back(static_cast<int>(point.X), static_cast<int>(point.Y));
    }
    for (auto _ : state) {
        boost::polygon::voronoi_diagram<double> diagram;
        construct_voronoi(points.begin(), points.end(), &diagram);
        benchmark::DoNotOptimize(diagram.edges().data());
    }
    state.SetComplexityN(state.range(0));
}

void Sizes(benchmark::internal::Benchmark* benchmark) {
    benchmark->Arg(1000)->Arg(10000)->Arg(50000)->Arg(200000)->Unit(benchmark::kMillisecond);
    benchmark->Complexity(benchmark::oNLogN);
}

BENCHMARK_CAPTURE(BuildDiagram, Scattered, Scattered)->Apply(Sizes);
BENCHMARK_CAPTURE(BuildWithBoost, Scattered, Scattered)->Apply(Sizes);
BENCHMARK_CAPTURE(BuildDiagram, OnCircle, OnCircle)->Apply(Sizes);
BENCHMARK_CAPTURE(BuildWithBoost, OnCircle, OnCircle)->Apply(Sizes);
BENCHMARK_CAPTURE(BuildDiagram, OnColumn, OnColumn)->Apply(Sizes);
BENCHMARK_CAPTURE(BuildWithBoost, OnColumn, OnColumn)->Apply(Sizes);

}  // namespace
}  // namespace vaylorn
