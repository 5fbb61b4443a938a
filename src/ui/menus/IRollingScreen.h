#pragma once

#include <functional>

namespace vaylorn {

/// The names of those who made the game, rolling by.
class IRollingScreen {
public:
    virtual ~IRollingScreen() = default;
    virtual void Show(std::function<void()> closed) = 0;
    /// Rolls faster while it is on.
    virtual void SetValue(bool isFast) = 0;
    /// Begins to fade out; `closed` runs when it has gone.
    virtual void Refresh() = 0;
};

}  // namespace vaylorn
