#include "chart/voronoi/VoronoiPolygon.h"

namespace vaylorn {

namespace {

struct Moments {
    double DoubleArea = 0;
    double X = 0;
    double Y = 0;
};

/// Seen from `origin`. In single precision, a small ring far from the origin would have an area of any sign.
Moments MomentsOf(const std::vector<Vec2F>& ring, Vec2F origin) {
    Moments sum;
    for (size_t i = 0; i < ring.size(); ++i) {
        const Vec2F a = ring[i];
        const Vec2F b = ring[i + 1 < ring.size() ? i + 1 : 0];
        const double ax = double{a.X} - origin.X;
        const double ay = double{a.Y} - origin.Y;
        const double bx = double{b.X} - origin.X;
        const double by = double{b.Y} - origin.Y;
        const double part = ax * by - bx * ay;
        sum.DoubleArea += part;
        sum.X += (ax + bx) * part;
        sum.Y += (ay + by) * part;
    }
    return sum;
}

}  // namespace

float VoronoiPolygon::SignedDoubleArea() const {
    return Points.IsEmpty() ? 0 : static_cast<float>(MomentsOf(Points.Items(), Points[0]).DoubleArea);
}

VoronoiWinding VoronoiPolygon::Winding() const {
    const float area = SignedDoubleArea();
    if (area < 0) return VoronoiWinding::Clockwise;
    return area > 0 ? VoronoiWinding::Counterclockwise : VoronoiWinding::None;
}

Vec2F VoronoiPolygon::Centroid() const {
    const Vec2F origin = Points[0];
    const Moments sum = MomentsOf(Points.Items(), origin);
    const double scale = 3 * sum.DoubleArea;
    return {static_cast<float>(origin.X + sum.X / scale), static_cast<float>(origin.Y + sum.Y / scale)};
}

}  // namespace vaylorn
