#pragma once

#include "engine/input/InputElement.h"
#include "engine/objects/GameObject.h"

namespace vaylorn {

/// What a press may do, whatever it was made with. Whoever lets a press choose something asks here, and only
/// here:
///
/// 1. Nothing is chosen before it could be read.
/// 2. Keys and gamepad reach what a click would meet.
/// 3. A double press does one thing, except on a control that is made for quick presses.
/// 4. What interrupts the player waits for him, and a gun's button chooses nothing that came while it fired.
class PressRules {
public:
    static PressRules& Get();

    /// Whether the player could have the control in mind: he can read it, it lies in front, and he isn't busy
    /// with something else.
    bool IsOffered(const GameObject& control, const InputElement& button);

    // Whoever claims a press has it, when it is meant for him: the next one who asks finds it used.

    /// The press of this frame for the control, or for the bare page where there is none. One that isn't
    /// meant for it leaves everything as it is.
    bool ClaimPress(const Ref<GameObject>& control, const InputElement& button, Vec2F pointer = {});
    /// The same for what an action does that has no control of its own: it belongs to the selection, or else
    /// to the ship. An action without a press behind it may always do it, and so may one that chooses nothing,
    /// but for a left click on a control, which belongs to that. Whoever listens since this frame has only
    /// come with the press.
    bool ClaimPress(int32_t action, int64_t listeningSince = -1);
    /// The same for the ship, while the player sees her: not for the other half of what chose something.
    bool ClaimForShip(int32_t action);
    /// A click on a control, or at sea on an instrument, belongs to that, whatever else the left button does.
    static bool IsClickOnControl(int32_t action);
    /// Presses mean something else from now on, as they do once the ship is made fast.
    void EndQuickPresses();
    /// A step that leads on from the control, if it may. What was pressed before is over then.
    bool ClaimStep(const Ref<GameObject>& control);

    /// The player passes over it and means the world behind: it has only just come, or while he was firing.
    bool IsPassedOver(const GameObject& object, const InputElement& button) const;
    /// Whether a click in the middle of the control would meet it; for what is scrolled away, one in the
    /// middle of its list.
    static bool IsInFront(const GameObject& control);

    /// Whether it stood there when the player pressed: what came in this very frame hears nothing of a way
    /// back.
    bool WasSeen(const Ref<GameObject>& control) const;

    /// Whether the world is what the player sees, and not a picture, a page or a fade over all of it.
    bool IsWorldInView();

    /// What opens now interrupts the player.
    void NoteInterruption();
    /// A gun has taken a press of the button, or fires on while it is held.
    void NoteShot(const InputElement& button);
    /// Where keys go on while nothing is selected.
    void SetPlace(const Ref<GameObject>& control) { _place = control; }

    /// At the end of each frame: this is what the player sees when he presses next.
    void Look(const Ref<GameObject>& selected, Vec2F pointer);

private:
    static constexpr double longAgo = -1e6;

    /// What a button did lately.
    struct Past {
        InputElement Button;
        double PressedAt = longAgo;
        /// Of the pointer; for keys it stays the same.
        Vec2F Place = {};
        /// Empty for the ship.
        Ref<GameObject> Control = nullptr;
        /// Lists make their rows anew: a control of the same name is the same one.
        std::string Path = {};
        double FiresSince = longAgo;
        double FiredAt = longAgo;
    };

    Past& PastOf(const InputElement& button);
    static void Note(Past& past, const Ref<GameObject>& control, Vec2F pointer);
    static bool IsOtherHalf(const Past& past, const Ref<GameObject>& control, Vec2F pointer);
    /// Quick presses go on with a control that was read before the first of them, even if it was made anew.
    static bool IsPressedOn(const Past& past, const GameObject& control);
    bool IsInterrupting(double since) const;
    bool IsBusy(const Past& past, double since) const;

    std::vector<Past> _pasts;
    Ref<GameObject> _seen;
    Ref<GameObject> _place;
    /// The answer of a frame, which is asked for many times.
    std::pair<int64_t, bool> _isWorldInView = {-1, false};
    double _interruptedAt = longAgo;
    double _steppedAt = longAgo;
    /// The pointer hasn't gone far from there since.
    Vec2F _restPlace;
    double _restsSince = longAgo;
};

}  // namespace vaylorn
