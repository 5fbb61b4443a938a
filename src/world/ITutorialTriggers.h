#pragma once

#include <cstdint>

namespace vaylorn {

class IScreenStack;

/// Shows tutorials when their time has come; the world tells it what goes on.
class ITutorialTriggers {
public:
    virtual ~ITutorialTriggers() = default;
    virtual void SetFocus(int32_t zoneKind) = 0;
    virtual void AddEvents(int32_t count) = 0;
    virtual void Pulse() = 0;
    /// After every change of the open screens.
    virtual void SetScreenStack(const IScreenStack& screens) = 0;
};

}  // namespace vaylorn
