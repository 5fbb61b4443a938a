#pragma once

#include "engine/base/Fields.h"

namespace vaylorn {

/// Where something lies in the room that it has.
enum class Align { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight };
ENUM_NAMES(Align, TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight)

/// The part of the free room that goes to the left and below: 0, a half or 1.
inline Vec2F FreeRoomPart(Align align) {
    const int place = static_cast<int>(align);
    return {static_cast<float>(place % 3) / 2, 1 - static_cast<float>(place / 3) / 2};
}

/// Room kept free along the edges.
class Padding final : public Described {
public:
    FIELDS(Described, Left, Right, Top, Bottom)

    Padding() = default;
    explicit Padding(float all) : Padding(all, all, all, all) {}
    Padding(float left, float right, float top, float bottom)
        : Left(left), Right(right), Top(top), Bottom(bottom) {}

    float Left = 0;
    float Right = 0;
    float Top = 0;
    float Bottom = 0;

    Vec2F Size() const { return {Left + Right, Top + Bottom}; }
    bool operator==(const Padding& other) const {
        return Left == other.Left && Right == other.Right && Top == other.Top && Bottom == other.Bottom;
    }
};

}  // namespace vaylorn
