#pragma once

#include "engine/base/List.h"
#include "engine/base/Values.h"

namespace vaylorn {

enum class VoronoiWinding { Clockwise, Counterclockwise, None };

/// A closed ring of points: the last one joins the first.
struct VoronoiPolygon {
    List<Vec2F> Points;

    /// Positive when the ring runs counter-clockwise.
    float SignedDoubleArea() const;
    float Area() const { return std::abs(SignedDoubleArea() / 2); }
    VoronoiWinding Winding() const;
    /// Not finite for a ring without an area.
    Vec2F Centroid() const;
};

}  // namespace vaylorn
