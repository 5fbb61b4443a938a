#pragma once

#include "engine/base/Values.h"

namespace vaylorn {

enum class MouseButton { Left, Right, Middle, Back, Forward };

/// The pointer as it is in this frame. Positions are pixels of the screen, origin bottom left, y up.
class Mouse {
public:
    static Vec2F Position();
    /// Since the last frame.
    static Vec2F Movement();
    /// Steps of the wheel since the last frame; up and to the right are positive.
    static Vec2F Wheel();

    /// Where the button was pressed last.
    static Vec2F PressPlace(MouseButton button);

    static bool IsHeld(MouseButton button);
    static bool WentDown(MouseButton button);
    static bool WentUp(MouseButton button);

    static bool IsCursorVisible();
    static void SetCursorVisible(bool isVisible);
};

}  // namespace vaylorn
