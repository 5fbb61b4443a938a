#pragma once

#include <functional>

namespace vaylorn {

class IOptionsScreen {
public:
    virtual ~IOptionsScreen() = default;
    virtual void Open(std::function<void()> closed) = 0;
};

}  // namespace vaylorn
