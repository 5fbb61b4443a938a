#pragma once

#include "engine/time/Time.h"
#include "engine/ui/events/PressRules.h"

namespace vaylorn {

/// The actions that code names; data/Input lists all of them, with the keys that work them.
namespace ActionId {

constexpr int32_t Turn = 0;
constexpr int32_t Thrust = 1;
constexpr int32_t Chart = 2;
constexpr int32_t Scout = 3;
constexpr int32_t Pause = 5;
constexpr int32_t PrimaryWeapon = 7;
constexpr int32_t SecondaryWeapon = 8;
constexpr int32_t LateralRight = 10;
constexpr int32_t LateralLeft = 11;
constexpr int32_t DeveloperMenu = 13;
constexpr int32_t CruiseControl = 16;
constexpr int32_t Interact = 17;
constexpr int32_t NavigateHorizontal = 18;
constexpr int32_t NavigateVertical = 19;
constexpr int32_t SecondChoice = 20;
constexpr int32_t Back = 21;
constexpr int32_t ThirdChoice = 26;
constexpr int32_t PreviousTab = 27;
constexpr int32_t NextTab = 28;
constexpr int32_t ShipObjects = 30;
constexpr int32_t Outfitting = 31;
constexpr int32_t Character = 33;
constexpr int32_t Journal = 34;
constexpr int32_t Hold = 35;
constexpr int32_t Scroll = 37;
constexpr int32_t PortMenu = 41;
constexpr int32_t Horn = 42;
constexpr int32_t BugReport = 43;
constexpr int32_t SwapDevice = 44;
constexpr int32_t QuickMenu = 45;
constexpr int32_t OtherPanel = 46;
constexpr int32_t QuickMenuChoice = 49;

}  // namespace ActionId

/// What became of an action.
struct InputActionEvent {
    int32_t Action = 0;
    /// From −1 to 1; 0.5 for a button that is held.
    float Value = 0;
    /// Game time of the frame.
    float DeltaTime = 0;

    bool HasValue() const { return Value != 0; }
};

/// What the player wants the game to do, from whatever device.
class IInputDeviceService {
public:
    virtual ~IInputDeviceService() = default;

    /// In each frame for every action that is not at rest, and once more with 0 when it comes to rest.
    virtual Stream<InputActionEvent> InputEvents() const = 0;
    /// In each frame for every button that is held.
    virtual Stream<InputActionEvent> HeldEvents() const = 0;
    virtual Stream<InputActionEvent> PressEvents() const = 0;
    virtual Stream<InputActionEvent> ReleaseEvents() const = 0;

    Stream<InputActionEvent> InputEvents(int32_t action) const { return Only(action, InputEvents()); }
    /// Not the press that led to the listener. Of actions that choose something, only presses that are meant.
    Stream<InputActionEvent> PressEvents(int32_t action) const {
        return Only(action, PressEvents()).Where([since = Time::Frame()](const auto& event) {
            return PressRules::Get().ClaimPress(event.Action, since);
        });
    }

    /// For pages on which nothing can be paused: there the key for it goes back, too.
    Stream<InputActionEvent> BackEvents() const {
        return PressEvents().Where([since = Time::Frame()](const InputActionEvent& event) {
            const bool goesBack = event.Action == ActionId::Back || event.Action == ActionId::Pause;
            return goesBack && PressRules::Get().ClaimPress(event.Action, since);
        });
    }

    virtual InputActionEvent GetAction(int32_t action) const = 0;
    /// How the key or button is called that works the action, on the device in use.
    virtual std::string GetActionGlyph(int32_t action) const = 0;

    /// From here on only presses of the developer menu, the bug report and the swap of devices come through.
    virtual void DisableInput() = 0;
    virtual void EnableInput() = 0;

private:
    static Stream<InputActionEvent> Only(int32_t action, const Stream<InputActionEvent>& events) {
        return events.Where([action](const InputActionEvent& event) { return event.Action == action; });
    }
};

}  // namespace vaylorn
