#include "chart/voronoi/VoronoiEdgeList.h"

#include "chart/voronoi/VoronoiPool.h"

namespace vaylorn {

bool VoronoiHalfEdge::LiesLeftOf(Vec2F point) const {
    const Vec2F lower = Edge->LeftSite()->Coord();
    const Vec2F upper = Edge->RightSite()->Coord();
    // The arc of the upper site spreads around its x, between the two halves of the edge.
    const bool isLeftHalf = Side == VoronoiSide::Left;
    const bool isRightOfUpper = point.X > upper.X;
    if (isLeftHalf == isRightOfUpper) return isLeftHalf;
    // Between sites at the same height the edge stands upright, and nothing lies right of its right half.
    if (lower.Y == upper.Y) return isLeftHalf && 2 * double{point.X} > double{lower.X} + upper.X;

    // An arc runs |point - site|^2 / 2 (point.Y - site.Y) below the point. The higher one is the front.
    const double lowerX = double{point.X} - lower.X;
    const double lowerY = double{point.Y} - lower.Y;
    const double upperX = double{point.X} - upper.X;
    const double upperY = double{point.Y} - upper.Y;
    const bool isOverUpperArc =
        (upperX * upperX + upperY * upperY) * lowerY < (lowerX * lowerX + lowerY * lowerY) * upperY;
    return isLeftHalf == isOverUpperArc;
}

VoronoiEdgeList::VoronoiEdgeList() {
    _leftEnd.Right = &_rightEnd;
    _rightEnd.Left = &_leftEnd;
    // The left end is the root, so that no other node lacks a parent.
    _leftEnd._priority = std::numeric_limits<uint32_t>::max();
}

VoronoiEdgeList::~VoronoiEdgeList() {
    while (_leftEnd.Right != &_rightEnd) Remove(*_leftEnd.Right);
}

VoronoiHalfEdge& VoronoiEdgeList::Insert(VoronoiHalfEdge& left, VoronoiEdge& edge, VoronoiSide side) {
    VoronoiHalfEdge& added = VoronoiPool<VoronoiHalfEdge>::Take();
    added.Edge = &edge;
    added.Side = side;
    added.Left = &left;
    added.Right = left.Right;
    added.PendingEvent = 0;
    left.Right->Left = &added;
    left.Right = &added;

    // Of two neighbours, one is always free on the side of the other.
    added._parent = left._upper ? added.Right : &left;
    (left._upper ? added.Right->_lower : left._upper) = &added;
    added._lower = nullptr;
    added._upper = nullptr;
    // Random priorities keep the tree flat whatever the sites.
    _dice = _dice * 1664525 + 1013904223;
    added._priority = _dice >> 1;
    while (added._priority > added._parent->_priority) RotateUp(added);
    return added;
}

void VoronoiEdgeList::Remove(VoronoiHalfEdge& halfEdge) {
    while (halfEdge._lower && halfEdge._upper) {
        const bool isLowerNext = halfEdge._lower->_priority > halfEdge._upper->_priority;
        RotateUp(isLowerNext ? *halfEdge._lower : *halfEdge._upper);
    }
    VoronoiHalfEdge* child = halfEdge._lower ? halfEdge._lower : halfEdge._upper;
    VoronoiHalfEdge& parent = *halfEdge._parent;
    (parent._lower == &halfEdge ? parent._lower : parent._upper) = child;
    if (child) child->_parent = &parent;

    halfEdge.Left->Right = halfEdge.Right;
    halfEdge.Right->Left = halfEdge.Left;
    halfEdge.PendingEvent = 0;
    VoronoiPool<VoronoiHalfEdge>::Return(halfEdge);
}

VoronoiHalfEdge& VoronoiEdgeList::LeftNeighbourOf(Vec2F point) {
    VoronoiHalfEdge* found = &_leftEnd;
    VoronoiHalfEdge* node = _leftEnd._upper;
    while (node) {
        const bool isLeft = node->LiesLeftOf(point);
        if (isLeft) found = node;
        node = isLeft ? node->_upper : node->_lower;
    }
    return *found;
}

void VoronoiEdgeList::RotateUp(VoronoiHalfEdge& node) {
    VoronoiHalfEdge& parent = *node._parent;
    VoronoiHalfEdge& above = *parent._parent;
    (above._lower == &parent ? above._lower : above._upper) = &node;
    const bool wasLower = parent._lower == &node;
    VoronoiHalfEdge*& moved = wasLower ? node._upper : node._lower;
    (wasLower ? parent._lower : parent._upper) = moved;
    if (moved) moved->_parent = &parent;
    moved = &parent;
    parent._parent = &node;
    node._parent = &above;
}

}  // namespace vaylorn
