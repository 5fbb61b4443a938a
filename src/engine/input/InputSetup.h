#pragma once

#include <string>
#include <vector>

#include "engine/assets/Assets.h"
#include "engine/input/InputElement.h"

namespace vaylorn {

/// Something that the player can do.
class InputAction : public Described {
public:
    FIELDS(Described, Id, Name, IsAxis, IsSteering, IsChoice, OpensScreens, Keys, UsedIn, IsFixed)

    int32_t Id = 0;
    std::string Name;
    bool IsAxis = false;
    /// Goes on when everything else is let go of.
    bool IsSteering = false;
    /// It chooses something: nothing that couldn't be read yet, and once for a double press.
    bool IsChoice = false;
    /// It opens or closes something, so what comes next was asked for.
    bool OpensScreens = false;
    /// What works the action until the player chooses otherwise: names of input elements. A minus before the
    /// name pushes an axis the other way; of a stick that works a button it means the left or lower half.
    std::vector<std::string> Keys;
    /// The situations in which the player may want it; without any, it is wanted everywhere.
    std::vector<std::string> UsedIn;
    /// The player can't give it other keys.
    bool IsFixed = false;

    /// Whether that device works it at all. What has keys may have a mouse button.
    bool IsWorkedBy(DeviceKind device) const;
    /// Whether there is a situation in which the player may want both.
    bool IsUsedWith(const InputAction& other) const;
    /// Whether one key for both would do something that wasn't meant. What shares a key from the start may
    /// go on sharing one.
    bool IsRivalOf(const InputAction& other) const;
};

/// What the player can do and how: the file data/Input.
class InputSetup : public Asset {
public:
    FIELDS(Asset, Actions, HorizontalAction, VerticalAction, SubmitAction, CancelAction, EscapeAction,
           AxisSensitivity, AxisGravity, DeadZone, PressPoint)

    std::vector<InputAction> Actions;
    /// What steers the interface.
    int32_t HorizontalAction = -1;
    int32_t VerticalAction = -1;
    int32_t SubmitAction = -1;
    int32_t CancelAction = -1;
    /// Cancels as well, but never a text that is being written.
    int32_t EscapeAction = -1;
    /// How fast a held key moves an axis, and how fast the axis comes back, each second.
    float AxisSensitivity = 6;
    float AxisGravity = 6;
    /// Sticks rest up to here.
    float DeadZone = 0.15f;
    /// A stick or trigger that works a button holds it from here.
    float PressPoint = 0.5f;

    void Read(AssetReader& reader) override;
};

}  // namespace vaylorn
