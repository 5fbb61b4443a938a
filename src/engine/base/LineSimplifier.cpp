#include "engine/base/LineSimplifier.h"

namespace vaylorn {

std::vector<Vec2F> LineSimplifier::Reduce(const std::vector<Vec2F>& points, double tolerance) {
    if (points.size() < 3) return points;
    std::vector<bool> isKept(points.size());
    isKept.front() = isKept.back() = true;
    // A closed line has no height over its ends: the last point that differs stands in.
    size_t last = points.size() - 1;
    while (last > 0 && points[0] == points[last]) --last;
    isKept[last] = true;

    std::vector<std::pair<size_t, size_t>> ranges = {{0, last}};
    while (!ranges.empty()) {
        const auto [from, to] = ranges.back();
        ranges.pop_back();
        double greatest = 0;
        size_t farthest = 0;
        for (size_t i = from; i < to; ++i) {
            const double distance = PerpendicularDistance(points[from], points[to], points[i]);
            if (distance > greatest) {
                greatest = distance;
                farthest = i;
            }
        }
        if (greatest <= tolerance || farthest == 0) continue;
        isKept[farthest] = true;
        ranges.emplace_back(from, farthest);
        ranges.emplace_back(farthest, to);
    }

    std::vector<Vec2F> kept;
    for (size_t i = 0; i < points.size(); ++i) {
        if (isKept[i]) kept.push_back(points[i]);
    }
    return kept;
}

double LineSimplifier::PerpendicularDistance(Vec2F a, Vec2F b, Vec2F c) {
    const double width = std::hypot(double{a.X} - b.X, double{a.Y} - b.Y);
    if (width == 0) return Distance(a, c);
    const float area =
        std::abs(0.5f * (a.X * b.Y + b.X * c.Y + c.X * a.Y - b.X * a.Y - c.X * b.Y - a.X * c.Y));
    return area / width * 2;
}

}  // namespace vaylorn
