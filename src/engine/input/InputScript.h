#pragma once

#include <filesystem>
#include <functional>
#include <optional>
#include <string>

#include "engine/base/Values.h"

namespace vaylorn {

class InputElement;

/// Input from a text file instead of a person. Each line is a step; lines that begin with # say what for.
/// What came while a `wait` ran, and what a `click` names, is looked at for a moment before the play goes on,
/// as a person would: the game takes no press for what nobody can have read.
///
///     frames 30                    lets so many frames pass, each a 60th of a second
///     play parts/to-sea            the steps of another file, named from this one's folder
///     wait 600 object Quit         until the condition holds, but 600 frames at most
///     wait 60 no text Tern Landing or until it doesn't
///     tap Return                   presses and lets go; `down` and `up` do one of the two
///     seek Down: Sound             taps the key until that is selected, wherever in the list it stands
///     set Left Stick X 0.5         pushes a stick or trigger; 0 lets go
///     point 640 360                moves the pointer, in pixels from the left and from below
///     click 640 360                or `click Title/Menu/Start`: the middle of what has this name, or else
///                                  of the label with this text; `point` takes a name too
///     scroll -1                    turns the wheel
///     type Ada                     for text fields
///     connect                      plugs in a gamepad of the recording's own; `disconnect` pulls it out
///     connect spare                or a second one, which is never touched
///     leave                        turns to another window, and lets go of the mouse there
///     screenshot port.png          into the folder "recorded-pictures" of the player's files
///
/// The interface gives the conditions `object NAME`, `selected NAME` and `text WORDS`, the program gives
/// `quitting`; the game may add more, and steps of its own.
///
/// A wait in vain, and anything else that fails, is an error in the log with file and line, and ends the
/// play.
class InputScript {
public:
    static void Play(const std::filesystem::path& file);
    static bool IsPlaying();
    /// Nothing comes after the step that is being done, but for a `wait 5 quitting`.
    static bool IsAtLastStep();
    /// For a game that has quit: a last `wait 5 quitting` passes, and any other step left is an error.
    static void ExpectEnd();
    /// Writes what the player does, in the form that `Play` reads.
    static void Record(const std::filesystem::path& file);

    /// What `wait` can name; the condition gets what stands behind its name.
    static void AddCondition(const std::string& name, std::function<bool(const std::string& rest)> condition);
    /// A step that is done at once; it gets what stands behind its name.
    static void AddStep(const std::string& name, std::function<void(const std::string& rest)> step);
    /// One that goes on for some time: what it makes of its line is asked in each frame until it is done.
    using LastingStep = std::function<std::function<bool()>(const std::string& rest)>;
    static void AddLastingStep(const std::string& name, LastingStep step);
    /// For such steps: a key or button goes down with 1 and up with 0.
    static void Push(const InputElement& element, float value);
    /// File and line of the step that is being done, for what it has to tell.
    static std::string Place();
    /// Where something that has a name lies on the screen, for `click` and `point`.
    static void SetFinder(std::function<std::optional<Vec2F>(const std::string& name)> finder);

private:
    friend class Input;
    static void Advance();
    static void Stop();
};

}  // namespace vaylorn
