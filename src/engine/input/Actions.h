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

    /// Presses mean something else from now on: something has opened, or closed. What is held counts as let
    /// go until it is pressed anew, and no press that isn't meant for what is there now does anything. Only
    /// steering goes on.
    static void LetGo(bool hasOpened = false);
    /// Whether the last press of the action can be meant for what came at that time.
    static bool IsMeantFor(int32_t action, double since);
    /// The interface has taken a press or step, so what comes now doesn't come by itself.
    static void NoteAnswer();
    /// Whether what came at that time came by itself.
    static bool CameByItself(double since);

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
