#pragma once

#include <array>

#include "engine/input/ButtonUse.h"
#include "engine/objects/GameObject.h"

namespace vaylorn {

/// With what the player chooses.
enum class Hand { Pointer, Submit, Cancel };

/// Nobody chooses what he can't have read. Every press is shown to the guard before a control hears of it,
/// whatever device it comes from. It lets pass what has stood readable for a moment, and longer where it came
/// by itself. The other half of a double press passes only where the first half did, as with a button that
/// counts.
class ReadingGuard {
public:
    /// At each press: whether it is meant for that object. Empty where there is nothing to choose.
    bool Passes(Hand hand, const Ref<GameObject>& object, Vec2F pointer);
    /// The player steered to something else.
    void NoteStep();

private:
    struct Presses {
        ButtonUse Use;
        Vec2F Pointer;
        /// What the last one chose that wasn't another half.
        std::string Thing;
    };

    std::array<Presses, 3> _presses;
};

}  // namespace vaylorn
