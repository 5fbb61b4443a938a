#pragma once

#include <cstdint>

namespace vaylorn {

/// The story screen.
class IEventScreen {
public:
    virtual ~IEventScreen() = default;
    /// At each start of the world.
    virtual void Initialize() = 0;
    /// Shows what the place offers. An open one is built anew.
    virtual void Open() = 0;
    /// Nothing while a storylet is being played.
    virtual void OpenStorylet(int32_t storyletId) = 0;
    /// The same for one that the player hasn't asked for: nothing is chosen before he can have noticed it.
    virtual void Interrupt(int32_t storyletId) = 0;
    /// Goes on with the storylet that the character was in when it was stored.
    virtual void ResumeCurrentStorylet() = 0;
    /// When the vessel leaves a port.
    virtual void ResetIfOpenedInPort() = 0;
};

}  // namespace vaylorn
