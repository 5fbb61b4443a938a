#pragma once

#include <functional>
#include <string>

namespace vaylorn {

/// What an outcome sets going beyond the character's qualities: the world is entered, the ship is lost, the
/// vessel is sent back or goes to another region.
class IOutcomeHooks {
public:
    using Action = std::function<void()>;

    virtual ~IOutcomeHooks() = default;
    /// Sets the actions that the outcome's command word asks for.
    virtual void SetCommand(const std::string& command) = 0;
    /// Before each outcome.
    virtual void ClearPendingActions() = 0;

    /// What the outcome's button does, and what it says.
    virtual const Action& PrimaryAction() const = 0;
    virtual const std::string& PrimaryActionLabel() const = 0;
    virtual const Action& SecondaryAction() const = 0;
    /// At once.
    virtual const Action& ThirdAction() const = 0;
};

}  // namespace vaylorn
