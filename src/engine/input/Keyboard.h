#pragma once

#include <cstdint>
#include <span>
#include <string>

namespace vaylorn {

/// Keys by their place, named as on an English keyboard. The numbers are those of the USB standard, so keys
/// that the code never names have one too.
enum class Key : int32_t {
    None = 0,
    A = 4,
    B,
    C,
    D,
    E,
    F,
    G,
    H,
    I,
    J,
    K,
    L,
    M,
    N,
    O,
    P,
    Q,
    R,
    S,
    T,
    U,
    V,
    W,
    X,
    Y,
    Z,
    Return = 40,
    Escape,
    Backspace,
    Tab,
    Space,
    F1 = 58,
    Home = 74,
    PageUp,
    Delete,
    End,
    PageDown,
    Right,
    Left,
    Down,
    Up,
    KeypadEnter = 88,
    LeftControl = 224,
    LeftShift,
    LeftAlt,
    RightControl = 228,
    RightShift,
    RightAlt
};

/// One step of typing: a key that went down or repeats because it is held, or the text that came of it.
struct KeyStroke {
    vaylorn::Key Key = vaylorn::Key::None;
    std::string Text = {};
    bool HasShift = false;
    bool HasControl = false;
};

/// The keys as they are in this frame. A key that was only tapped between two frames went down and up in one.
class Keyboard {
public:
    static bool IsHeld(Key key);
    static bool WentDown(Key key);
    static bool WentUp(Key key);
    /// What was typed since the last frame, in its order; for text fields.
    static std::span<const KeyStroke> Strokes();
};

}  // namespace vaylorn
