#pragma once

#include <functional>

namespace vaylorn {

/// The screen on which things are thrown overboard.
class IDiscardScreen {
public:
    virtual ~IDiscardScreen() = default;

    /// There is more in the hold than it takes, and some of it could go.
    virtual bool IsNeeded() const = 0;
    /// `then` runs when something was confirmed and the screen need not come again; not when the player
    /// backs out. Nothing when it is open.
    virtual void Open(std::function<void()> then = {}) = 0;
};

}  // namespace vaylorn
