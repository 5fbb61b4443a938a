#pragma once

namespace vaylorn {

/// The story screen.
class IEventScreen {
public:
    virtual ~IEventScreen() = default;
    /// An open one is built anew.
    virtual void Open() = 0;
};

}  // namespace vaylorn
