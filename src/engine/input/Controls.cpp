#include "engine/input/Controls.h"

#include <algorithm>
#include <ranges>

#include "engine/base/Log.h"
#include "engine/input/Actions.h"
#include "engine/input/DeviceState.h"
#include "engine/platform/Files.h"
#include "engine/time/Time.h"

namespace vaylorn {

namespace {

constexpr std::string_view setupPath = "data/Input";
const UserFile ownKeysFile("controls.json");
/// That one action has on one device. All are compared with one another, and nobody needs a file's hundred
/// thousand.
constexpr size_t mostKeys = 20;

using KeysByAction = Dictionary<std::string, std::vector<std::string>>;

/// What the player changed: for each device the actions whose keys are no longer those of the setup.
struct OwnKeys : Described {
    FIELDS_HERE(Described, Keyboard, Mouse, Gamepad)
    KeysByAction Keyboard;
    KeysByAction Mouse;
    KeysByAction Gamepad;

    KeysByAction& Of(DeviceKind device) {
        return device == DeviceKind::Keyboard ? Keyboard : device == DeviceKind::Mouse ? Mouse : Gamepad;
    }
};

constexpr DeviceKind allDevices[] = {DeviceKind::Keyboard, DeviceKind::Mouse, DeviceKind::Gamepad};

std::vector<std::string> KeysOf(const std::vector<Binding>& bindings, int32_t action, DeviceKind device) {
    std::vector<std::string> keys;
    for (const Binding& binding : bindings) {
        const bool isMeant = binding.Action == action && binding.Element.Device() == device;
        if (isMeant) keys.push_back(binding.ToText());
    }
    return keys;
}

/// Adds those of the keys that belong to the device.
void AddKeys(std::vector<Binding>& bindings, int32_t action, DeviceKind device,
             const std::vector<std::string>& keys, const std::string& source) {
    for (const std::string& key : keys | std::views::take(mostKeys)) {
        std::optional<Binding> binding = Binding::Parse(key);
        if (!binding) {
            Log::Warning(source + ": there is no key, button or stick \"" + key + "\"");
        } else if (binding->Element.Device() == device) {
            binding->Action = action;
            bindings.push_back(*binding);
        }
    }
}

/// Gives the actions other keys.
void ReplaceKeys(std::vector<Binding>& bindings, DeviceKind device, const KeysByAction& changes,
                 const std::string& source) {
    for (const auto& [name, keys] : changes) {
        const InputAction* const action = Controls::FindAction(name);
        // Actions come and go with the versions of the game.
        if (!action || !action->IsWorkedBy(device)) continue;
        std::erase_if(bindings, [&](const Binding& binding) {
            return binding.Action == action->Id && binding.Element.Device() == device;
        });
        AddKeys(bindings, action->Id, device, keys, source + " for \"" + name + "\"");
    }
}

std::vector<Binding> DefaultBindings(DeviceKind device) {
    std::vector<Binding> bindings;
    const std::string source(setupPath);
    for (const InputAction& action : Controls::Setup().Actions) {
        AddKeys(bindings, action.Id, device, action.Keys, source);
    }
    return bindings;
}

/// What the same movement of the same element works too, though it is used together with that action.
std::vector<Binding> ConflictsOf(const Binding& binding) {
    std::vector<Binding> conflicts;
    const InputAction* const action = Controls::FindAction(binding.Action);
    for (const Binding& other : Controls::Bindings()) {
        if (other.Element != binding.Element) continue;
        const InputAction* const rival = Controls::FindAction(other.Action);
        if (!action || !rival) continue;
        const bool isOtherWay = other.IsNegative != binding.IsNegative;
        // The two halves of a stick can work two buttons.
        const bool isOtherHalf =
            binding.Element.HasTwoWays() && !action->IsAxis && !rival->IsAxis && isOtherWay;
        // A key can't push an axis both ways.
        const bool isRival = action == rival ? isOtherWay : action->IsRivalOf(*rival);
        if (isRival && !isOtherHalf) conflicts.push_back(other);
    }
    return conflicts;
}

/// What the action has until now, as far as this key can stand in for it.
std::vector<Binding> ReplacedBy(const Binding& chosen) {
    const InputAction* const action = Controls::FindAction(chosen.Action);
    const std::span<const Binding> all = Controls::Bindings();
    std::vector<Binding> replaced(all.begin(), all.end());
    std::erase_if(replaced, [&](const Binding& old) {
        // The other way of the axis still needs its key, or the stick.
        const bool isNeeded = action && action->IsAxis && !chosen.Element.HasTwoWays() &&
                              (old.Element.HasTwoWays() || old.IsNegative != chosen.IsNegative);
        // Escape ends the choosing, so nobody could choose it again.
        return old.Action != chosen.Action || old.Element.Device() != chosen.Element.Device() || isNeeded ||
               old.Element == InputElement(Key::Escape);
    });
    return replaced;
}

/// Whether the action has a key left for what this one did.
bool HasKey(const Binding& lost) {
    const InputAction* const action = Controls::FindAction(lost.Action);
    const auto has = [&](bool isNegative) {
        return std::ranges::any_of(Controls::Bindings(), [&](const Binding& binding) {
            const bool isThisWay =
                !action->IsAxis || binding.Element.HasTwoWays() || binding.IsNegative == isNegative;
            return binding.Action == lost.Action && isThisWay &&
                   AreUsedTogether(binding.Element.Device(), lost.Element.Device());
        });
    };
    const bool needsBoth = action->IsAxis && lost.Element.HasTwoWays();
    return has(lost.IsNegative) && (!needsBoth || has(!lost.IsNegative));
}

/// Drops what was changed for the actions that share a key with a rival, or have lost their last one.
/// Answers whether there was any.
bool DropFaulty(OwnKeys& changed) {
    bool hasDropped = false;
    const auto drop = [&](const Binding& faulty) {
        const std::string& name = Controls::FindAction(faulty.Action)->Name;
        for (const DeviceKind device : allDevices) {
            if (AreUsedTogether(device, faulty.Element.Device())) {
                hasDropped |= changed.Of(device).Remove(name);
            }
        }
    };
    for (const Binding& binding : Controls::Bindings()) {
        if (!ConflictsOf(binding).empty()) drop(binding);
    }
    for (const DeviceKind device : allDevices) {
        for (const Binding& usual : DefaultBindings(device)) {
            if (!HasKey(usual)) drop(usual);
        }
    }
    return hasDropped;
}

/// Escape does so for whoever chooses a key of that device, and so does what goes back on the others.
bool HasGoneBack(DeviceKind chosenFor) {
    if (Keyboard::WentDown(Key::Escape)) return true;
    return std::ranges::any_of(allDevices, [&](DeviceKind device) {
        const auto pushed = device == chosenFor ? std::nullopt : DeviceState::Get().FirstPushed(device);
        return pushed && std::ranges::any_of(Controls::Bindings(), [&](const Binding& binding) {
                   return binding.Action == Controls::Setup().CancelAction &&
                          binding.Element == pushed->Element;
               });
    });
}

}  // namespace

struct Controls::State {
    Ref<InputSetup> Setup;
    std::vector<Binding> Bindings;
    /// Somebody waits for the player to press something on this device.
    std::shared_ptr<Subject<std::optional<Binding>>> Listening;
    DeviceKind ListeningTo = DeviceKind::Keyboard;
    /// The press that led there, whose other half is no answer.
    InputElement Opener = {};
    double ListeningSince = 0;
};

std::optional<Binding> Binding::Parse(std::string_view text) {
    // A minus alone is the key of that name.
    const bool isNegative = text.size() > 1 && text.starts_with('-');
    const std::optional<InputElement> element = InputElement::Find(text.substr(isNegative ? 1 : 0));
    if (!element) return std::nullopt;
    return Binding{.Element = *element, .IsNegative = isNegative};
}

std::string Binding::ToText() const { return (IsNegative ? "-" : "") + Element.Name(); }

std::string Binding::Label() const {
    const InputAction* const action = Controls::FindAction(Action);
    const bool isHalf = Element.HasTwoWays() && action && !action->IsAxis;
    return isHalf ? Element.HalfLabel(IsNegative) : Element.Label();
}

Controls::State& Controls::Own() {
    static State state;
    return state;
}

void Controls::Stop() { Own() = State(); }
void Controls::Start() {
    Own().Setup = Assets::Find<InputSetup>(setupPath);
    Load();
}

const InputSetup& Controls::Setup() {
    static const InputSetup none;
    const InputSetup* const setup = Own().Setup.TryGet();
    return setup ? *setup : none;
}

const InputAction* Controls::FindAction(int32_t action) {
    for (const InputAction& known : Setup().Actions) {
        if (known.Id == action) return &known;
    }
    return nullptr;
}

const InputAction* Controls::FindAction(std::string_view name) {
    for (const InputAction& known : Setup().Actions) {
        if (known.Name == name) return &known;
    }
    return nullptr;
}

std::span<const Binding> Controls::Bindings() { return Own().Bindings; }

Subject<>& Controls::Changed() {
    static Subject<> changed;
    return changed;
}

std::optional<Binding> Controls::FirstOf(int32_t action, DeviceKind device) {
    for (const Binding& binding : Own().Bindings) {
        if (binding.Action == action && binding.Element.Device() == device) return binding;
    }
    return std::nullopt;
}

std::optional<std::string> Controls::LabelOf(int32_t action, DeviceKind device) {
    const std::optional<Binding> first = FirstOf(action, device);
    return first ? std::optional(first->Label()) : std::nullopt;
}

KeyChoice Controls::Choose(const Binding& chosen) {
    std::vector<Binding>& present = Own().Bindings;
    const std::vector<Binding> before = present;
    const std::vector<Binding> others = ConflictsOf(chosen);
    const std::vector<Binding> freed = ReplacedBy(chosen);
    for (const auto& leaving : {others, freed}) {
        std::erase_if(present, [&](const Binding& old) { return std::ranges::count(leaving, old) > 0; });
    }
    present.push_back(chosen);
    for (const Binding& other : others) {
        if (FindOther(other, freed)) continue;
        present = before;
        return {.IsDone = false, .Others = {other}};
    }
    Changed().Send();
    return {.Others = others};
}

bool Controls::FindOther(const Binding& loser, const std::vector<Binding>& freed) {
    const InputAction& action = *FindAction(loser.Action);
    if (action.IsFixed) return false;
    for (const Binding& free : freed) {
        const Binding swapped{action.Id, free.Element, action.IsAxis && loser.IsNegative};
        // A stick can't stand in for a button, nor a button for it.
        const bool isAlike = !free.Element.HasTwoWays() && !loser.Element.HasTwoWays();
        if (!isAlike || free.Element == loser.Element || !ConflictsOf(swapped).empty()) continue;
        Own().Bindings.push_back(swapped);
        return true;
    }
    return HasKey(loser);
}

Subscription Controls::Listen(DeviceKind device, std::function<void(const std::optional<Binding>&)> chosen) {
    Own().Listening = std::make_shared<Subject<std::optional<Binding>>>();
    Own().ListeningTo = device;
    Own().Opener = DeviceState::Get().LastPressed;
    Own().ListeningSince = Time::UnscaledNow();
    return Own().Listening->Subscribe(std::move(chosen));
}

bool Controls::IsListening() { return Own().Listening && Own().Listening->HasListeners(); }

void Controls::AnswerListener() {
    if (!IsListening()) return;
    const bool isCancelled = HasGoneBack(Own().ListeningTo);
    const std::optional<Binding> answer =
        isCancelled ? std::nullopt : DeviceState::Get().FirstPushed(Own().ListeningTo);
    if (!answer && !isCancelled) return;
    const bool isOtherHalf = answer && answer->Element == Own().Opener &&
                             Time::UnscaledNow() < Own().ListeningSince + Actions::DoublePress;
    if (isOtherHalf) return;
    // What the player pressed as an answer means nothing else.
    DeviceState::Get().MuteHeld();
    DeviceState::Get().ForgetPresses();
    std::exchange(Own().Listening, nullptr)->Send(answer);
}

void Controls::RestoreDefaults(DeviceKind device) {
    std::vector<Binding>& bindings = Own().Bindings;
    std::erase_if(bindings, [&](const Binding& binding) { return binding.Element.Device() == device; });
    const std::vector<Binding> defaults = DefaultBindings(device);
    bindings.insert(bindings.end(), defaults.begin(), defaults.end());
    Changed().Send();
}

void Controls::Save() {
    OwnKeys changed;
    for (const DeviceKind device : allDevices) {
        const std::vector<Binding> defaults = DefaultBindings(device);
        for (const InputAction& action : Setup().Actions) {
            const std::vector<std::string> keys = KeysOf(Own().Bindings, action.Id, device);
            if (keys != KeysOf(defaults, action.Id, device)) changed.Of(device).Set(action.Name, keys);
        }
    }
    ownKeysFile.Save(changed);
}

void Controls::Load() {
    OwnKeys changed = ownKeysFile.Load<OwnKeys>();
    do {
        for (const DeviceKind device : allDevices) {
            RestoreDefaults(device);
            ReplaceKeys(Own().Bindings, device, changed.Of(device), "the player's keys");
        }
    } while (DropFaulty(changed));
    Changed().Send();
}

DeviceKind Controls::LastUsedDevice() { return DeviceState::Get().LastUsed; }

}  // namespace vaylorn
