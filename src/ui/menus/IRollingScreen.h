#pragma once

#include <functional>

namespace vaylorn {

/// The names of those who made the game, rolling by.
class IRollingScreen {
public:
    virtual ~IRollingScreen() = default;
    virtual void Show(std::function<void()> closed) = 0;
    virtual void SetFast(bool isFast) = 0;
    /// `closed` runs when it has gone.
    virtual void FadeOut() = 0;
};

}  // namespace vaylorn
