#pragma once

namespace vaylorn {

/// Whether the world runs, so that its objects may act on the character.
class IActivationGate {
public:
    virtual ~IActivationGate() = default;
    /// From the start of a world to its end, and while a region scene runs on its own.
    virtual bool IsOpen() const = 0;
    /// The vessel stands in its place: the instruments show, and the character goes on with its storylet.
    virtual void WelcomeVessel() = 0;
};

}  // namespace vaylorn
