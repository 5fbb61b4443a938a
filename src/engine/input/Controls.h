#pragma once

#include <functional>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/input/InputElement.h"
#include "engine/input/InputSetup.h"
#include "engine/reactive/Stream.h"

namespace vaylorn {

/// One thing that works an action; an action may have several, and an element several actions.
struct Binding {
    int32_t Action = 0;
    InputElement Element = {};
    /// Pushes an axis the other way; of a stick that works a button: its left or lower half.
    bool IsNegative = false;

    /// As files write it, without the action: "A", or "-A" for the other way.
    static std::optional<Binding> Parse(std::string_view text);
    std::string ToText() const;
    /// For people.
    std::string Label() const;
    bool operator==(const Binding&) const = default;
};

/// What came of the player's choice of a key.
struct KeyChoice {
    bool IsDone = true;
    /// What the key worked before: all of it, or only what keeps it.
    std::vector<Binding> Others;
};

/// What works each action: as data/Input has it, and as the player changed it.
class Controls {
public:
    static const InputSetup& Setup();
    /// Null when there is no such action.
    static const InputAction* FindAction(int32_t action);
    static const InputAction* FindAction(std::string_view name);
    static std::span<const Binding> Bindings();
    /// For prompts: how the first element of that device that works the action is called. Nothing when there
    /// is none.
    static std::optional<std::string> LabelOf(int32_t action, DeviceKind device);
    /// The first that works the action on that device.
    static std::optional<Binding> FirstOf(int32_t action, DeviceKind device);
    /// Something else works an action from now on.
    static Subject<>& Changed();

    /// Gives the action this key in place of the one that it has. Whatever else had the key gets that one for
    /// it. Where that can't be, nothing changes: no action is left without a key.
    static KeyChoice Choose(const Binding& chosen);
    /// Waits for the player to press a key or button or to push a stick, and tells which, once; nothing when
    /// it was Escape, or what goes back on another device. The action is for the caller to fill in. Until
    /// then, or until the subscription ends, all actions rest.
    static Subscription Listen(DeviceKind device, std::function<void(const std::optional<Binding>&)> chosen);

    /// Keeps what the player changed, in a file of the user's folder.
    static void Save();
    /// Back to what was saved last. Keys of the player's that contradict one another are left out.
    static void Load();
    /// Back to data/Input, without saving.
    static void RestoreDefaults(DeviceKind device);
    /// To tell whether prompts should show keys or gamepad buttons.
    static DeviceKind LastUsedDevice();

private:
    friend class Actions;
    friend class Input;
    struct State;
    static State& Own();
    static void Start();
    static void Stop();
    static void AnswerListener();
    static bool IsListening();
    /// Another key for what has lost one, from those that have become free; false when it is left with none.
    static bool FindOther(const Binding& loser, const std::vector<Binding>& freed);
};

}  // namespace vaylorn
