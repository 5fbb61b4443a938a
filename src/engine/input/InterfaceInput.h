#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Values.h"
#include "engine/input/InputElement.h"

namespace vaylorn {

/// A quick press can begin and end within one frame; then it went down and up, and is not held.
struct PointerButtonInput {
    bool IsHeld = false;
    bool WentDown = false;
    bool WentUp = false;
    /// Where the pointer was then; nothing for where it is now.
    std::optional<Vec2F> DownAt = {};
    std::optional<Vec2F> UpAt = {};
};

enum class PointerButton { Left, Right, Middle };

/// Keys that change a text or move in it. One that is held repeats.
enum class EditKey { Left, Right, Up, Down, Home, End, Backspace, Delete, Enter };

/// What the player did since the last frame, as far as it concerns the interface.
struct InterfaceInput {
    /// In pixels of the screen, origin bottom left.
    Vec2F Pointer;
    /// False without a mouse, and while the game hides its pointer: then nothing is hovered or clicked.
    bool HasPointer = false;
    /// By `PointerButton`.
    std::array<PointerButtonInput, 3> Buttons;
    /// In notches; up and right are positive.
    Vec2F Wheel;
    /// Where the player steers the selection, from −1 to 1, for as long as the keys or the stick are held.
    /// The interface makes steps of it.
    Vec2F Navigation;
    /// Went down in this frame.
    bool Submit = false;
    bool Cancel = false;
    /// What `Submit` was pressed with.
    InputElement SubmitButton = Key::Return;
    /// What was typed, ready made.
    std::string Text;
    std::vector<EditKey> EditKeys;
};

/// Where the interface gets its input from: the devices, or a recording.
class IInterfaceInput {
public:
    virtual ~IInterfaceInput() = default;
    /// Called once a frame. `input` is cleared but for its memory, so that reading needs no new one.
    virtual void Read(InterfaceInput& input) = 0;
    /// While a text field takes what is typed, letter keys mean nothing else.
    virtual void SetTyping(bool isTyping) = 0;
};

}  // namespace vaylorn
