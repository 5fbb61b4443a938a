#pragma once

namespace vaylorn {

class IInterfaceInput;

/// Brings the devices into the frame: first what they told, then the actions that come of it.
class Input {
public:
    /// Reads data/Input and what the player changed. Without real devices only recorded input counts.
    static void Start(bool hasDevices);
    /// Forgets everything; nothing is held any more.
    static void Stop();
    /// The devices as the interface sees them.
    static IInterfaceInput& ForInterface();

private:
    static void RunFrame();
};

}  // namespace vaylorn
