#pragma once

#include <vector>

#include "engine/base/Values.h"

namespace vaylorn {

/// Leaves out the points of a line that lie closer than the tolerance to what remains of it.
class LineSimplifier {
public:
    static std::vector<Vec2F> Reduce(const std::vector<Vec2F>& points, double tolerance);

private:
    /// The height of c over the line through a and b; when those are one point, the distance to it.
    static double PerpendicularDistance(Vec2F a, Vec2F b, Vec2F c);
};

}  // namespace vaylorn
