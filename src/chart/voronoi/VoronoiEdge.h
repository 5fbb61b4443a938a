#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "engine/base/Values.h"

namespace vaylorn {

class VoronoiSite;

enum class VoronoiSide : uint8_t { Left, Right };

constexpr VoronoiSide Other(VoronoiSide side) {
    return side == VoronoiSide::Left ? VoronoiSide::Right : VoronoiSide::Left;
}

/// Where three regions meet. It has a place only until the sweep ends; afterwards it tells which edges meet.
struct VoronoiVertex {
    double X = 0;
    double Y = 0;
    int32_t Index = 0;

    /// Gives it the next number of all vertices since the program started.
    void AssignIndex();
    std::string ToText() const;
};

/// The border between the regions of two sites: a part of the line A x + B y = C, where A or B is 1.
class VoronoiEdge {
public:
    VoronoiEdge();
    /// The line halfway between two sites. Both get it as one of their edges.
    static VoronoiEdge& CreateBisector(VoronoiSite& left, VoronoiSite& right);
    /// Takes it out of its diagram and back into the pool.
    void Dispose();

    double A() const { return _a; }
    double B() const { return _b; }
    double C() const { return _c; }
    /// Its number among all edges since the program started; stays when the edge is used again.
    int32_t Index() const { return _index; }

    VoronoiSite* SiteOn(VoronoiSide side) const { return _sites[static_cast<size_t>(side)]; }
    VoronoiSite* LeftSite() const { return SiteOn(VoronoiSide::Left); }
    VoronoiSite* RightSite() const { return SiteOn(VoronoiSide::Right); }
    float SiteDistance() const;

    /// Null where the edge runs to infinity.
    VoronoiVertex* VertexOn(VoronoiSide side) const { return _vertices[static_cast<size_t>(side)]; }
    void SetVertexOn(VoronoiSide side, VoronoiVertex& vertex) {
        _vertices[static_cast<size_t>(side)] = &vertex;
    }
    /// Only sites on the hull have edges that run to infinity.
    bool IsOnConvexHull() const { return !VertexOn(VoronoiSide::Left) || !VertexOn(VoronoiSide::Right); }

    /// Finds the part inside the bounds. An edge that misses them keeps what it had, at first nothing.
    void ClipTo(const RectF& bounds);
    bool IsVisible() const { return _isVisible; }
    /// Where the visible part ends.
    Vec2F ClippedEnd(VoronoiSide side) const { return _clippedEnds[static_cast<size_t>(side)]; }

    std::string ToText() const;

private:
    double _a = 0;
    double _b = 0;
    double _c = 0;
    std::array<VoronoiSite*, 2> _sites{};
    std::array<VoronoiVertex*, 2> _vertices{};
    std::array<Vec2F, 2> _clippedEnds{};
    bool _isVisible = false;
    int32_t _index;
};

}  // namespace vaylorn
