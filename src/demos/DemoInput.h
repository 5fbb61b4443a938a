#pragma once

#include "engine/input/Keyboard.h"
#include "engine/input/Mouse.h"
#include "engine/render/Camera.h"

namespace vaylorn {

/// Demonstrations read the keys and the mouse themselves, whatever the player's controls are in the game.
struct DemoInput {
    static bool IsLeftHeld() { return Keyboard::IsHeld(Key::A) || Keyboard::IsHeld(Key::Left); }
    static bool IsRightHeld() { return Keyboard::IsHeld(Key::D) || Keyboard::IsHeld(Key::Right); }
    static bool IsUpHeld() { return Keyboard::IsHeld(Key::W) || Keyboard::IsHeld(Key::Up); }
    static bool IsDownHeld() { return Keyboard::IsHeld(Key::S) || Keyboard::IsHeld(Key::Down); }

    // -1, 0 or 1.
    static float Horizontal() { return static_cast<float>(IsRightHeld() - IsLeftHeld()); }
    static float Vertical() { return static_cast<float>(IsUpHeld() - IsDownHeld()); }

    static Vec2F PointerIn(const Camera& camera) { return camera.ScreenToWorld(Mouse::Position()).XY(); }
};

}  // namespace vaylorn
