#include "engine/ui/layout/LayoutGroup.h"

namespace vaylorn {

namespace {

/// Nothing is longer; a view that is made endless to measure a list in it would spoil the sums.
constexpr float longestRoom = 1e7f;

}  // namespace

float LayoutGroup::Room(Axis axis) const {
    const float length = Along(axis, Rect().Rect().Size()) - Along(axis, _padding.Size());
    return std::clamp(length, 0.0f, longestRoom);
}

float LayoutGroup::FreePartBefore(Axis axis) const {
    const Vec2F part = FreeRoomPart(_alignment);
    return axis == Axis::X ? part.X : 1 - part.Y;
}

}  // namespace vaylorn
