#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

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
    /// From -1 to 1. A key moves an axis there in a moment, not at once.
    static float Value(int32_t action);
    /// The same without that moment.
    static float RawValue(int32_t action);
    /// Buttons; of an axis, its positive half.
    static bool IsHeld(int32_t action);
    static bool WentDown(int32_t action);
    static bool WentUp(int32_t action);
    /// Only a button of the mouse pushes it at the moment.
    static bool IsByMouse(int32_t action);

    /// A press belongs to where it began: what is held now counts as let go until it is pressed anew, and not
    /// by the other half of a double press. Only steering goes on.
    static void LetGo();
    /// The same when what comes next could be chosen at once: there the other half isn't meant for anything.
    static void LetGoOfAll();
    /// From one half of a double press to the other at the most, in seconds.
    static constexpr double DoublePress = 0.3;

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
