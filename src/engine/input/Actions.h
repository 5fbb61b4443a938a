#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

#include "engine/input/InputElement.h"
#include "engine/reactive/Stream.h"

namespace vaylorn {

/// What became of an action in this frame.
struct ActionValue {
    int32_t Action = 0;
    float Value = 0;
};

/// What the player wants to do, whatever device it comes from. Which actions there are, and what works them,
/// is said by `Controls`; here they go by their numbers. An unknown one rests.
class Actions {
public:
    /// From one half of a double press to the other at the most, in seconds.
    static constexpr double DoublePress = 0.3;

    /// From -1 to 1. A key moves an axis there in a moment, not at once.
    static float Value(int32_t action);
    /// The same without that moment.
    static float RawValue(int32_t action);
    /// Buttons; of an axis, its positive half.
    static bool IsHeld(int32_t action);
    static bool WentDown(int32_t action);
    static bool WentUp(int32_t action);
    /// The key, button or trigger that holds it; nothing while it isn't held.
    static std::optional<InputElement> CauseOf(int32_t action);

    /// Presses mean something else from now on: something has opened, or closed. What is held counts as let
    /// go until it is pressed anew. Only steering goes on.
    static void LetGo();
    /// The same for one action, whose press meant something else.
    static void LetGo(int32_t action);

    // Each frame all presses come first, then the releases, then what is held, then the values.

    static Subject<ActionValue>& Pressed();
    static Subject<ActionValue>& Released();
    /// In each frame while the action is held.
    static Subject<ActionValue>& Held();
    /// In each frame while the action is not at rest, and once more with 0 when it comes to rest.
    static Subject<ActionValue>& Values();

private:
    friend class Input;
    struct State;
    static State& Own();
    static void Start();
    static void Stop();
    static void Advance();
};

}  // namespace vaylorn
